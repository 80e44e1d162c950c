import type { InsurerStep } from '@/domain/application/insurerStep'
import { sameCode } from '@/domain/codes'
import type { InsurerForm } from '@/insurers/forms'

const signers = ['appntName', 'insuredName', 'relaToAppnt', 'appntIdNo', 'insuredIdNo']
/** What an earlier signature left. */
const signatureKeys = [
  ...['signUrlAX', 'appntUrlAX', 'insuredUrlAX', 'appntShareUrl', 'insuredShareUrl'],
  ...['appntShearAX', 'insuredShearAX', 'AXappentStr', 'AXinsuredStr'],
]

/** Applicant and insured sign on pages of the insurer before the application is reviewed. */
const remoteSignature: InsurerStep = async ({ apiInsuredDataList1 }, _next, { storage, post, notice }) => {
  const valueOf = (key: string) => apiInsuredDataList1.find(({ label }) => label === key)?.dataLabel ?? ''
  const request = post('/api/insured/signature', Object.fromEntries(signers.map((key) => [key, valueOf(key)])), true)
  const reply = await request.catch(() => {})
  if (!reply) return
  if (!sameCode(reply.code, 200)) return notice(reply.message ?? '')

  const { appntUrl, appntShareUrl, insuredUrl, insuredShareUrl } = reply.data
  signatureKeys.forEach((key) => storage.remove(key))
  storage.set('appntUrlAX', appntUrl)
  storage.set('appntShareUrl', appntShareUrl)
  if (insuredUrl) {
    storage.set('insuredUrlAX', insuredUrl)
    storage.set('insuredShareUrl', insuredShareUrl)
  }
  storage.set('AXsignType', '0')
  return '/pages/index/signViewAXTB'
}

export default { step: remoteSignature } satisfies InsurerForm
