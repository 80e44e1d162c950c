import { insureTypes } from '../../src/domain/customers/customer.ts'
import { addDays, getAge, todayText } from '../../src/domain/date.ts'
import { soldToPersons } from '../sale/application/saved.ts'
import { products } from '../sale/catalogue.ts'
import { personsOf } from '../sale/policyViews.ts'
import type { Customer } from './customers.ts'
import type { Agent } from '../data.ts'
import { newRow, rowsOf, type Row, type Store } from '../store.ts'

/** A policy that a customer has from somewhere, as the agent has entered it. */
export interface Policy extends Row {
  /** The ids of the applicant and of the insured. */
  appntId: string
  customerId: string
  policyNo: string
  insuranceDate: string
  acceptDate: string
  validTime: string
  prodName: string
  policyRiskList: PolicyRisk[]
  marketCustomerList: { id: string }[]
}

interface PolicyRisk {
  riskName: string
  insureYear: string
  insureYearFlag: string
  payEndYear: string
  payEndYearFlag: string
  prem: string
  amount: string
  isMain: string
  insureType: string
  customerId: string
}

/** What a policy of each kind is like, by the kind's code. The premium grows with the age. */
const usual: Record<string, { amount: number; prem: (age: number) => number; years: string; paid: string }> = {
  1: { amount: 300_000, prem: (age) => 1800 + age * 145, years: '999', paid: '20' },
  2: { amount: 500_000, prem: () => 299, years: '1', paid: '0' },
  3: { amount: 2_000_000, prem: (age) => 240 + age * 16, years: '1', paid: '0' },
  4: { amount: 100_000, prem: () => 10_000, years: '20', paid: '10' },
}

/** The policies that a customer begins with; `payer` applied for them. */
export function takeOutPolicies(demo: Store, agent: Agent, customer: Customer, payer: Customer, covers: string[]) {
  const today = todayText()
  const age = getAge(customer.customerBirthday, today)
  for (const [index, insureType] of covers.entries()) {
    const { amount, prem, years, paid } = usual[insureType]
    const suits = ({ prodTag }: { prodTag: string }) => age < 18 || !prodTag.includes('少儿')
    const offers = products.filter((product) => product.modeTypes[0] === insureType && suits(product))
    const { prodName } = offers[(age + index) % offers.length]
    const row = newRow(demo, agent)
    const day = (later: number) => `${addDays(today, later - ((age * 37 + index * 71) % 600) - 10)} 00:00:00`
    const risk = { riskName: prodName, insureYear: years, insureYearFlag: years === '999' ? '' : '0' }
    const payment = { payEndYear: paid, payEndYearFlag: paid === '0' ? '' : '0', prem: String(prem(age)) }
    demo.policies.push({
      ...row,
      appntId: payer.id,
      customerId: customer.id,
      policyNo: `P${20260000 + Number(row.id)}`,
      insuranceDate: day(0),
      acceptDate: day(1),
      validTime: day(2),
      prodName,
      policyRiskList: [
        { ...risk, ...payment, amount: String(amount), isMain: '1', insureType, customerId: customer.id },
      ],
      marketCustomerList: [],
    })
  }
}

/** What one policy covers a customer for. */
export interface Cover {
  insureType: string
  prodName: string
  prem: number
  amount: number
  /** Since when, "yyyy-mm-dd". */
  since: string
}

/** What customers are covered for: by the policies that the agent entered and by those that the agency sold. */
export function coversOf(demo: Store, agent: Agent, { id, customerCertNum }: Customer): Cover[] {
  const entered = rowsOf(demo.policies, agent)
    .filter(({ customerId }) => customerId === id)
    .flatMap(({ prodName, validTime, policyRiskList }) =>
      policyRiskList.map(({ insureType, prem, amount }) => {
        return { insureType, prodName, prem: Number(prem), amount: Number(amount), since: validTime.slice(0, 10) }
      }),
    )
  const sold = soldToPersons(demo, agent).flatMap((application) => {
    const insured = personsOf(application).insured.filter(({ idNo }) => idNo === customerCertNum)
    const { modeTypes, prodName } = products.find((product) => product.id === application.productId)!
    const cover = { insureType: modeTypes[0], prodName, since: application.changeTime.slice(0, 10) }
    const amount = Number(application.priced.mainRisk?.amount) || 0
    return insured.map(({ computeResult }) => ({ ...cover, prem: Number(computeResult), amount }))
  })
  return [...entered, ...sold].filter(({ insureType }) => insureTypes.some(({ code }) => code === insureType))
}
