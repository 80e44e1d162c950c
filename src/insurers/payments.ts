import type { Code } from '@/domain/codes'
import type { CardPayment } from '@/domain/payment/procedure'

/** Whose premium a page takes. What isn't listed here is told by the application. */
const insurers: Record<string, Code> = {
  '/pages/product/payBN': '8021',
  '/pages/product/payFD': '8001',
  '/pages/product/payZH': '8043',
  '/pages/product/payLA': '8091',
  '/pages/product/payAX': '804703',
}
export const insurerOfPage = (route: string) => insurers[route]

const payments = import.meta.glob<CardPayment>('./*/payment.ts', { eager: true, import: 'default' })

/** How an insurer takes the premium from a card, in `<its code>/payment.ts`. By insurer organ code. */
export const cardPayment = (code: Code): CardPayment | undefined => payments[`./${code}/payment.ts`]
