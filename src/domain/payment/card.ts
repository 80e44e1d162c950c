import { formatOf } from '../application/formats'
import type { ItemOption } from '../application/items'
import type { SavedApplication } from '../application/saved'
import { codeOf, nameOf, pathNames } from '../application/values'
import { sameCode, type Code, type NamedCode } from '../codes'
import { parseList } from '../json'
import type { Amount } from '../money'
import { premiumOf } from './premium'

/** A bank card with what an insurer wants to know of it: texts and codes, by the names under which they are sent. */
export type Card = Record<string, string>

/** A line of the payment page. */
export interface CardRow {
  title: string
  key: string
  /** Choices keep a code. A place keeps its path and can't be changed here. */
  kind?: 'choice' | 'place'
  options?: readonly NamedCode[]
  editable?: boolean
  /** Typed with the keyboard for digits. */
  digits?: boolean
  /** An id number: its letters are capitals. */
  capitals?: boolean
}

/** A row filled from the application, and the item that it shows, if that has another key. */
export interface SavedRow extends CardRow {
  item?: string
}

export interface CardForm {
  rows: CardRow[]
  card: Card
}

/** A card from which a premium is taken. */
export interface CardBill extends CardForm {
  /** In yuan. */
  amount: Amount
}

/** The applicant's card, as applications keep it. */
export const applicantsCard: SavedRow[] = [
  { title: '投保人姓名', key: 'appntName' },
  { title: '证件类型', key: 'appntIdType', kind: 'choice' },
  { title: '投保人证件号', key: 'appntIdNo' },
  { title: '投保人手机号', key: 'appntMobile' },
  { title: '银行', key: 'bank', kind: 'choice' },
  { title: '卡号', key: 'accNo' },
]
export const accountPlace: SavedRow = { title: '开户行地址', key: 'accArea', kind: 'place' }

/** What isn't among the options gives way to the first of them. */
const offered = (options: readonly NamedCode[], wanted: Code) =>
  (options.find(({ code }) => sameCode(code, wanted)) ?? options[0])?.code ?? ''

/** Reads the rows from a record that has their keys. */
export function cardOf(record: Record<string, unknown>, rows: CardRow[]): CardForm {
  const read = ({ key, options }: CardRow) => {
    const value = String(record[key] ?? '')
    return [key, options ? offered(options, value) : value]
  }
  return { rows, card: Object.fromEntries(rows.map(read)) }
}

/** What the customer has chosen stays a choice, also where it isn't offered: the bank of an account is no other one. */
function withChosen(options: NamedCode[], choice: string) {
  const chosen = { code: codeOf(choice), name: nameOf(choice) }
  const isThere = !chosen.code || options.some(({ code }) => sameCode(code, chosen.code))
  return isThere ? options : [chosen, ...options]
}

/** What an application costs, from the card that it names. Its items bring the options along. */
export function savedBill(application: Partial<SavedApplication>, rows: SavedRow[]): CardBill {
  const { apiInsuredItemList: items = [] } = application
  const saved = rows.map((row) => {
    const item = items.find(({ label }) => label === (row.item ?? row.key))
    const value = item?.defValue ?? ''
    if (row.kind !== 'choice') return { row, value }
    const options = parseList<ItemOption>(item?.optValue).map(({ label: code, name }) => ({ code, name }))
    return { row: { ...row, options: withChosen(options, value) }, value: codeOf(value) }
  })
  const record = Object.fromEntries(saved.map(({ row, value }) => [row.key, value]))
  const shown = saved.map(({ row }) => row)
  return { ...cardOf(record, shown), amount: premiumOf(application) }
}

export const chosenName = ({ key, options = [] }: CardRow, card: Card) =>
  options.find(({ code }) => code === card[key])?.name ?? ''

/** The value of a row as it is read. */
export function shownValue(row: CardRow, card: Card) {
  if (row.options) return chosenName(row, card)
  return row.kind === 'place' ? pathNames(card[row.key]) : card[row.key]
}

/** The first row without an answer, to be told. A choice always has one. */
export function gapIn({ rows, card }: CardForm) {
  const row = rows.find(({ key, options }) => !options && !card[key])
  return row && `${row.title}未填写`
}

/** Why nothing can be taken from a card whose number stands under that key. */
export function cardFault(form: CardForm, numberKey: string) {
  const hasDigitsOnly = formatOf(4)!.test(form.card[numberKey])
  return gapIn(form) ?? (hasDigitsOnly ? undefined : '银行卡号只能输入数字')
}
