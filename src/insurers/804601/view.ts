import { nameOfCode, namedCodes, sameCode, type Code } from '@/domain/codes'
import { fact } from '@/domain/facts/fact'
import { amount, premium } from '@/domain/facts/policy'
import type { Amount } from '@/domain/money'
import type { PolicyView } from '@/insurers/views'

interface Policy {
  productName: string
  mult: Code
  socialSecurity: Code
  ensure: string
  chargeYear: string
  amnt: Amount
  prem: Amount
  insuredTime: string
  svaliDate: string
  evaliDate: string
  payTime: string
  benefType: Code
  apiHuaguiPolicyApplicant: Partial<Record<`app${Detail | 'Email'}`, string>>
  /** The service spells it so. */
  apihuaguiPolicyInsurant: Partial<Record<`ins${Detail | 'Relation'}`, string>>
  apiHuaguiPolicyBenefList: Partial<Record<BeneficiaryField, string>>[]
}

type Detail = 'Name' | 'Idtype' | 'Idno' | 'Sex' | 'Birthday' | 'Address' | 'Phone'
type BeneficiaryField =
  | 'benefName'
  | 'benefIdtype'
  | 'benefIdno'
  | 'benefSex'
  | 'benefBirthday'
  | 'bnfLot'
  | 'relationToInsured'
  | 'idEndDate'

const beneficiaryTypes = namedCodes('0 身故受益人 | 1 法定受益人')
const socialSecurity = namedCodes('0 无社保 | 1 有社保')
const coverTerms = namedCodes('5Y 5年 | 10Y 10年 | 20Y 20年 | 30Y 30年 | 60A 至60周岁 | 70A 至70周岁 | 105A 终身')
const paymentTerms = namedCodes('0C 趸交 | 5Y 5年 | 10Y 10年 | 20Y 20年 | 30Y 30年')
const idTypes = namedCodes('0 身份证')
const sexes = namedCodes('0 男 | 1 女')
const relations = namedCodes('00 本人 | 01 父母 | 02 配偶 | 03 子女')

const identity = (name?: string, idType?: string, idNo?: string, sex?: string, birthday?: string) => [
  fact('姓名', name),
  fact('证件类型', nameOfCode(idTypes, idType)),
  fact('证件号', idNo),
  fact('性别', nameOfCode(sexes, sex)),
  fact('出生日期', birthday),
]

function applicantFacts(applicant: Policy['apiHuaguiPolicyApplicant']) {
  const { appName, appIdtype, appIdno, appSex, appBirthday, appEmail, appAddress, appPhone } = applicant
  return [
    ...identity(appName, appIdtype, appIdno, appSex, appBirthday),
    fact('邮箱', appEmail),
    fact('详细地址', appAddress),
    fact('移动电话', appPhone, 'phone'),
  ]
}

function insuredFacts(insured: Policy['apihuaguiPolicyInsurant']) {
  const { insName, insIdtype, insIdno, insSex, insBirthday, insAddress, insRelation, insPhone } = insured
  const relation = fact('与投保人关系', nameOfCode(relations, insRelation))
  if (insRelation === '00') return [relation]
  return [
    ...identity(insName, insIdtype, insIdno, insSex, insBirthday),
    fact('详细地址', insAddress),
    relation,
    fact('移动电话', insPhone, 'phone'),
  ]
}

function beneficiaryFacts(beneficiary: Policy['apiHuaguiPolicyBenefList'][number], position: number) {
  const { benefName, benefIdtype, benefIdno, benefSex, benefBirthday } = beneficiary
  return {
    title: `第${position + 1}受益人`,
    facts: [
      ...identity(benefName, benefIdtype, benefIdno, benefSex, benefBirthday),
      fact('收益比例', beneficiary.bnfLot),
      fact('与被保人关系', nameOfCode(relations, beneficiary.relationToInsured)),
      fact('证件有效期', beneficiary.idEndDate),
    ],
  }
}

export default {
  request: { method: 'post', path: '/api/insured/huaGuiSelectDetail' },
  read(policy) {
    const { apiHuaguiPolicyApplicant: applicant = {}, apihuaguiPolicyInsurant: insured = {}, benefType } = policy
    const beneficiaries = (policy.apiHuaguiPolicyBenefList ?? []).map(beneficiaryFacts)
    const product = [
      fact('份数', `${policy.mult ?? ''}份`),
      fact('社保标记', nameOfCode(socialSecurity, policy.socialSecurity)),
      fact('保险期间', nameOfCode(coverTerms, policy.ensure)),
      fact('缴费年期', nameOfCode(paymentTerms, policy.chargeYear)),
      amount('保额', policy.amnt),
      premium('保费', policy.prem),
      fact('出单时间', policy.insuredTime),
      fact('保单生效日期', policy.svaliDate),
      fact('保单终止日期', policy.evaliDate),
      fact('支付时间', policy.payTime),
      // The service knows policies only.
      fact('保单状态', '生效'),
      fact('受益人类型', nameOfCode(beneficiaryTypes, benefType)),
    ]
    return {
      cards: [{ title: policy.productName ?? '', facts: product }],
      sections: [
        { title: '投保人信息', facts: applicantFacts(applicant) },
        { title: '被保人信息', facts: insuredFacts(insured) },
        ...(sameCode(benefType, 1) ? [] : [{ title: '受益人信息', facts: [], groups: beneficiaries }]),
      ],
      total: { title: '保费', amount: String(policy.prem ?? '') },
    }
  },
} satisfies PolicyView<Policy>
