import type { Page } from 'playwright-core'
import { expect } from 'vitest'
import { form } from './application.ts'
import { arriveAt, signIn, test } from './phone.ts'

const name = '岁禾康佑一生重大疾病保险'
const page = (phone: Page) => phone.locator('[data-route="/pages/product/detail"]')

/** Opens the product page, where some texts of the product are the test's own. */
async function openProduct(phone: Page, texts: Record<string, unknown>) {
  await phone.route('**/productDetailsInit', async (route) => {
    const reply = await (await route.fetch()).json()
    await route.fulfill({ json: { ...reply, data: { ...reply.data, ...texts } } })
  })
  await signIn(phone)
  await phone.getByText(name).first().tap()
  await page(phone).getByRole('button', { name: '立即投保' }).waitFor()
}

const long = '<p>犹豫期内退保全额退还保费。</p>'.repeat(40)

test('the tabs stay above the sections and mark the one in view', async ({ phone }) => {
  await openProduct(phone, { prodFeature: long, insureInform: long, settlingService: '<p>报案电话</p>' })
  const tabs = page(phone).getByRole('tablist')
  const marked = () => tabs.getByRole('tab', { selected: true }).innerText()
  const visible = (text: string) => page(phone).getByRole('heading', { name: text })

  await tabs.getByText('投保须知').tap()
  await expect.poll(marked).toBe('投保须知')
  // The page scrolls there smoothly.
  // Measured at the bar itself: to reach a tab, the tap may have scrolled what lies inside.
  const sticky = page(phone).locator('.tabs')
  const below = async () => {
    const [bar, section] = [await sticky.boundingBox(), await visible('投保须知').boundingBox()]
    return bar!.y === 44 && section!.y - bar!.y - bar!.height
  }
  await expect.poll(below).toBeGreaterThan(0)
  await expect.poll(below).toBeLessThan(50)

  await page(phone)
    .locator('main')
    .evaluate((view) => view.scrollBy(0, -60))
  await expect.poll(marked).toBe('产品条款')
  await tabs.getByText('理赔服务').tap()
  await expect.poll(marked).toBe('理赔服务')
})

test('risks that pay the same under the same name come and go with their rows', async ({ phone }) => {
  const covers = [
    ['身故', '满期', '身故'],
    ['身故', '身故', '满期'],
    ['满期', '身故'],
  ]
  let trials = 0
  await phone.route('**/productComputeChange', async (route) => {
    const reply = await (await route.fetch()).json()
    const names = covers[trials++]
    reply.data.riskProtections = names.map((title) => ({ title }))
    reply.data.riskClauses = names.map((clauseName) => ({ clauseName }))
    await route.fulfill({ json: reply })
  })
  await openProduct(phone, {})
  const rows = () =>
    page(phone)
      .getByRole('button', { name: /^(身故|满期)/ })
      .allInnerTexts()
  const shown = async () => (await rows()).map((text) => text.slice(0, 2))
  await expect.poll(shown).toEqual([...covers[0], ...covers[0]])
  for (const [index, sex] of ['女', '男'].entries()) {
    await page(phone).getByRole('radio', { name: sex }).tap()
    await expect.poll(shown).toEqual([...covers[index + 1], ...covers[index + 1]])
  }
})

test('HTML of a service neither acts nor leads the app away', async ({ phone, errors }) => {
  const insureInform = `
    <img src="data:," onerror="document.title = 'taken over'"><script>document.title = 'taken over'</script>
    <p><a href="javascript:document.title = 'taken over'">脚本</a> <a href="tel:95500">电话</a>
    <a href="https://site.example/notice" target="_blank">网页</a></p>`
  const prodFeature = '<p>特色</p><div style="position: fixed; inset: 0; z-index: 9999"></div>'
  await openProduct(phone, { insureInform, prodFeature })
  const title = await phone.title()
  // Nor does what should ever get past the cleaning.
  await phone.evaluate((html) => document.body.insertAdjacentHTML('beforeend', html), insureInform)

  // A feature text that covers the page would take these taps.
  await page(phone).getByText('脚本').tap()
  await page(phone).getByRole('link', { name: '电话' }).tap()
  await page(phone).getByRole('button', { name: '返回' }).waitFor()
  expect([await phone.title(), phone.context().pages().length]).toEqual([title, 1])

  await phone.route('https://site.example/**', (route) => route.fulfill({ body: 'notice' }))
  await page(phone).getByRole('link', { name: '网页' }).tap()
  await arriveAt(phone, '/pages/product/webTo')
  // The browser reports each script that it refuses.
  expect(errors.splice(0).filter((error) => !error.includes('Content Security Policy'))).toEqual([])
})

test('a priced product leads to its application', async ({ phone }) => {
  await openProduct(phone, { healthType: '2', healthNotice: '<p>您是否患有高血压？</p>' })
  // Typed into the amount that stands there.
  await page(phone).getByPlaceholder('请输入保额').tap()
  await phone.keyboard.type('500000')
  await page(phone).getByRole('button', { name: '立即投保' }).tap()
  await phone.getByText('您是否患有高血压？').waitFor()
  await phone.goBack()
  await phone.getByText('您是否患有高血压？').waitFor({ state: 'hidden' })

  await page(phone).getByRole('button', { name: '立即投保' }).tap()
  await phone.getByRole('button', { name: '无', exact: true }).tap()
  await arriveAt(phone, '/pages/product/insureInfo')
  expect(await form(phone).getByPlaceholder('请输入保额').inputValue()).toBe('500000')
})
