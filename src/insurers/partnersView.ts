import { nameOfCode, namedCodes, sameCode, type Code, type NamedCode } from '@/domain/codes'
import { fact } from '@/domain/facts/fact'
import { amount, premium } from '@/domain/facts/policy'
import { sumMoney, type Amount } from '@/domain/money'
import type { PolicyView } from './views'

/** An application in the books of the partner who sells the product, whoever insures. */
interface Application {
  cvaliDate: string
  endDate: string
  apiInsuredNewAppnt: Partial<Record<'appntName' | 'appntIdno' | 'appntPhone' | 'appntEmail', string>> & {
    appntIdtype?: Code
  }
  apiInsuredNewInsureList: Insured[]
}

interface Insured {
  relation?: Code
  insureName?: string
  insureIdtype?: Code
  insureIdno?: string
  insuredPhone?: string
  insureEmail?: string
  apiPolicyRiskList?: Risk[]
}

interface Risk {
  riskName: string
  insureYear?: Code
  payYear?: Code
  prem?: Amount
  amnt?: Amount
  sumPrem?: Amount
}

const idTypes = namedCodes(`
  1 身份证
  2 护照
  3 户口本
  4 出生证明
  5 港澳居民往来通行证
  6 台湾往来大陆通行证
  7 军人证
  8 其他
`)
const relations = namedCodes('0 本人 | 1 孙子孙女 | 2 子女 | 3 配偶 | 4 父母 | 5 祖父祖母')

/** Without a code it is the first option. */
const chosen = (codes: NamedCode[], code: Code) => ((code ?? '') === '' ? codes[0].name : nameOfCode(codes, code))

const riskFacts = ({ riskName, insureYear, payYear, prem, amnt }: Risk) => ({
  title: riskName,
  facts: [
    fact('保险期间', sameCode(insureYear, 999) ? '终身' : insureYear),
    fact('缴费期间', sameCode(payYear, 0) ? '趸交' : payYear),
    premium('保费', prem),
    amount('保额', amnt),
  ],
})

const insuredFacts = (person: Insured) => ({
  title: '',
  facts: [
    fact('与投保人的关系', chosen(relations, person.relation)),
    fact('姓名', person.insureName),
    fact('证件类型', chosen(idTypes, person.insureIdtype)),
    fact('证件号码', person.insureIdno),
    fact('手机号码', person.insuredPhone, 'phone'),
    fact('邮箱', person.insureEmail),
  ],
})

export default {
  request: { method: 'post', path: '/yatai/queryPolicyDeatil' },
  read({ cvaliDate, endDate, apiInsuredNewAppnt: applicant, apiInsuredNewInsureList: insured = [] }) {
    const risks = insured.map(({ apiPolicyRiskList = [] }) => apiPolicyRiskList)
    return {
      cards: [
        { title: '', facts: [fact('保险起期', cvaliDate), ...(endDate ? [fact('保险止期', endDate)] : [])] },
        ...(risks[0] ?? []).map(riskFacts),
        {
          title: '投保人信息',
          facts: [
            fact('姓名', applicant?.appntName),
            fact('证件类型', applicant && chosen(idTypes, applicant.appntIdtype)),
            fact('证件号码', applicant?.appntIdno),
            fact('手机号码', applicant?.appntPhone, 'phone'),
            fact('邮箱', applicant?.appntEmail),
          ],
        },
        { title: '被保人信息', facts: [], groups: insured.map(insuredFacts) },
      ],
      total: { title: '总保费', amount: sumMoney(risks.map(([first]) => first?.sumPrem)) },
    }
  },
} satisfies PolicyView<Application>
