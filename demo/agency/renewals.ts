import { Hono } from 'hono'
import { followUpKinds } from '../../src/domain/renewals.ts'
import { nameOfCode } from '../../src/domain/codes.ts'
import { addDays, addYears, todayText } from '../../src/domain/date.ts'
import type { Agent } from '../data.ts'
import { ok, paged, readForm, readJson, refuse, signedIn } from '../http.ts'
import { insurerOf, policiesOf } from './issuedPolicies.ts'
import { policyNumber } from '../sale/application/saved.ts'
import { findProduct } from '../sale/products.ts'
import { findRow, newRow, rowsOf, type Row, type Store } from '../store.ts'

/** What an agent has noted about a premium that falls due. */
export interface FollowUp extends Row {
  renewalid: string
  policyno: string
  communicatType: string
  followupDate: string
  followupInfo: string
}

const daysUntil = (day: string) => (Date.parse(day) - Date.parse(todayText())) / 86_400_000

/** The premiums that have fallen due lately or soon will, the most urgent first. */
function renewalsOf(demo: Store, agent: Agent) {
  const thisYear = Number(todayText().slice(0, 4))
  return policiesOf(demo, agent)
    .flatMap((policy) => {
      const begun = Number(policy.since.slice(0, 4))
      return [thisYear - 1, thisYear, thisYear + 1]
        .filter((year) => year > begun)
        .map((year) => ({ policy, policyyear: year - begun + 1, due: addYears(policy.since, year - begun) }))
    })
    .map((renewal) => ({ ...renewal, gracePeriod: daysUntil(addDays(renewal.due, 60)) }))
    .filter(({ gracePeriod }) => gracePeriod >= -10 && gracePeriod <= 100)
    .sort((a, b) => a.gracePeriod - b.gracePeriod)
    .map(({ policy, policyyear, due, gracePeriod }) => ({
      id: `${policy.id}-${policyyear}`,
      riskName: findProduct(policy.productId)!.prodName,
      policyno: policyNumber(policy),
      insorganName: insurerOf(policy),
      appName: policy.applicant.name,
      insName: policy.insured.map(({ name }) => name).join('、'),
      policyyear,
      policyMonth: 1,
      gracePeriod,
      provinceOrgancode: '130000',
      cityOrgancode: '130100',
      countryOrgancode: '130102',
      status: gracePeriod < 0 ? '06' : '01',
      payendyear: 20,
      policyAgentName: agent.agentName,
      policyAgentCode: agent.agentCode,
      cvalidate: policy.since,
      renewTime: due,
      prem: policy.premium,
      payMode: '2',
      appPhone: policy.applicant.phone,
      appBankName: '中国工商银行',
      appBankAccount: `62220204020${80_000 + Number(policy.id)}`,
    }))
}

/** Every agent begins with notes on the most urgent renewal. */
export function noteFirstFollowUps(demo: Store) {
  demo.followUps = demo.agents.flatMap((agent) => {
    const [{ id: renewalid, policyno }] = renewalsOf(demo, agent)
    const note = (days: number, communicatType: string, followupInfo: string) => ({
      ...newRow(demo, agent),
      renewalid,
      policyno,
      communicatType,
      followupDate: addDays(todayText(), days),
      followupInfo,
    })
    return [note(-2, '03', '已约好周五到银行存入保费。'), note(-9, '05', '电话两次无人接听，改天晚上再联系。')]
  })
}

export function renewals(demo: Store) {
  return new Hono()
    .use(signedIn(demo))
    .get('/queryRenewalAll', (c) => paged(renewalsOf(demo, c.var.agent), c.req.query()))
    .post('/queryRenewalById', async (c) => {
      const { id } = await readJson(c)
      const renewal = renewalsOf(demo, c.var.agent).find((renewal) => renewal.id === id)
      return renewal ? ok(renewal) : refuse('续期信息不存在')
    })
}

export function followUps(demo: Store) {
  const unknown = () => refuse('跟进信息不存在')
  const withTime = (note: FollowUp) => ({ ...note, followupDate: `${note.followupDate} 00:00:00` })

  return new Hono()
    .use(signedIn(demo))

    .post('/queryFollowupAll', async (c) => {
      const { renewalid, ...paging } = await readJson(c)
      const notes = rowsOf(demo.followUps, c.var.agent)
        .filter((note) => note.renewalid === renewalid)
        .sort((a, b) => b.followupDate.localeCompare(a.followupDate))
      return paged(
        notes.map((note) => ({
          ...withTime(note),
          communicatTypeName: nameOfCode(followUpKinds, note.communicatType),
        })),
        paging,
      )
    })

    .post('/queryFollowupByid', async (c) => {
      const note = findRow(demo.followUps, c.var.agent, (await readJson(c)).id)
      return note ? ok(withTime(note)) : unknown()
    })

    .post('/add', async (c) => {
      const { communicatType, policyno, followupDate, followupInfo, renewalid } = await readJson(c)
      const content = { communicatType, policyno, followupDate, followupInfo, renewalid }
      demo.followUps.push({ ...newRow(demo, c.var.agent), ...content })
      return ok()
    })

    .post('/update', async (c) => {
      const { id, communicatType, followupDate, followupInfo } = await readJson(c)
      const note = findRow(demo.followUps, c.var.agent, id)
      if (!note) return unknown()
      Object.assign(note, { communicatType, followupDate, followupInfo })
      return ok()
    })

    .post('/delete', async (c) => {
      const note = findRow(demo.followUps, c.var.agent, (await readForm(c)).id)
      if (!note) return unknown()
      demo.followUps = demo.followUps.filter((other) => other !== note)
      return ok()
    })
}
