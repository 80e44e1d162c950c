import { beforeEach, describe, expect, test, vi } from 'vitest'
import { todayText } from '@/domain/date'
import { choose, decide, firstAnswers, restoredAnswers } from '@/domain/notice/answering'
import type { Answers } from '@/domain/notice/answers'
import { noticeFault } from '@/domain/notice/checks'
import { joined } from '@/domain/notice/format'
import { income } from '@/domain/notice/income'
import type { Notice, Section } from '@/domain/notice/notice'
import { ask, heading, only, type Question } from '@/domain/notice/question'
import { answersIn, noticeRecords } from '@/domain/notice/records'
import { sale } from '@/handover'
import { navigateTo, pressBack, topPage } from '@/navigator'
import { prompts } from '@/prompts'
import { useNotice } from '@/pages/inform/notice'
import { loginPage } from '@/routes'
import { storage } from '@/storage'
import { runPage, startApp } from './app'
import { risk } from './insureForm'

const { openDialog } = vi.hoisted(() => ({ openDialog: vi.fn() }))
vi.mock('@/frame/dialog', () => ({ openDialog, closeDialog() {} }))

const section = (whose: Section['whose'], questions: Question[], more: Partial<Section> = {}): Section => ({
  key: whose,
  whose,
  title: whose,
  name: whose,
  questions,
  ...more,
})
const noticeOf = (sections: Section[], more: Partial<Notice> = {}): Notice => ({
  sections,
  checks: sections,
  records: sections,
  ...more,
})

function say(answers: Answers, whose: string, code: string, details: string[] = [], entries: string[][] = []) {
  Object.assign(answers[whose][code], { status: '1', details, entries })
}

const results = ['治愈', '好转', '未愈']
const illness = ask('1', '1.您是否患病？', ['病名', { label: '现状', options: results }], { repeats: 'kept' })

describe('answers are recorded and read again', () => {
  test.each([
    ['as positions', joined('#'), illness, ['感冒#1', '1'], '感冒＃1#1'],
    ['with further entries', joined('#', '*'), illness, ['a*b', '0'], 'a＊b#0*流感#2'],
    ['with a sign of two characters', joined('?!'), illness, ['真的?!', '2'], '真的？！?!2'],
  ])('%s, whatever was typed', (_, format, question, details, text) => {
    const notice = noticeOf([section('insured', [question], { format })])
    const answers = firstAnswers(notice)
    say(answers, 'insured', '1', details, text.includes('*') ? [['流感', '2']] : [])

    const records = noticeRecords(notice, answers)
    expect(records).toEqual([{ problemNo: '1', problemStatus: '1', problemType: '0', problemText: text }])
    expect(noticeRecords(notice, answersIn(notice, records))).toEqual(records)
  })

  test('a "否" keeps its details on the page, and sends none', () => {
    const notice = noticeOf([section('agent', [illness], { type: '3' })])
    const answers = firstAnswers(notice)
    say(answers, 'agent', '1', ['感冒', '0'])
    decide(illness, answers.agent['1'], '0')
    expect(answers.agent['1'].details).toEqual(['感冒', '0'])
    expect(noticeRecords(notice, answers)).toMatchObject([{ problemStatus: '0', problemType: '3', problemText: '' }])
  })

  test('what nobody was asked is recorded as the insurer wants it, and the same person answers once', () => {
    const insured = section('insured', [illness])
    const applicant = section('applicant', [], { unasked: true, unaskedStatus: 2, sameAs: insured })
    const notice = noticeOf([insured, applicant])
    const answers = firstAnswers(notice)
    say(answers, 'insured', '1', ['感冒', '0'])
    const [own, repeated] = noticeRecords(notice, answers)
    expect([own.problemStatus, repeated]).toEqual(['1', { ...own, problemType: '1', problemStatus: 2 }])
  })

  test('an earlier answer never undoes one that is not the agent’s to choose', () => {
    const birth = ask('16', '出生体重', ['体重'], { fixed: true })
    const cover = ask('27', '社保', [], { given: '' })
    const notice = noticeOf([section('insured', [birth, cover, illness])])
    const earlier = {
      '16': { status: '0', details: ['3'], entries: [] },
      '27': { status: '1', details: [], entries: [] },
    }
    const answers = restoredAnswers(notice, (_, code) => earlier[code as keyof typeof earlier])
    expect(answers.insured).toMatchObject({ '16': { status: '1', details: ['3'] }, '27': { status: '0' }, '1': {} })
  })
})

