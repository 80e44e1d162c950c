import { reactive, ref } from 'vue'
import type { Drawing, Slice } from '@/components/charts/options'
import { useRecord } from '@/components/useRecord'
import { customerServer } from '@/config'
import { insureTypes } from '@/domain/customers/customer'
import { http, succeeded, type Envelope } from '@/http'
import type { Page } from '@/page'

interface Totals {
  customerNumber?: number
  insureNumber?: number
  toyearSumPrem?: number
  sumPrem?: number
}

/** How many people of an age; what the two counts are depends on the statistics. */
interface AgeBand {
  key: string
  key1?: number
  key2?: number
}

interface BySex {
  male?: number
  female?: number
}

interface SexDistribution {
  appnt?: BySex
  insure?: BySex
  list?: AgeBand[]
}

interface CoverDistribution {
  insuredTrue?: number
  insuredFalse?: number
  list?: AgeBand[]
}

interface Sold {
  name: string
  value: number
}

interface ProductDistribution {
  illnessNum?: number
  accidentNum?: number
  medicalNum?: number
  annuityNum?: number
  illness?: Sold[]
  accident?: Sold[]
  medical?: Sold[]
  annuity?: Sold[]
}

export const tabNames = ['投被保人分析', '保障缺口分析', '产品投保分析']
export const kinds = insureTypes.map(({ name }) => name)
export const periods = [
  { name: '全部', monthNum: '' },
  { name: '最近12个月', monthNum: '12' },
  { name: '最近6个月', monthNum: '6' },
  { name: '最近3个月', monthNum: '3' },
]

/** The figures at the head of the page, each with its unit. */
export function headFigures({ customerNumber = 0, insureNumber = 0, toyearSumPrem = 0, sumPrem = 0 }: Totals) {
  const premium = (name: string, amount: number) =>
    amount > 100_000
      ? { caption: `${name}(万元)`, value: (amount / 10_000).toFixed(2) }
      : { caption: `${name}(元)`, value: String(amount) }
  return [
    { caption: '客户数(人)', value: String(customerNumber) },
    { caption: '保单数(份)', value: String(insureNumber) },
    premium('总首年保费', toyearSumPrem),
    premium('总保费', sumPrem),
  ]
}

const ring = (counts: Record<string, number | undefined>): Drawing => ({
  kind: 'ring',
  slices: Object.entries(counts).map(([name, value = 0]): Slice => ({ name: `${name}：${value}(人)`, value })),
})

/** Two columns for every age, named in the order of the counts that they show. */
function columns(bands: AgeBand[] = [], series: [name: string, count: 'key1' | 'key2'][]): Drawing {
  return {
    kind: 'columns',
    categories: bands.map(({ key }) => key),
    series: series.map(([name, count]) => ({ name, values: bands.map((band) => Number(band[count]) || 0) })),
    shown: (value) => `${value}人`,
  }
}

export const sexRing = ({ male, female }: BySex = {}) => ring({ 男: male, 女: female })
export const ageColumns = ({ list }: SexDistribution) =>
  columns(list, [
    ['被保人', 'key1'],
    ['投保人', 'key2'],
  ])

export const coverRing = ({ insuredTrue, insuredFalse }: CoverDistribution) =>
  ring({ 有保障: insuredTrue, 无保障: insuredFalse })
export const coverColumns = ({ list }: CoverDistribution) =>
  columns(list, [
    ['有保障', 'key2'],
    ['无保障', 'key1'],
  ])

export const productRing = ({ illnessNum, accidentNum, medicalNum, annuityNum }: ProductDistribution) =>
  ring({ 重疾: illnessNum, 意外: accidentNum, 医疗: medicalNum, 年金: annuityNum })
export const bestSold = ({ illness, accident, medical, annuity }: ProductDistribution, kind: number) =>
  [illness, accident, medical, annuity][kind] ?? []

/** Statistics that a service gives. */
function useFigures<Figures extends object>(path: string) {
  let query = {}
  const { data, state, load } = useRecord(async () => {
    const address = `${customerServer}/MarketCustomerFamily/${path}`
    const reply = await succeeded(http.get<Envelope<Figures | null>>(address, query))
    return reply && (reply.data ?? ({} as Figures))
  })

  function ask(asked: Record<string, string> = query) {
    query = asked
    return load()
  }
  return reactive({ data, state, ask })
}

export function useStatistics(page: Page) {
  const totals = useFigures<Totals>('selectCustomerStatistics')
  const people = useFigures<SexDistribution>('selectCustomerSexDistribution')
  const covers = useFigures<CoverDistribution>('selectCustomerInsureDistribution')
  const products = useFigures<ProductDistribution>('selectCustomerProductDistribution')
  const tab = ref(0)
  /** Positions: the kind of cover, the period, and the kind whose best sold products are listed. */
  const chosen = reactive({ kind: 0, period: 0, listed: 0 })

  function chooseKind(kind: number) {
    chosen.kind = kind
    covers.ask({ insureType: insureTypes[kind].code })
  }

  function choosePeriod(period: number) {
    chosen.period = period
    products.ask({ monthNum: periods[period].monthNum })
  }

  const enter = [
    () => {
      totals.ask()
      people.ask()
    },
    () => chooseKind(0),
    () => {
      chosen.listed = 0
      choosePeriod(0)
    },
  ]

  function chooseTab(position: number) {
    if (position === tab.value) return
    tab.value = position
    enter[position]()
  }

  /** Asks again for all that didn't come. */
  function retry() {
    for (const figures of [totals, people, covers, products]) if (figures.state === 'failed') figures.ask()
  }

  page.onLoad(enter[0])

  return { retry, totals, people, covers, products, tab, chosen, chooseTab, chooseKind, choosePeriod }
}
