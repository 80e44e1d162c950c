import type { SavedApplication } from '../application/saved'
import { cardFault, savedBill, type SavedRow } from './card'
import { succeeds, type CardPayment } from './procedure'

interface SecondAttempt {
  path: string
  rows: SavedRow[]
  /** What is sent beside the card. */
  additions?(application: SavedApplication): Record<string, unknown>
}

/** After a failed debit the premium is asked for again, from the card in the application. */
export const payAgain =
  ({ path, rows, additions }: SecondAttempt): CardPayment =>
  (desk) => ({
    button: '确定',

    async load() {
      const application = await desk.application()
      return application && savedBill(application, rows)
    },

    async pay(form) {
      const fault = cardFault(form, 'accNo')
      if (fault) return desk.toast(fault)

      const application = (await desk.application())!
      const body = { ...form.card, insureId: desk.insureId, ...additions?.(application) }
      const answer = await desk.debit('post', path, body)
      if (!answer) return
      if (!succeeds(answer)) return desk.toast(answer.message)
      await desk.end(answer.message || '再次支付提交成功，请到全部投保单列表查看状态')
    },
  })
