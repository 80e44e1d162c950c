import { namedCodes, sameCode } from '@/domain/codes'
import { cardOf, type CardRow } from '@/domain/payment/card'
import { succeeds, type CardPayment } from '@/domain/payment/procedure'
import { signingNotice } from './payment/signingNotice'

const atOnce = namedCodes('R 实时代扣')
const inBatches = namedCodes('7 银行批次转账')

const bankRows: CardRow[] = [
  { title: '银行名称', key: 'bankName' },
  { title: '卡号', key: 'bankNo' },
  { title: '姓名', key: 'name' },
  { title: '预留手机号', key: 'phone' },
]

interface BankRecord {
  /** "1": the card has to be signed for debits; "2": it can be debited in batches only. */
  type: string
  bankName: string
  bankNo: string
  name: string
  phone: string
  totalPrem: string
  applySeq: string
}

/** The card is signed for debits by a code, if the bank wants that. A refusal on the way there ends the payment. */
export default ((desk) => {
  const query = { insuredId: desk.insureId }
  let bank: Partial<BankRecord> = {}
  const isSlow = () => sameCode(bank.type, 2)
  /** Of the code that was sent last. */
  let applySeq = ''

  return {
    button: '确认收费',

    async load() {
      const answer = await desk.hear<BankRecord>('get', '/BaiNian/queryBankInfo', query)
      if (!answer) return
      if (!succeeds(answer)) return void desk.giveUp(answer.message || '请联系管理员')
      if (!answer.data) return

      bank = answer.data
      const options = isSlow() ? inBatches : [...atOnce, ...inBatches]
      const rows = [{ title: '支付方式', key: 'payMode', options, editable: true }, ...bankRows]
      return { ...cardOf(bank, rows), amount: bank.totalPrem }
    },

    begin() {
      if (isSlow()) desk.tell('银行卡不支持实时扣款，请转银行批次转账')
      if (sameCode(bank.type, 1)) desk.authorize(bank.phone, 'wanted')
    },

    async pay({ card: { payMode } }) {
      const answer = await desk.debit('get', '/BaiNian/payPolicy', { ...query, payMode })
      if (!answer) return
      if (succeeds(answer)) await desk.end('收费确认已提交，请到全部投保单列表查看信息。')
      else await desk.end(answer.message, '错误提示')
    },

    authorization: {
      title: '签约',
      button: '签约',
      agreement: signingNotice,

      async requestCode() {
        const answer = await desk.hear<{ type: string; applySeq: string }>('get', '/BaiNian/applySignBank', query)
        if (!answer) return
        if (!succeeds(answer)) return desk.giveUp(answer.message || '请联系管理员')
        if (answer.data?.type !== 'N') return desk.toast('该银行卡无需验证码，请直接签约')
        applySeq = answer.data.applySeq ?? ''
        desk.toast('已发送验证码')
        return true
      },

      async confirm(codeNo) {
        if (applySeq && !codeNo) return desk.toast('请输入验证码')
        if (/\D/.test(codeNo)) return desk.toast('验证码只能输入数字')
        const body = { applySeq: applySeq || bank.applySeq, codeNo }
        const answer = await desk.hear<string>('post', '/BaiNian/sigConfirm', body)
        if (!answer) return
        if (!succeeds(answer)) {
          return desk.giveUp(String(answer.data || answer.message || '签约失败，请联系管理员。'))
        }
        desk.toast('签约成功')
        return true
      },
    },
  }
}) satisfies CardPayment
