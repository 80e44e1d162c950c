import { expect, test } from 'vitest'
import { invoiceFault } from '@/pages/mine/billing'
import { takeMarked } from '@/pages/mine/myOrderEdit/marked'
import type { InsureItem } from '@/domain/application/items'

test.each([
  [{}, undefined],
  [{ clientName: '' }, '发票抬头未填写'],
  [{ amount: '' }, '发票金额未填写'],
  [{ invoicePersonPhone: '1390000100' }, '发票接收人手机号格式不正确'],
  [{ invoicePersonPhone: '12900001000' }, '发票接收人手机号格式不正确'],
  [{ email: 'a_b.c@d.example.com' }, undefined],
  [{ email: 'a..b@c.com' }, '发票接收人邮箱格式不正确'],
  [{ email: 'a@b.info' }, '发票接收人邮箱格式不正确'],
])('an invoice with %o: %s', (entered, fault) => {
  const filled = { clientName: '公司', clientCode: '1', amount: '9', invoicePersonPhone: '', email: '' }
  const choices = { taxPayerType: '0', invoiceType: '007', pageInvoice: 'Y', sendMessageFlag: 'Y', sendEmailFlag: 'N' }
  expect(invoiceFault({ ...choices, invoicePersonName: '', emailAddress: '', ...filled, ...entered })).toBe(fault)
})

test('several answers at once keep names and codes that are parts of others', () => {
  const options = ['高血压症:11', '高血压:1', '糖尿病:2', '高血压:3']
  const optValues = options.map((option) => ({
    name: option.split(':')[0],
    label: option.split(':')[1],
    selected: true,
  }))
  const item = { optValues, defValue: '', subValue: '' } as unknown as InsureItem
  takeMarked(item)
  expect([item.defValue, item.subValue]).toEqual(['高血压症,高血压,糖尿病', options.join(',')])
})
