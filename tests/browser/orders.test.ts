import { expect } from 'vitest'
import { arriveAt, signIn, test } from './phone'

test('an agent finds an application, withdraws it for a reason, and goes on with another one', async ({
  phone,
  demo,
}) => {
  await signIn(phone)
  await phone.getByRole('button', { name: '我的', exact: true }).tap()
  await phone.getByRole('button', { name: '寿险保单' }).tap()
  const page = phone.locator('[data-route="/pages/mine/myOrdersNew"]')
  const find = async (insurer: string) => {
    await page.locator('header button').last().tap()
    await phone.getByRole('radio', { name: insurer }).tap()
    await phone.getByRole('button', { name: '确定', exact: true }).tap()
    await page.getByText(`筛选：${insurer}`).waitFor()
  }
  const confirm = () => phone.getByRole('dialog').getByRole('button', { name: '确定', exact: true }).tap()
  const withButton = (name: string) =>
    page.locator('article', { has: phone.getByRole('button', { name, exact: true }) }).first()

  await page.locator('article').first().waitFor()
  await find('明岳人寿')
  // A finger that trembles asks once.
  await withButton('撤件').getByRole('button', { name: '撤件' }).dblclick()
  await confirm()
  await phone.getByRole('radio', { name: '客户变更险种' }).tap()
  await phone.getByRole('button', { name: '提交' }).tap()
  await phone.getByText('是否选择“客户变更险种”原因来撤单').waitFor()
  await confirm()
  await page.getByText('失效', { exact: true }).waitFor()

  await find('岁禾人寿')
  await withButton('编辑').getByRole('button', { name: '编辑' }).tap()
  await arriveAt(phone, '/pages/product/insureInfo')
  const draft = demo.applications.find(({ state, productId }) => state === 'draft' && productId.startsWith('804abbf'))!
  await phone
    .getByText(draft.answers.appntIdNo)
    .or(phone.locator(`[data-text="${draft.answers.appntIdNo}"]`))
    .first()
    .waitFor()
  await phone.goBack()
  expect(await page.getByText('筛选：岁禾人寿').isVisible()).toBe(true)
})