test.each([
  ['nothing', 'nothing', '其他', '', '请将insured第1条问题的其他关系填写'],
  ['nothing', 'nothing', '父母', '', undefined],
  ['the name', 'name', '父母', '父母', undefined],
] as const)('an input for "其他" holds %s until it is asked for', (_, elseHolds, picked, held, told) => {
  const options = ['父母', '其他']
  const question = ask('1', '关系', [
    { label: '关系', options },
    { label: '其他关系', elseHolds },
  ])
  const notice = noticeOf([section('insured', [question])])
  const answers = firstAnswers(notice)
  say(answers, 'insured', '1', ['', '堂兄'])
  choose(question, answers.insured['1'].details, 0, options.indexOf(picked))
  expect([answers.insured['1'].details[1], noticeFault(notice, answers)?.text]).toEqual([held, told])
})

describe('what is missing', () => {
  const earned = ask('2', '收入', [{ label: '年收入', rule: income }])
  const pregnant = only('woman', [ask('3', '怀孕', ['周数'])])

  test('is told in the order of the checks, with the number of the row on paper', () => {
    const applicant = section('applicant', [heading('说明'), illness])
    const insured = section('insured', [...pregnant, heading('说明'), illness])
    const notice = noticeOf([applicant, insured], { checks: [insured, applicant] })
    const answers = firstAnswers(notice)
    say(answers, 'applicant', '1', ['', ''])
    say(answers, 'insured', '3', [''])
    say(answers, 'insured', '1', ['感冒', ''])
    expect(noticeFault(notice, answers)).toMatchObject({ text: '请将insured第3条问题的现状填写', at: { number: 3 } })
  })

  test.each([
    [false, '请将1第2项的病名填写'],
    [true, '请将insured第2条问题的年收入填写'],
  ])('in further entries is told after all else: %s', (checksEntriesLast, text) => {
    const place = { entryPlace: ({ code }: Question, number: number) => `${code}第${number}项的` }
    const notice = noticeOf([section('insured', [illness, earned], place)], { checksEntriesLast })
    const answers = firstAnswers(notice)
    say(
      answers,
      'insured',
      '1',
      ['感冒', '0'],
      [
        ['流感', '0'],
        ['', '0'],
      ],
    )
    say(answers, 'insured', '2', [''])
    expect(noticeFault(notice, answers)?.text).toBe(text)
  })

  test('comes before an income that is no number, which leads nowhere', () => {
    const notice = noticeOf([section('insured', [earned, illness])])
    const answers = firstAnswers(notice)
    say(answers, 'insured', '2', ['十二万'])
    say(answers, 'insured', '1', ['', '0'])
    expect(noticeFault(notice, answers)?.at?.number).toBe(2)
    say(answers, 'insured', '1', ['感冒', '0'])
    expect(noticeFault(notice, answers)).toEqual({ text: 'insured第一项中年收入只能输入数字' })
  })
})

