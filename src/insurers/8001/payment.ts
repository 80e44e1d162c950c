import { withNulls } from '@/domain/json'
import { cardOf, type CardRow } from '@/domain/payment/card'
import { readDone, succeeds, type CardPayment, type Verdict } from '@/domain/payment/procedure'
import { currentSale } from '@/handover'
import { transferConsent } from './payment/transferConsent'

const rows: CardRow[] = [
  { title: '银行名称', key: 'bankName' },
  { title: '卡号', key: 'accNo' },
  { title: '开户行地址', key: 'bankAera', kind: 'place' },
  { title: '预留手机号', key: 'bankPhone' },
]

/** Goes back whole when the card is signed, with whatever else the gateway put into it. */
interface PayRecord {
  /** "N": the card has to be signed for debits. */
  rsltCode: string
  token: string
  bankPhone: string
  bankCode: string
  bankName: string
  accNo: string
  bankAera: string
  channelId: string
  sumPerm: string
}

interface SigningReply {
  /** "Y": done. */
  rsltCode: string
  rsltMesg: string
  protocolReqSn: string
}

/** The card is signed for debits by a code, if the gateway wants that. The debit brings the insurer's verdict along. */
export default ((desk) => {
  const sale = currentSale()
  const insuredId = desk.insureId
  let record: Partial<PayRecord> = {}
  let hasAskedForCode = false
  let protocolReqSn: string | undefined

  /** Gives the gateway's reply if the step is done. */
  async function sign(step: Record<string, unknown>) {
    Object.assign(record, step)
    const answer = await desk.ask<SigningReply>('post', '/FuDe/signedState', withNulls(record))
    if (answer?.data?.rsltCode === 'Y') return answer.data
    if (answer) desk.toast(answer.data?.rsltMesg)
  }

  return {
    button: '支付承保',
    agreement: transferConsent,

    async load() {
      const answer = await desk.ask<PayRecord>('form', '/FuDe/getPayToken', { insuredId })
      if (!answer?.data) return
      record = answer.data
      return { ...cardOf(record, rows), amount: record.sumPerm }
    },

    begin() {
      if (record.rsltCode === 'N') desk.authorize(record.bankPhone)
    },

    async pay() {
      const { token, bankPhone, bankCode, accNo, bankAera, bankName, channelId } = record
      const body = { token, bankPhone, bankCode, accNo, bankAera, bankName, channelId, insuredId }
      const answer = await desk.debit<Verdict>('post', '/FuDe/payInsured', body, readDone)
      if (!answer) return
      if (!succeeds(answer)) return desk.toast(answer.message)
      await desk.tell('承保成功')
      sale.addInsureInfo.remove()
      desk.leave()
    },

    authorization: {
      title: '签约',
      button: '签约',

      async requestCode() {
        hasAskedForCode = true
        const reply = await sign({ signedState: 'signedApply' })
        if (!reply) return
        protocolReqSn = reply.protocolReqSn
        desk.toast('获取验证码成功')
        return true
      },

      async confirm(verifyCode) {
        if (!hasAskedForCode) return desk.toast('请先获取验证码')
        if (!verifyCode) return desk.toast('请输入验证码')
        if (!(await sign({ signedState: 'applyIdentification', verifyCode, protocolReqSn }))) return
        desk.toast('签约成功')
        return true
      },
    },
  }
}) satisfies CardPayment
