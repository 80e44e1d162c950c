import { withoutBlanks } from '../application/values'
import { birthdayIn, isMansNumber, isRightIdNumber } from '../idNumber'
import { readName } from '../typed'

/** Who somebody is, as the agent's customer book keeps it. */
export interface Identity {
  customerName: string
  /** One of the id types. */
  customerCertType: string
  customerCertNum: string
  customerSex: string
  /** "yyyy-mm-dd" */
  customerBirthday: string
  /** May be missing. */
  customerPhone: string
}

/** Sex and birthday stand in the number of an id card, and can't be chosen then. */
export const hasIdCard = ({ customerCertType }: Identity) => customerCertType === '1'

/** Whether the number can't be that of an id card. */
export function isMistyped(person: Identity) {
  const number = withoutBlanks(person.customerCertNum)
  return hasIdCard(person) && number !== '' && !isRightIdNumber(number)
}

/** Takes sex and birthday from the number of an id card, once it is a valid one. */
export function readIdCard(person: Identity) {
  const number = withoutBlanks(person.customerCertNum)
  if (!hasIdCard(person) || !isRightIdNumber(number)) return
  person.customerBirthday = birthdayIn(number)
  person.customerSex = isMansNumber(number) ? '1' : '2'
}

/** What was entered, as it is kept. */
export function tidied<Person extends Identity>(person: Person): Person {
  const texts = Object.entries(person).map(([field, text]) => [field, withoutBlanks(text)])
  return { ...Object.fromEntries(texts), customerName: readName(person.customerName) }
}

/** What is wrong with a name. Letters stand on passports, but on no id card. */
export function nameFault(name: string, takesLetters = false) {
  if (name.length > 25) return '姓名长度不能超过25位'
  const part = takesLetters ? /^[\u4e00-\u9fa5\dA-Za-z ]+$/ : /^[\u4e00-\u9fa5\d]+$/
  if (!name.split('·').every((text) => part.test(text))) {
    return `姓名只能由汉字、${takesLetters ? '字母、' : ''}数字组成`
  }
}

/** What is wrong with what was entered. */
export function identityFault(person: Identity) {
  const { customerName, customerPhone } = person
  const wrongName = nameFault(customerName, !hasIdCard(person))
  if (wrongName) return wrongName
  if (isMistyped(person)) return '身份证号不正确,请检查'
  if (customerPhone && !/^\d{11}$/.test(customerPhone)) return '手机号格式不正确'
}
