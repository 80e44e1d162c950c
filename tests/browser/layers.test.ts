import type { Locator, Page } from 'playwright-core'
import { expect } from 'vitest'
import { arriveAt, signIn, test } from './phone.ts'

const form = '/pages/product/insureInfo'

/** The second tap doesn't wait for the first: on a busy machine it would be one of its own. */
async function doubleTap(phone: Page, button: Locator) {
  const { x, y, width, height } = (await button.boundingBox())!
  const tap = () => phone.touchscreen.tap(x + width / 2, y + height / 2)
  await Promise.all([tap(), tap()])
}

test('a double tap opens a sheet without picking from it, and back closes it on a tab too', async ({ phone }) => {
  await signIn(phone)
  await phone.getByRole('navigation').getByText('产品').tap()
  const companies = phone.getByRole('button', { name: '全部公司' })
  const sheet = phone.getByRole('listbox', { name: '选择公司' })
  await companies.click({ trial: true })
  // Low enough for the rising sheet to pass under the finger.
  await phone.locator('.filters').evaluate((filters) => (filters.style.marginTop = '500px'))
  await doubleTap(phone, companies)
  await sheet.waitFor()
  await phone.waitForTimeout(400)
  expect(await sheet.isVisible()).toBe(true)
  await phone.goBack()
  await sheet.waitFor({ state: 'hidden' })
  await arriveAt(phone, '/pages/product/new_index')
  expect(await companies.innerText()).toBe('全部公司')
})

test('the sign-out takes an open dialog along', async ({ phone, demo }) => {
  await signIn(phone)
  await phone.getByText('岁禾康佑一生重大疾病保险').first().tap()
  const detail = phone.locator('[data-route="/pages/product/detail"]')
  const sex = detail.getByRole('radio', { name: '女' })
  await sex.waitFor()
  const question = phone.getByText('是否分享到微信')
  demo.answer('/productComputeChange', '401')
  // The answer comes while the dialog is open, however slow the taps are.
  await phone.route('**/productComputeChange', async (route) => {
    await question.waitFor()
    await route.continue()
  })
  const asked = phone.waitForRequest('**/productComputeChange')
  await sex.tap()
  await asked
  await arriveAt(phone, '/pages/product/detail')
  await detail.getByRole('button', { name: '分享', exact: true }).tap()
  await arriveAt(phone, '/pages/login/login')
  await question.waitFor({ state: 'hidden' })
  await phone.getByPlaceholder('请输入账号').tap()
})

test('the field that gets the keyboard stays in sight, above the footer', async ({ phone }) => {
  await signIn(phone)
  await phone.getByText('岁禾康佑一生重大疾病保险').first().tap()
  await phone.getByRole('button', { name: '立即投保' }).tap()
  await arriveAt(phone, form)
  await phone.getByRole('button', { name: '确认', exact: true }).tap()
  const page = phone.locator(`[data-route="${form}"]`)
  const footer = page.locator('footer')
  const field = page.getByLabel('年收入（万元）').first()
  await field.tap()
  await phone.setViewportSize({ width: 390, height: 500 })
  const isInSight = async () => {
    const [{ y, height }, { y: end }] = [(await field.boundingBox())!, (await footer.boundingBox())!]
    return [Math.round(y) >= 44, y + height <= end]
  }
  await expect.poll(isInSight).toEqual([true, true])
})

test('a card with more text than the screen holds scrolls above its button', async ({ phone }) => {
  await phone.setViewportSize({ width: 320, height: 568 })
  await signIn(phone)
  await phone.getByText('岁禾康佑一生重大疾病保险').first().tap()
  await phone.getByRole('button', { name: '立即投保' }).tap()
  const card = phone.getByRole('dialog', { name: '进入投保流程提示' })
  const text = card.locator('p').last()
  await text.evaluate((paragraph) => (paragraph.textContent += '请您仔细阅读。'.repeat(500)))

  await text.hover()
  await phone.mouse.wheel(0, 20_000)
  const edge = async (part: Locator, side: number) => {
    const { y, height } = (await part.boundingBox())!
    return y + side * height
  }
  const button = card.getByRole('button')
  await expect.poll(async () => (await edge(text, 1)) < (await edge(button, 0))).toBe(true)
  expect(await edge(button, 1)).toBeLessThan(568)
})
