import { readNumber } from './typed'

export type Amount = string | number | null | undefined

/** An exact number: its digits, and how many of them stand behind the point. 12.50 is 1250n and 2. */
export interface Decimal {
  readonly digits: bigint
  readonly places: number
}

/** Nothing for an amount that is missing or not a number. */
export function readDecimal(amount: Amount): Decimal | undefined {
  const text = String(amount ?? '')
  if (!/^-?\d*\.?\d+$/.test(text)) return undefined
  const [whole, fraction = ''] = text.split('.')
  return { digits: BigInt(whole + fraction), places: fraction.length }
}

export function writeDecimal({ digits, places }: Decimal): string {
  const sign = digits < 0n ? '-' : ''
  const text = String(digits)
    .replace('-', '')
    .padStart(places + 1, '0')
  const point = text.length - places
  return sign + text.slice(0, point) + (places ? `.${text.slice(point)}` : '')
}

/** To two decimals; an exact half goes away from zero. */
export function roundMoney({ digits, places }: Decimal): Decimal {
  if (places <= 2) return { digits: digits * 10n ** BigInt(2 - places), places: 2 }
  const unit = 10n ** BigInt(places - 2)
  const half = digits < 0n ? -unit / 2n : unit / 2n
  return { digits: (digits + half) / unit, places: 2 }
}

/** What was typed, in yuan: "500,000" and "50万" are 500000. What is no amount stays as it is. */
export function typedAmount(text: string): string {
  const [, figure, unit] = /^([\d.]+)(万?)元?$/.exec(readNumber(text)) ?? []
  const amount = readDecimal(figure)
  if (!amount) return text
  return unit ? String((amount.digits * 10000n) / 10n ** BigInt(amount.places)) : figure
}

/** An amount in yuan as a whole number of fen. Nothing for an amount that is missing or not a number. */
export function inFen(amount: Amount): string | undefined {
  const yuan = readDecimal(amount)
  return yuan && String(roundMoney(yuan).digits)
}

/** The amount in units of 万, without trailing zeros. */
export function inTenThousands({ digits, places }: Decimal): Decimal {
  places += 4
  while (places > 0 && digits % 10n === 0n) {
    digits /= 10n
    places--
  }
  return { digits, places }
}

/** An amount at one glance: from 10000 on in units of 万, with a point to two decimals. What is no amount stays as it is. */
export function shortAmount(amount: Amount): Amount {
  const exact = readDecimal(amount)
  if (!exact) return amount
  if (exact.places > 0) return writeDecimal(roundMoney(exact))
  return exact.digits < 10000n ? amount : `${writeDecimal(inTenThousands(exact))}万`
}

/** What a cover pays, with thousands separators; 1 stands for one without an amount of its own. */
export function coverAmount(amount: Amount): string {
  const text = String(amount ?? '')
  if (text === '1') return '投保'
  return text.includes('.') ? text : text.replace(/\B(?=(\d{3})+$)/g, ',')
}

/** The exact sum as a text with two decimals; `minus` is taken away. What is missing or no number counts as nothing. */
export function sumMoney(plus: Amount[], minus: Amount[] = []): string {
  const total = (amounts: Amount[]) => amounts.reduce((sum: Decimal, amount) => add(sum, amount), nothing)
  const { digits, places } = total(minus)
  return writeDecimal(roundMoney(add(total(plus), writeDecimal({ digits: -digits, places }))))
}

const nothing: Decimal = { digits: 0n, places: 0 }

function add(sum: Decimal, amount: Amount): Decimal {
  const more = readDecimal(amount) ?? nothing
  const places = Math.max(sum.places, more.places)
  const digits = (part: Decimal) => part.digits * 10n ** BigInt(places - part.places)
  return { digits: digits(sum) + digits(more), places }
}

/** The amount times an exact factor such as "0.85", as a text with two decimals. */
export function multiplyMoney(amount: Amount, factor: Amount): string {
  const [a, b] = [readDecimal(amount) ?? nothing, readDecimal(factor) ?? nothing]
  return writeDecimal(roundMoney({ digits: a.digits * b.digits, places: a.places + b.places }))
}
