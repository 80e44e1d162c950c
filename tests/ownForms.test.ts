import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { todayText } from '@/domain/age'
import type { LinkCard } from '@/platform/share'
import { topPage } from '@/navigator'
import { minePage } from '@/routes'
import type { Demo } from '../demo'
import { people } from '../demo/people'
import { signIn, startApp } from './app'
import { agree, answerApplicant, answerInsured, openForm } from './ownForm'

const { openDialog, sendCard } = vi.hoisted(() => ({ openDialog: vi.fn(), sendCard: vi.fn() }))
vi.mock('@/frame/dialog', () => ({ openDialog, closeDialog() {} }))
vi.mock('@/platform/share', () => ({ prepareCard: async (card: LinkCard) => () => sendCard(card) }))

/** Agents are away a fiftieth of the time. */
const wait = setTimeout
const waitLess = (run: (...values: unknown[]) => void, milliseconds = 0, ...values: unknown[]) =>
  wait(run, milliseconds / 50, ...values)

let demo: Demo
beforeEach(async () => {
  vi.stubGlobal('setTimeout', waitLess)
  vi.resetAllMocks()
  openDialog.mockResolvedValue(true)
  demo = startApp()
  await signIn(demo)
})
afterEach(() => vi.unstubAllGlobals())

const told = () => openDialog.mock.calls.map(([{ text }]) => text)
const sent = (path: string) =>
  vi
    .mocked(fetch)
    .mock.calls.filter(([address]) => String(address).endsWith(path))
    .map(([, init]) => JSON.parse(String(init!.body)))

const father = people[2]
const applicant = { 姓名: father.name, 身份证号码: father.idNumber, 手机号码: father.phone, 邮箱: 'liu@example.com' }

test('a motorcyclist is insured by themselves, and pays by a card', async () => {
  const form = await openForm('b7875053d59640b08a6f21cbaecb9c77')
  agree(form)
  await answerApplicant(form, applicant)
  await form.submission.submit()
  expect(told()).toEqual(['请输入第1个被保人的职业'])
  await answerInsured(form, 0, { 职业: '内勤人员' })
  const { others } = form.application.value!
  Object.assign(others, { licenseNo: '冀A12345', carVin: 'LSVAA49J132047371' })
  await form.submission.submit()
  expect(told().slice(1)).toEqual([
    '请确认信息是否正确',
    '提交成功，开始支付。',
    '支付成功后，请到我的->保单记录中进行查看。',
  ])
  const [body] = sent('guoren/addPolicy')
  const today = todayText().replace(/-0/g, '-')
  expect(body).toMatchObject({ productId: 'b7875053d59640b08a6f21cbaecb9c77', cvaliDate: today })
  expect(JSON.parse(body.insuredOnemessage)).toEqual({ licenseNo: '冀A12345', carVin: 'LSVAA49J132047371' })
  const { name, idNumber: idNo, phone, birthday } = father
  const [payer, insured] = body.apiZhonganClientList
  expect(payer).toEqual({ clientType: '0', name, idNo, phone, email: 'liu@example.com' })
  expect(insured).toMatchObject({ clientType: '1', name, idNo, computeResult: 100, apiRateComputeVO: { birthday } })
  expect(insured.jobCode).toBe('一般职业:00,0-内勤人员:000101,1')
  expect(sendCard.mock.calls).toEqual([[expect.objectContaining({ title: '凌屿摩托车驾驶人意外伤害保险请您支付' })]])
  expect(topPage.value!.route).toBe(minePage)
})
