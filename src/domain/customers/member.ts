import { nameOfCode, namedCodes, sameCode, type Code } from '../codes'
import { withoutTime } from '../date'
import type { Fact } from '../facts/fact'
import { idTypes, sexes } from './customer'
import type { Identity } from './identity'

/** A customer with the family that they belong to, as the service gives it. */
export interface Member extends Partial<Record<keyof Identity, Code>> {
  id: string
  familyId?: string
  /** What the member is to the main customer: one of `relations`. */
  relation?: Code
  /** The same in the family's words. */
  customerFamilyRole?: string
}

export const relations = namedCodes('1 孙子孙女 | 2 子女 | 3 配偶 | 4 父母 | 5 祖父祖母')

/** What is missing may be sent as the text "null", and a day may have a time behind it. */
export const textOf = (value: Code) => (value === 'null' ? '' : String(value ?? ''))
export const dayOf = (value: Code) => withoutTime(textOf(value))

export const isMale = ({ customerSex }: Member) => !sameCode(customerSex, '2')

/** The main customer has neither a birthday nor a relation to tell here. */
export function memberFacts(member: Member, isMain: boolean): Fact[] {
  const facts = {
    姓名: member.customerName,
    证件类型: nameOfCode(idTypes, member.customerCertType, '身份证'),
    证件号: member.customerCertNum,
    性别: nameOfCode(sexes, member.customerSex, '男'),
    ...(!isMain && { 生日: dayOf(member.customerBirthday) }),
    手机号: member.customerPhone,
    ...(!isMain && { 关系: nameOfCode(relations, member.relation, '其他') }),
  }
  return Object.entries(facts).map(([caption, value]) => ({ caption, value: textOf(value) }))
}
