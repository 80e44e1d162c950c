import { expect } from 'vitest'
import { submittedTo } from '../submitted.ts'
import { arriveAt, signIn, test } from './phone.ts'

test('a debit whose connection breaks isn’t repeated by the browser', async ({ phone, demo, server, errors }) => {
  const application = submittedTo(demo, '8004')
  application.state = 'signed'
  await signIn(phone)
  await phone.getByRole('button', { name: '我的', exact: true }).tap()
  await phone.getByRole('button', { name: '寿险保单' }).tap()
  await phone.getByRole('button', { name: '再次支付' }).first().tap()
  await arriveAt(phone, '/pages/product/payXT')
  const pay = () => phone.locator('[data-route="/pages/product/payXT"]').getByRole('button', { name: '确定' }).tap()

  // Whatever connection the refusal came on could serve the next debit, too.
  demo.answer('/xinTai/payAgain', 'refused', 1)
  await pay()
  await phone.getByText('服务拒绝了这次请求').waitFor()

  server.http.prependListener('request', (request, reply) => {
    if (request.url!.endsWith('/xinTai/payAgain')) reply.writeHead = () => reply.destroy()
  })
  await pay()
  await phone.getByText('没有收到支付结果').waitFor()
  expect(application.debit?.times).toBe(1)
  expect(errors.splice(0)).toEqual([expect.stringContaining('ERR_')])
})
