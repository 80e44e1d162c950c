import { carIdTypes, nameOfCode } from '../codes'
import { fact, type FactGroup } from '../facts/fact'
import { personIn } from './persons'
import type { CarPolicy } from './policy'

/** The car and when its covers begin, with the numbers of the policies, or else of the proposals. */
export function carFacts({ policyCar, policyRisk }: CarPolicy) {
  const { startTimeMtpl, startTimeMotor, mtplPid, mtplNo, motorPid, motorNo } = policyRisk
  const number = (cover: string, policy?: string, proposal?: string) =>
    fact(
      `${cover}${policy ? '保单号' : '投保单号'}`,
      policy || proposal || '无',
      policy || proposal ? 'code' : undefined,
    )
  return [
    fact('车牌号', policyCar.licenseNo),
    fact('品牌型号', policyCar.moldName),
    fact('交强险起保时间', startTimeMtpl || '无'),
    fact('商业险起保时间', startTimeMotor || '无'),
    number('交强险', mtplPid, mtplNo),
    number('商业险', motorPid, motorNo),
  ]
}

const persons = [
  { title: '车主信息', prefix: 'owner' },
  { title: '被保险人信息', prefix: 'holder' },
  { title: '投保人信息', prefix: 'insured' },
] as const

export const personFacts = ({ policyPerson }: CarPolicy): FactGroup[] =>
  persons.map(({ title, prefix }) => {
    const { Name, IdType, IdCard, Phone } = personIn(policyPerson, prefix)
    const identity = [fact('姓名', Name), fact('证件类型', nameOfCode(carIdTypes, IdType)), fact('证件号码', IdCard)]
    return { title, facts: prefix === 'owner' ? identity : [...identity, fact('手机号码', Phone, 'phone')] }
  })
