import { formatOf } from '@/domain/application/formats'
import { namedCodes } from '@/domain/codes'
import { cardOf, gapIn, type Card, type CardRow } from '@/domain/payment/card'
import { premiumOf } from '@/domain/payment/premium'
import { readVerdict, succeeds, type CardPayment, type Verdict } from '@/domain/payment/procedure'

const banks = namedCodes(
  '102 工商银行 | 103 农业银行 | 104 中国银行 | 105 建设银行 | 301 交通银行 | 302 中信银行 | 303 中国光大银行 | 304 华夏银行 | 306 广发银行 | 307 平安银行 | 308 招商银行 | 309 兴业银行 | 310 上海浦东发展银行 | 40037 衡水市商业银行 | 403 邮储银行 | 533 美国摩根大通银行 | 7002 宁波银行股份有限公司 | 7008 北京农村商业银行 | 783 深圳发展银行',
)
const idCard = '0'
const idTypes = namedCodes(
  '0 身份证 | 1 护照 | 2 军人证（军官证） | A 士兵证 | E 台湾居民来往大陆通行证 | F 港澳居民来往内地通行证',
)

const rows: CardRow[] = [
  { title: '银行', key: 'bankcode', options: banks, editable: true },
  { title: '姓名', key: 'accname', editable: true },
  { title: '卡号', key: 'bankaccno', editable: true, digits: true },
  { title: '证件类型', key: 'idtype', options: idTypes, editable: true },
  { title: '证件号', key: 'idno', editable: true, capitals: true },
]

/** The card is signed for debits on a page of the bank, which leads back here. After the debit the policy is issued. */
export default ((desk) => {
  const { insureId } = desk

  /** Whether the card is signed. If it isn't, the agent goes on at the bank's page. */
  async function isSigned() {
    const answer = await desk.ask<Verdict>('get', '/api/insured/signBank', { insureId })
    if (!answer?.data) return false
    const isSigned = readVerdict(answer.data)
    if (!isSigned && answer.data.message) desk.signAtBank(answer.data.message)
    return isSigned
  }

  return {
    button: '确定',

    async load() {
      if (!desk.isSigned && !(await isSigned())) return
      const answer = await desk.hear<Card>('get', '/api/insured/selectAixiBank', { insureId })
      if (!answer) return
      // Without a card on record the agent enters one.
      if (!succeeds(answer)) desk.toast(answer.message)
      const application = await desk.application()
      return application && { ...cardOf(answer.data ?? {}, rows), amount: premiumOf(application) }
    },

    async pay(form) {
      const { card } = form
      const hasWrongId = card.idtype === idCard && !formatOf(0)!.test(card.idno)
      const fault = gapIn(form) ?? (hasWrongId ? '身份证号格式不正确' : undefined)
      if (fault) return desk.toast(fault)

      const body = { ...card, insureId }
      const answer = await desk.debit<Verdict>('post', '/api/insured/AXpayBank', body, readVerdict)
      if (!answer) return
      if (!succeeds(answer)) return desk.toast(answer.message)
      if (!readVerdict(answer.data)) return desk.toast(answer.data?.message)
      return true
    },

    issue: {
      path: '/api/insured/signPolicy',
      values: { insureId },
      done: '签单完成，请在全部保单列表进行查看。',
    },
  }
}) satisfies CardPayment
