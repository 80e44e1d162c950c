import { Hono } from 'hono'
import type { Analysis, Insured } from '../../src/domain/customers/analysis.ts'
import { getAge } from '../../src/domain/date.ts'
import { familyOf, relationTo, unknownCustomer, type Customer } from './customers.ts'
import type { Agent } from '../data.ts'
import { ok, readJson, refuse, signedIn } from '../http.ts'
import { coversOf } from './policies.ts'
import { findRow, newRow, rowsOf, timeText, type Row, type Store } from '../store.ts'

export type AnalysisRow = Row & Analysis

/** The family security analyses. */
export function analysisService(demo: Store) {
  const find = (agent: Agent, id = '') => findRow(demo.analyses, agent, id)

  /** Somebody of a customer's family, as a questionnaire begins with them. */
  function insuredOf(agent: Agent, main: Customer, member: Customer): Insured {
    const { relation, customerFamilyRole } = relationTo(main, member)
    const covers = coversOf(demo, agent, member)
    const amountOf = (type: string) =>
      covers.filter(({ insureType }) => insureType === type).reduce((sum, { amount }) => sum + amount, 0)
    return {
      relationName: customerFamilyRole,
      relation,
      insuredAge: getAge(member.customerBirthday?.slice(0, 10)),
      income: member.customerIncome,
      illnessAmount: amountOf('1'),
      accidentAmount: amountOf('2'),
      medicalAmount: amountOf('3'),
      lifeInsuranceAmount: '',
    }
  }

  return new Hono()
    .use(signedIn(demo))

    .get('/selectFamilySecurity', (c) => {
      const { agent } = c.var
      const main = findRow(demo.customers, agent, c.req.query('customerId') ?? '')
      if (!main) return unknownCustomer()
      return ok(familyOf(demo, agent, main).map((member) => insuredOf(agent, main, member)))
    })

    .post('/add', async (c) => {
      const record = await readJson<Omit<Analysis, 'id' | 'createTime'>>(c)
      const analysis = { ...record, ...newRow(demo, c.var.agent), createTime: timeText() }
      demo.analyses.unshift(analysis)
      return ok(analysis.id)
    })

    .get('/detail', (c) => {
      const analysis = find(c.var.agent, c.req.query('id'))
      return analysis ? ok(analysis) : refuse('分析报告不存在')
    })

    .get('/queryAll', (c) => {
      const { customerId } = c.req.query()
      const analyses = rowsOf(demo.analyses, c.var.agent)
      return ok(customerId ? analyses.filter((analysis) => analysis.customerId === customerId) : analyses)
    })

    .get('/delete', (c) => {
      const analysis = find(c.var.agent, c.req.query('id'))
      if (!analysis) return refuse('分析报告不存在')
      demo.analyses.splice(demo.analyses.indexOf(analysis), 1)
      return ok()
    })
}
