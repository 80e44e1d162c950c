import { beforeEach, expect, test, vi } from 'vitest'
import { policySections, policySummary, type Policy } from '@/domain/policies'
import { renewalHead, renewalSections, renewalSummary } from '@/domain/renewals'
import type { Fact } from '@/domain/facts/fact'
import { navigateBack, navigateTo, topPage } from '@/navigator'
import { prompts } from '@/prompts'
import { useFollowUps } from '@/pages/threeP/renewal/followupList'
import { useFollowUpForm } from '@/pages/threeP/renewal/followupListAddEdit'
import type { Demo } from '../demo'
import { runPage, signIn, startApp } from './app'

vi.mock('@/frame/dialog', () => ({ openDialog: vi.fn(async () => true), closeDialog() {} }))

const valueOf = (facts: Fact[], caption: string) => facts.find((fact) => fact.caption === caption)?.value

test.each([
  [61, undefined],
  [60, '60天'],
  [0, '0天'],
  [-1, '已过期'],
  [undefined, undefined],
])('a grace period of %s days shows as %s', (gracePeriod, shown) => {
  expect(valueOf(renewalSummary({ id: '1', gracePeriod }).figures!, '距保单宽限期')).toBe(shown)
})

test('what a renewal lacks is empty, and a missing state or way to pay the first of its table', () => {
  const shown = (renewal: object) => {
    const facts = renewalSections({ id: '1', ...renewal }).flatMap(({ facts }) => facts)
    return ['二级机构', '缴费方式', '代理人和编码', '实收保费'].map((caption) => valueOf(facts, caption))
  }
  expect(shown({})).toEqual(['', '现金', '', ''])
  expect(renewalHead({ id: '1' }).state?.text).toBe('抽档完毕')
  const known = { cityOrgancode: '130100', payMode: 9, policyAgentName: '林晓雯', actualPrem: 800.5 }
  expect(shown(known)).toEqual(['/130100/', '年交', '林晓雯()', '800.5元'])
})

test.each([
  [{ status: '05', prem: 0 }, { text: '已实收', meaning: 'good' }, ''],
  [{ status: 6, prem: 1200 }, { text: '失效', meaning: 'failed' }, '1200元'],
  [{ status: '01' }, { text: '抽档完毕', meaning: 'waiting' }, ''],
  [{}, undefined, ''],
])('a renewal with %j is shown as %j', (renewal, state, due) => {
  const summary = renewalSummary({ id: '1', ...renewal })
  expect([summary.state, valueOf(summary.figures!, '应收保费')]).toEqual([state, due])
})

test('a policy is told person by person and risk by risk', () => {
  const policy = {
    id: '1',
    accepttime: '2026-03-01 10:00:00',
    leadMoneyTransferMethod: 4,
    lifePolicyApplicants: [{ appIdtype: '98' }],
    lifePolicyInsurants: [{}, {}],
    lifePolicyRisks: [
      { payendyearflag: '1', payendyear: 60, insuyear: '999', insuyearflag: '1' },
      { isMain: 'N', payendyearflag: 0, payendyear: 20, insuyear: 30 },
    ],
  } as Policy
  const [basic, applicant, ...others] = policySections(policy)
  const risks = others.slice(2).map(({ facts }) => facts)
  expect([valueOf(basic.facts, '承保日期'), valueOf(basic.facts, '转账方式')]).toEqual(['2026-03-01', '汇票'])
  expect([applicant.title, valueOf(applicant.facts, '投保人证件类型')]).toEqual(['投保人信息', '车牌号'])
  expect(others.map(({ title }) => title)).toEqual(['第1被保人信息', '第2被保人信息', '主险信息', '附加险信息'])
  expect(risks.map((facts) => valueOf(facts, '缴费年期'))).toEqual(['至60周岁', '20年'])
  expect(risks.map((facts) => valueOf(facts, '保险期间'))).toEqual(['终身', '30'])
  const premium = (sumprem?: number) => valueOf(policySummary({ id: '1', sumprem }).figures!, '保费')
  expect([premium(1234.5), premium()]).toEqual(['1234.50元', '0.00元'])
})

let demo: Demo
beforeEach(async () => {
  demo = startApp()
  await signIn(demo)
})

const form = '/pages/threeP/renewal/followupListAddEdit'

test('a note is stored once, without blanks, and shown when the agent is back', async () => {
  demo.followUps = []
  navigateTo('/pages/threeP/renewal/followupList?id=7&policyno=P7')
  const { followUps, remove } = runPage(useFollowUps)
  const list = topPage.value!
  list.onBarButton.run(0, 'glyph')
  const { entry, save } = runPage(useFollowUpForm)
  const refusals = []
  for (const answer of [{}, { followupDate: '2026-12-01' }, { followupInfo: '下周 存入 保费' }]) {
    Object.assign(entry, answer)
    if (entry.followupInfo) break
    await save()
    refusals.push(prompts.toast)
  }
  expect(refusals).toEqual(['请选择跟进日期', '请填写跟进信息'])

  await Promise.all([save(), save()])
  expect(demo.followUps).toMatchObject([
    { renewalid: '7', policyno: 'P7', communicatType: '01', followupDate: '2026-12-01', followupInfo: '下周存入保费' },
  ])
  expect(topPage.value).toBe(list)
  await vi.waitFor(() => expect(followUps.rows).toMatchObject([{ communicatTypeName: '当月收取' }]))
  await remove(followUps.rows[0])
  expect([demo.followUps, followUps.rows]).toEqual([[], []])
})

test('a note that could not be loaded can be loaded again', async () => {
  const [note] = demo.followUps
  demo.answer('/queryFollowupByid', 'refused', 1)
  navigateTo(`${form}?id=${note.id}&renewalid=${note.renewalid}`)
  const { entry, state, load } = runPage(useFollowUpForm)
  await vi.waitFor(() => expect(state.value).toBe('failed'))
  await load()
  expect(state.value).toBe('ready')
  expect(entry).toMatchObject({ followupDate: note.followupDate, followupInfo: note.followupInfo })
  navigateBack()
})
