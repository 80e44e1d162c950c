import type { InsurerStep } from '@/domain/application/insurerStep'
import { sameCode } from '@/domain/codes'
import { sale } from '@/handover'
import type { InsurerForm } from '@/insurers/forms'
import { applicant, insured } from './signers'

const asked = ['appntName', 'insuredName', 'relaToAppnt', 'appntIdNo', 'insuredIdNo']
/** What an earlier signature left. */
const leftovers = [
  sale.signUrlAX,
  ...[applicant, insured].flatMap(({ page, link, linkSent, signature }) => [page, link, linkSent, signature]),
]

/** Applicant and insured sign on pages of the insurer before the application is reviewed. */
const remoteSignature: InsurerStep = async ({ apiInsuredDataList1 }, _next, { storage, post, toast }) => {
  const valueOf = (key: string) => apiInsuredDataList1.find(({ label }) => label === key)?.dataLabel ?? ''
  const request = post('/api/insured/signature', Object.fromEntries(asked.map((key) => [key, valueOf(key)])), true)
  const reply = await request.catch(() => {})
  if (!reply) return
  if (!sameCode(reply.code, 200)) return toast(reply.message ?? '')

  const { appntUrl, appntShareUrl, insuredUrl, insuredShareUrl } = reply.data
  leftovers.forEach(({ key }) => storage.remove(key))
  storage.set(applicant.page.key, appntUrl)
  storage.set(applicant.link.key, appntShareUrl)
  if (insuredUrl) {
    storage.set(insured.page.key, insuredUrl)
    storage.set(insured.link.key, insuredShareUrl)
  }
  storage.set(sale.AXsignType.key, '0')
  return '/pages/index/signViewAXTB'
}

export default { step: remoteSignature } satisfies InsurerForm
