import { chosenCode, type Code } from '../codes'
import { educations, idTypes, incomeSources, maritalStates, sexes, socialSecurity, type Customer } from './customer'
import { identityFault, tidied, type Identity } from './identity'
import { dayOf, textOf } from './member'

/** What the agent enters of a customer, all of it texts. */
export interface Profile extends Identity {
  customerHeight: string
  customerWeight: string
  customerMaritalStatus: string
  customerEducation: string
  customerAddress: string
  customerWorkAddress: string
  customerSocialSecurity: string
  customerIncomeSource: string
  /** In units of 万, which the service doesn't know. */
  customerIncome: string
  customerFamilyIncom: string
  customerFamilyOut: string
}

const inTenThousands = (amount: Code) => (Number(amount) ? String(Number(amount) / 10_000) : textOf(amount))
const inYuan = (amount: string) => amount && Number(amount) * 10_000

/** What is known of a customer, as it can be edited. */
export const profileOf = (customer: Partial<Customer> = {}): Profile => ({
  customerName: textOf(customer.customerName),
  customerCertType: chosenCode(idTypes, customer.customerCertType),
  customerCertNum: textOf(customer.customerCertNum),
  customerSex: chosenCode(sexes, customer.customerSex),
  customerBirthday: dayOf(customer.customerBirthday),
  customerPhone: textOf(customer.customerPhone),
  customerHeight: textOf(customer.customerHeight),
  customerWeight: textOf(customer.customerWeight),
  customerMaritalStatus: chosenCode(maritalStates, customer.customerMaritalStatus),
  customerEducation: chosenCode(educations, customer.customerEducation),
  customerAddress: textOf(customer.customerAddress),
  customerWorkAddress: textOf(customer.customerWorkAddress),
  customerSocialSecurity: chosenCode(socialSecurity, customer.customerSocialSecurity),
  customerIncomeSource: chosenCode(incomeSources, customer.customerIncomeSource),
  customerIncome: inTenThousands(customer.customerIncome),
  customerFamilyIncom: inTenThousands(customer.customerFamilyIncom),
  customerFamilyOut: inTenThousands(customer.customerFamilyOut),
})

/** The customer as the service takes them. */
export function customerOf(profile: Profile) {
  const record = tidied(profile)
  return {
    ...record,
    customerBirthday: `${record.customerBirthday} 00:00:00`,
    customerSocialSecurity: Number(record.customerSocialSecurity),
    customerIncomeSource: Number(record.customerIncomeSource),
    customerIncome: inYuan(record.customerIncome),
    customerFamilyIncom: inYuan(record.customerFamilyIncom),
    customerFamilyOut: inYuan(record.customerFamilyOut),
  }
}

const isOutside = (text: string, least: number, most: number) =>
  text !== '' && (Number(text) < least || Number(text) > most)

/** What is wrong with what was entered. */
export function profileFault(profile: Profile) {
  const record = tidied(profile)
  const amounts = [
    ['个人年总收入', record.customerIncome],
    ['家庭年收入', record.customerFamilyIncom],
    ['家庭年支出', record.customerFamilyOut],
  ]
  const numbers = [['身高', record.customerHeight], ['体重', record.customerWeight], ...amounts]

  const identity = identityFault(record)
  if (identity) return identity
  for (const [name, text] of numbers) {
    if (Number.isNaN(Number(text))) return `${name}只能输入数字`
    if (Number(text) < 0) return `${name}不能输入负数`
  }
  for (const [name, text] of amounts) if (!Number.isInteger(Number(text))) return `${name}只能输入整数`
  if (isOutside(record.customerHeight, 30, 250)) return '身高范围30~250，请检查'
  if (isOutside(record.customerWeight, 15, 300)) return '体重范围15~300，请检查'
}
