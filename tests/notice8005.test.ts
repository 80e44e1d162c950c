import { beforeEach, describe, expect, test, vi } from 'vitest'
import { useAnswering } from '@/components/notice/useAnswering'
import type { Person, Persons } from '@/domain/application/persons'
import { firstAnswers } from '@/domain/notice/answering'
import { noticeFault, rowsOf } from '@/domain/notice/checks'
import { noticeRecords } from '@/domain/notice/records'
import noticeOf from '@/insurers/8005/notice'
import { tapDone } from '@/platform/keyboard'
import { prompts } from '@/prompts'

const man = { sexCode: '0', ageInDays: 12000 } as Person
const woman = { ...man, sexCode: '1' }

function open(persons: Partial<Persons> = {}) {
  const notice = noticeOf({ id: '', persons: { applicant: man, insured: man, ...persons } as Persons, riders: [] })
  const answers = firstAnswers(notice)
  const sections = notice.sections.map((section) => rowsOf(section, answers).filter(({ question }) => question.code))
  return { notice, answers, sections, codes: sections.map((rows) => rows.map(({ question }) => question.code)) }
}

describe('who is asked what', () => {
  test.each<[string, Partial<Persons>, number[]]>([
    ['the applicant little', {}, [3, 1, 8, 19, 1]],
    ['the applicant all that the insured is, under a premium waiver', { isWaived: true }, [8, 19, 8, 19, 1]],
    ['somebody who insures himself once', { insuredIsApplicant: true, isWaived: true }, [0, 0, 8, 19, 1]],
  ])('%s', (_, persons, counts) => {
    const { notice, answers, codes } = open(persons)
    expect(codes.map(({ length }) => length)).toEqual(counts)
    const types = noticeRecords(notice, answers).map(({ problemType }) => problemType)
    expect(types.join('')).toBe('0'.repeat(21) + '1'.repeat(21) + '0'.repeat(8) + '1'.repeat(8) + '3')
  })

  test.each([
    ['1', 729, ['P721']],
    ['1', 730, []],
    ['1', 4379, []],
    ['1', 4380, ['P720']],
    ['0', 4380, []],
    ['1', NaN, []],
  ])('somebody of sex %s, %d days old: %j besides', (sexCode, ageInDays, more) => {
    const { codes } = open({ insured: { ...man, sexCode, ageInDays }, applicant: woman, isWaived: true })
    expect(codes[3].slice(19)).toEqual(more)
    expect(codes[1]).toContain('P720')
  })
})

describe('height and weight', () => {
  beforeEach(() => {
    prompts.toast = ''
  })

  test.each([
    ['170cm', '60', '被保人健康告知第一项中身高只能输入数字', '被保人健康告知第一项中身高为,体重为60'],
    ['60', '170', '', '被保人健康告知第一项中身高为60,体重为170'],
    ['170', '60', '', undefined],
  ])('of %s and %s', async (height, weight, notice, dialog) => {
    const { notice: opened, answers, sections } = open()
    const tell = vi.fn(async () => {})
    const { enter } = useAnswering({ ask: vi.fn(), tell }, opened, answers)
    const [asked] = sections[3]
    enter(asked, asked.answer.details, 0, height)
    enter(asked, asked.answer.details, 1, weight)
    await tapDone()
    expect([prompts.toast, tell.mock.calls]).toEqual([notice, dialog ? [[dialog, '提示']] : []])
    // What was refused is missing.
    for (const { P501 } of [answers.insuredFinance, answers.applicantFinance]) P501.details = ['30', '0']
    const gap = notice
      ? '请将被保人健康告知第1条问题的身高（厘米）填写'
      : '请将投保人健康告知第1条问题的身高（厘米）填写'
    expect(noticeFault(opened, answers)?.text).toBe(gap)
  })
})
