import { sameCode } from '../codes'
import { isRightIdNumber } from '../idNumber'
import { beside } from './edit'
import type { InsureForm } from './form'
import { addressTest, formatOf, isRightName, isWrongNumber } from './formats'
import { idTypeOf, isIdNumber, type InsureItem } from './items'

const names = ['appntName', 'insuredName']
const addresses = ['appntAddress', 'insuredAddress']
const format = { idNumber: 0, anyText: 2, whole: 4 }

export const hasWrongNumber = (form: InsureForm, item: InsureItem) =>
  isWrongNumber(idTypeOf(beside(form, item, 'IdType')), item.subValue, beside(form, item, 'Birthday')?.subValue)

/** What is wrong with a typed text. */
export function textFault(form: InsureForm, item: InsureItem) {
  const { label, moduleName, name, subValue: text, limitType, isRequired } = item
  const field = `${moduleName}中的${name}`
  const fault = names.includes(label) && nameFault(moduleName, text)
  if (fault) return fault

  const rule = isIdNumber(item) ? undefined : formatOf(limitType)
  if (isRequired && !text.trim() && (rule || sameCode(limitType, format.anyText))) return `${field}不能为空`
  if (isIdNumber(item)) return hasWrongNumber(form, item) && `请正确输入${field}`

  const fits = sameCode(limitType, format.idNumber) ? isRightIdNumber(text) : (rule?.test(text) ?? true)
  if (text && !fits) return sameCode(limitType, format.whole) ? `${field}只能输入整数` : `请正确输入${field}`
  return addresses.includes(label) && addressFault(field, text)
}

function nameFault(person: string, name: string) {
  if (!name) return `请输入${person}中的姓名`
  if (!isRightName(name)) return `${person}中的姓名格式不正确`
  return name.length > 25 && `${person}中的姓名最长为25个`
}

function addressFault(field: string, address: string) {
  const fault = addressTest(address)
  if (fault) return field + fault
  return address.length < 8 && `${field}最少输入8个字`
}
