import { nameOfCode, namedCodes, sameCode, type Code } from '@/domain/codes'
import { fact } from '@/domain/facts/fact'
import { amount, premium } from '@/domain/facts/policy'
import type { Amount } from '@/domain/money'
import type { PolicyView } from './views'

/** A policy in the agency's books, whose insurer has no service of its own. */
interface Policy {
  productName: string
  insuredCode: string
  makeDate: string
  cvaliDate: string
  acceptTime: string
  endDate: string
  totalPrem: Amount
  appntName: string
  appntBirthday: string
  /** The service spells it so. */
  apppntCardId: string
  appntMobile: string
  appntEmail: string
  insuredDetailsList: (Person & { relationToApp?: Code })[]
  beneficiaryDetailsList: (Person & { relationToInsured?: Code; bnfRate?: Code; bnfOrder?: Code })[]
  riskDetailsList: Risk[]
}

interface Person {
  /** Of a beneficiary as well. */
  insuredName?: string
  birthday?: string
  cardNo?: string
  mobile?: string
}

interface Risk {
  riskName: string
  prem?: Amount
  amnt?: Amount
  copies?: Code
  payYears?: Code
  insureYears?: Code
  mainFlag?: Code
}

const relationsToApplicant = namedCodes('0 本人 | 1 孙子孙女 | 2 子女 | 3 配偶 | 4 父母 | 5 祖父祖母')
const relationsToInsured = namedCodes('00 本人 | 01 配偶 | 02 子女 | 03 父母')

const identity = ({ insuredName, birthday, cardNo, mobile }: Person, numberCaption: string) => [
  fact('姓名', insuredName),
  fact('生日', birthday),
  fact(numberCaption, cardNo),
  fact('手机号', mobile, 'phone'),
]

const isRider = ({ mainFlag }: Risk) => mainFlag !== 'Y' && !sameCode(mainFlag, 1)

const riderFacts = ({ riskName, prem, amnt, copies, payYears, insureYears }: Risk) => ({
  title: riskName,
  facts: [
    premium('保费', prem),
    amount('保额', amnt),
    fact('份数', (copies ?? '') === '' ? 1 : copies),
    fact('缴费期间', payYears),
    fact('保险期间', insureYears),
    fact('主附险标识 ', '附险'),
  ],
})

export default {
  request: { method: 'post', path: '/api/insured/fxQueryPolicy' },
  read(policy) {
    const { insuredDetailsList = [], beneficiaryDetailsList = [], riskDetailsList = [] } = policy
    const product = [
      fact('投保单号', policy.insuredCode, 'code'),
      fact('生成日期', policy.makeDate),
      fact('生效日期', policy.cvaliDate),
      fact('承保日期', policy.acceptTime),
      fact('保单结束时间', policy.endDate),
      premium('总保费', policy.totalPrem),
    ]
    const applicant = [
      fact('姓名', policy.appntName),
      fact('生日', policy.appntBirthday),
      fact('证件号码', policy.apppntCardId),
      fact('手机号', policy.appntMobile, 'phone'),
      fact('邮箱', policy.appntEmail),
    ]
    const insured = insuredDetailsList.map((person, position) => ({
      title: `第${position + 1}被保人`,
      facts: [
        fact('投被保人的关系', nameOfCode(relationsToApplicant, person.relationToApp)),
        ...identity(person, '证件号'),
      ],
    }))
    const beneficiaries = beneficiaryDetailsList.map((person, position) => ({
      title: `第${position + 1}受益人`,
      facts: [
        fact('与被保人关系', nameOfCode(relationsToInsured, person.relationToInsured)),
        ...identity(person, '证件号码'),
        fact('受益比例', person.bnfRate),
        fact('受益顺序 ', sameCode(person.bnfOrder, 1) ? '第一被保人' : '第二被保人'),
      ],
    }))
    return {
      cards: [{ title: policy.productName ?? '', facts: product }],
      sections: [
        { title: '投保人信息', facts: applicant },
        { title: '被保人信息', facts: [], groups: insured },
        { title: '受益人信息', facts: [], groups: beneficiaries },
        { title: '产品信息', facts: [], groups: riskDetailsList.filter(isRider).map(riderFacts) },
      ],
    }
  },
} satisfies PolicyView<Policy>
