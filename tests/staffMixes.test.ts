import { expect, test, vi } from 'vitest'
import { sumMoney } from '@/domain/money'
import type { Insured } from '@/domain/productForms/application'
import { navigateBack, navigateTo, topPage } from '@/navigator'
import { useStaffAddition } from '@/pages/mine/myOrderDetail_TK_AD'
import { idNumberOf } from '../demo/people'
import { policyIdOf } from '../demo/sale/companies'
import { runPage, settled, signIn, startApp } from './app'
import { answer } from './ownForm'
import { chance } from './random'

const { openDialog } = vi.hoisted(() => ({ openDialog: vi.fn() }))
vi.mock('@/frame/dialog', () => ({ openDialog, closeDialog() {} }))

const { random, oneOf } = chance()

let born = 0
const somebody = () => ({
  // Names hold one another.
  姓名: '王明' + oneOf(['', '亮', '亮亮']),
  身份证件号: idNumberOf('130102', '1990-03-07', '男', born++ % 499),
  职业: '厨师',
})
const plans = ['意外基础方案', '百万医疗方案']

test('whoever joins a company does so once and is billed, whatever was lost, changed or called off', async () => {
  for (let run = 0; run < 30; run++) {
    const demo = startApp()
    await signIn(demo)
    const policy = demo.applications.find(({ company }) => company)!
    const staff = policy.company!.insuredList
    const before = [...staff]
    navigateTo('/pages/mine/myOrdersNew')
    navigateTo(`/pages/mine/myOrderDetail_TK_AD?id=${policyIdOf(policy)}`)
    const page = topPage.value
    const { lines, joining, isDone, add, remove, submit } = runPage(useStaffAddition)
    await settled()

    const open = () => joining.value.filter((person) => !isDone(person))
    const isInsured = ({ answers }: Insured) => staff.some(({ contactCerNo }) => contactCerNo === answers.contactCerNo)
    const tell = (person: Insured | undefined, answers: Record<string, string>) =>
      person && answer(lines.value, person.answers, answers)
    openDialog.mockImplementation(async ({ text }) => {
      // Looks into the policy, and sends again only what isn't there.
      if (text.startsWith('没有收到上次')) return staff.length === before.length + joining.value.filter(isDone).length
      if (!text.startsWith('请确认')) return true
      expect(open().filter(isInsured)).toEqual([])
      return random(4) > 0
    })
    const join = () => (add(), tell(joining.value.at(-1), somebody()))
    const acts = [
      join,
      () => tell(oneOf(open()), somebody()),
      () => tell(oneOf(open()), { 身份证件号: oneOf(staff).contactCerNo! }),
      () => tell(oneOf(open()), { 方案: oneOf(plans), 职业: '厨师' }),
      () => open().length && remove(oneOf(open()).id),
      () => demo.answer('/addBatch', oneOf(['lost', 'lost', 'http500', 'refused']), 1),
      () => demo.answer('/queryInfo', 'refused', random(6)),
      submit,
      submit,
    ]
    for (let turn = 0; turn < 30; turn++) {
      await oneOf(acts)()
      if (topPage.value !== page) navigateBack()
    }

    demo.rules = []
    await join()
    for (let turn = 0; turn < 20 && open().length; turn++) {
      if (topPage.value !== page) navigateBack()
      for (const person of open()) await tell(person, somebody())
      await submit()
    }
    const owed = sumMoney(staff.filter((entry) => !before.includes(entry)).map(({ premium }) => premium))
    const { route, query } = topPage.value!
    expect([route, sumMoney([query.premiums])]).toEqual(['/pages/product/paymentTKTX', owed])
  }
  await settled()
})
