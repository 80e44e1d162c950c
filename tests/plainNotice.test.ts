import { expect, test } from 'vitest'
import type { Person, Persons } from '@/domain/application/persons'
import { firstAnswers } from '@/domain/notice/answering'
import { noticeFault, rowsOf } from '@/domain/notice/checks'
import { noticeRecords } from '@/domain/notice/records'
import noticeOf from '@/insurers/8021/notice'

const product = '17c58d896d784275856104c8819955a2'
const pension = '6d25432950154e5ea94a911cef35808e'
const woman = { sexCode: '1', ageInDays: 4380, region: '' }

function open(insured: Partial<Person>, more: Partial<Persons> = {}, id = product) {
  const notice = noticeOf({ id, persons: { applicant: woman, insured, ...more } as Persons, riders: [] })
  const answers = firstAnswers(notice)
  const rows = notice.sections.map((section) => rowsOf(section, answers))
  return { notice, answers, rows }
}

test.each([
  ['a man', { sexCode: '0', ageInDays: 12000 }, 23, '13.'],
  ['a girl', { sexCode: '1', ageInDays: 4379 }, 23, '13.'],
  ['a woman', woman, 28, '14.'],
  ['a small child', { sexCode: '1', ageInDays: 1094 }, 27, '14.'],
])('%s sees what applies, and numbers without a gap', (_, insured, count, last) => {
  const { rows } = open(insured)
  expect([rows[1].length, rows[1].at(-1)!.question.text.slice(0, 3)]).toEqual([count, last])
})

test('gaps are told without a number, the insured’s first', () => {
  const { notice, answers } = open({ sexCode: '0', ageInDays: 300 })
  const told = () => noticeFault(notice, answers)?.text
  expect(told()).toBe('请将被保人健康告知年收入（万元）填写')
  answers.insured['2-001'].details = ['十万', '0']
  expect(told()).toBe('请告知两周岁以下婴儿情况')
  answers.insured['2-014a'].details = ['3.2', '50', '39']
  expect(told()).toBe('请将投保人健康告知年收入（万元）填写')
  answers.applicant['2-001'].details = ['10', '0']
  expect(told()).toBe('被保人健康告知第一项中年收入只能输入数字')
})

test.each([
  ['two persons', false, 30, 2],
  ['somebody who insures himself', true, 30, 30],
])('records the answers of %s', (_, insuredIsApplicant, insured, applicant) => {
  const { notice, answers } = open(woman, { insuredIsApplicant })
  const types = noticeRecords(notice, answers).map(({ problemType }) => problemType)
  expect(types).toEqual([...Array<string>(insured).fill('0'), ...Array<string>(applicant).fill('1')])
})

test.each([
  [product, '重庆市', 0],
  [pension, '重庆市', 2],
  [`${pension}-1`, '重庆市', 2],
  [product, '山东省-青岛市', 2],
])('%s asks the agent of somebody in %s %i questions', (id, region, count) => {
  const { rows } = open(woman, { applicant: { ...woman, region } as Person }, id)
  expect(rows.at(-1)).toHaveLength(count)
})
