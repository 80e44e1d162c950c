import type { Page } from 'playwright-core'
import { expect } from 'vitest'
import { agents, firstPassword } from '../../demo/data.ts'
import { arriveAt, signIn, test, type } from './phone.ts'

const [agent] = agents
const tap = (phone: Page, name: string) => phone.getByRole('button', { name, exact: true }).tap()
const notice = (phone: Page, text: string) => phone.getByRole('status').filter({ hasText: text }).waitFor()

async function openProfile(phone: Page) {
  await tap(phone, '我的')
  await tap(phone, '代理人详情')
  await arriveAt(phone, '/pages/mine/agentDetails')
}

test('a forgotten password is reset with a code sent to the phone', async ({ phone, demo }) => {
  await type(phone, '请输入账号', agent.agentCode)
  await type(phone, '请输入密码', 'forgotten')
  await tap(phone, '忘记密码')
  await type(phone, '请输入手机号', agent.agentPhone)
  await tap(phone, '获取验证码')
  await phone.getByText('已发送,').waitFor()
  await type(phone, '请输入验证码', demo.codes.get(agent.agentPhone)!)
  const reset = phone.locator('[data-route="/pages/login/testCode"]')
  await reset.getByPlaceholder('请输入密码').fill('20270101')
  await tap(phone, '提交')
  await notice(phone, '修改成功')

  await arriveAt(phone, '/pages/login/login')
  const password = phone.getByPlaceholder('请输入密码')
  expect(await password.inputValue()).toBe('')
  await password.fill('20270101')
  await tap(phone, '登录')
  await arriveAt(phone, '/pages/product/index')
})

test('a changed password is then required', async ({ phone }) => {
  await signIn(phone)
  await openProfile(phone)
  await tap(phone, '设置密码')
  await type(phone, '请输入旧密码', firstPassword)
  await type(phone, '请输入新密码', 'changed1')
  await type(phone, '请输入确认密码', 'changed1')
  await tap(phone, '修改')

  await arriveAt(phone, '/pages/login/login')
  await type(phone, '请输入密码', firstPassword)
  expect(await phone.getByPlaceholder('请输入账号').inputValue()).toBe(agent.agentCode)
  await tap(phone, '登录')
  await notice(phone, '账号或密码错误')
  await type(phone, '请输入密码', 'changed1')
  await tap(phone, '登录')
  await arriveAt(phone, '/pages/product/index')
})

test('signing out leaves the form filled in, and the next start waits', async ({ phone }) => {
  await signIn(phone)
  await openProfile(phone)
  const { x, y } = (await phone.getByRole('button', { name: '退出登录' }).boundingBox())!
  // A double tap asks once.
  for (let taps = 0; taps < 2; taps++) await phone.touchscreen.tap(x + 9, y + 9)
  await phone.getByText('是否退出登录').waitFor()
  await phone.goBack()
  await phone.getByText('是否退出登录').waitFor({ state: 'hidden' })
  await tap(phone, '退出登录')
  await tap(phone, '确定')

  for (const start of ['the same', 'the next']) {
    await arriveAt(phone, '/pages/login/login')
    await phone.getByPlaceholder('请输入密码').tap()
    expect(await phone.getByPlaceholder('请输入密码').inputValue(), start).toBe(firstPassword)
    await phone.reload()
  }
})

test('nobody goes on as the agent before, once another one has signed in in a second tab', async ({ phone }) => {
  await signIn(phone)
  const second = await phone.context().newPage()
  await second.goto('/')
  await arriveAt(second, '/pages/product/index')
  await openProfile(second)
  await tap(second, '退出登录')
  await tap(second, '确定')
  await arriveAt(second, '/pages/login/login')
  const begunAnew = phone.waitForEvent('load')
  await type(second, '请输入账号', agents[1].agentCode)
  await tap(second, '登录')

  await begunAnew
  await arriveAt(phone, '/pages/product/index')
  await tap(phone, '我的')
  await phone.getByText(agents[1].agentName).waitFor()
})

test('an update may be declined once in a run, or is forced', async ({ phone, demo }) => {
  demo.release = { version: '6.9.0', kind: 'installer' }
  await phone.reload()
  await phone.getByText('有新版本，确认更新？').waitFor()
  await tap(phone, '取消')
  await signIn(phone)

  demo.release = { version: '7.1.0', kind: 'forced' }
  await phone.reload()
  await phone.getByText('有新版本，确认更新？').waitFor()
  expect(await phone.getByRole('button', { name: '取消' }).isVisible()).toBe(false)
  await tap(phone, '确定')
  await phone.getByText('正在安装中...').waitFor()
})
