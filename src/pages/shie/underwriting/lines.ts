import { neededText, type RuledLine } from '@/components/shie/rules'
import { nameOfCode, type NamedCode } from '@/domain/codes'
import { isEmail, isPhone, isSent, namesTaxpayer, type Invoice } from '@/domain/shie/invoice'

export function invoiceLines(kinds: NamedCode[]): RuledLine<Invoice>[] {
  const text: typeof neededText<Invoice> = (title, field, more) =>
    neededText(title, field, { isAsked: namesTaxpayer, ...more })
  return [
    {
      kind: 'choice',
      title: '开票类型',
      field: 'invoiceType',
      shown: ({ invoiceType }) => nameOfCode(kinds, invoiceType, '无需打印'),
      options: () => kinds,
      choose: (invoice, position) => void (invoice.invoiceType = kinds[position].code),
    },
    text('电子邮箱', 'email', {
      isAsked: isSent,
      wrong: ({ email }) => (isEmail(email) ? undefined : '请输入正确的电子邮箱'),
    }),
    text('纳税人识别号', 'identifyNumber', { capitals: true }),
    text('纳税人地址', 'registerAddress'),
    text('纳税人电话', 'registerPhone', {
      wrong: ({ registerPhone }) => (isPhone(registerPhone) ? undefined : '请输入正确的纳税人电话'),
    }),
    text('开户银行', 'bankName'),
    text('银行账户', 'accountNumber', { capitals: true }),
  ]
}
