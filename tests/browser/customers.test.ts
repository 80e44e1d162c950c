import { expect } from 'vitest'
import { arriveAt, signIn, test } from './phone.ts'

test('who comes back from a deleted customer sees that the others didn’t load', async ({ phone, demo }) => {
  await signIn(phone)
  await phone.getByRole('button', { name: '客户', exact: true }).tap()
  await arriveAt(phone, '/pages/threeP/customer/list')
  const rows = phone.locator('[data-route="/pages/threeP/customer/list"] .rows')
  await rows.first().waitFor()
  await phone.locator('.page:not(.below) main').evaluate((main) => main.scrollTo(0, main.scrollHeight))
  await rows.nth(1).locator('> *').nth(5).tap()

  await arriveAt(phone, '/pages/threeP/customer/listInfo')
  demo.answer('/MarketCustomer/queryAll', 'refused')
  await phone.getByRole('button', { name: '更多' }).tap()
  await phone.getByRole('option', { name: '删除客户' }).tap()
  await phone.locator('.van-dialog__confirm').tap()
  await arriveAt(phone, '/pages/threeP/customer/list')
  const reload = phone.getByRole('button', { name: '重新加载' })
  const height = async () => (await reload.boundingBox())?.y
  await expect.poll(height).toBeGreaterThan(100)
  expect(await height()).toBeLessThan(700)
})
