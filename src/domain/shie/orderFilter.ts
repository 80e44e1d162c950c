import type { NamedCode } from '../codes'
import { addDays } from '../date'
import type { InsurerConfig } from './settings'

/** Which car orders are listed. Several codes are joined with commas; what is empty leaves every order in. */
export interface OrderFilter {
  status: string
  companyCode: string
  /** The days of the quotes. */
  startDateTime: string
  endDateTime: string
  searchKey: string
}

/** The list's tabs, with the states of the orders in each. */
export const orderTabs = [
  { name: '全部', status: '' },
  { name: '待核保', status: '2,20,30' },
  { name: '待支付', status: '23' },
  { name: '已支付', status: '24,40' },
]

/** The insurers that the filter offers: each once, wherever it quotes. */
export const insurersOf = (configs: InsurerConfig[]): NamedCode[] =>
  configs
    .filter(
      ({ companyCode }, position) => configs.findIndex((config) => config.companyCode === companyCode) === position,
    )
    .map(({ companyCode, companyName }) => ({ code: String(companyCode), name: companyName }))

/** The periods up to today that the filter offers. */
export const periods = [
  { name: '近一周', begin: (today: string) => addDays(today, -7) },
  { name: '近一月', begin: (today: string) => monthsBefore(today, 1) },
  { name: '近三月', begin: (today: string) => monthsBefore(today, 3) },
]

const lengthOf = (year: number, month: number) => new Date(Date.UTC(year, month, 0)).getUTCDate()

/** The same day of an earlier month. Where that one is too short, the day that stands as far from its end as today. */
function monthsBefore(today: string, months: number) {
  const [year, month, day] = today.split('-').map(Number)
  const length = lengthOf(year, month - months)
  const earlier = day > length ? length - (lengthOf(year, month) - day) : day
  return new Date(Date.UTC(year, month - months - 1, earlier)).toISOString().slice(0, 10)
}
