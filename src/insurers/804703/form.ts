import type { InsurerStep } from '@/domain/application/insurerStep'
import { currentSale } from '@/handover'
import type { InsurerForm } from '@/insurers/forms'
import { currentSigners } from './signers'

const asked = ['appntName', 'insuredName', 'relaToAppnt', 'appntIdNo', 'insuredIdNo']

/** Applicant and insured sign on pages of the insurer before the application is reviewed. */
const remoteSignature: InsurerStep = async ({ apiInsuredDataList1 }, _next, { form, toast }) => {
  const sale = currentSale()
  const { applicant, insured } = currentSigners()
  const valueOf = (key: string) => apiInsuredDataList1.find(({ label }) => label === key)?.dataLabel ?? ''
  const answers = Object.fromEntries(asked.map((key) => [key, valueOf(key)]))
  const reply = await form<Record<string, string> | undefined>('/api/insured/signature', answers)
  if (!reply) return
  const { appntUrl, appntShareUrl = '', insuredUrl, insuredShareUrl = '' } = reply.data ?? {}
  if (!appntUrl) return toast('没有取到签名页面，请重试')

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
