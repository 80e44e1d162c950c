import { codeOf } from '@/domain/application/values'
import { cardFault, chosenName, savedBill, type CardBill, type SavedRow } from '@/domain/payment/card'
import { readDone, succeeds, type CardPayment, type Verdict } from '@/domain/payment/procedure'

const rows: SavedRow[] = [
  { title: '银行', key: 'bankcode', item: 'bank', kind: 'choice', editable: true },
  { title: '卡号', key: 'bankNo', item: 'accNo', editable: true, digits: true },
  { title: '账户名称姓名', key: 'name', item: 'appntName' },
  { title: '证件类型', key: 'idType', item: 'appntIdType', kind: 'choice' },
  { title: '证件号', key: 'idNo', item: 'appntIdNo' },
  { title: '开户行地址', key: 'bankProvince', item: 'accArea', kind: 'place' },
]

function bodyOf({ rows, card, amount }: CardBill) {
  const nameOf = (key: string) =>
    chosenName(
      rows.find((row) => row.key === key)!,
      card,
    )
  // A place without a second level is a city and a province at once.
  const [bankProvince, bankCity = bankProvince] = card.bankProvince.split('-').map(codeOf)
  return {
    ...card,
    bankProvince,
    bankCity,
    bankName: nameOf('bankcode'),
    idName: nameOf('idType'),
    totalPrem: amount,
  }
}

/** The first premium, from a card that may be another one than the application's. Then the insurer underwrites. */
export default ((desk) => ({
  button: '确定',

  async load() {
    const application = await desk.application()
    return application && savedBill(application, rows)
  },

  async pay(form) {
    const fault = cardFault(form, 'bankNo')
    if (fault) return desk.toast(fault)

    const body = { ...bodyOf(form), insureId: desk.insureId }
    const answer = await desk.debit<Verdict>('post', '/zhonghua/payMoney', body, readDone)
    if (!answer) return
    if (!succeeds(answer)) return desk.toast(answer.message)
    await desk.tell('支付成功，开始承保。')
    return true
  },

  issue: { path: '/zhonghua/sendConfirm', values: { insuredId: desk.insureId }, done: '承保成功' },
})) satisfies CardPayment
