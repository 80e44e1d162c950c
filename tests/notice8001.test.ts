import { describe, expect, test } from 'vitest'
import type { Person, Persons } from '@/domain/application/persons'
import { choose, firstAnswers } from '@/domain/notice/answering'
import { noticeFault, rowsOf, typedDetail } from '@/domain/notice/checks'
import type { Notice } from '@/domain/notice/notice'
import { answersIn, noticeRecords } from '@/domain/notice/records'
import type { RiskItem } from '@/domain/trial/product'
import reportedNotice from '@/insurers/8001/notice'
import { parameter, risk } from './insureForm'

const woman = { sexCode: '2', ageInDays: 12000 }
const infant = { sexCode: '1', ageInDays: 300 }

function noticeOf(more: Partial<Persons> = {}, riders: RiskItem[] = []) {
  const persons = { applicant: woman, insured: infant, isWaived: false, ...more } as Persons
  return reportedNotice({ id: '', persons, riders })
}

const rowsIn = (notice: Notice, whose: string, answers = firstAnswers(notice)) =>
  rowsOf(
    notice.sections.find(({ key }) => key === whose)!,
    answers,
  )
const asksOf = (notice: Notice, whose: string, code: string) =>
  rowsIn(notice, whose).some(({ question }) => question.code === code)

test.each<[Partial<Person>, boolean, boolean]>([
  [{ sexCode: '2', ageInDays: 729 }, false, true],
  [{ sexCode: '2', ageInDays: 730 }, false, false],
  [{ sexCode: '2', ageInDays: 5839 }, false, false],
  [{ sexCode: '2', ageInDays: 5840 }, true, false],
  [{ sexCode: '1', ageInDays: 5840 }, false, false],
  [{ sexCode: '2', ageInDays: NaN }, false, false],
])('%o is asked as a woman: %s, as an infant: %s', (insured, asWoman, asInfant) => {
  const notice = noticeOf({ insured: insured as Person })
  expect([asksOf(notice, 'insured', '0012'), asksOf(notice, 'insured', '0026')]).toEqual([asWoman, asInfant])
})

describe('the question about social security', () => {
  const covered = (chosen: number) => {
    const choice = parameter(99, ['有社保', '无社保', '其他'], '社保')
    choice.optionList.forEach((option, position) => (option.checked = position === chosen ? '1' : 0))
    return risk([parameter(0, ['一', '二']), choice], { insured: 0 })
  }
  test.each([
    ['the first choice that was made', [covered(-1), covered(0), covered(1)], '1', '1'],
    ['a "no"', [covered(1), covered(0)], '0', '0'],
    ['neither, for another choice', [covered(2)], '', '0'],
    ['neither, without riders', [], '', '0'],
  ])('is answered by %s', (_, riders, shown, recorded) => {
    const notice = noticeOf({}, riders)
    const { question, answer } = rowsIn(notice, 'insured').find(({ question }) => question.code === '0027')!
    expect([question.given, answer.status]).toEqual([shown, recorded])
  })
})

/** Mother and infant, with all that has to be told. */
function answered(notice = noticeOf({ isWaived: true })) {
  const answers = firstAnswers(notice)
  const { insured, agent } = answers
  insured['0026'].details = ['', '50', '3.2', '市一院', '4']
  const asked = rowsIn(notice, 'agent', answers)
  for (const { question, answer } of asked.slice(0, 3)) choose(question, answer.details, 0, 1)
  agent.D10.details = ['0', '8000', '0', '500000']
  return { notice, answers }
}

test('gaps are told in the order of the page', () => {
  const { notice, answers } = answered()
  const told = () => noticeFault(notice, answers)?.text
  const { applicant, insured, agent } = answers
  expect(told()).toBeUndefined()

  agent.D4.status = '1'
  expect(told()).toBe('请将代理人告知第4条问题的事项具体说明填写')
  choose(rowsIn(notice, 'agent')[0].question, agent.D1.details, 0, 3)
  expect(told()).toBe('请将代理人告知第1条问题的其他关系填写')
  insured['0026'].details[1] = ''
  expect(told()).toBe('请将被保险人第27个问题的出生时身长（厘米）？填写')
  // How long she has been pregnant may stay open.
  applicant['0012'].status = '1'
  applicant['0054'].status = '1'
  expect(told()).toBe('请将投保人第29个问题的事项具体说明填写')
})

test.each([
  ['12.5', true],
  ['-1', true],
  ['８', true],
  ['0012', false],
  ['', false],
])('of an amount, %j is refused: %s', (text, refused) => {
  const asked = rowsIn(noticeOf(), 'agent').at(-1)!
  const remark = asked.question.inputs[1].rule!.remark!(typedDetail(asked, 1, ['', text, '', '']))
  expect(remark).toEqual(refused ? { text: '代理人告知中:投保人收入只能输入整数', dialog: true, refused } : undefined)
})

describe('the record', () => {
  const lines = (notice: Notice, answers = firstAnswers(notice)) =>
    noticeRecords(notice, answers).map((record) =>
      [record.problemType, record.problemNo, record.problemStatus, record.problemText].join(' '),
    )

  test('holds details with a code of their own behind their question, and can be read again', () => {
    const { notice, answers } = answered()
    Object.assign(answers.applicant['0005'], { status: '1', details: ['10', '5'] })
    Object.assign(answers.applicant['0012'], { status: '1' })
    Object.assign(answers.insured['0001'], { status: '1', details: ['寿险#10万元'] })
    const told = lines(notice, answers)
    expect(told).toHaveLength(88)
    expect(told.filter((line) => !/ 0 $/.test(line))).toEqual([
      '0 0001 1 寿险#10万元',
      ...['0 0026 1 ', '0 1007 1 50', '0 1008 1 3.2', '0 1009 1 市一院', '0 1010 1 4'],
      ...['1 0005 1 ', '1 1001 1 10', '1 1002 1 5', '1 0012 1 '],
      ...['0 D1 1 1#亲戚', '0 D2 1 1#陌生拜访', '0 D3 1 1#1-6月内', '0 D10 1 0#8000#0#500000'],
    ])
    expect(lines(notice, answersIn(notice, noticeRecords(notice, answers)))).toEqual(told)
  })

  test('keeps what was told before a "否", but for the agent', () => {
    const { notice, answers } = answered()
    answers.applicant['0005'].details = ['10', '5']
    answers.applicant['0012'].details = ['12']
    answers.agent.D4.details = ['跛行']
    const told = lines(notice, answers)
    expect(told).toEqual(expect.arrayContaining(['1 1001 0 10', '1 0012 0 ', '1 1006 1 12', '0 D4 0 ']))
  })

  test('repeats the answers of somebody who insures himself, and is asked once', () => {
    const notice = noticeOf({ insured: woman as Person, insuredIsApplicant: true, isWaived: true })
    const answers = firstAnswers(notice)
    answers.insured['0004'].status = '1'
    const told = lines(notice, answers)
    expect(rowsIn(notice, 'applicant')).toEqual([])
    expect(told.slice(39, 78)).toEqual(told.slice(0, 39).map((line) => line.replace('0', '1')))
  })
})
