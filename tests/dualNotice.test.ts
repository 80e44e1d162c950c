import { beforeEach, describe, expect, test, vi } from 'vitest'
import { personsOf } from '@/domain/application/persons'
import type { ApplicationRecord } from '@/domain/application/record'
import { sale } from '@/handover'
import { decide, respondentsOf, type Respondent } from '@/insurers/8091/notice/answers'
import { closingFault } from '@/insurers/8091/notice/checks'
import { questions, type Question } from '@/insurers/8091/notice/questions'
import { answerParts, dualNotice, readAnswer, writtenAnswers } from '@/insurers/8091/notice/record'
import { navigateTo, topPage } from '@/navigator'
import { prompts } from '@/prompts'
import { useDualNotice } from '@/pages/inform/dual'
import { runPage, startApp } from './app'

const today = '2026-06-15'
const man = { Sex: '男:0', Birthday: '1985-01-01' }
const woman = { Sex: '女:1', Birthday: '1990-03-07' }
const infant = { Sex: '女:1', Birthday: '2025-06-01' }

const application = (applicant: typeof man, insured?: typeof man) => {
  const item = (label: string, subValue: string) => ({ label, subValue })
  const items = (whose: string, person = {}) =>
    Object.entries<string>(person).map(([subject, value]) => item(whose + subject, value))
  return {
    apiInsuredDataList1: [
      ...items('appnt', applicant),
      item('relaToAppnt', insured ? '子女:32' : '本人:00'),
      ...items('insured', insured),
    ],
    apiRateComputeVO: {},
  } as unknown as ApplicationRecord
}

const asked = (applicant: typeof man, insured?: typeof man) =>
  respondentsOf(personsOf(application(applicant, insured), today))

const question = (number: string) => questions.find((one) => one.number === number)!

/** Answers "是" as the agent would: "1/10/20" are the entries of question 1, or a description. */
function say(respondent: Respondent, ...answers: string[]) {
  for (const text of answers) {
    const [number, ...parts] = text.split('/')
    const asked = question(number)
    if (!asked.isHeading) decide(respondent, asked, true)
    enter(respondent, asked, parts)
  }
}

function enter(
  { answers }: Respondent,
  { code, isDescribed }: Pick<Question, 'code' | 'isDescribed'>,
  parts: string[],
) {
  if (isDescribed) answers[code].description = parts.join('/')
  else parts.forEach((part, position) => (answers[code].entries[position] = part))
}

const codes = (respondent: Respondent) => writtenAnswers(respondent).map((written) => answerParts(written).code)

describe('who is asked', () => {
  test('a man and a woman', () => {
    const [applicant, insured] = asked(man, woman)
    expect([codes(applicant).length, codes(insured).length]).toEqual([25, 28])
    expect(codes(insured).slice(-3)).toEqual(['I01B24', 'I01B25', 'I01B26'])
  })

  test.each([
    ['2016-06-17', 28, 'ten in years of 365 days, begun ones included'],
    ['2017-06-18', 25, 'nine'],
    ['2024-06-15', 28, 'two: the birth and two questions about it'],
    ['2024-06-14', 25, 'a day older'],
  ])('a girl born %s has %i answers: %s%s', (Birthday, count) => {
    expect(codes(asked(man, { ...infant, Birthday })[1])).toHaveLength(count)
  })
})

describe('what is recorded', () => {
  test('illnesses are summed up, and a "否" drops what was told', () => {
    const [respondent] = asked(woman)
    say(respondent, '10C/哮喘', '1/10/20')
    expect(writtenAnswers(respondent)).toEqual(
      expect.arrayContaining(['I01B_I01B10_1', 'I01B_I01B13_1/哮喘', 'I01B_I01B01_1/10/20']),
    )
    decide(respondent, question('10C'), false)
    decide(respondent, question('1'), false)
    expect(writtenAnswers(respondent).filter((written) => !written.endsWith('_0'))).toEqual([])
  })

  test('of two persons, a follow-up is "是" while its first entry is there; of one, with its question', () => {
    const [applicant] = asked(man, woman)
    const [alone] = asked(man)
    for (const respondent of [applicant, alone]) say(respondent, '1/10/20')
    expect([writtenAnswers(applicant)[1], writtenAnswers(alone)[1]]).toEqual(['I01B_I01B02_0', 'I01B_I01B02_1'])

    enter(applicant, { code: 'I01B02' }, ['3', '健康'])
    expect(writtenAnswers(applicant)[1]).toBe('I01B_I01B02_1/3/健康')
    enter(applicant, { code: 'I01B02' }, ['', '健康'])
    expect(writtenAnswers(applicant)[1]).toBe('I01B_I01B02_0//健康')
  })

  test('answers read back as they were given, whatever signs were typed', () => {
    const [, insured] = asked(man, infant)
    say(insured, '15/50/3.5', '2//5', '6/血压140/90; 复查_正常')
    const read = (number: string) => {
      const { code, entries } = question(number)
      const parts = writtenAnswers(insured).map(answerParts)
      return readAnswer({ code, text: '', entries }, parts.find((one) => one.code === code)!.said)
    }
    expect(writtenAnswers(insured)).toContain('I01B_I01B27/50/3.5')
    expect(read('15')).toMatchObject({ isYes: true, entries: ['50', '3.5'] })
    expect(read('2')).toMatchObject({ isYes: true, entries: ['', '5'] })
    expect(read('6')).toMatchObject({ isYes: true, description: '血压140／90； 复查＿正常' })
    expect(read('7')).toMatchObject({ isYes: false, description: '' })
  })

  test('descriptions are joined as typed, for each person', () => {
    const [applicant, insured] = asked(man, woman)
    say(applicant, '6/感冒', '3/甲公司;乙公司')
    expect(dualNotice([applicant, insured], ['a'])).toMatchObject({
      toutextarea: '甲公司;乙公司;感冒;',
      beitextarea: '',
      imgList: ['a'],
    })
    expect(dualNotice(asked(man), [])).toEqual({
      insuremessage: expect.any(Array),
      castbytextarea: '',
      imgList: [],
    })
  })
})

