import { dayOf } from './member'
import { todayText } from '../date'

/** A customer as the lists show them. */
export interface ListedCustomer {
  id: string
  customerName: string
  /** A missing one may come as the text "null". */
  customerPhone?: string
  /** "yyyy-mm-dd", often with a time behind it. */
  customerBirthday?: string
  weixinAvatarPath?: string
}

/** Somebody who opened in WeChat what the agent shared. */
export interface Visitor {
  id: string
  weixinNickname?: string
  weixinAvatarPath?: string
  /** The customer who they are, once the agent has said so. */
  customerId?: string
}

/** The days from today to the next birthday. One on 29 February is on 1 March in other years. */
function getDaysToBirthday(month: number, day: number, today = todayText()): number {
  const [year, thisMonth, thisDay] = today.split('-').map(Number)
  if (month === thisMonth && day === thisDay) return 0
  const now = Date.UTC(year, thisMonth - 1, thisDay)
  const thisYear = Date.UTC(year, month - 1, day)
  const next = thisYear > now ? thisYear : Date.UTC(year + 1, month - 1, day)
  return (next - now) / 86_400_000
}

/** How near a customer's birthday is, in words; nothing when it is not `within` so many days. */
export function birthdayNote({ customerBirthday }: ListedCustomer, within = Infinity, today = todayText()) {
  const [, month, day] = dayOf(customerBirthday).split('-').map(Number)
  if (!day) return ''
  const days = getDaysToBirthday(month, day, today)
  if (days >= within) return ''
  return days ? `${days}天后生日` : '今天生日'
}
