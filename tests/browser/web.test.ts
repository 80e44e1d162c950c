import type { Page } from 'playwright-core'
import { expect } from 'vitest'
import { arriveAt, signIn, test, type } from './phone.ts'

const home = '/pages/product/index'
const webPage = (phone: Page) => phone.frameLocator('iframe')

/** Opens the agency's hosted page of a product that is sold there. */
async function openHostedPage(phone: Page) {
  await signIn(phone)
  await phone.getByText('阔原驾乘人员意外伤害保险').tap()
  await arriveAt(phone, '/pages/product/webTo')
  await phone.getByText('产品详情').waitFor()
}

test('a hosted page shares itself by the share token, and gets no hold of the app', async ({ phone, demo }) => {
  const readsStorage = () => {
    try {
      return !!localStorage
    } catch {
      return false
    }
  }
  await openHostedPage(phone)
  expect(await phone.evaluate(readsStorage)).toBe(true)
  expect(await webPage(phone).locator('body').evaluate(readsStorage)).toBe(false)

  // What doesn't come out of the frame counts for nothing.
  await phone.evaluate(() => postMessage({ data: [{ type: 'navigateTo', url: '/pages/product/payAX?id=1' }] }, '*'))
  await webPage(phone).getByRole('button', { name: '分享给客户' }).tap()
  const link = phone.getByText('/app/index.html')
  await link.waitFor()
  const [{ shareToken }] = demo.agents
  const shared = `?channelToken=${shareToken}#/pages/product/detail?id=e4170b9d3c5f4a2e8d61f7a90c2b5836`
  expect(await link.innerText()).toContain(shared)
  expect(await phone.locator('[data-route="/pages/product/payAX"]').count()).toBe(0)
})

test('the back button keeps to the pages of the app after steps inside a web page', async ({ phone }) => {
  await openHostedPage(phone)
  for (const place of ['a', 'b']) {
    await webPage(phone)
      .locator('body')
      .evaluate((_, place) => (location.hash = place), place)
  }
  await phone.getByRole('button', { name: '返回' }).tap()
  await arriveAt(phone, home)

  await phone.getByRole('button', { name: '我的' }).tap()
  await phone.getByRole('button', { name: '代理人详情' }).tap()
  await arriveAt(phone, '/pages/mine/agentDetails')
  await phone.goBack()
  await arriveAt(phone, '/pages/mine/index')
})

test('a product is handed on from its web page', async ({ phone }) => {
  await signIn(phone)
  await phone.getByText('查询产品').tap()
  await type(phone, '请输入产品名称进行搜索', '手术')
  await phone.getByText('闻舟手术意外伤害保险').tap()
  await arriveAt(phone, '/pages/product/webToInsure')
  // Before its web page is there, the button does nothing.
  await phone.locator('iframe').waitFor()

  const share = phone.getByRole('button', { name: '分享', exact: true })
  const cancel = phone.getByRole('button', { name: '取消分享' })
  await share.tap()
  await cancel.tap()
  await cancel.waitFor({ state: 'hidden' })

  await share.tap()
  await phone.getByRole('button', { name: '微信好友' }).tap()
  const card = phone.getByText('分享到微信')
  await card.waitFor()
  await cancel.waitFor({ state: 'hidden' })
  await phone.getByRole('button', { name: '关闭' }).tap()
  await card.waitFor({ state: 'hidden' })

  await share.tap()
  await phone.getByRole('button', { name: '专属二维码' }).tap()
  await arriveAt(phone, '/pages/product/4eb1331d22c949a099a06a80fbd23de2')
})

test('an insurer’s notice leads to the application, and lets the agent go back', async ({ phone }) => {
  await signIn(phone)
  await phone.getByText('查询产品').tap()
  await type(phone, '请输入产品名称进行搜索', '晴空')
  await phone.getByText('心屿晴空养老年金保险').tap()
  await phone.getByRole('button', { name: '立即投保' }).tap()
  await phone.getByRole('button', { name: '有/部分有' }).tap()
  await arriveAt(phone, '/pages/inform/informWV')
  const answer = webPage(phone).getByRole('button', { name: '有，提交核保' })
  await answer.tap()
  await arriveAt(phone, '/pages/product/insureInfo')
  await phone.goBack()
  await answer.waitFor()
})
