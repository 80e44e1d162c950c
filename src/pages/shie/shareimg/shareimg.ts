import { drawPoster, savePoster } from '@/components/shie/poster'
import { withoutTime } from '@/domain/date'
import { fact } from '@/domain/facts/fact'
import { readJson } from '@/domain/json'
import { premiumsOf, type Commission, type QuotedOrder } from '@/domain/shie/commission'
import { factorsOf } from '@/domain/shie/quotes'
import { carQuote } from '@/handover'
import type { Page } from '@/page'
import { sharePicture } from '@/sharing'

/** "2026-03-05 09:07:12" as 2026年03月05日. */
const dayOf = (time = '') => time.replace(/^(\d+)-(\d+)-(\d+).*$/, '$1年$2月$3日')

function factsOf(order: QuotedOrder) {
  const { ownerInfo, applicantInfo, insuredInfo, carInfo, ciBeginDate, biBeginDate, exInfoList = '' } = order
  const scores = factorsOf({ policyExtInfo: exInfoList }).filter(({ extKey }) => extKey === 'biCpicScore')
  return [
    fact('车主', ownerInfo?.name),
    fact('投保人', applicantInfo?.name),
    fact('被保人', insuredInfo?.name),
    fact('车牌号码', carInfo?.licenseNo),
    fact('车架号码', carInfo?.frameNo),
    fact('品牌型号', carInfo?.autoModelName),
    fact('注册日期', carInfo?.firstRegisterDate),
    fact('交强险保险起期', withoutTime(ciBeginDate)),
    fact('商业险保险起期', withoutTime(biBeginDate)),
    ...scores.map(({ extName, extValue }) => fact(extName, extValue)),
  ]
}

/** The compulsory cover stands among the sums already. */
const compulsory = '10501'

/** What is insured, for how much, and what it costs; the sums have no amount. */
function rowsOf(order: QuotedOrder) {
  const { coverageList = [], productPlanList = [] } = order
  const covers = coverageList.filter(({ coverageCode }) => String(coverageCode) !== compulsory)
  return [
    ...covers.map(({ coverageName, insuredAmount, insuredPremium }) => [coverageName, insuredAmount, insuredPremium]),
    ...productPlanList.map(({ planName, insuredNum, insuredPremium }) => [planName, `${insuredNum}份`, insuredPremium]),
    ...premiumsOf(order).map(({ name, premium }) => [`${name}合计`, premium]),
  ]
}

/** A quote as a picture for the customer, who doesn't see there what the agent earns. */
export function useQuotePoster(page: Page) {
  page.bar.title = '分享报价'
  const { order } = readJson(page.query.setcostList) as Commission
  const { companyLogoUrl, supplierName, priceTime } = carQuote.row.read() ?? {}
  const waiting = '图片生成中...'
  const save = (poster: HTMLElement) => savePoster(page, poster, `${order.carInfo?.licenseNo ?? ''}报价单`, waiting)
  async function share(poster: HTMLElement) {
    const picture = await drawPoster(poster, waiting)
    if (picture) await sharePicture(page, picture)
  }
  return {
    insurer: { logo: companyLogoUrl, name: supplierName, quoted: dayOf(priceTime) },
    facts: factsOf(order),
    rows: rowsOf(order),
    total: order.totalPremium,
    save,
    share,
  }
}
