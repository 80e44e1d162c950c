import { beforeEach, expect, test, vi } from 'vitest'
import {
  analysisOf,
  countChildren,
  newQuestionnaire,
  placeFamily,
  reopen,
  type Insured,
} from '@/domain/customers/analysis'
import { navigateTo, topPage } from '@/navigator'
import { prompts } from '@/prompts'
import { useAnalysisResult } from '@/pages/threeP/customer/HAInfo'
import { useAnalysis, type Analysing } from '@/pages/threeP/customer/homeAnalysis'
import type { Demo } from '../demo'
import { runPage, signIn, startApp } from './app'

const openDialog = vi.hoisted(() => vi.fn())
vi.mock('@/frame/dialog', () => ({ openDialog, closeDialog() {} }))

/** A questionnaire that begins with what is known of a family. */
function questionnaireOf(...family: Partial<Insured>[]) {
  const questionnaire = newQuestionnaire('陈志强')
  placeFamily(
    questionnaire,
    family.map((person) => ({ relationName: '', ...person })),
  )
  return questionnaire
}
const ticked = ({ homes }: ReturnType<typeof newQuestionnaire>) =>
  homes.filter(({ ticked }) => ticked).map(({ name, people }) => [name, people[0].insuredAge])

test('a family finds its places by name, and a spouse also by the relation', () => {
  const questionnaire = questionnaireOf(
    { relationName: '本人', insuredAge: 85 },
    { relationName: '妻子', relation: 3, insuredAge: 0 },
    { relationName: '母亲', insuredAge: 99 },
    { relationName: '女儿', insuredAge: 50 },
    { relationName: '女儿', insuredAge: 48 },
    { relationName: '祖父', insuredAge: 100 },
  )
  expect(ticked(questionnaire)).toEqual([
    ['配偶', 85],
    ['母亲', 99],
  ])
  const [, father, , sons, daughters] = questionnaire.homes
  expect([father.people[0].insuredAge, sons.people, daughters.people.length]).toEqual([100, [], 2])
})

test('the eldest children stay when there are fewer, and new ones are 20 years younger than the customer', () => {
  const questionnaire = questionnaireOf(
    { relationName: '本人', insuredAge: 18 },
    { relationName: '儿子', insuredAge: 7 },
  )
  const sons = questionnaire.homes[3]
  countChildren(questionnaire, sons, 3)
  expect(sons.people.map(({ insuredAge }) => insuredAge)).toEqual([7, 0, 0])
  questionnaire.myInfo.insuredAge = 45
  countChildren(questionnaire, sons, 1)
  countChildren(questionnaire, sons, 2)
  expect(sons.people.map(({ insuredAge }) => insuredAge)).toEqual([7, 25])
})

test('figures in 万 travel in yuan and come back as they were', () => {
  const questionnaire = questionnaireOf({ relationName: '本人', income: '125000' }, { relationName: '配偶', income: 0 })
  questionnaire.liabilities = '120'
  const sent = analysisOf(questionnaire)
  expect([sent.liabilities, ...sent.analysisList.map(({ income }) => income)]).toEqual(['1200000', '125000', '0'])

  const again = newQuestionnaire()
  reopen(again, { ...sent, id: '1', customerId: '', createTime: '' })
  expect([again.customerName, again.liabilities, again.myInfo.income]).toEqual(['陈志强', '120', 12.5])
  reopen(again, { ...sent, liabilities: '10000', id: '1', customerId: '', createTime: '' })
  expect([again.liabilities, analysisOf(again).liabilities]).toEqual(['0', '00000'])
})

test('a missing amount is no cover: empty for the customer, 0 for a relative', () => {
  const questionnaire = newQuestionnaire('陈志强')
  questionnaire.homes[0].ticked = true
  questionnaire.homes[0].people[0].accidentAmount = '500'
  const [own, spouse] = analysisOf(questionnaire).analysisList
  expect(own).toMatchObject({ illnessAmount: '', isIllness: '0' })
  expect(spouse).toMatchObject({ illnessAmount: '0', isIllness: '0', accidentAmount: '500', isAccident: '1' })
})

let demo: Demo
beforeEach(async () => {
  demo = startApp()
  await signIn(demo)
  vi.useFakeTimers()
})
const settled = () => vi.advanceTimersByTimeAsync(3000)

test('a double tap stores one analysis, which the result page has asked anew', async () => {
  const [{ id, familyId }] = demo.customers
  navigateTo(`/pages/threeP/customer/homeAnalysis?customerId=${id}&familyId=${familyId}`)
  demo.answer('/selectFamilySecurity', 'refused', 1)
  const { questionnaire, failed, load, submit } = runPage(useAnalysis)
  await settled()
  expect(failed.value).toBe(true)
  load()
  await settled()
  expect([failed.value, questionnaire.homes[3].people.length]).toEqual([false, 1])

  await submit()
  expect(prompts.toast).toBe('请输入客户名称')
  questionnaire.customerName = '李姐'
  submit()
  submit()
  await settled()
  expect(demo.analyses.map(({ customerName }) => customerName)).toEqual(['李姐'])

  expect(topPage.value!.query).toEqual({ id: demo.analyses[0].id, customerId: id, familyId })
  const { data: people, analyseAgain } = runPage(useAnalysisResult)
  await settled()
  expect(people.value!.map(({ relationName }) => relationName)[0]).toBe('本人')
  questionnaire.customerName = 'changed since'
  openDialog.mockResolvedValueOnce(true)
  demo.answer('SecurityPlan/detail', 'refused', 1)
  await analyseAgain()
  expect(topPage.value!.overlay.shown).toBe(true)
  await settled()
  expect([topPage.value!.route, failed.value]).toEqual(['/pages/threeP/customer/homeAnalysis', true])
  load()
  await settled()
  expect([questionnaire.customerName, questionnaire.homes[3].people.length]).toEqual(['李姐', 1])
})

test('a saved analysis that was chosen meanwhile stays when the family comes late', async () => {
  navigateTo('/pages/threeP/customer/homeAnalysis?customerName=李姐')
  runPage(useAnalysis).submit()
  await settled()
  const [{ id, familyId }] = demo.customers
  navigateTo(`/pages/threeP/customer/homeAnalysis?customerId=${id}&familyId=${familyId}`)
  demo.answer('/selectFamilySecurity', 'slow', 1)
  const { questionnaire } = runPage(useAnalysis)
  ;(topPage.value!.offered as unknown as Analysing).loadAnalysis(demo.analyses[0].id)
  await settled()
  await settled()
  expect([questionnaire.customerName, questionnaire.homes[3].people.length]).toEqual(['李姐', 0])
})

test('an analysis whose reply was lost is looked up before it is stored again', async () => {
  navigateTo('/pages/threeP/customer/homeAnalysis?customerName=李姐')
  const { submit } = runPage(useAnalysis)
  demo.answer('SecurityPlan/add', 'lost', 1)
  submit()
  await settled()
  openDialog.mockResolvedValueOnce(false)
  submit()
  await settled()
  expect([demo.analyses.length, topPage.value!.route]).toEqual([1, '/pages/threeP/customer/HAList'])
})
