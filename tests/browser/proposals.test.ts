import type { Locator } from 'playwright-core'
import { expect } from 'vitest'
import { arriveAt, signIn, test } from './phone.ts'

/** A tap there may leave the focus in the field that has it. */
const tapOnIphone = (button: Locator) => button.dispatchEvent('click')

test('an agent makes a plan, whose premiums follow what is chosen, and finds it again', async ({ phone, demo }) => {
  await signIn(phone)
  const button = (name: string) => phone.getByRole('button', { name, exact: true }).filter({ visible: true })
  const total = phone.getByRole('main').locator('footer strong')
  await phone.getByText('个人计划').tap()
  await arriveAt(phone, '/pages/threeP/prospectus/index')

  await button('添加主险/附加险').tap()
  const sheet = phone.locator('.van-popup').filter({ visible: true })
  await sheet.getByText('岁禾康佑一生重大疾病保险').first().tap()
  await sheet.getByRole('radiogroup', { name: '附加住院津贴医疗保险' }).getByText('投保', { exact: true }).tap()
  await sheet.getByText('100元').waitFor()
  await phone.goBack()
  await phone.getByRole('cell', { name: '附加住院津贴医疗保险' }).waitFor()
  const before = await total.textContent()

  await phone.getByRole('radio', { name: '女' }).tap()
  await expect.poll(() => total.textContent()).not.toBe(before)
  await phone.getByRole('textbox', { name: '姓名' }).fill('刘思远')
  await tapOnIphone(button('提交'))
  await arriveAt(phone, '/pages/product/createdPlan')
  await phone.getByText('刘思远的个人保障计划').filter({ visible: true }).waitFor()
  const book = phone.frameLocator('iframe')
  await book.getByText('刘思远').first().waitFor()

  await phone.goBack()
  await arriveAt(phone, '/pages/threeP/prospectus/index')
  expect(demo.proposals[0]).toMatchObject({ type: '1', premium: await total.textContent() })
  await button('历史').tap()
  await button('使用方案').first().tap()
  await arriveAt(phone, '/pages/product/createdPlan')
  await book.getByText('刘思远').first().waitFor()
})

test('a name that is being typed stays with its member', async ({ phone }) => {
  await signIn(phone)
  await phone.getByText('家庭计划').tap()
  await arriveAt(phone, '/pages/threeP/prospectus/indexHome')
  await phone.getByRole('button', { name: '添加', exact: true }).tap()
  const name = phone.getByRole('textbox', { name: '姓名' })
  for (const [member, typed] of [
    ['本人', '刘思远'],
    ['配偶', '王秀兰'],
  ]) {
    await tapOnIphone(phone.getByRole('button', { name: member }).first())
    await name.tap()
    await name.fill(typed)
  }
  await tapOnIphone(phone.getByRole('button', { name: '本人' }).first())
  await expect.poll(() => name.inputValue()).toBe('刘思远')
  await phone.getByRole('button', { name: '配偶 王秀兰' }).waitFor()
})
