import { expect } from 'vitest'
import { agree, choose, complete, confirmMobile, enter, form, identify, openForm } from './application.ts'
import { arriveAt, signIn, test } from './phone.ts'

test('an application is reviewed, confirmed by the customer’s phone, and submitted once', async ({ phone, demo }) => {
  demo.applications = []
  await signIn(phone)
  await openForm(phone)
  await identify(phone)
  await complete(phone)
  await agree(phone)
  await form(phone).getByRole('button', { name: '下一步' }).tap()

  const notice = phone.locator('[data-route^="/pages/inform/"]')
  await notice.getByRole('checkbox').check()
  await choose(notice.getByRole('button', { name: '主要收入来源' }), '私营')
  await enter(notice.getByLabel('年收入（万元）'), '20')
  await notice.getByRole('radiogroup', { name: '您平均每日吸烟' }).getByRole('radio', { name: '是' }).tap()
  await enter(notice.getByLabel('每日吸烟量'), '25')
  await notice.getByRole('button', { name: '下一步' }).tap()

  const review = phone.locator('[data-route="/pages/product/infoSubmit"]')
  await review.getByRole('tab', { name: '告知资料' }).tap()
  await review.getByRole('button', { name: '被保人健康告知 1项为“是”' }).tap()
  await review.getByText('25支').waitFor()

  const submit = review.getByRole('button', { name: '提交' })
  await submit.tap()
  await confirmMobile(phone, demo)

  demo.answer('/addInsureInfo', 'refused', 1)
  const confirm = phone.getByRole('button', { name: '确认', exact: true })
  await submit.tap()
  await confirm.tap()
  await phone.getByText('服务拒绝了这次请求').waitFor()
  demo.answer('/addInsureInfo', 'slow', 1)
  await submit.dblclick()
  await confirm.dblclick()
  await arriveAt(phone, '/pages/mine/ta_upLoadFiles')
  expect(demo.applications).toHaveLength(1)
})