describe('the notice of insurer 8021', () => {
  const product = '5f660e14eb2342e88e5c0404ccef60e5'
  const family = {
    appntSex: '女:1',
    appntBirthday: '1990-06-16',
    appntArea: '河南省:410000-郑州市:410100',
    relaToAppnt: '子女:32',
    insuredSex: '男:0',
    insuredBirthday: todayText(),
  }

  beforeEach(() => {
    startApp()
    openDialog.mockReset().mockResolvedValue(true)
  })

  async function open(more: Partial<typeof family> = {}, id = product) {
    const items = Object.entries({ ...family, ...more }).map(([label, subValue]) => ({ label, subValue }))
    const apiRateComputeVO = { additionalRiskList: [risk()] }
    storage.write('insureInfoData', { id: '7', apiInsuredDataList1: items, apiRateComputeVO })
    navigateTo(`/pages/inform/${id}?pageType=0`)
    const unit = runPage(useNotice)
    await vi.waitFor(() => expect(unit.opened.value).toBeDefined())
    const { sections, answering } = unit.opened.value!
    const find = (title: string, code: string) =>
      sections.find(({ section }) => section.title === title)!.rows.find(({ question }) => question.code === code)!
    const fill = (title: string, code: string, ...texts: string[]) => {
      const row = find(title, code)
      texts.forEach((text, at) => answering.enter(row, row.answer.details, at, text))
    }
    return { ...unit, sections, answering, find, fill }
  }
  const codes = ({ sections }: Awaited<ReturnType<typeof open>>) =>
    sections.flatMap(({ rows }) => rows.flatMap(({ question }) => question.code ?? []))

  test('is answered for mother and child, and goes on to the review', async () => {
    const { find, fill, answering, isRead, folded, next } = await open()
    const submit = async () => {
      await next()
      return prompts.toast
    }
    expect(await submit()).toBe('请勾选我已阅读健康告知项全部内容')
    isRead.value = true

    folded.add('insuredFinance')
    expect(await submit()).toBe('请将被保人财务告知第1条问题的年收入（万元）填写')
    expect(folded.size).toBe(0)
    for (const title of ['被保人财务及其它告知项', '投保人财务及其它告知项']) {
      fill(title, '1-001', '120')
      answering.choose(find(title, '1-001'), find(title, '1-001').answer.details, 1, 0)
    }

    expect(await submit()).toBe('请告知两周岁以下婴儿情况')
    const told = () => openDialog.mock.calls.map(([{ text }]) => text)
    await vi.waitFor(() => expect(told()).toEqual(['被保人年收入为：120万元请确认', '投保人年收入为：120万元请确认']))
    fill('被保人健康告知', '2-015a', '3.2', '50', '39')
    answering.decide(find('投保人财务及其它告知项', '1-011'), '0')
    expect(prompts.toast).toBe('本条告知只能选“是”')

    await next()
    expect(topPage.value!.route).toBe('/pages/product/infoSubmit')
    const { id, apiHealthNoticeVoList: records } = sale.insureInfoData.read()!
    const count = (type: string) => records.filter(({ problemType }) => problemType === type).length
    expect([id, count('0'), count('1'), count('2')]).toEqual(['7', 42, 42, 3])
    const yes = records.filter(({ problemStatus }) => problemStatus === '1')
    expect(yes.map(({ problemNo, problemType, problemText }) => [problemNo, problemType, problemText])).toEqual([
      ['2-015a', '0', '3.2#50#39'],
      ['1-001', '0', '120#0'],
      ['1-011', '0', ''],
      ['1-001', '1', '120#0'],
      ['1-011', '1', ''],
    ])
  })

  test('stops for what there is to say of the last entry, and goes on with the next tap', async () => {
    const { fill, isRead, next } = await open({ insuredBirthday: '2015-06-16' }, '392ceadf0f814114bcaa3f4dbccd3a96')
    isRead.value = true
    const field = document.body.appendChild(document.createElement('input'))
    field.onblur = () => fill('被保人财务及其它告知项', '1-001', '十二')
    field.focus()
    next()
    expect(prompts.toast).toBe('被保人财务告知第一项中年收入只能输入数字')
    next()
    expect(prompts.toast).toBe('请将被保人财务告知第1条问题的主要收入来源填写')
  })

  test('asks before answers are lost', async () => {
    const { find, answering } = await open()
    const { route } = topPage.value!
    answering.decide(find('投保人财务及其它告知项', '1-006'), '1')
    openDialog.mockResolvedValueOnce(false)
    pressBack()
    await vi.waitFor(() => expect(prompts.asking).toBe(false))
    expect(topPage.value!.route).toBe(route)
    answering.decide(find('投保人财务及其它告知项', '1-006'), '0')
    pressBack()
    expect([topPage.value!.route, openDialog.mock.calls.length]).toEqual([loginPage, 1])
  })

  test('asks somebody who insures himself once', async () => {
    const { sections } = await open({ relaToAppnt: '本人:00', appntArea: '' })
    expect(sections.map(({ section }) => section.title)).toEqual(['被保人财务及其它告知项', '被保人健康告知'])
  })

  test.each([
    [product, '重庆市', []],
    ['392ceadf0f814114bcaa3f4dbccd3a96', '重庆市', ['SD-01', 'SD-02']],
    [product, '山东省-青岛市', ['SD-01', 'SD-02']],
    [product, '河南省-洛阳市', []],
    [product, '河南省-郑州市', ['HN-01', 'HN-02', 'HN-03']],
  ])('of %s asks the agent of somebody in %s for %j', async (id, appntArea, expected) => {
    expect(codes(await open({ appntArea }, id)).filter((code) => /^(SD|HN)/.test(code))).toEqual(expected)
  })

  test('can do without an application, which it says', async () => {
    navigateTo(`/pages/inform/${product}`)
    expect(runPage(useNotice).missed.value).toContain('请返回')
  })
})
