import { describe, expect, test, vi } from 'vitest'
import { useAnswering } from '@/components/notice/useAnswering'
import type { Person, Persons } from '@/domain/application/persons'
import { addEntry, firstAnswers } from '@/domain/notice/answering'
import { noticeFault, rowsOf } from '@/domain/notice/checks'
import type { Notice } from '@/domain/notice/notice'
import { noticeRecords } from '@/domain/notice/records'
import type { RiskItem } from '@/domain/trial/product'
import repeatingNotice from '@/insurers/8004/notice'
import riderNotice from '@/insurers/8043/notice'
import { risk } from './insureForm'

const man = { sex: '男', sexCode: '0', ageInDays: 12000 }
const woman = { sex: '女', sexCode: '1', ageInDays: 12000 }

function caseOf(applicant: Partial<Person>, insured: Partial<Person>, isWaived = false, riders: RiskItem[] = []) {
  return { id: '', persons: { applicant, insured, isWaived } as Persons, riders }
}

const asked = ({ sections }: Notice, whose: string) => {
  const section = sections.find(({ key }) => key === whose)!
  const answers = firstAnswers({ sections, checks: [], records: [] })
  return rowsOf(section, answers).flatMap(({ question }) => question.code ?? [])
}
const recorded = (notice: Notice, type: string, status: string | number) =>
  noticeRecords(notice, firstAnswers(notice)).flatMap(({ problemNo, problemType, problemStatus }) =>
    problemType === type && problemStatus === status ? [problemNo] : [],
  )

describe('the notice with further entries', () => {
  const female = ['08A', '08B', '08C']
  const infant = ['09A', '09B']

  test.each([
    ['1', 729, [...infant, '16']],
    ['1', 730, ['16']],
    ['1', 4380, ['16']],
    ['1', 4381, [...female, '16']],
    ['0', 6569, ['16']],
    ['1', 6570, female],
    ['1', NaN, ['16']],
  ])('asks somebody of sex %s, aged %s days, %j besides the rest', (sexCode, ageInDays, more) => {
    const codes = asked(repeatingNotice(caseOf(man, { sexCode, ageInDays })), 'insured')
    expect(codes.filter((code) => [...female, ...infant, '16'].includes(code))).toEqual(more)
    expect(codes).toHaveLength(25 + more.length)
  })

  test('is recorded for both persons, whether the applicant answers or not', () => {
    const without = repeatingNotice(caseOf(man, woman))
    expect([recorded(without, '0', '0').length, recorded(without, '1', '2').length]).toEqual([31, 31])
    expect(recorded(repeatingNotice(caseOf(man, woman, true)), '1', '0')).toHaveLength(31)
  })

  test('leads from gap to gap, the applicant’s first, entries behind their own question', () => {
    const notice = repeatingNotice(caseOf(man, woman, true))
    const answers = firstAnswers(notice)
    const stay = notice.sections[0].questions.find(({ code }) => code === '04')!
    const told = () => noticeFault(notice, answers)?.text
    const { applicant, insured } = answers
    for (const person of [applicant, insured]) {
      person['04'].status = '1'
      addEntry(stay, person['04'])
    }
    insured['15'].status = '1'

    expect(told()).toBe('请将投保人问题序号04的住院时间填写')
    applicant['04'].details = ['2020-01-02', '骨折', '市一院', '治愈']
    expect(told()).toBe('请将投保人问题序号04新增第1项中的住院时间填写')
    applicant['04'].entries = []
    expect(told()).toBe('请将被保险人问题序号04的住院时间填写')
    insured['04'].details = ['2020-01-02', '骨折', '市一院', '治愈']
    expect(told()).toBe('请将被保人问题序号04新增第1项中的住院时间填写')
    insured['04'].entries = [['2021-01-02', '复查', '市一院', '好转']]
    expect(told()).toBe('请将被保险人问题序号15的特殊人群类型填写')
  })
})

test('an added entry goes at once while it is empty, and only on a yes when something is in it', async () => {
  const notice = repeatingNotice(caseOf(man, woman))
  const answers = firstAnswers(notice)
  const ask = vi.fn(async () => true)
  const { addEntry, removeEntry, enter } = useAnswering({ ask, tell: vi.fn() }, notice, answers)
  const asked = rowsOf(notice.sections[1], answers).find(({ question }) => question.code === '05A')!
  const { answer } = asked
  for (const name of ['哮喘', '气胸', '']) {
    addEntry(asked)
    enter(asked, answer.entries.at(-1)!, 1, name)
  }
  const names = () => answer.entries.map(([, name]) => name)

  await removeEntry(asked, 2)
  expect([names(), ask.mock.calls]).toEqual([['哮喘', '气胸'], []])
  ask.mockResolvedValueOnce(false)
  await removeEntry(asked, 0)
  expect(names()).toEqual(['哮喘', '气胸'])
  // A double tap asks twice, and removes one.
  await Promise.all([removeEntry(asked, 0), removeEntry(asked, 0)])
  expect(names()).toEqual(['气胸'])
})

describe('the notice that depends on the riders', () => {
  const inquiring = (insured: string | number) => risk([], { riskId: 'ff838c69cb8b48ff80bf7882fdf7d0e8', insured })
  const standard = ['GZ05', 'GZ06', 'GZ07', 'GZ08', 'GZ09', 'GZ10', 'GZ14', 'GZ15']
  const riders = ['YLX001', 'YLX002', 'YLX003', 'YLX004', 'YLX005', 'YLX006', 'YLX009', 'YLX010']

  test.each([
    ['a man', man, inquiring(0), standard, ['GZ13', 'GZ11']],
    ['a woman', { ...woman, ageInDays: 5841 }, inquiring('0'), [...standard, 'GZ11'], ['GZ13']],
    ['a girl', { ...woman, ageInDays: 5840 }, inquiring(0), standard, ['GZ13', 'GZ11']],
    ['an infant', { ...man, ageInDays: 729 }, inquiring(0), [...standard, 'GZ13'], ['GZ11']],
    ['a man with the rider', man, inquiring('1'), riders, []],
    ['a woman with the rider', woman, inquiring(1), [...riders, 'YLX007'], []],
  ])('asks %s what applies, and records the rest as the insurer wants it', (_, insured, rider, codes, inapplicable) => {
    const notice = riderNotice(caseOf(man, insured, false, [rider]))
    expect(asked(notice, 'insured')).toEqual(codes)
    expect(recorded(notice, '0', 2)).toEqual(inapplicable)
    expect(recorded(notice, '1', 2)).toHaveLength(6)
  })

  test('asks the applicant whom a waiver covers', () => {
    const notice = riderNotice(caseOf(man, woman, true))
    expect([recorded(notice, '1', '0').length, recorded(notice, '1', 2)]).toEqual([5, ['GZ11']])
  })

  test('shows all that the riders ask where it is read again', () => {
    const read = { answers: [], saved: false }
    const codesOf = (rider: RiskItem) => asked(riderNotice({ ...caseOf(man, man, false, [rider]), read }), 'insured')
    expect(codesOf(inquiring(1))).toEqual([...riders, 'YLX007', 'YLX008'])
    expect(codesOf(inquiring(0))).toEqual(standard)
  })
})
