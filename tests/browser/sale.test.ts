import { expect } from 'vitest'
import { agree, applyFor, confirmMobile, describe, enter, field, form, giveAccount } from './application.ts'
import { arriveAt, signIn, test } from './phone.ts'

test('a sale goes from the catalogue to the policy: signed, submitted, paid', async ({ phone, demo }) => {
  await signIn(phone)
  await applyFor(phone, '心屿守候终身寿险')
  await phone.getByRole('button', { name: '无', exact: true }).tap()
  await enter(field(phone, '姓名'), '王小明')
  await enter(field(phone, '证件号码'), '110101199003070011')
  await describe(phone)
  await giveAccount(phone)
  await agree(phone)
  await form(phone).getByRole('button', { name: '下一步' }).tap()

  const web = phone.frameLocator('iframe')
  await arriveAt(phone, '/pages/index/signViewAX')
  await web.getByRole('button', { name: '确认签名' }).tap()
  const review = phone.locator('[data-route="/pages/product/infoSubmit"]')
  const submit = review.getByRole('button', { name: '提交' })
  await submit.tap()
  await confirmMobile(phone, demo)
  await submit.tap()
  await phone.getByRole('button', { name: '确认', exact: true }).tap()

  await arriveAt(phone, '/pages/product/webTo')
  await web.getByRole('link', { name: '同意签约' }).tap()
  await web.getByRole('button', { name: '返回支付' }).tap()
  const payment = phone.locator('[data-route="/pages/product/payAX"]')
  await payment.getByRole('button', { name: '确定' }).dblclick()
  await phone.getByText('签单完成').waitFor()
  await phone.getByRole('dialog').getByRole('button', { name: '确定' }).tap()
  await arriveAt(phone, '/pages/mine/index')
  expect(demo.applications[0]).toMatchObject({ state: 'effective', debit: { times: 1 } })
})
