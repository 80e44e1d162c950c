import { Hono } from 'hono'
import { addDays, addYears, todayText } from '../../src/domain/date.ts'
import { sumMoney } from '../../src/domain/money.ts'
import { numberOf, policyNumber, premiumOf, soldToPersons, type Application } from '../sale/application/saved.ts'
import { insurerList, products } from '../sale/catalogue.ts'
import type { Agent } from '../data.ts'
import { ok, paged, readForm, refuse, signedIn } from '../http.ts'
import { people, type Person } from '../people.ts'
import { personsOf } from '../sale/policyViews.ts'
import { findProduct } from '../sale/products.ts'
import { newRow, rowsOf, type Row, type Store } from '../store.ts'

interface Insured extends Person {
  /** What they are to the applicant, if not a child. */
  relation?: string
}

/** A life policy that the agent has sold. */
export interface IssuedPolicy extends Row {
  productId: string
  applicant: Insured
  /** Several in a family policy. */
  insured: Insured[]
  /** Since when, "yyyy-mm-dd". */
  since: string
  premium: number
  amount: number
  /** The number of its application. */
  proposalNumber?: string
}

const [mother, father, son, , , client, , daughter, boy] = people

/** Whole years ago, days from today, applicant, insured, premium, and the sum insured. */
const first = [
  [2, 7, mother, [mother], 6430, 300_000],
  [1, -12, father, [boy], 4280, 500_000],
  [3, -38, son, [son], 5760, 400_000],
  [1, -64, client, [client], 3150.5, 200_000],
  [4, 19, father, [father, boy], 12_000, 100_000],
  [5, 25, people[3], [people[3]], 8600, 300_000],
  [2, -5, people[4], [people[4]], 2988, 150_000],
  [1, 30, son, [daughter], 3660, 600_000],
  [6, -20, mother, [mother], 10_000, 80_000],
  [3, 11, people[6], [people[6]], 1980, 100_000],
  [2, -50, client, [client], 7245, 350_000],
  [1, 3, people[3], [people[3]], 20_000, 200_000],
] as const

/** Every agent begins with the same policies of earlier years. */
export function issueFirstPolicies(demo: Store) {
  const offers = products.filter(({ kind }) => ['重疾', '寿险', '年金'].includes(kind))
  demo.issuedPolicies = demo.agents.flatMap((agent) =>
    first.map(([years, days, applicant, insured, premium, amount], index) => ({
      ...newRow(demo, agent),
      productId: offers[index * 3].id,
      applicant,
      insured: [...insured],
      since: addYears(addDays(todayText(), days), -years),
      premium,
      amount,
    })),
  )
}

/** An application becomes a policy once its premium is paid. */
function policyFrom(application: Application): IssuedPolicy {
  const { id, agentCode, productId, priced, changeTime } = application
  const { applicant, insured } = personsOf(application)
  const person = ({ idNo: idNumber, phone = '', address = '', ...client }: typeof applicant) => {
    return { ...client, idNumber, phone, address }
  }
  return {
    id,
    agentCode,
    productId,
    applicant: person(applicant),
    insured: insured.map(person),
    since: changeTime.slice(0, 10),
    premium: Number(premiumOf(application)),
    amount: Number(priced.mainRisk?.amount) || 0,
    proposalNumber: numberOf(application),
  }
}

/** The newest first. */
export function policiesOf(demo: Store, agent: Agent) {
  const policies = [...soldToPersons(demo, agent).map(policyFrom), ...rowsOf(demo.issuedPolicies, agent)]
  return policies.sort((a, b) => b.since.localeCompare(a.since))
}

export const insurerOf = ({ productId }: IssuedPolicy) =>
  insurerList.find(({ insOrganCodeId }) => insOrganCodeId === findProduct(productId)!.insOrganCodeId)!.insOrganName

/** As the lists show it. */
const listed = (policy: IssuedPolicy) => ({
  id: policy.id,
  policyno: policyNumber(policy),
  appName: policy.applicant.name,
  insName: policy.insured.map(({ name }) => name).join('、'),
  sumprem: policy.premium,
  insOrgName: insurerOf(policy),
})

/** Somebody in a policy; the service begins the names of the fields with who it is. */
const person = (whose: 'app' | 'ins', { name, idNumber, sex, birthday, phone, address }: Insured) => ({
  [whose + 'Name']: name,
  [whose + 'Idtype']: '01',
  [whose + 'Idno']: idNumber,
  [whose + 'Sex']: sex === '男' ? '1' : '2',
  [whose + 'Birthday']: `${birthday} 00:00:00`,
  [whose + 'Phone']: phone,
  [whose + 'Address']: address,
})

function detail(policy: IssuedPolicy) {
  const { applicant, insured, since, premium, amount, id, proposalNumber = `T${id}` } = policy
  /** What is still to come has no day yet. */
  const day = (later: number) => {
    const date = addDays(since, later)
    return date > todayText() ? '' : `${date} 00:00:00`
  }
  const waiver = premium > 2000 ? 120 : 0
  const mainPremium = sumMoney([premium], [waiver])
  const risk = { payMode: '9', payendyearflag: '0', payendyear: 20, insuyearflag: '1' }
  return {
    ...listed(policy),
    proposalprtno: proposalNumber,
    insurancedate: day(-3),
    accepttime: day(-1),
    cvalidate: day(0),
    cusReceiptTime: day(5),
    comReceiptTime: day(6),
    isAutoInsurance: 'N',
    leadMoneyBankName: '中国工商银行',
    leadMoneyAccount: `62220204020${80_000 + Number(id)}`,
    leadMoneyName: applicant.name,
    leadMoneyTransferMethod: '2',
    lifePolicyApplicants: [person('app', applicant)],
    lifePolicyInsurants: insured.map((one) => ({
      ...person('ins', one),
      insRelation: one.idNumber === applicant.idNumber ? '本人' : (one.relation ?? '子女'),
    })),
    lifePolicyRisks: [
      { ...risk, riskName: findProduct(policy.productId)!.prodName, isMain: 'Y', amnt: amount, prem: mainPremium },
      { ...risk, riskName: '附加投保人豁免保险费', isMain: 'N', amnt: premium, prem: waiver },
    ]
      .map((risk, index) => ({ ...risk, insuyear: index ? 60 : '999' }))
      .filter(({ prem }) => Number(prem) > 0),
  }
}

export function issuedPolicies(demo: Store) {
  return new Hono()
    .use(signedIn(demo))

    .get('/queryPolicyAll', (c) => {
      const { policyNo = '', ...paging } = c.req.query()
      const found = policiesOf(demo, c.var.agent)
        .map(listed)
        .filter(({ policyno, appName, insName }) =>
          [policyno, appName, insName].some((text) => text.includes(policyNo)),
        )
      return paged(found, paging)
    })

    .post('/queryPolicyById', async (c) => {
      const { id } = await readForm(c)
      const policy = policiesOf(demo, c.var.agent).find((policy) => policy.id === id)
      return policy ? ok(detail(policy)) : refuse('保单不存在')
    })
}
