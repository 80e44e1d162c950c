import { decode } from '@/domain/addresses'
import type { Storage } from '@/domain/application/form'
import type { InsurerSubmission } from '@/insurers/submissions'
import { applicant, insured } from './signers'

const signers = [insured, applicant]

/** A signature is kept as the path of its picture and its text. */
function signList(storage: Storage) {
  const signed = signers.filter(({ signature }) => storage.get(signature.key))
  return signed.map(({ documentType, signature }) => {
    const [clientDataPath, signTxt = ''] = storage.get(signature.key).split(';').map(decode)
    return { clientDataPath, clientDataType: documentType, signTxt }
  })
}

/** Applicant and insured have signed in the app, or on their own phones: then the signatures are fetched first. */
export default {
  additions: (storage) => ({ signList: signList(storage) }),

  async prepare({ apiInsuredDataList1 }, { storage, get, toast }) {
    const elsewhere = signers.filter(
      ({ linkSent, signature }) => storage.get(linkSent.key) && !storage.get(signature.key),
    )
    if (!elsewhere.length) return true
    const answerTo = (key: string) => apiInsuredDataList1.find(({ label }) => label === key)?.dataLabel ?? ''
    const query = Object.fromEntries(elsewhere.map(({ idNumber }) => [idNumber, answerTo(idNumber)]))
    // The signatures come under the names of the links.
    const reply = await get<Partial<Record<string, string>> | null>('/aiXin/queryRedis', query)
    if (!reply) return false
    for (const { signature, link } of elsewhere) storage.set(signature.key, reply.data?.[link.key] ?? '')
    const areSigned = elsewhere.every(({ signature }) => storage.get(signature.key))
    if (!areSigned) toast('客户尚未完成签名，请稍后再提交')
    return areSigned
  },
} satisfies InsurerSubmission
