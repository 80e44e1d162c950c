import { sameCode, type Code } from '@/domain/codes'
import type { OrderButton } from '@/domain/orders/buttons'
import type { Order } from '@/domain/orders/order'
import type { StateWording } from '@/domain/orders/states'
import { open, paidOutside, viewPolicy } from '@/domain/orders/steps'

/** The states of an insurer's orders and what can be done with them, in `<its code>/orders.ts`. */
export interface InsurerOrders extends StateWording {
  /**
   * Of applications, which can't even be looked at without. The last one is the next step, those aside that
   * `domain/orders/buttons.ts` calls quiet by their texts.
   */
  buttons?: OrderButton[]
  /** Of policies in the agency's books, if they can do more than be looked at. */
  policyButtons?: OrderButton[]
}

const orders = import.meta.glob<InsurerOrders>('./*/orders.ts', { eager: true, import: 'default' })

/** By insurer organ code. */
export const insurerOrders = (code: Code): InsurerOrders => orders[`./${code}/orders.ts`] ?? {}

const policyButtons: OrderButton[] = [['查看', '', viewPolicy]]

/** Of policies in a partner's books, whoever the insurer is. */
const partnersButtons: OrderButton[] = [
  ['查看', '', open('/pages/mine/myOrderDetail_YT?id={id}')],
  [
    '支付',
    '1 / 99',
    {
      do: 'payOutside',
      request: { method: 'post', path: '/yatai/payUrl' },
      address: ({ familyQuestionnaireId, zaOrderNo, redirectPage, productCode, insuredUrl }) =>
        `/YTPay/index.html?checkNo=${familyQuestionnaireId}&payApplyNo=${zaOrderNo}` +
        `&timeStamp=${redirectPage}&sign=${productCode}&payUrl=${insuredUrl}`,
      ...paidOutside,
    },
  ],
]

/** All that the order can ever offer. */
export function buttonsOf({ insCode, ledgerType }: Order) {
  const insurer = insurerOrders(insCode)
  if (sameCode(ledgerType, 2)) return insurer.buttons ?? []
  return sameCode(ledgerType, 1) ? (insurer.policyButtons ?? policyButtons) : partnersButtons
}
