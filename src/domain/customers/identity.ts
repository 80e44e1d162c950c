import { getBirthDay, getSexByID, validateCardNo } from '../idNumber'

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

/** Takes sex and birthday from the number of an id card, once it is a valid one. */
export function readIdCard(person: Identity) {
  if (!hasIdCard(person) || !validateCardNo(person.customerCertNum)) return
  person.customerBirthday = getBirthDay(person.customerCertNum)
  person.customerSex = getSexByID(person.customerCertNum) ? '1' : '2'
}

/** What is wrong with what was entered. */
export function identityFault(person: Identity) {
  const { customerName, customerCertNum, customerPhone } = person
  if (customerName.length > 7) return '姓名长度不能超过7位'
  if (/[^\u4e00-\u9fa5\d]/.test(customerName)) return '姓名只能由汉字、数字组成'
  if (hasIdCard(person) && !validateCardNo(customerCertNum)) return '身份证号不正确,请检查'
  if (customerPhone && !/^\d{11}$/.test(customerPhone)) return '手机号格式不正确'
}
