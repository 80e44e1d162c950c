import { decode } from '@/domain/addresses'
import type { InsurerSubmission } from '@/insurers/submissions'
import { currentSigners } from './signers'

/** A signature is kept as the path of its picture and its text. */
function signList() {
  const { applicant, insured } = currentSigners()
  const signed = [insured, applicant].filter(({ signature }) => signature.read())
  return signed.map(({ documentType, signature }) => {
    const [clientDataPath, signTxt = ''] = signature.read().split(';').map(decode)
    return { clientDataPath, clientDataType: documentType, signTxt }
  })
}

/** Applicant and insured have signed in the app, or on their own phones: then the signatures are fetched first. */
export default {
  additions: () => ({ signList: signList() }),

  async prepare({ apiInsuredDataList1 }, { get, toast }) {
    const unsigned = currentSigners()
      .needed()
      .filter(({ signature }) => !signature.read())
    const unasked = unsigned.find(({ linkSent }) => !linkSent.read())
    if (unasked) {
      toast(`${unasked.role}尚未签名，请返回投保信息页点击“下一步”签名`)
      return false
    }
    if (!unsigned.length) return true
    const answerTo = (key: string) => apiInsuredDataList1.find(({ label }) => label === key)?.dataLabel ?? ''
    const query = Object.fromEntries(unsigned.map(({ idNumber }) => [idNumber, answerTo(idNumber)]))
    // The signatures come under the names of the links.
    const reply = await get<Partial<Record<string, string>> | undefined>('/aiXin/queryRedis', query)
    if (!reply) return false
    for (const { signature, link } of unsigned) signature.write(reply.data?.[link.key] ?? '')
    const areSigned = unsigned.every(({ signature }) => signature.read())
    if (!areSigned) toast('客户尚未完成签名，请稍后再提交')
    return areSigned
  },
} satisfies InsurerSubmission
