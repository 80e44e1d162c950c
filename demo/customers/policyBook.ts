import { Hono } from 'hono'
import { ok, readForm, readJson, refuse, signedIn } from '../http.ts'
import type { Policy } from './policies.ts'
import { findRow, newRow, rowsOf, type Store } from '../store.ts'

/** Policies are listed with the insured, and with the customer for whom they were entered. */
const concerns = ({ customerId, policyRiskList }: Policy, id: string) =>
  customerId === id || policyRiskList.some((risk) => risk.customerId === id)

/** The policies that the agents have entered for their customers. */
export function policyBook(demo: Store) {
  const nameOf = (id: string) => demo.customers.find((customer) => customer.id === id)?.customerName

  return new Hono()
    .use(signedIn(demo))

    .post('/queryAll', async (c) => {
      const { customerId } = await readForm(c)
      const policies = rowsOf(demo.policies, c.var.agent).filter((policy) => concerns(policy, customerId))
      const list = policies.map((policy) => ({
        ...policy,
        sumPrem: policy.policyRiskList.reduce((sum, { prem }) => sum + Number(prem), 0),
        appntName: nameOf(policy.appntId),
        customerName: nameOf(policy.customerId),
        benefName: policy.marketCustomerList.map(({ id }) => nameOf(id)),
      }))
      return ok({ list })
    })

    .post('/addPolicy', async (c) => {
      const record = await readJson<Policy>(c)
      if (rowsOf(demo.policies, c.var.agent).some(({ policyNo }) => policyNo === record.policyNo)) {
        return refuse('保单号已存在')
      }
      demo.policies.push({ ...record, ...newRow(demo, c.var.agent) })
      return ok()
    })

    .post('/update', async (c) => {
      const record = await readJson<Policy>(c)
      const policy = findRow(demo.policies, c.var.agent, record.id)
      if (!policy) return refuse('保单不存在')
      Object.assign(policy, record)
      return ok()
    })

    .post('/policyInfo', async (c) => {
      const { infoId } = await readJson(c)
      const policy = findRow(demo.policies, c.var.agent, infoId)
      if (!policy) return refuse('保单不存在')
      return ok({ ...policy, appntName: nameOf(policy.appntId), customerName: nameOf(policy.customerId) })
    })

    .post('/delete', async (c) => {
      const { customerId, policyNo } = await readForm(c)
      const policy = rowsOf(demo.policies, c.var.agent).find(
        (policy) => policy.policyNo === policyNo && concerns(policy, customerId),
      )
      if (!policy) return refuse('保单不存在')
      demo.policies.splice(demo.policies.indexOf(policy), 1)
      return ok()
    })
}
