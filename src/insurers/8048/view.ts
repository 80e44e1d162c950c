import { nameOfCode, namedCodes, type Code } from '@/domain/codes'
import { fact } from '@/domain/facts/fact'
import { amount, premium } from '@/domain/facts/policy'
import type { Amount } from '@/domain/money'
import type { PolicyView } from '@/insurers/views'

interface Policy {
  risk: { riskName: string; insuDueDate: string; payDue: string; beamt: Amount; prem: Amount }[]
  appnt: Person[]
  /** Empty where the applicant is insured. */
  insured: Person[]
  prem: Amount
}

interface Person {
  name?: string
  idKind?: Code
  idCode?: string
  sex?: Code
  birthday?: string
  zipCode?: string
  address?: string
  mobile?: string
}

const idKinds = namedCodes('0 身份证')
const sexes = namedCodes('0 男')

const identity = (person?: Person) => [
  fact('姓名', person?.name),
  fact('证件类型', person && nameOfCode(idKinds, person.idKind, '其他')),
  fact('证件号', person?.idCode),
  fact('性别', person && nameOfCode(sexes, person.sex, '女')),
  fact('出生日期', person?.birthday),
]

export default {
  request: { method: 'post', path: '/api/insured/policyDetail' },
  read({ risk = [], appnt: [applicant] = [], insured: [insured] = [], prem }) {
    const contact = [
      fact('邮编', applicant?.zipCode),
      fact('详细地址', applicant?.address),
      fact('移动电话', applicant?.mobile, 'phone'),
    ]
    return {
      cards: risk.map(({ riskName, insuDueDate, payDue, beamt, prem }) => ({
        title: riskName,
        facts: [fact('保险期间', insuDueDate), fact('缴费年期', payDue), amount('保额', beamt), premium('保费', prem)],
      })),
      sections: [
        { title: '投保人信息', facts: [...identity(applicant), ...contact] },
        { title: '被保人信息', facts: insured ? identity(insured) : [fact('与投保人关系', '本人')] },
      ],
      total: { title: '总保费', amount: String(prem ?? '') },
    }
  },
} satisfies PolicyView<Policy>
