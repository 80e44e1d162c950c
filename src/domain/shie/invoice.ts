/** For whom the insurer writes an invoice, and of which kind. */
export interface Invoice {
  invoiceType: string
  email: string
  identifyNumber: string
  registerAddress: string
  registerPhone: string
  bankName: string
  accountNumber: string
}

/** At first there is none. */
export const emptyInvoice = (): Invoice => ({
  invoiceType: '03',
  email: '',
  identifyNumber: '',
  registerAddress: '',
  registerPhone: '',
  bankName: '',
  accountNumber: '',
})

/** The kinds are numbers, written as "3" or "03". */
const isKind = ({ invoiceType }: Invoice, kind: number) => Number(invoiceType) === kind

export const isSent = (invoice: Invoice) => !isKind(invoice, 3)
export const namesTaxpayer = (invoice: Invoice) => isKind(invoice, 2)

/** Without what its kind doesn't ask for. */
export function invoiceAsked(invoice: Invoice): Invoice {
  const { invoiceType, email } = invoice
  if (namesTaxpayer(invoice)) return invoice
  return { ...emptyInvoice(), invoiceType, email: isSent(invoice) ? email : '' }
}

export const isEmail = (text: string) => /\w[\w.+-]*@([A-Za-z0-9][A-Za-z0-9-]+\.)+[A-Za-z]{2,14}/.test(text)

/** A mobile number, or one of a fixed line with its area and its extension. */
export const isPhone = (text: string) => /^(1\d{10}|(0\d{2,3}-?|\(0\d{2,3}\))?[1-9]\d{4,7}(-\d{1,8})?)$/.test(text)
