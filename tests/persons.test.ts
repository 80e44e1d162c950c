import { expect, test } from 'vitest'
import { personsOf } from '@/domain/application/persons'
import { applicationRecord } from '@/domain/application/record'
import { applicant, formWith, insured, today, waiver } from './insureForm'

const answers = {
  appntSex: '女:1',
  appntBirthday: '1990-06-16',
  appntArea: '河南省:410000-郑州市:410100',
  insuredSex: '男:0',
  insuredBirthday: '2026-06-14',
  insuredArea: '重庆市:500000',
}
const mother = { sex: '女', sexCode: '1', age: 35, region: '河南省-郑州市' }
const newborn = { sex: '男', sexCode: '0', age: 0, ageInDays: 2, region: '重庆市' }

test.each([
  ['子女:32', 1, { applicant: mother, insured: newborn, insuredIsApplicant: false, isWaived: true }],
  ['本人:00', 0, { applicant: mother, insured: mother, insuredIsApplicant: true, isWaived: false }],
])('a form and its stored record tell the same of the insured %s', (kin, taken, persons) => {
  const areas = [applicant('appntArea'), insured('insuredArea')]
  const { form, set } = formWith(areas, { additionalRiskList: [waiver(taken)] }, kin)
  set(answers)
  const stored = JSON.parse(JSON.stringify(applicationRecord(form)))
  expect([personsOf(form, today), personsOf(stored, today)]).toMatchObject([persons, persons])
})

test('the age of somebody whose birthday is unknown is within no limit', () => {
  const { age, ageInDays } = personsOf(formWith().form, today).insured
  expect([age < 18, age >= 18, ageInDays < 1095, ageInDays >= 1095]).toEqual([false, false, false, false])
})

test("the insured's own waiver counts once the application is saved", () => {
  const { form } = formWith([], { additionalRiskList: [waiver(1, { lengthRiskLog: 'X' })] })
  expect([form, applicationRecord(form)].map((it) => personsOf(it, today).isWaived)).toEqual([false, true])
})

test('a saved application whose riders are null has no waiver', () => {
  const saved = applicationRecord(formWith().form)
  Object.assign(saved.apiRateComputeVO, { additionalRiskList: null })
  expect(personsOf(saved, today).isWaived).toBe(false)
})
