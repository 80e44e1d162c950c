import { isMobileNumber } from '@/domain/checks'
import type { Code } from '@/domain/codes'
import { addDays } from '@/domain/date'
import { fact } from '@/domain/facts/fact'
import type { State, Summary } from '@/domain/facts/summary'
import type { CarCustomer } from './quote'

/** A customer's car, as lists show it. */
export interface CustomersCar {
  licenseNo: string
  /** How many days its policy has left, or a text that says how it stands. */
  policyStatus?: Code
  moldName?: string
  ownerName?: string
  /** When it was entered, and by whom. */
  updateTime?: string
  agentName?: string
}

export const isCount = (status: Code) => /^-?\d+$/.test(String(status ?? ''))

function expiryOf(status: Code): State | undefined {
  if (isCount(status)) return { text: `距到期${status}天`, meaning: 'waiting' }
  if (!status) return
  const meaning = status === '已脱保' ? 'failed' : status === '未脱保' ? 'plain' : 'good'
  return { text: String(status), meaning }
}

export const carSummary = ({ licenseNo, policyStatus, moldName, ownerName }: CustomersCar): Summary => ({
  title: licenseNo,
  state: expiryOf(policyStatus),
  facts: [fact('品牌型号', moldName), fact('车主姓名', ownerName)],
})

/** By when their policies end: whenever, within so many days, or between two days. */
export const expiryRanges = [
  { name: '全部客户', days: 0 },
  { name: '续保期客户', days: 90 },
  { name: '自定义到期', days: undefined },
]

export interface ExpiryFilter {
  /** The position of the range. */
  range: number
  startDate: string
  endDate: string
}

/** The days between which policies are to end, if that matters. */
export function expiryDays({ range, startDate, endDate }: ExpiryFilter, today: string) {
  const { days } = expiryRanges[range]
  if (days === undefined) return { startDate, endDate }
  return days ? { startDate: today, endDate: addDays(today, days) } : { startDate: '', endDate: '' }
}

/** Stands for a customer without a label. */
export const noLabel = '无标签'

/** Why the customer can't be saved. */
export function customerFault({ name, phone1, phone2 }: CarCustomer) {
  if (!name) return '请填写姓名'
  if (!phone1) return '请填写联系电话1'
  if (!isMobileNumber(phone1)) return '联系电话1格式不正确'
  if (phone2 && !isMobileNumber(phone2)) return '联系电话2格式不正确'
}
