import { pointsOf, premiumsOf, toCent, type Basis, type Commission, type QuotedOrder } from '@/domain/shie/commission'
import { factorsOf } from '@/domain/shie/quotes'
import { shortAmount } from '@/domain/money'

type Cover = NonNullable<QuotedOrder['coverageList']>[number]

/** Insurers don't price every cover on its own. */
function coverText({ coverageName = '', insuredAmount, insuredPremium }: Cover) {
  const amount = insuredAmount ? `（保额${shortAmount(insuredAmount)}）` : ''
  const price = insuredPremium === undefined ? '' : ` ${insuredPremium}元`
  return `${coverageName}${amount}${price}；`
}

/** The insurer's score of the car. */
function scoreText({ exInfoList = '' }: QuotedOrder) {
  const score = factorsOf({ policyExtInfo: exInfoList }).findLast(({ extKey }) => extKey === 'biCpicScore')
  return (score?.extName ? `${score.extName}：` : '') + (score?.extValue ?? '')
}

/** The quote for the customer, to whom the agent leaves the commission as a discount. */
export function quoteText(commission: Commission, basis: Basis) {
  const { order } = commission
  const { carInfo, ownerInfo, bizInfo, totalPremium, coverageList = [], ciBeginDate, biBeginDate } = order
  const lines = pointsOf(commission, basis)
  const reward = lines.pop()!.points
  const discount = lines.reduce((sum, { points }) => sum + toCent(points), 0) + reward
  const payable = (100 * Number(totalPremium) - 100 * discount) / 100
  const total = toCent(totalPremium)
  const [compulsory, commercial, tax, other = ''] = premiumsOf(order).map(
    ({ name, premium }) => `${name}：${toCent(premium)}元`,
  )
  return [
    `尊敬的${carInfo?.licenseNo ?? ''}车主${ownerInfo?.name ?? ''} 您好！`,
    `【${bizInfo?.supplierName ?? ''}】为您报价：`,
    `合计保费${total}元；优惠${toCent(discount)}元；优惠后实缴金额为${toCent(payable)}元。`,
    '\t'.repeat(8),
    `合计保费：${total}元，包含：`,
    compulsory,
    commercial,
    tax,
    other,
    '\t',
    '其中商业险明细如下：',
    coverageList.map(coverText).join(''),
    '\t'.repeat(4),
    `交强险保险起期：${ciBeginDate || '--'}`,
    `商业险保险起期：${biBeginDate || '--'}`,
    '',
    '其它信息：',
    scoreText(order),
    '',
    '以上价格仅供参考，价格可能受您的历史理赔情况等因素影响，最终保费价格以出单为准。（仅限本次报价）',
  ].join('\n')
}
