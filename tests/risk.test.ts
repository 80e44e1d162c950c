import { beforeEach, expect, test, vi } from 'vitest'
import type { NoticeAnswer } from '@/domain/application/form'
import type { ApplicationRecord } from '@/domain/application/record'
import { sale } from '@/handover'
import { chosenRisks, riskResult, withRiskAnswers } from '@/insurers/8021/risk'
import { navigateBack, navigateTo, topPage } from '@/navigator'
import { prompts } from '@/prompts'
import { useRisk } from '@/pages/inform/risk'
import { runPage, startApp } from './app'

const { openDialog } = vi.hoisted(() => ({ openDialog: vi.fn() }))
vi.mock('@/frame/dialog', () => ({ openDialog, closeDialog() {} }))

const route = '/pages/inform/fd5aca2c08fc42b3a119c8835f003728FXPG'
const health: NoticeAnswer = { problemNo: '2-001', problemType: '0', problemStatus: '0', problemText: '' }

/** The first questions answered daringly, the others cautiously: 12 points and one for each daring answer. */
const withScore = (score: number): number[] => Array.from({ length: 12 }, (_, index) => Number(index < score - 12))

beforeEach(() => {
  openDialog.mockReset().mockResolvedValue(true)
  startApp()
  sale.insureInfoData.write({ id: '7', apiHealthNoticeVoList: [health] } as unknown as ApplicationRecord)
  navigateTo(route)
})

const stored = () => sale.insureInfoData.read()!.apiHealthNoticeVoList

test.each([
  [12, '保守型', false],
  [14, '保守型', false],
  [15, '平稳型', true],
  [17, '平稳型', true],
  [18, '稳健型', true],
  [22, '稳健型', true],
  [23, '积极型', true],
  [24, '积极型', true],
])('a score of %i is %s', (score, type, isFit) => {
  const result = riskResult(withScore(score))
  expect(result).toMatchObject({ isFit, summary: expect.stringMatching(`^${score}#${type}#[^您]`) })
  expect(result.message).toContain(`["${score}"]分 ，风险承受能力类型[${type}] ，评估意见[您的`)
})

test('the first question without an answer is named', async () => {
  const { chosen, next } = runPage(useRisk)
  chosen.value = withScore(20).with(4, -1).with(8, -1)
  await next()
  expect(prompts.toast).toBe('请选择风险评估第5题')
  expect(openDialog).not.toHaveBeenCalled()
})

test('who can take little risk stays; who can take more goes on, with one set of answers however often', async () => {
  const { chosen, next } = runPage(useRisk)
  chosen.value = withScore(14)
  await next()
  expect([openDialog.mock.calls.length, topPage.value?.route, stored()]).toEqual([1, route, [health]])

  for (const score of [24, 17]) {
    chosen.value = withScore(score)
    await next()
    expect(topPage.value?.route).toBe('/pages/product/infoSubmit')
    navigateBack()
  }
  const answers = stored()
  expect(answers.map(({ problemNo }) => problemNo).slice(0, 3)).toEqual(['2-001', '3-001', '3-002'])
  expect([answers.length, answers.at(-1)!.problemNo]).toEqual([14, '3-000'])
  expect(chosenRisks(answers)).toEqual(withScore(17))
})

test('of several attempts in one application the last one is read', () => {
  const attempts = [24, 17].flatMap((score) => withRiskAnswers([], withScore(score)))
  expect(chosenRisks(attempts)).toEqual(withScore(17))
})
