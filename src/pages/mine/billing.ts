import { reactive } from 'vue'
import { codeLine, textLine, type Line } from '@/components/rows/line'
import { isMobileNumber } from '@/domain/checks'
import { namedCodes, sameCode, type Code, type NamedCode } from '@/domain/codes'
import { oneAtATime } from '@/domain/timing'
import { reasonOf, wanted } from '@/http'
import { isOnTop, switchTab } from '@/navigator'
import { toast } from '@/prompts'
import type { Page } from '@/page'
import { hideBoard } from '@/platform/keyboard'
import { minePage } from '@/routes'
import { productService } from '@/services'

/** Every answer begins as it stands here. */
const blank = {
  clientName: '',
  clientCode: '',
  amount: '',
  taxPayerType: '0',
  invoiceType: '007',
  invoicePersonName: '',
  invoicePersonPhone: '',
  email: '',
  emailAddress: '',
  pageInvoice: 'Y',
  sendMessageFlag: 'Y',
  sendEmailFlag: 'N',
}
type Invoice = typeof blank

const text = textLine<Invoice>

const choice = (title: string, field: keyof Invoice, codes: NamedCode[], required = true) =>
  codeLine<Invoice>({ title, field, codes, required })

const yesNo = (yes: string) => namedCodes(`Y ${yes} | N 否`)

export const invoiceLines: Line<Invoice>[] = [
  text('发票抬头', 'clientName', { required: true }),
  text('客户代码', 'clientCode', { required: true }),
  text('发票金额', 'amount', { required: true, keyboard: 'decimal' }),
  choice('纳税人类型', 'taxPayerType', namedCodes('0 个人 | 1 一般纳税人 | 2 小规模纳税人')),
  choice('发票类型', 'invoiceType', namedCodes('007 增值税普票 | 026 增值税电子发票')),
  text('发票接收人姓名', 'invoicePersonName'),
  text('发票接收人手机号', 'invoicePersonPhone', { keyboard: 'tel' }),
  text('发票接收人邮箱', 'email', { keyboard: 'email' }),
  text('邮寄地址', 'emailAddress'),
  choice('是否需要邮寄', 'pageInvoice', yesNo('是'), false),
  choice('是否发送短信', 'sendMessageFlag', yesNo('发送')),
  choice('是否发送邮件', 'sendEmailFlag', yesNo('发送'), false),
]

const mailAddress = /^[a-z\d]+([_.][a-z\d]+)*@[a-z\d]+([_.][a-z\d]+)*\.[a-z]{2,3}$/i

/** Why the invoice can't be asked for. */
export function invoiceFault(invoice: Invoice) {
  const missing = invoiceLines.find(({ required, field }) => required && !invoice[field])
  if (missing) return missing.title + '未填写'
  const { invoicePersonPhone: phone, email } = invoice
  if (phone && !isMobileNumber(phone)) return '发票接收人手机号格式不正确'
  if (email && !mailAddress.test(email)) return '发票接收人邮箱格式不正确'
}

/** Asks for an invoice on a group policy. */
export function useBilling(page: Page) {
  const invoice = reactive({ ...blank })

  async function submit() {
    hideBoard()
    const fault = invoiceFault(invoice)
    if (fault) return toast(fault)

    const body = { ...invoice, insuredId: page.query.id }
    const reply = await productService(page).post<{ status: Code; message?: string }>('/api/tkGroup/applyInvoice', body)
    const result = wanted(reply, reply?.data)
    if (!result) return
    if (!sameCode(result.status, 0)) return toast(reasonOf(result))
    await page.tell(result.message || '申请开票成功')
    if (isOnTop(page)) switchTab(minePage)
  }

  return { invoice, submit: oneAtATime()(submit) }
}
