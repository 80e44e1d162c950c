import type { CoverItem } from '../../src/domain/shie/quoteForm.ts'
import type { PackageGroup } from '../../src/domain/shie/quotes.ts'
import { insurerConfigs } from './settings.ts'

interface Offer {
  title: string
  detail: string
  limitCarAge?: number
  covers: CoverItem[]
}

const compulsory = { coverageCode: '10501' }
const thirdParty = (insuredAmount: number) => ({ coverageCode: '10002', insuredAmount })

const offers: Offer[] = [
  {
    title: '交强险+三者100万',
    detail: '<p>交强险</p><p>第三者责任保险 100万</p>',
    covers: [compulsory, thirdParty(1_000_000)],
  },
  {
    title: '交强险+三者200万+座位险',
    detail: '<p>交强险</p><p>第三者责任保险 200万</p><p>车上人员责任保险（司机） 5万</p>',
    covers: [compulsory, thirdParty(2_000_000), { coverageCode: '10003', insuredAmount: 50_000 }],
  },
  {
    title: '全面保障',
    detail: '<p>交强险</p><p>机动车损失保险</p><p>第三者责任保险 300万</p><p>限车龄<b>8年</b>以内</p>',
    limitCarAge: 8,
    covers: [compulsory, { coverageCode: '10001' }, thirdParty(3_000_000)],
  },
]

/** Insurers with packages; the other city has none. */
const sellers = insurerConfigs.filter(({ cityCode }) => cityCode === '130100').slice(0, 4)

/** What is offered in a city. A package's id names its insurer and its place. */
export const packagesIn = (cityCode: string): PackageGroup[] =>
  sellers
    .filter((insurer) => insurer.cityCode === cityCode)
    .map(({ companyCode, companyName, companyLogoUrl }) => ({
      companyName,
      companyLogoUrl,
      comboList: offers.map(({ title, detail, limitCarAge }, place) => ({
        id: companyCode * 10 + place,
        title,
        detail,
        includeCarDamage: limitCarAge !== undefined,
        limitCarAge,
      })),
    }))

/** Who quotes for a package, and with which covers. */
export function packageOf(id: number) {
  const insurer = sellers.find(({ companyCode }) => companyCode === Math.floor(id / 10))!
  return { insurer, covers: offers[id % 10].covers }
}
