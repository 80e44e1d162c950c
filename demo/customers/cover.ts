import { Hono } from 'hono'
import { sameCode } from '../../src/domain/codes.ts'
import { insureTypes } from '../../src/domain/customers/customer.ts'
import { addDays, getAge, todayText } from '../../src/domain/date.ts'
import { familyOf, relationTo, unknownCustomer } from './customers.ts'
import type { Agent } from '../data.ts'
import { ok, signedIn } from '../http.ts'
import { coversOf } from './policies.ts'
import { findRow, rowsOf, type Store } from '../store.ts'

/** To the cent. */
const sum = (amounts: number[]) => Math.round(amounts.reduce((sum, amount) => sum + amount, 0) * 100) / 100

const ageBands = [
  ['0-17岁', 0, 17],
  ['18-30岁', 18, 30],
  ['31-45岁', 31, 45],
  ['46-60岁', 46, 60],
  ['60岁以上', 61, 200],
] as const

/** What the agent's customers are covered for, family by family and all together. */
export function coverService(demo: Store) {
  /** The agent's customers with their covers. */
  const coveredOf = (agent: Agent) =>
    rowsOf(demo.customers, agent).map((customer) => ({
      customer,
      covers: coversOf(demo, agent, customer),
      age: getAge(customer.customerBirthday),
    }))

  const bands = <Someone extends { age: number }>(first: Someone[], second: Someone[]) =>
    ageBands.map(([key, from, to]) => {
      const count = (people: Someone[]) => people.filter(({ age }) => age >= from && age <= to).length
      return { key, key1: count(first), key2: count(second) }
    })

  return new Hono()
    .use(signedIn(demo))

    .get('/selectFamilyAnalyse', (c) => {
      const main = findRow(demo.customers, c.var.agent, c.req.query('id') ?? '')
      if (!main) return unknownCustomer()
      const members = familyOf(demo, c.var.agent, main).map((member) => {
        const covers = coversOf(demo, c.var.agent, member)
        const insureList = insureTypes.map(({ code: insureType }) => {
          const ofType = covers.filter((cover) => cover.insureType === insureType)
          const total = (field: 'prem' | 'amount') => sum(ofType.map((cover) => cover[field]))
          return { insureType, sumPrem: total('prem'), sumAmount: total('amount') }
        })
        const { id, customerName, customerSex } = member
        const { customerFamilyRole } = relationTo(main, member)
        const sumPrem = sum(covers.map(({ prem }) => prem))
        return { id, customerName, customerSex, customerFamilyRole, sumPrem, insureList }
      })
      return ok(members)
    })

    .get('/selectCustomerStatistics', (c) => {
      const covers = coveredOf(c.var.agent).flatMap(({ covers }) => covers)
      const lastYear = addDays(todayText(), -365)
      return ok({
        customerNumber: rowsOf(demo.customers, c.var.agent).length,
        insureNumber: covers.length,
        toyearSumPrem: sum(covers.filter(({ since }) => since > lastYear).map(({ prem }) => prem)),
        sumPrem: sum(covers.map(({ prem }) => prem)),
      })
    })

    .get('/selectCustomerSexDistribution', (c) => {
      const people = coveredOf(c.var.agent)
      const payers = new Set(rowsOf(demo.policies, c.var.agent).map(({ appntId }) => appntId))
      const applicants = people.filter(({ customer }) => payers.has(customer.id))
      const insured = people.filter(({ covers }) => covers.length)
      const bySex = (group: typeof people) => {
        const male = group.filter(({ customer }) => sameCode(customer.customerSex, '1')).length
        return { male, female: group.length - male }
      }
      return ok({ appnt: bySex(applicants), insure: bySex(insured), list: bands(insured, applicants) })
    })

    .get('/selectCustomerInsureDistribution', (c) => {
      const people = coveredOf(c.var.agent)
      const has = ({ covers }: (typeof people)[number]) =>
        covers.some(({ insureType }) => insureType === c.req.query('insureType'))
      const covered = people.filter(has)
      const others = people.filter((person) => !has(person))
      return ok({ insuredTrue: covered.length, insuredFalse: others.length, list: bands(others, covered) })
    })

    .get('/selectCustomerProductDistribution', (c) => {
      const months = Number(c.req.query('monthNum'))
      const start = months ? addDays(todayText(), -30.4 * months) : ''
      const people = coveredOf(c.var.agent)
      const kinds = { 1: 'illness', 2: 'accident', 3: 'medical', 4: 'annuity' }
      const reply = Object.entries(kinds).map(([code, kind]) => {
        const bought = people.map(({ covers }) =>
          covers.filter(({ insureType, since }) => insureType === code && since > start),
        )
        const names = bought.flat().map(({ prodName }) => prodName)
        const top = [...new Set(names)]
          .map((name) => ({ name, value: names.filter((other) => other === name).length }))
          .sort((a, b) => b.value - a.value)
          .slice(0, 10)
        return { [kind]: top, [`${kind}Num`]: bought.filter((covers) => covers.length).length }
      })
      return ok(Object.assign({}, ...reply))
    })
}
