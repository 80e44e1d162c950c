import { sameCode } from '../codes'
import type { Amount } from '../money'
import type { LegacyCover } from './quote'

/* The commercial covers as they were before there were kinds: eleven rows, which a quote keeps as they stand. */

const notTaken = '不投保'

const seatAmounts = '1万 2万 3万 4万 5万 10万 20万 50万 100万'

/** Number and name; where the choice is kept, if there is more to it than to take it or not; what there is to choose. */
const table = `
  1 | 车辆损失险
  2 | 第三者责任险 | amt | 5万 10万 15万 20万 30万 50万 100万 150万 200万 250万 300万 350万 500万
  3 | 司机座位险 | amt | ${seatAmounts}
  4 | 乘客座位险 | amt | ${seatAmounts}
  5 | 全车盗抢
  6 | 划痕险 | amt | 2,000 5,000 1万 2万
  7 | 玻璃单独破碎险 | glassType | 国产玻璃 进口玻璃
  8 | 自燃损失险
  9 | 涉水险
  10 | 车损无法找到第三方
  11 | 指定修理厂 | glassType | 国产 进口`

const kinds = table
  .trim()
  .split('\n')
  .map((line) => {
    const [type, name, field, options] = line.split('|').map((cell) => cell.trim())
    return { type: Number(type), name, field, options: options?.split(' ') }
  })

const kindOf = ({ type }: LegacyCover) => kinds[Number(type) - 1]

/** The cover for the car itself, without which those from 6 on can't be taken. */
const carDamage = 1
const firstAddOn = 6
const repairShop = 11

const isAddOn = ({ type }: LegacyCover) => Number(type) >= firstAddOn
export const isTaken = ({ flag }: LegacyCover) => sameCode(flag, 1)

/** Whether it is taken without a deductible (不计免赔), and whether it can be. */
export const isWaived = ({ kindFlag }: LegacyCover) => sameCode(kindFlag, 1)
export const hasWaiver = ({ type }: LegacyCover) => ![7, 10, repairShop].includes(Number(type))

const nothing = { amt: 0, flag: 0, glassType: 0, kindFlag: 0, rate: 0 }

/** What a new quote begins with: the car itself, and 50000 for third parties. */
export const firstOlderCovers = (): LegacyCover[] =>
  kinds.map(({ type, name }) => {
    const taken = type <= 2 ? 1 : 0
    const amt = type === 2 ? 50_000 : 0
    return { name, type, ...nothing, premium: 0, kindPremium: 0, amt, flag: taken, kindFlag: taken, kindAmt: taken }
  })

/** The rows with what is stored of them in their place. */
export const restoreOlder = (rows: LegacyCover[], stored: LegacyCover[] = []) =>
  rows.map((row) => ({ ...(stored.findLast(({ type }) => sameCode(type, row.type)) ?? row) }))

/** "5万" is kept as 50000, "2,000" as "2000". */
const amountOf = (label: string): Amount => (label.endsWith('万') ? parseInt(label) * 10_000 : label.replace(',', ''))

/** What there is to choose. Some covers are only taken or not. */
export function olderOptions(row: LegacyCover) {
  const { options } = kindOf(row)
  return options && [notTaken, ...options]
}

/** What is chosen, as its option calls it. */
export function olderChoice(row: LegacyCover): Amount {
  const { field, options = [] } = kindOf(row)
  if (!isTaken(row)) return notTaken
  if (field === 'glassType') return options[Number(row.glassType) - 1]
  return options.find((label) => sameCode(amountOf(label), row.amt)) ?? row.amt
}

/** Where the glass comes from, or what a repair shop that is chosen works with. Other covers don't tell. */
export function originOf({ type, glassType }: LegacyCover) {
  if (![7, repairShop].includes(Number(type))) return ''
  return sameCode(glassType, 1) ? '国产' : '进口'
}

/** How much the repair shop costs besides, in percent. */
export const shopRates = ({ glassType }: LegacyCover) =>
  (sameCode(glassType, 1) ? '10 15 20 30' : '15 20 30 40 50 60').split(' ')

export const hasShopRate = (row: LegacyCover) => sameCode(row.type, repairShop) && isTaken(row)

export const clearOlder = (rows: LegacyCover[]) => rows.forEach((row) => Object.assign(row, nothing))

/** Takes a cover by the position of its option, or not with 0. Gives what keeps it from being taken. */
export function chooseOlder(rows: LegacyCover[], row: LegacyCover, position: number) {
  if (!position) return clearOlder(sameCode(row.type, carDamage) ? [row, ...rows.filter(isAddOn)] : [row])
  if (isAddOn(row) && !rows.some((other) => sameCode(other.type, carDamage) && isTaken(other)))
    return '此险为车损的附加险，请投保车损再选择此险'

  const { field, options = [] } = kindOf(row)
  Object.assign(row, { flag: 1 }, hasWaiver(row) && { kindFlag: 1 })
  if (field === 'amt') row.amt = amountOf(options[position - 1])
  if (field === 'glassType') row.glassType = position
  if (hasShopRate(row)) row.rate = shopRates(row)[0]
}

/** At least one of the covers that stand by themselves. */
export const hasMainCover = (rows: LegacyCover[]) => rows.some((row) => !isAddOn(row) && isTaken(row))
