import { expect } from 'vitest'
import { signIn, test } from './phone.ts'

const picture = Buffer.from('R0lGODlhAQABAIAAAAAAAP///yH5BAEAAAAALAAAAAABAAEAAAIBRAA7', 'base64')

test('a known car is quoted, goes through underwriting with a photo, and is paid for', async ({
  phone,
  demo,
  errors,
}) => {
  const button = (name: string) => phone.getByRole('button', { name, exact: true })
  await signIn(phone)
  await phone.getByText('车险报价').first().tap()
  await button('车牌号').tap()
  for (const sign of 'A54357') await button(sign).tap()
  await button('立即报价').tap()

  // What the earlier order knows needn't be filled in.
  const page = (name: string) => phone.locator(`[data-route="/pages/shie/${name}"]`)
  await expect.poll(() => page('collectVehicleInfo').getByLabel('车主姓名').inputValue()).toBe('陈志强')
  await page('collectVehicleInfo').getByText('确认车辆信息').tap()
  await page('collectVehicleDetailInfo').getByText('确认车辆信息').tap()
  await button('正常投保').tap()
  await button('选择保司').tap()
  for (const insurer of ['平安', '大地']) await phone.getByRole('checkbox', { name: insurer, exact: true }).tap()
  await button('前往报价').tap()
  await phone.locator('article', { hasText: '大地' }).getByText('去核保').tap()

  await button('申请核保').tap()
  const { x, y } = (await button('提交核保').boundingBox())!
  // A slow second tap would send the order without its photo.
  await phone.waitForTimeout(400)
  await phone.touchscreen.tap(x + 40, y + 20)
  const chooser = phone.waitForEvent('filechooser')
  await phone.getByRole('button', { name: '正本' }).tap()
  await (await chooser).setFiles({ name: 'licence.gif', mimeType: 'image/gif', buffer: picture })
  await button('提交核保').dblclick()
  await phone.getByText('核保通过').waitFor()
  await button('确定').tap()

  const code = await phone.getByAltText('支付二维码').getAttribute('src')
  // Nobody could pay by a poster without the code.
  await phone.route('**/code.png', (route) => route.abort())
  await button('保存图片').tap()
  await phone.getByText('图片生成失败').waitFor()
  errors.splice(0)
  await phone.request.post(code!.replace('/code.png', ''))
  await phone.goBack()
  await page('order/order').getByRole('tab', { name: '已支付' }).tap()
  await page('order/order').locator('article', { hasText: '冀A54357' }).getByText('已支付').waitFor()
  expect(demo.carQuotes.slice(0, 2).map(({ status }) => status)).toContain(24)
})
