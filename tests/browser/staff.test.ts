import { expect } from 'vitest'
import { enter } from './application.ts'
import { arriveAt, signIn, test } from './phone.ts'

test('staff whose submission breaks off joins once, and is paid for', async ({ phone, demo, server, errors }) => {
  const policy = demo.applications.find(({ company }) => company)!
  policy.state = 'effective'
  demo.applications = [policy]
  await signIn(phone)
  await phone.getByRole('button', { name: '我的', exact: true }).tap()
  await phone.getByRole('button', { name: '寿险保单' }).tap()
  await phone.getByRole('button', { name: '批增' }).tap()
  const route = '/pages/mine/myOrderDetail_TK_AD'
  await arriveAt(phone, route)
  const page = phone.locator(`[data-route="${route}"]`)

  await page.getByRole('button', { name: '新增' }).tap()
  await enter(page.getByLabel('姓名', { exact: true }), '赵六')
  await enter(page.getByLabel('身份证件号', { exact: true }), '110101199003070011')
  await page.getByLabel('职业', { exact: true }).tap()
  for (const name of ['一般职业', '机关、团体、企事业单位', '内勤人员']) {
    await phone.locator('.drawer').getByText(name, { exact: true }).filter({ visible: true }).tap()
  }
  let requests = 0
  server.http.prependListener('request', ({ url }, reply) => {
    if (url!.endsWith('/addBatch') && ++requests === 1) reply.writeHead = () => reply.destroy()
  })
  await page.getByRole('button', { name: '提交' }).tap()
  await phone.getByRole('button', { name: '确认', exact: true }).tap()
  await phone.getByText('提交成功人员:赵六').waitFor()
  expect(requests).toBe(1)
  expect(errors.splice(0)).toEqual([expect.stringContaining('ERR_')])
})
