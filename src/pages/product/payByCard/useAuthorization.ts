import { reactive } from 'vue'
import { useSmsCode } from '@/components/smsCode'
import type { Authorization, PaymentDesk } from '@/domain/payment/procedure'
import { oneAtATime } from '@/domain/timing'
import { toast } from '@/prompts'
import type { Page } from '@/page'
import { hideBoard } from '@/platform/keyboard'

/** The customer allows the debit by the code that came to their phone. */
export function useAuthorization(page: Page, procedure: () => Authorization) {
  const state = reactive({
    /** Nothing can be paid before it is given. */
    wanted: false,
    shown: false,
    phone: '',
    typed: '',
    agreed: false,
  })
  const code = useSmsCode(page, () => procedure().requestCode())

  const begin: PaymentDesk['authorize'] = (phone = '', wish) => {
    Object.assign(state, { wanted: true, shown: true, phone })
    if (wish === 'sent') code.begin()
    if (wish === 'wanted') code.get()
  }

  async function confirm() {
    hideBoard()
    const { agreement, confirm } = procedure()
    if (agreement && !state.agreed) return toast(agreement.missing)
    if (await confirm(state.typed)) Object.assign(state, { wanted: false, shown: false, typed: '' })
  }

  return { state, code, begin, confirm: oneAtATime()(confirm) }
}
