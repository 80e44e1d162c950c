import { reactive, ref } from 'vue'
import { carChannel } from '@/carChannels'
import { endAtMine } from '@/components/directCars/payment'
import { useIssue } from '@/components/directCars/useIssue'
import { usePayment } from '@/components/directCars/usePayment'
import { textLine, type Line } from '@/components/rows/line'
import { todayText } from '@/domain/date'
import { issueFault, payableOffer, payablePolicy } from '@/domain/directCars/payable'
import { wholePolicy } from '@/domain/directCars/policy'
import { wholeQuote, type Car } from '@/domain/directCars/quote'
import { directQuote } from '@/handover'
import type { Page } from '@/page'
import { toast } from '@/prompts'

/** Has a policy paid: one that is there, opened with `isDetails`, or one that is issued here for an offer. */
export function useCarPayment(page: Page) {
  return page.query.isDetails ? payPolicy(page) : payOffer(page)
}

function payPolicy(page: Page) {
  const policy = wholePolicy(directQuote.policy.take())
  const payment = usePayment(page, payablePolicy(policy), async () => policy.policyCar.policyId)
  return { payment, car: policy.policyCar, lines: linesOf(() => true) }
}

function payOffer(page: Page) {
  const offer = wholeQuote(directQuote.offer.take())
  const car = reactive(offer.carInfo)
  const insert = useIssue(page, (reason) => endAtMine(page, reason))
  /** What is issued once isn't issued again, however often the payment is tried. */
  const policyId = ref(carChannel(offer.channelInfo.channelCode).paysOffers ? offer.quoteId : undefined)

  async function issue(code?: string) {
    if (policyId.value) return policyId.value
    const fault = issueFault(car)
    if (fault) return void toast(fault, { duration: 2000 })
    const extended = code ? { extended: { ...offer.extended, message: code } } : {}
    policyId.value = await insert({ ...offer, carInfo: car, ...extended })
    return policyId.value
  }

  return { payment: usePayment(page, payableOffer(offer), issue), car, lines: linesOf(() => Boolean(policyId.value)) }
}

/** What of the car goes into the policy. Once that is issued, it can only be read. */
function linesOf(isIssued: () => boolean): Line<Partial<Car>>[] {
  const lines: Line<Partial<Car>>[] = [
    textLine('发动机号', 'engineNo', { capitals: true }),
    textLine('车架号', 'carVin', { capitals: true }),
    textLine('车辆车型', 'moldName'),
    textLine('新车购置价', 'purchasePrice', { keyboard: 'decimal' }),
    textLine('座位数', 'seatCount', { keyboard: 'numeric' }),
    textLine('排气量', 'vehicleExhaust', { keyboard: 'decimal' }),
    {
      title: '注册日期',
      field: 'registerDate',
      hint: '请选择注册日期',
      kind: 'day',
      days: () => ({ latest: todayText() }),
    },
  ]
  return [
    { title: '车牌号码', field: 'licenseNo', hint: '请输入车牌号', isFixed: () => true },
    ...lines.map((line) => ({ ...line, isFixed: isIssued })),
  ]
}
