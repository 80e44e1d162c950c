import type { Page } from 'playwright-core'
import { describe, expect } from 'vitest'
import { agents, firstPassword } from '../../demo/data.ts'
import { arriveAt, signIn, test, type } from './phone.ts'

const login = '/pages/login/login'
const home = '/pages/product/index'

const stored = (phone: Page) => phone.evaluate(() => ({ ...localStorage }))
const typed = (phone: Page) =>
  phone
    .locator(`[data-route="${login}"] input`)
    .evaluateAll((fields) => fields.map((field) => (field as HTMLInputElement).value))

describe('signing in', () => {
  test('leads to the tabs, and the next start signs in by itself', async ({ phone }) => {
    await signIn(phone)
    const tabs = phone.getByRole('navigation').getByRole('button')
    await tabs.first().waitFor()
    expect(await tabs.allInnerTexts()).toEqual(['首页', '产品', '客户', '我的'])

    await phone.reload()
    await arriveAt(phone, home)
  })

  test('leaves the password out of the readable storage', async ({ phone }) => {
    await signIn(phone)
    const texts = Object.values(await stored(phone)).join()
    expect(texts).toContain(agents[0].agentCode)
    expect(texts).not.toContain(firstPassword)
  })

  test('is forgotten when a service ends it', async ({ phone, demo }) => {
    await signIn(phone)
    demo.answer('/selectProdName', '401', 1)
    await phone.locator('nav').getByText('产品').tap()
    await phone.waitForFunction(() => !('CapacitorStorage.loginInfo' in localStorage))

    for (const start of ['the same', 'the next']) {
      await phone.getByPlaceholder('请输入账号').tap()
      expect(await typed(phone), start).toEqual(['', ''])
      const platformSettings = /^CapacitorStorage\.(version|shie(Url|Config|RiskConfig|DicList))$/
      expect(Object.keys(await stored(phone)).filter((key) => !platformSettings.test(key))).toEqual([])
      await phone.reload()
    }
  })

  test.for(['silent', 'refused'] as const)('works with a %s version service', async (answer, { phone, demo }) => {
    demo.answer('/queryVersion', answer)
    await phone.reload()
    await signIn(phone)
  })
})

describe('the back button', () => {
  test('leads page by page to where the agent was', async ({ phone }) => {
    await phone.setViewportSize({ width: 390, height: 600 })
    await signIn(phone)
    await phone.getByRole('button', { name: '我的' }).tap()
    const mine = phone.locator('[data-route="/pages/mine/index"] main')
    await arriveAt(phone, '/pages/mine/index')
    const details = phone.getByRole('button', { name: '代理人详情' })
    await details.waitFor()
    await mine.evaluate((view) => view.scrollTo(0, 10))

    await details.tap()
    await phone.getByRole('button', { name: '设置密码' }).tap()
    await arriveAt(phone, '/pages/login/forgetPWD')
    await phone.goBack()
    await arriveAt(phone, '/pages/mine/agentDetails')
    await phone.goBack()
    await arriveAt(phone, '/pages/mine/index')
    expect(await mine.evaluate((view) => view.scrollTop)).toBe(10)
  })

  test('keeps what was typed below', async ({ phone }) => {
    await type(phone, '请输入账号', '8001')
    await phone.getByRole('button', { name: '忘记密码' }).tap()
    await arriveAt(phone, '/pages/login/testCode')
    await phone.goBack()
    await arriveAt(phone, login)
    expect(await typed(phone)).toEqual(['8001', ''])
  })
})

test('an unforeseen reply is told, and leaves no page blank', async ({ phone, errors }) => {
  await signIn(phone)
  await phone.getByRole('button', { name: '我的', exact: true }).tap()
  await phone.getByRole('button', { name: '寿险保单' }).tap()
  await phone.route('**/insured/insuredInfo', (route) => route.fulfill({ json: { code: 200, data: {} } }), { times: 1 })
  await phone.getByRole('button', { name: '查看', exact: true }).first().tap()
  await phone.getByRole('status').getByText('系统异常，请联系管理员。').waitFor()
  expect(errors.splice(0)).toHaveLength(1)

  await phone.getByRole('button', { name: '重新加载' }).tap()
  await phone.getByText('投保人信息').waitFor()
})
