import type { InsurerStep } from '@/domain/application/insurerStep'
import { sameCode } from '@/domain/codes'
import { currentSale } from '@/handover'
import type { InsurerForm } from '@/insurers/forms'
import { currentSigners } from './signers'

const asked = ['appntName', 'insuredName', 'relaToAppnt', 'appntIdNo', 'insuredIdNo']

/** Applicant and insured sign on pages of the insurer before the application is reviewed. */
const remoteSignature: InsurerStep = async ({ apiInsuredDataList1 }, _next, { post, toast }) => {
  const sale = currentSale()
  const { applicant, insured } = currentSigners()
  const valueOf = (key: string) => apiInsuredDataList1.find(({ label }) => label === key)?.dataLabel ?? ''
  const request = post('/api/insured/signature', Object.fromEntries(asked.map((key) => [key, valueOf(key)])), true)
  const reply = await request.catch(() => ({ code: '', message: '', data: undefined }))
  if (!reply) return
  const { appntUrl, appntShareUrl = '', insuredUrl, insuredShareUrl = '' } = reply.data ?? {}
  if (!sameCode(reply.code, 200) || !appntUrl) return toast(reply.message || '没有取到签名页面，请重试')

  // What an earlier signature left.
  sale.signUrlAX.remove()
  for (const { page, link, linkSent, signature } of [applicant, insured]) {
    for (const entry of [page, link, linkSent, signature]) entry.remove()
  }
  sale.AXsignType.write('0')
  applicant.page.write(appntUrl)
  applicant.link.write(appntShareUrl)
  if (insuredUrl) {
    insured.page.write(insuredUrl)
    insured.link.write(insuredShareUrl)
  }
  return '/pages/index/signViewAXTB'
}

export default { step: remoteSignature } satisfies InsurerForm
