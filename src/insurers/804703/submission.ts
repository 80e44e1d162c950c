import { decode } from '@/domain/addresses'
import type { Storage } from '@/domain/application/form'
import type { InsurerSubmission } from '@/insurers/submissions'

/** Where each party's signature is kept, and whether it was asked for by a link that the agent has shared. */
const parties = [
  {
    type: '902',
    signature: 'AXinsuredStr',
    shared: 'insuredShearAX',
    idNumber: 'insuredIdNo',
    reply: 'insuredShareUrl',
  },
  { type: '901', signature: 'AXappentStr', shared: 'appntShearAX', idNumber: 'appntIdNo', reply: 'appntShareUrl' },
] as const

/** A signature is kept as the path of its picture and its text. */
function signList(storage: Storage) {
  const signed = parties.filter(({ signature }) => storage.get(signature))
  return signed.map(({ type, signature }) => {
    const [clientDataPath, signTxt = ''] = storage.get(signature).split(';').map(decode)
    return { clientDataPath, clientDataType: type, signTxt }
  })
}

type Signatures = Partial<Record<(typeof parties)[number]['reply'], string>>

/** Applicant and insured have signed in the app, or on their own phones: then the signatures are fetched first. */
export default {
  additions: (storage) => ({ signList: signList(storage) }),

  async prepare({ apiInsuredDataList1 }, { storage, get, notice }) {
    const elsewhere = parties.filter(({ shared, signature }) => storage.get(shared) && !storage.get(signature))
    if (!elsewhere.length) return true
    const answerTo = (key: string) => apiInsuredDataList1.find(({ label }) => label === key)?.dataLabel ?? ''
    const query = Object.fromEntries(elsewhere.map(({ idNumber }) => [idNumber, answerTo(idNumber)]))
    const reply = await get<Signatures | null>('/aiXin/queryRedis', query)
    if (!reply) return false
    for (const { signature, reply: key } of elsewhere) storage.set(signature, reply.data?.[key] ?? '')
    const areSigned = elsewhere.every(({ signature }) => storage.get(signature))
    if (!areSigned) notice('客户尚未完成签名，请稍后再提交')
    return areSigned
  },
} satisfies InsurerSubmission
