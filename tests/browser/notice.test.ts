import { expect } from 'vitest'
import { agree, choose, complete, enter, form, identify, isInSight, openForm } from './application.ts'
import { arriveAt, signIn, test } from './phone.ts'

test('a health notice is answered after the form, and still is when the agent comes back', async ({ phone }) => {
  await signIn(phone)
  await openForm(phone, '岁禾守望重大疾病保险')
  await identify(phone)
  await complete(phone)
  await agree(phone)
  await form(phone).getByRole('button', { name: '下一步' }).tap()

  const notice = phone.locator('[data-route="/pages/inform/eb4bb847c440427cbddf89b2dc030307"]')
  const next = notice.getByRole('button', { name: '下一步' })
  const source = notice.getByRole('button', { name: '主要收入来源' })
  const years = notice.getByLabel('吸烟年限（年）')
  await notice.getByRole('checkbox').check()
  await choose(source, '私营')
  await notice.getByRole('radiogroup', { name: '您是否吸烟' }).getByRole('radio', { name: '是' }).tap()
  await enter(notice.getByLabel('每日吸烟量（支）'), '10')
  await enter(notice.getByLabel('年收入（万元）'), '20')
  // Put away, the section opens again for what is missing in it.
  await notice.getByRole('button', { name: '被保人健康告知' }).tap()
  await years.waitFor({ state: 'hidden' })
  await next.tap()
  await phone.getByText('请将被保人健康告知第1条问题的吸烟年限（年）填写').waitFor()
  await expect.poll(() => isInSight(years)).toBe(true)
  await enter(years, '5')
  await next.tap()

  await arriveAt(phone, '/pages/product/infoSubmit')
  await phone.goBack()
  await next.waitFor()
  expect(await years.inputValue()).toBe('5')
  expect(await source.textContent()).toContain('私营')
})
