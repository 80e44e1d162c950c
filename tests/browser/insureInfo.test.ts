import type { Page } from 'playwright-core'
import { expect } from 'vitest'
import { people } from '../../demo/people.ts'
import { agree, choose, complete, enter, field, form, identify, isInSight, openForm } from './application.ts'
import { signIn, test } from './phone.ts'

const premium = (phone: Page) => form(phone).locator('footer strong')

async function acknowledge(phone: Page, text: string) {
  await phone.getByText(text).waitFor()
  await phone.getByRole('button', { name: '确定' }).tap()
}

test('an application is filled in, priced and taken on', async ({ phone }) => {
  await signIn(phone)
  await openForm(phone)
  const first = await premium(phone).innerText()
  await identify(phone)
  await expect.poll(() => premium(phone).innerText()).not.toBe(first)
  expect(await field(phone, '出生日期').innerText()).toBe('1990-03-07')
  await complete(phone)
  expect(await field(phone, '联系地址').innerText()).toContain('河北省-石家庄市-长安区')

  await enter(field(phone, '体重（公斤）'), '')
  const next = form(phone).getByRole('button', { name: '下一步' })
  await next.tap()
  await acknowledge(phone, '请阅读并同意协议约定!')
  await expect.poll(() => isInSight(form(phone).getByRole('checkbox'))).toBe(true)
  await agree(phone)

  // The applicant, who is insured himself, can't receive the benefit.
  await choose(field(phone, '受益人'), '指定受益人')
  await form(phone).getByRole('button', { name: '受益人信息' }).tap()

  await next.tap()
  await acknowledge(phone, '投保人信息中的体重（公斤）不能为空')
  await expect.poll(() => isInSight(field(phone, '体重（公斤）'))).toBe(true)
  await enter(field(phone, '体重（公斤）'), '70')
  // The keyboard is still in the field.
  await next.tap()
  await acknowledge(phone, '不能选择“同投保人”')
  await expect.poll(() => isInSight(form(phone).getByRole('heading', { name: '指定受益人1' }))).toBe(true)
  await choose(field(phone, '受益人'), '法定受益人')
  await next.tap()
  await phone.locator('[data-route^="/pages/inform/"]').waitFor()
})

test('a saved customer fills in the applicant and is priced', async ({ phone }) => {
  // Never again as old as whom the product is priced for at first.
  const { name, idNumber, birthday } = people[5]
  await signIn(phone)
  await openForm(phone)
  const first = await premium(phone).innerText()
  await form(phone).getByRole('button', { name: '选择客户' }).tap()
  await phone.getByRole('dialog').getByText(idNumber).tap()
  await expect.poll(() => field(phone, '姓名').inputValue()).toBe(name)
  expect(await field(phone, '出生日期').innerText()).toBe(birthday)
  await expect.poll(() => premium(phone).innerText()).not.toBe(first)
})
