import { beforeEach, describe, expect, test } from 'vitest'
import { personsOf } from '@/domain/application/persons'
import { addDays, todayText } from '@/domain/date'
import { addEntry, decide, firstAnswers } from '@/domain/notice/answering'
import type { Answers } from '@/domain/notice/answers'
import { noticeFault, rowsOf } from '@/domain/notice/checks'
import { answersIn, noticeRecords } from '@/domain/notice/records'
import { sale } from '@/handover'
import noticeOf from '@/insurers/8018/notice'
import { navigateTo } from '@/navigator'
import { prompts } from '@/prompts'
import { useNotice } from '@/pages/inform/notice'
import { storage } from '@/storage'
import { runPage, startApp } from './app'
import { risk } from './insureForm'

const family = {
  appntSex: '女:1',
  appntBirthday: '1990-06-16',
  relaToAppnt: '子女:25',
  insuredSex: '女:1',
  insuredBirthday: '2015-06-16',
  appntIdNo: 'M1',
  insuredIdNo: 'A100',
  insuredName: '甲',
}
const self = { relaToAppnt: '本人:00' }

function application(more: Partial<typeof family> = {}, isWaived = true) {
  const items = Object.entries({ ...family, ...more }).map(([label, subValue]) => ({ label, subValue }))
  const waiver = { ...risk(), exemptFlag: '1', insured: isWaived ? 1 : 0 }
  return { apiInsuredDataList1: items, apiRateComputeVO: { additionalRiskList: [waiver] } }
}
type Saved = Parameters<typeof personsOf>[0]

function open(more?: Partial<typeof family>, isWaived?: boolean) {
  const persons = personsOf(application(more, isWaived) as unknown as Saved)
  const notice = noticeOf({ id: '', persons, riders: [] })
  return { notice, answers: firstAnswers(notice) }
}

const company = (name: string, status = '1') => [name, '50', '2020-05-01', status, '无']

function affirm(answers: Answers, whose: string, code: string, details: string[], entries: string[][] = []) {
  Object.assign(answers[whose][code], { status: '1', details, entries })
}

test('policies with other companies are recorded behind the seventh question of their owner, and read again', () => {
  const { notice, answers } = open()
  affirm(answers, 'applicant', '7', company('甲', '3'))
  affirm(answers, 'insured', '7', company('乙'), [company('丙?!', '4')])
  affirm(answers, 'insured', '10.1', ['近视'])

  const records = noticeRecords(notice, answers)
  expect(records).toHaveLength(66)
  const told = records.filter(({ problemStatus }) => problemStatus === '1')
  expect(told.map(({ problemType, problemNo, problemText }) => [problemType, problemNo, problemText])).toEqual([
    ['1', '7', '甲?!50?!2020-05-01?!3?!无'],
    ['0', '7', '乙?!50?!2020-05-01?!1?!无'],
    ['0', '7.1', '丙？！?!50?!2020-05-01?!4?!无'],
    ['0', '10.1', '近视'],
  ])
  expect(records[records.findIndex(({ problemNo }) => problemNo === '7.1') + 1].problemNo).toBe('8')
  expect(noticeRecords(notice, answersIn(notice, records))).toEqual(records)
})

describe('somebody who insures himself', () => {
  test.each([true, false])('is asked once, with a waiver: %s', (isWaived) => {
    const { notice, answers } = open(self, isWaived)
    const asked = notice.sections.filter((section) => rowsOf(section, answers).length)
    expect(asked.map(({ title }) => title)).toEqual(['被保险人', '代理人'])
  })

  test('has the same answers in both records, and his further policies are told once', () => {
    const { notice, answers } = open(self)
    affirm(answers, 'insured', '7', company('甲'), [company('乙')])
    const told = noticeRecords(notice, answers).filter(({ problemStatus }) => problemStatus === '1')
    expect(told.map(({ problemType, problemNo }) => problemType + problemNo)).toEqual(['17', '07', '07.1'])
  })

  test('has no answers as applicant without a waiver', () => {
    const { notice, answers } = open(self, false)
    affirm(answers, 'insured', '3', ['曾被拒保'])
    const applicant = noticeRecords(notice, answers).filter(({ problemType }) => problemType === '1')
    expect(applicant).toHaveLength(32)
    expect(new Set(applicant.map(({ problemStatus }) => problemStatus))).toEqual(new Set(['2']))
    expect(applicant.find(({ problemNo }) => problemNo === '3')!.problemText).toBe('曾被拒保')
  })
})

test.each([
  ['two persons', {}, ['applicant', 'insured'], 1],
  ['one person', self, ['applicant', 'insured'], 2],
  ['the insured alone', {}, ['insured'], 2],
])('three policies at most: %s', (_, more, whose, room) => {
  const { notice, answers } = open(more)
  const question = notice.sections[1].questions.find(({ code }) => code === '7')!
  for (const one of whose) decide(question, answers[one]['7'], '1')
  let added = 0
  while (!notice.objection!(question, answers)) added = (addEntry(question, answers.insured['7']), added + 1)
  expect(added).toBe(room)

  decide(question, answers.insured['7'], '0')
  expect(notice.objection!(question, answers)).toBeUndefined()
})

