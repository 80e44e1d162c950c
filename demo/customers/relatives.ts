import { Hono } from 'hono'
import { sameCode } from '../../src/domain/codes.ts'
import type { Customer as CustomerRecord } from '../../src/domain/customers/customer.ts'
import { familyOf, relationTo, unknownCustomer, type Customer } from './customers.ts'
import type { Agent } from '../data.ts'
import { ok, readJson, refuse, signedIn } from '../http.ts'
import { findRow, newRow, rowsOf, type Store } from '../store.ts'

/** How many generations a relative is below the main customer, by the code of the relation. */
const below: Record<string, number> = { 1: 2, 2: 1, 3: 0, 4: -1, 5: -2 }

type MemberRecord = CustomerRecord & { masterId: string; relation: string }

const sameId = (a: CustomerRecord, b: CustomerRecord) =>
  sameCode(a.customerCertType, b.customerCertType) && a.customerCertNum === b.customerCertNum

/** Who belongs to whose family. */
export function familyService(demo: Store) {
  const find = (agent: Agent, id = '') => findRow(demo.customers, agent, id)

  function placeOf({ masterId, relation }: MemberRecord, agent: Agent) {
    const main = find(agent, masterId)
    if (!main || !(relation in below)) return
    const generation = main.generation + below[relation]
    if (relation === '3') main.customerMaritalStatus = '2'
    return { familyId: main.familyId, generation, ...(relation === '3' && { customerMaritalStatus: '2' }) }
  }

  return (
    new Hono()
      .use(signedIn(demo))

      .get('/selectFamilyList', (c) => {
        const main = find(c.var.agent, c.req.query('id'))
        if (!main) return unknownCustomer()
        return ok(familyOf(demo, c.var.agent, main).map((member) => ({ ...member, ...relationTo(main, member) })))
      })

      .post('/add', async (c) => {
        const { masterId, relation, ...record } = await readJson<MemberRecord>(c)
        const place = placeOf({ ...record, masterId, relation }, c.var.agent)
        if (!place) return unknownCustomer()
        demo.customers.push({ ...record, ...newRow(demo, c.var.agent), ...place })
        return ok()
      })

      .post('/update', async (c) => {
        const { masterId, relation, ...record } = await readJson<MemberRecord>(c)
        const member = find(c.var.agent, record.id)
        const place = placeOf({ ...record, masterId, relation }, c.var.agent)
        if (!member || !place) return unknownCustomer()
        Object.assign(member, record, place)
        return ok()
      })

      // The member leaves the family and stays a customer.
      .get('/delete', (c) => {
        const member = find(c.var.agent, c.req.query('id'))
        if (!member) return unknownCustomer()
        member.familyId = `F${member.id}`
        return ok()
      })

      // What else is known under the members' ids becomes the members' own.
      .get('/mergeCustomer', (c) => {
        const main = find(c.var.agent, c.req.query('id'))
        if (!main) return unknownCustomer()
        for (const member of familyOf(demo, c.var.agent, main)) {
          const doubles = rowsOf(demo.customers, c.var.agent).filter(
            (customer) => sameId(customer, member) && customer.familyId !== main.familyId,
          )
          doubles.forEach((double) => absorb(member, double))
        }
        return ok()
      })
  )

  function absorb(member: Customer, double: Customer) {
    demo.policies.forEach((policy) => {
      if (policy.customerId === double.id) policy.customerId = member.id
      if (policy.appntId === double.id) policy.appntId = member.id
    })
    demo.customers.splice(demo.customers.indexOf(double), 1)
  }
}

/** Finds the customers who have the same id. */
export function idSearch(demo: Store) {
  return new Hono().use(signedIn(demo)).get('/checkCustomer', (c) => {
    const { certType, certNum } = c.req.query()
    if (!certNum) return refuse('证件号不能为空')
    const customers = rowsOf(demo.customers, c.var.agent)
    return ok(
      customers.filter(
        ({ customerCertType, customerCertNum }) => sameCode(customerCertType, certType) && customerCertNum === certNum,
      ),
    )
  })
}