describe('why it cannot go on', () => {
  type Case = [fault: string | undefined, applicant: string[], insured?: string[], photos?: string[]]
  const fault = (kind: 'some' | 'none', people: Respondent[], [, first, second = [], photos = []]: Case) => {
    say(people[0], ...first)
    if (people[1]) say(people[1], ...second)
    return closingFault(kind, people, photos)?.text
  }
  const long = (length: number) => `3/${'字'.repeat(length)}`

  test.each<Case>([
    [undefined, ['1/10/20']],
    ['请告知被保人每周饮酒几两', ['1'], ['2']],
    ['请告知被保人吸烟几年', ['1/10'], ['1']],
    ['被保人吸烟几年输入有误', ['1/1/1'], ['1/0/20']],
    ['投保人每周饮酒几两输入有误', ['2/０/5']],
    ['3-15项中有为 “是”的选项，请选择部分为 “是”', ['10A/癫痫']],
    ['您上传了补充资料，请选择部分为 “是”', [], [], ['a']],
    ['输入字数超过500字', [long(300)], [long(199)]],
  ])('all "否": %s', (...row) => expect(fault('none', asked(man, woman), row)).toBe(row[0]))

  test.each<Case>([
    ['请勾选3-15项中为 “是” 的选项，并补充说明相关情况', ['1/10/20'], [], ['a']],
    ['投保人第10项A选项不能为空', ['10A'], ['11']],
    ['被保人第7项不能为空', [], ['7']],
    ['被保人怀孕几周输入有误', [], ['14A/0']],
    ['请上传图片', [long(299)], ['14A/1周', long(199)]],
    [undefined, ['6/感冒'], [], ['a']],
  ])('some "是": %s', (...row) => expect(fault('some', asked(man, woman), row)).toBe(row[0]))

  test.each([
    ['1', '', '请告知投保人的饮酒种类'],
    ['1', '5', '投保人的饮酒种类输入有误'],
    ['0', '', '投保人每周饮酒几两输入有误'],
    ['1', '4', undefined],
  ])('%s liang a week, of the kind "%s": %s', (amount, kind, text) => {
    const [alone] = asked(man)
    say(alone, `2/${amount}/5`)
    enter(alone, { code: 'I01B04' }, [kind])
    expect(closingFault('none', [alone], [])?.text).toBe(text)
  })

  test.each([
    ['abc', '投保人戒烟原因输入有误'],
    ['123', '投保人戒烟原因输入有误'],
    ['', '请告知投保人戒烟原因'],
    ['2年前生病', undefined],
  ])('to have quit smoking because of "%s": %s', (reason, text) => {
    const [alone] = asked(man)
    say(alone, '1/10/20')
    enter(alone, { code: 'I01B02' }, ['2', reason])
    expect(closingFault('none', [alone], [])?.text).toBe(text)
  })

  test.each([
    ['15/50/0.5', undefined, '被保人出生时的体重输入有误'],
    ['15/50', '被保人出生时体重不能为空', '请告知被保人出生时的体重'],
    ['15', '被保人出生时身高不能为空', '请告被保人出生时的身高'],
  ])('a birth told as %s', (birth, none, some) => {
    const people = asked(man, infant)
    expect(fault('none', people, [none, [], [birth]])).toBe(none)
    expect(fault('some', people, [some, ['6/感冒'], [], ['a']])).toBe(some)
  })
})

describe('the page', () => {
  beforeEach(() => {
    startApp()
    sale.insureInfoData.write(application(woman))
    navigateTo('/pages/inform/af4b7919000442a3b60e161469a9e6da')
    vi.useFakeTimers()
  })

  test('the photo that was tapped goes, wherever it is by then', async () => {
    const { photos, add, remove } = runPage(useDualNotice)
    add(['a', 'b', 'c'])
    expect(photos.value).toEqual(['c', 'b', 'a'])
    remove('b')
    await vi.advanceTimersByTimeAsync(2400)
    add(['d'])
    expect(photos.value).toHaveLength(4)
    await vi.advanceTimersByTimeAsync(100)
    expect(photos.value).toEqual(['d', 'c', 'a'])
  })

  test('leaves nothing behind until all is right', () => {
    const { respondents, add, close } = runPage(useDualNotice)
    say(respondents[0], '6/感冒')
    close('some')
    expect([prompts.toast, sale.form.read()]).toEqual(['请上传图片', undefined])
    add(['a'])
    close('some')
    expect(sale.form.read()).toMatchObject({ castbytextarea: '感冒;', imgList: ['a'] })
    expect(topPage.value?.route).toBe('/pages/mine/la_uploadFiles')
  })
})