test.each([
  [0, '女:1', ['16', '16.1', '16.2', '16.3']],
  [1094, '女:1', ['16', '16.1', '16.2', '16.3']],
  [1095, '女:1', ['15', '15.1', '15.2', '15.3']],
  [1095, '男:0', []],
])('of somebody born %i days ago, %s, it asks %j', (days, insuredSex, expected) => {
  const { notice, answers } = open({ insuredSex, insuredBirthday: addDays(todayText(), -days) })
  const rows = rowsOf(notice.sections[1], answers).map(({ question }) => question.text.match(/^[\d.]*\d/)![0])
  expect(rows.filter((code) => /^1[56]/.test(code))).toEqual(expected)
  const missing = expected.includes('16') ? '请将被保险人问题序号16.1的身高（厘米）填写' : undefined
  expect(noticeFault(notice, answers)?.text).toBe(missing)
})

test.each([
  ['10', '20', '', undefined],
  [' 1.5 ', '1e1', '3', undefined],
  ['', '二十', '', '请将投保人问题序号1的吸烟年数填写'],
  ['10', '２０', '', '投保人问题序号1的每天平均多少支只能输入数字'],
  ['10', '20', '3年', '投保人问题序号1的戒烟年数只能输入数字'],
])('%j years, %j a day, stopped %j years ago: %s', (years, daily, stopped, told) => {
  const { notice, answers } = open()
  affirm(answers, 'applicant', '1', [years, daily, stopped])
  expect(noticeFault(notice, answers)?.text).toBe(told)
})

describe('opened again', () => {
  beforeEach(startApp)

  function visit(id: string, pageType: number, more?: Partial<typeof family>) {
    storage.write('insureInfoData', application({ insuredBirthday: todayText(), ...more }))
    navigateTo(`/pages/inform/${id}?pageType=${pageType}`)
    return runPage(useNotice)
  }
  /** As the order lists leave it. */
  const reopened = (apiHealthNoticeVoList: object[]) => ({
    apiHealthNoticeVoList,
    apiInsuredItemList: Object.entries({ ...family, insuredBirthday: todayText() }).map(([label, defValue]) => ({
      label,
      defValue,
    })),
    apiRateComputeVO: {},
  })
  const opened = (unit: ReturnType<typeof visit>) => expect.poll(() => unit.opened.value).toBeDefined()

  test('it has the answers of the last visit, else those of the saved application, and a birth is always told', async () => {
    const saved = [
      { problemNo: '16.1', problemType: '0', problemStatus: '0', problemText: '' },
      { problemNo: '7', problemType: '0', problemStatus: '1', problemText: company('甲', '3').join('?!') },
      { problemNo: '7.1', problemType: '0', problemStatus: '1', problemText: company('乙').join('?!') },
      { problemNo: '10.1', problemType: '0', problemStatus: '1' },
    ]
    storage.write('insuredInfo', reopened(saved))
    const first = visit('3d5e5e1bf1364c998d172362623f37e4', 1)
    await opened(first)
    const { insured } = first.opened.value!.answers
    expect(insured['7']).toEqual({ status: '1', details: company('甲', '3'), entries: [company('乙')] })
    expect(insured['10.1']).toEqual({ status: '1', details: [''], entries: [] })
    insured['10.1'].details = ['近视']
    expect(insured['16.1'].status).toBe('1')

    first.isRead.value = true
    await first.next()
    expect([prompts.toast, sale.informData.read()]).toEqual(['请将被保险人问题序号16.1的身高（厘米）填写', undefined])
    insured['16.1'].details = ['50', '3.2']
    insured['7'].entries = []
    await first.next()

    const second = visit('de479ae2dcf049b59db8f93ede99b179', 1)
    await opened(second)
    const restored = second.opened.value!.answers.insured
    expect([restored['7'].entries, restored['16.1'].details]).toEqual([[], ['50', '3.2']])
  })

  test.each([
    ['themselves', {}, ['近视', '脚痛', '1']],
    ['themselves by a corrected number', { insuredIdNo: 'A1OO' }, ['近视', '脚痛', '1']],
    ['a twin', { insuredIdNo: 'A101', insuredName: '乙' }, ['', '脚痛', '0']],
    ['a namesake', { insuredIdNo: 'B1', insuredBirthday: addDays(todayText(), -1) }, ['', '脚痛', '0']],
    ['a twin without a number', { insuredIdNo: '', insuredName: '乙' }, ['', '脚痛', '0']],
    [
      'their mother, who has changed places',
      { appntIdNo: 'A100', insuredIdNo: 'M1', insuredName: '丙' },
      ['', '', '0'],
    ],
  ])(
    'for %s it has the answers that are theirs, from the last visit and from the saved application',
    async (_, more, told) => {
      const saved = ['0 10.1 近视', '1 10.1 脚痛', '2 D01 '].map((text) => {
        const [problemType, problemNo, problemText] = text.split(' ')
        return { problemType, problemNo, problemText, problemStatus: '1' }
      })
      const answersOf = async (pageType: number) => {
        const unit = visit('3d5e5e1bf1364c998d172362623f37e4', pageType, more)
        await opened(unit)
        const { insured, applicant, agent } = unit.opened.value!.answers
        return [insured['10.1'].details[0], applicant['10.1'].details[0], agent.D01.status]
      }
      storage.write('insuredInfo', reopened(saved))
      expect(await answersOf(1)).toEqual(told)
      const persons = personsOf(application({ insuredBirthday: todayText() }) as unknown as Saved)
      const { notice } = open()
      sale.informData.write({ answers: answersIn(notice, saved), persons })
      expect(await answersOf(0)).toEqual(told)
    },
  )
})
