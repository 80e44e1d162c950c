import { sameCode, type Code } from '../codes'
import { addDays, addYears, getAge, todayText } from '../date'
import { insurerRule } from '@/insurers'
import { beside, fill, subjectOf, type FormStep } from './edit'
import type { InsureForm } from './form'
import { behaves, behaviour, chosenOption, control, isKind, type InsureItem } from './items'
import { followPersons } from './recompute'

/** Ids that are valid for life have this in place of the day on which they expire. */
export const forLife = '1'

/** A window tells its days as distances from today, each increased by 1000: "1001,1030". */
function windowOf({ defType }: InsureItem) {
  const [from, to] = String(defType ?? '')
    .split(',')
    .map((days) => Number(days) - 1000)
  return from >= 0 ? { from, to } : undefined
}

/** The days that can be picked. */
export function dateLimits(item: InsureItem, today = todayText()): { earliest: string; latest?: string } {
  const window = windowOf(item)
  if (!window) return { earliest: behaves(item, behaviour.longTerm) ? addDays(today, 1) : addYears(today, -100) }
  const { from, to } = window
  return { earliest: addDays(today, from), latest: to === undefined ? undefined : addDays(today, to) }
}

/** A date with a window always holds one. */
export const hasWindow = (item: InsureItem) => isKind(item, control.date) && windowOf(item) !== undefined

/** An id that ends can't be chosen to end before tomorrow. */
export const isOver = (end = '', today = todayText()) => end.length > 1 && end <= today

/** Days go by while an application lies open or saved: this one can't be chosen any more. */
export function hasPassed(item: InsureItem, today = todayText()) {
  if (behaves(item, behaviour.longTerm)) return isOver(item.subValue, today)
  return hasWindow(item) && item.subValue !== '' && item.subValue < dateLimits(item, today).earliest
}

/** An id, of a person in the form or of a beneficiary. */
export interface Id {
  /** The code of its type. */
  type: Code
  birthday?: string
  start?: string
  end?: string
}

const isIdCard = ({ type }: Id) => sameCode(type, 0)

const longestValidity = [
  { age: 15, years: 5, text: '0-15周岁时，身份证有效期需小于等于5年' },
  { age: 25, years: 10, text: '16-25周岁时，身份证有效期需小于等于10年' },
  { age: 45, years: 20, text: '26-45周岁时，身份证有效期需小于等于20年' },
  { age: Infinity, years: 20, text: '46周岁以上时，身份证有效期需小于等于20或长期' },
]

/** Why an id card can't be valid for so long; empty when it can. */
export function validityFault(id: Id, insurer: Code, today = todayText()) {
  const { birthday, start, end } = id
  if (!isIdCard(id) || !birthday || !end) return ''
  const from = (insurerRule(insurer).countsIdFromStart && start) || today
  const { years, text } = longestValidity.find(({ age }) => getAge(birthday, today) <= age)!
  return end > addYears(from, years) ? text : ''
}

/** Id cards are valid for life from the age of 46 on. */
export const canBeForLife = (id: Id, today = todayText()) => !isIdCard(id) || getAge(id.birthday, today) >= 46

function idBeside(form: InsureForm, item: InsureItem): Id {
  const type = beside(form, item, 'IdType')
  const dateOf = (subject: string) => beside(form, item, subject)?.subValue
  return {
    type: type && chosenOption(type)?.label,
    birthday: dateOf('Birthday'),
    start: dateOf('IdStartDate'),
    end: dateOf('IdExpDate'),
  }
}

/** A picked date. */
export function enterDate(form: InsureForm, item: InsureItem, date: string, today = todayText()): FormStep[] {
  fill(item, date)
  const id = idBeside(form, item)
  switch (subjectOf(item)) {
    case 'Birthday':
      return followPersons(form, item)
    case 'IdStartDate': {
      const isUnborn = id.birthday && id.birthday > date
      return isUnborn ? [['dialog', `${item.moduleName}-证件有效期不能小于出生日期`, item]] : []
    }
    case 'IdExpDate': {
      const fault = validityFault(id, form.productInfo.insOrganCodeId, today)
      return fault ? [['dialog', `${item.moduleName}-${item.name}:年龄${fault}`, item]] : []
    }
  }
  return []
}

/** "长期": the id doesn't expire. */
export function enterForLife(form: InsureForm, item: InsureItem, today = todayText()): FormStep[] {
  if (!canBeForLife(idBeside(form, item), today)) return [['toast', '当前年龄不可选择长期']]
  fill(item, forLife)
  return []
}
