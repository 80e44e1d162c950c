import { addYears, daysBetween, getAge, todayText } from '../date'
import { birthdayIn, isMansNumber, isRightIdNumber } from '../idNumber'
import { insurerRule } from '@/insurers'
import { forLife } from './dates'
import { beside, empty, fill, subjectOf, type FormStep } from './edit'
import { policySection, sectionOf, type InsureForm } from './form'
import { isAccountNumber, tellsPerson } from './formats'
import { idTypeOf, isIdNumber, itemOf, type InsureItem } from './items'
import { followPersons } from './recompute'

const insurerOf = ({ productInfo }: InsureForm) => insurerRule(productInfo.insOrganCodeId)

/** What the agent has typed, once the input is left. */
export function enterText(form: InsureForm, item: InsureItem, text: string, today = todayText()): FormStep[] {
  fill(item, text)
  if (isIdNumber(item)) return followIdNumber(form, item, today)

  const account = itemOf(sectionOf(form, policySection)?.moduleList ?? [], 'newAccName')
  if (item.label === 'appntName' && account && insurerOf(form).applicantsAccount) fill(account, text)
  return textChecks[subjectOf(item)]?.(item, form) ?? []
}

const textChecks: Record<string, (item: InsureItem, form: InsureForm) => FormStep[]> = {
  Stature: (stature, form) => compareMeasures(stature, beside(form, stature, 'Weight')),
  Weight: (weight, form) => compareMeasures(weight, beside(form, weight, 'Stature')),

  Salary(item) {
    const { moduleName, name, subValue: salary } = item
    if (Number(salary) >= 100) return [['dialog', `${moduleName}年收入为${salary}万元`]]
    if (Number(salary) >= 0) return []
    empty(item)
    return Number(salary) < 0 ? [['dialog', `${moduleName}年收入不能是负数`]] : [['toast', `${name}只能输入数字`]]
  },

  accNo(item) {
    if (!item.subValue || isAccountNumber(item.subValue)) return []
    empty(item)
    return [['dialog', `${item.name}不正确`]]
  },
}

/** Whoever weighs more kilograms than he measures centimetres has probably mixed them up. */
function compareMeasures(item: InsureItem, other?: InsureItem): FormStep[] {
  if (!item.subValue || !other?.subValue) return []
  const [stature, weight] = subjectOf(item) === 'Stature' ? [item, other] : [other, item]
  const areMixedUp = Number(stature.subValue) <= Number(weight.subValue)
  const told = `${item.moduleName}:${item.name}为${item.subValue},${other.name}为${other.subValue}`
  return areMixedUp ? [['dialog', told]] : []
}

/** Sex and birthday follow a valid id number, and with them the price. */
function followIdNumber(form: InsureForm, item: InsureItem, today: string): FormStep[] {
  const isRegister = idTypeOf(beside(form, item, 'IdType')).includes('户口')
  const birthday = birthdayIn(item.subValue)
  const refusal = isRegister && isRightIdNumber(item.subValue) && registerFault(form, item, birthday, today)
  if (refusal) return [refusal]
  if (!readNumber(form, item)) return []

  const end = beside(form, item, 'IdExpDate')
  const keepsEnd = insurerOf(form).keepsIdEnd && (isRegister || item.label !== 'insuredIdNo')
  if (end && !keepsEnd) empty(end)
  if (end && isRegister && item.label === 'insuredIdNo') endRegister(form, end, birthday)
  return followPersons(form, item)
}

/** Fills in sex and birthday; false when the number tells none. */
export function readNumber(form: InsureForm, item: InsureItem) {
  if (!tellsPerson(idTypeOf(beside(form, item, 'IdType'))) || !isRightIdNumber(item.subValue)) return false
  const born = beside(form, item, 'Birthday')
  fillSex(beside(form, item, 'Sex'), item.subValue)
  if (born) fill(born, birthdayIn(item.subValue))
  return true
}

function fillSex(item: InsureItem | undefined, idNumber: string) {
  if (!item) return
  const sex = isMansNumber(idNumber) ? '男' : '女'
  const position = item.optValues.findLastIndex(({ name }) => name.includes(sex))
  fill(item, sex, `${sex}:${item.optValues[position]?.label ?? ''}`)
  item.selIndex = position < 0 ? undefined : position
}

/** Grown-ups have an id card. */
function registerFault(form: InsureForm, item: InsureItem, birthday: string, today: string): FormStep | undefined {
  const { registerUntil } = insurerOf(form)
  if (registerUntil) {
    return getAge(birthday, today) > registerUntil ? ['dialog', `年龄超过${registerUntil}岁不能选择户口簿`] : undefined
  }
  return daysBetween(today, birthday) >= 18 * 365 ? ['dialog', '年龄超过18岁不能选择户口簿', item] : undefined
}

/** Some insurers know until when the household register of an insured child is valid. */
function endRegister(form: InsureForm, end: InsureItem, birthday: string) {
  const { registerEnd } = insurerOf(form)
  if (registerEnd) fill(end, registerEnd === 'never' ? forLife : addYears(birthday, 18))
}
