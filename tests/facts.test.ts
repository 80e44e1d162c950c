import { beforeEach, describe, expect, test, vi } from 'vitest'
import { readAnswers } from '@/components/facts/noticeAnswers'
import { productServer } from '@/config'
import type { NoticeAnswer } from '@/domain/application/form'
import type { ServedItem } from '@/domain/application/items'
import { personsOf } from '@/domain/application/persons'
import type { SavedApplication } from '@/domain/application/saved'
import type { FactGroup } from '@/domain/facts/fact'
import { recordSections, savedSections } from '@/domain/facts/items'
import { answeredSections } from '@/domain/facts/notice'
import { riskFacts, savedProduct } from '@/domain/facts/risks'
import { firstAnswers, heldOption } from '@/domain/notice/answering'
import type { Answers } from '@/domain/notice/answers'
import type { Notice } from '@/domain/notice/notice'
import { ask } from '@/domain/notice/question'
import { noticeRecords } from '@/domain/notice/records'
import { submissionBody } from '@/domain/submission/body'
import type { RiskParameter } from '@/domain/trial/product'
import { shownTotal } from '@/domain/trial/total'
import { sale } from '@/handover'
import { http } from '@/http'
import { loadNotice, noticeRoutes } from '@/insurers/notices'
import { navigateTo } from '@/navigator'
import { useMyOrderDetail } from '@/pages/mine/myOrderDetail'
import type { Demo } from '../demo'
import { runPage, signIn, startApp } from './app'
import { applicant, insured, parameter, policy, risk } from './insureForm'
import { leaveApplication } from './record'

const lines = (groups: FactGroup[]) =>
  groups.map(({ title, facts }) => [title, ...facts.map(({ caption, value }) => `${caption}：${value}`)])

const saved = (apiInsuredItemList: ServedItem[], lengthRiskLog = '') =>
  ({ apiInsuredItemList, apiRateComputeVO: { mainRisk: risk([], { lengthRiskLog }) } }) as SavedApplication

const relation = (defValue: string) => insured('relaToAppnt', ['本人:00', '子女:32'], { defValue })
const value = (defValue: string, more: Partial<ServedItem> = {}) =>
  [[], { defValue, ...more }] as [[], Partial<ServedItem>]
const end = insured('insuredIdExpDate', ...value('1', { dataType: 4 }))

test.each([
  [
    'nothing twice of an insured who is the applicant',
    [
      relation('本人:00'),
      insured('insuredName', ...value('王')),
      insured('insuredJobCode', ...value('一般职业:01-内勤:02,1', { dataType: 5, defType: '100' })),
    ],
    ['被保人信息', 'relaToAppnt：本人', 'insuredJobCode：一般职业-内勤'],
  ],
  [
    'the end of an id, unless it is a birth certificate',
    [relation('子女:32'), insured('insuredIdType', ['身份证'], { defValue: '身份证:0' }), end],
    ['被保人信息', 'relaToAppnt：子女', 'insuredIdType：身份证', 'insuredIdExpDate：长期'],
  ],
  [
    'no end of a birth certificate',
    [relation('子女:32'), insured('insuredIdType', ['出生证明'], { defValue: '出生证明:F' }), end],
    ['被保人信息', 'relaToAppnt：子女', 'insuredIdType：出生证明'],
  ],
  [
    'no court of arbitration for a lawsuit, and nothing empty',
    [
      policy('dispute', ['诉讼', '仲裁'], { defValue: '诉讼:0', defType: 777 }),
      policy('court', ...value('北京仲裁委员会')),
      policy('accNo', ...value('')),
    ],
    ['保单信息', 'dispute：诉讼'],
  ],
  [
    'another origin only where there is one',
    [applicant('appntOrigin', ['工资'], { defValue: '工资:1' }), applicant('appntOtherOrigin', ...value('房租'))],
    ['投保人信息', 'appntOrigin：工资'],
  ],
  ['no renewal without a risk that has one', [policy('RenewFlag', ['是'], { defValue: '是:1' })], undefined],
])('a saved application shows %s', (_, items, section) => {
  expect(lines(savedSections(saved(items)))).toEqual(section ? [section] : [])
})

test('beneficiaries are named one by one, or by law', () => {
  const item = (defValue: string) => saved([applicant('enrichPerson', ...value(defValue, { dataType: 6 }))])
  expect(lines(savedSections(item('')))).toEqual([['投保人信息', '受益人：法定受益人']])
  const kin = { relaToInsured: '子女:32', name: '王小', sex: '男:0', idExpDate: '1', lot: 60, grede: 1 }
  const self = { ...kin, relaToInsured: '本人:00', lot: 40, grede: 2 }
  const [{ facts, groups }] = savedSections(item(JSON.stringify([kin, self])))
  const [first, second] = lines(groups!)
  expect([facts, first.slice(0, 3), first[6]]).toEqual([
    [],
    ['第1受益人', '姓名：王小', '性别：男'],
    '证件有效日期：长期',
  ])
  expect(second).toEqual(['第2受益人', '与被保人关系：本人', '受益比例：40%', '受益顺序：2'])
})

test('amounts are hidden unless the product shows them, but for the mark of a cover without any', () => {
  const mainRisk = risk([parameter(0, ['10-20年-交', '5'])], { countName: '保费', amount: 300, premium: 1000 })
  const marked = risk([{ id: 'p', name: 'p', type: 0 } as RiskParameter], {
    riskId: 'c530759105bf4491b039f4415f47ea30',
    riskName: '住院',
    insured: '1',
    premium: '12.50',
  })
  const priced = { mainRisk, additionalRiskList: [marked, risk([], { insured: 0 })], computeResult: 1020 }
  const hidden = [
    ['金生', 'p：20年'],
    ['住院', 'p：未知', '保额：-----'],
  ]
  for (const flag of [0, '0', '']) {
    expect(lines(riskFacts('1', priced, flag))).toEqual([
      ['金生', 'p：20年', '保费：300元', '保额：1000元'],
      ['住院', 'p：未知', '保费：12.50元', '保额：-----'],
    ])
  }
  for (const flag of [1, undefined, null]) expect(lines(riskFacts('1', priced, flag))).toEqual(hidden)
  expect(shownTotal(savedProduct('1', priced))).toBe('320.00')
})

let demo: Demo
beforeEach(async () => {
  demo = startApp()
  await signIn(demo)
})

test('the review shows what the form showed, and the renewal only if it was asked for', async () => {
  const record = await leaveApplication('804abbf52a18408d8ea631a0a6552af1')
  const titles = (asksRenewal: boolean) => recordSections(record, asksRenewal).map(({ title }) => title)
  expect(titles(true).filter((title) => !titles(false).includes(title))).toEqual(['续保信息'])
  const [, person] = lines(recordSections(record, false))
  expect(person).toEqual(['被保人信息', '与投保人关系：本人', '是否有其他人身保险：是'])
})

test('a preview that could not be loaded can be loaded again, and tells what the review did', async () => {
  const record = await leaveApplication('1e61eb1238b44b94a30d67146dab0cf3')
  await http.post(productServer + '/api/insured/addInsureInfo', { ...record })
  demo.answer('/insuredInfo', '500', 1)
  navigateTo(`/pages/mine/myOrderDetail?type=1&id=${demo.applications[0].id}`)
  const { data: application, state, load } = runPage(useMyOrderDetail)
  await vi.waitFor(() => expect(state.value).toBe('failed'))
  vi.mocked(fetch).mockResolvedValueOnce(Response.json({ code: 200, data: null }))
  await load()
  expect(state.value).toBe('failed')
  await load()
  expect(state.value).toBe('ready')
  expect(lines(application.value!.sections)).toEqual(lines(recordSections(record, false)))
})

describe('the answers to a health notice', () => {
  const grown = { ...ask('16', '出生情况', ['体重'], { fixed: true }), for: 'child' } as const
  const questions = [ask('1', '吸烟？', ['几年', { label: '品牌', options: ['甲', '乙'] }]), grown]
  const section = { key: 'insured', whose: 'insured', title: '被保险人', name: '', questions } as const
  const notice = { sections: [section], checks: [], records: [] } as unknown as Notice
  const answer = (problemNo: string, problemText: string, problemStatus = '1') => ({
    problemNo,
    problemText,
    problemStatus,
    problemType: '0',
  })
  const read = (...records: NoticeAnswer[]) =>
    answeredSections(notice, records)[0].questions.map(({ text, status, details }) => [
      text,
      status,
      ...details.flatMap(({ facts }) => facts).map(({ caption, value }) => `${caption}：${value}`),
    ])

  test('stand in words below their questions, also for a child that has grown up since', () => {
    expect(read(answer('1', '10#1#多余'), answer('99', '?'))).toEqual([['吸烟？', '1', '几年：10', '品牌：乙']])
    expect(read(answer('1', '10#1', '0'), answer('16', '3.2'))).toEqual([
      ['吸烟？', '0'],
      ['出生情况', undefined, '体重：3.2'],
    ])
  })

  const notices = noticeRoutes.filter(({ isDual }) => !isDual)

  /** A "是" to everything, with all that it asks for. */
  function affirm({ sections }: Notice, answers: Answers) {
    for (const { key, questions } of sections) {
      for (const { code, inputs, repeats } of questions) {
        if (!code) continue
        const details = inputs.map((input) => (input.options ? heldOption(input, 1) : '12'))
        Object.assign(answers[key][code], { status: '1', details, entries: repeats ? [details] : [] })
      }
    }
    return answers
  }

  test.each(notices)('to $id are complete, and the same once they were submitted', async ({ id, insurer }) => {
    const record = await leaveApplication(id.replace('-1', ''))
    const notice = (await loadNotice(insurer))({ id, persons: personsOf(record), riders: [] })
    record.apiHealthNoticeVoList = noticeRecords(notice, affirm(notice, firstAnswers(notice)))
    const { apiHealthNoticeVoList: submitted } = submissionBody(record, insurer, sale)

    const application = { insurer, productId: record.productId, application: record }
    const before = await readAnswers({ ...application, answers: record.apiHealthNoticeVoList, saved: false })
    const after = await readAnswers({ ...application, answers: submitted, saved: true })
    expect(after).toEqual(before)
    const asked = notice.sections.filter(({ unasked, questions }) => !unasked && questions.length)
    expect(before.map(({ key }) => key)).toEqual(expect.arrayContaining(asked.map(({ key }) => key)))
    const told = before.flatMap(({ questions }) => questions).flatMap(({ details }) => details)
    expect(told.flatMap(({ facts }) => facts).filter(({ value }) => !value)).toEqual([])
  })
})
