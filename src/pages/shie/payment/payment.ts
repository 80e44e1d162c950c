import { ref } from 'vue'
import { savePoster } from '@/components/shie/poster'
import { carServer } from '@/config'
import { fact, price, yuan } from '@/domain/facts/fact'
import { sumMoney } from '@/domain/money'
import type { QuoteRow } from '@/domain/shie/quotes'
import type { SalesAccount } from '@/domain/shie/settings'
import { carQuote } from '@/handover'
import { http, succeeded, type Envelope } from '@/http'
import { navigateTo } from '@/navigator'
import type { Page } from '@/page'

/** The account stands where the page that has left the order found it. */
type LeftOrder = Partial<QuoteRow & SalesAccount & { defaultAccountInfo: SalesAccount }>

const accountOf = ({ configId, apiConfigId, defaultAccountInfo }: LeftOrder) =>
  configId || apiConfigId || defaultAccountInfo?.apiConfigId || ''

/** What was bought besides the car's insurance: listed orders have it only in their total. */
function factsOfOthers({ totalPremium, ciPremium, carShipTax, biPremium }: LeftOrder) {
  const rest = sumMoney([totalPremium], [ciPremium, carShipTax, biPremium])
  return (ciPremium || biPremium) && Number(rest) > 0 ? [fact('非车险', yuan(rest))] : []
}

function factsOf(order: LeftOrder) {
  const facts = [
    fact('车牌号', order.licenseNo),
    fact('投保人', order.applicantName),
    price('总金额', order.totalPremium),
    fact('交强险', yuan(order.ciPremium)),
    fact('车船税', yuan(order.carShipTax)),
    fact('商业险', yuan(order.biPremium)),
    ...factsOfOthers(order),
    fact('交强起期', order.ciStartTime),
    fact('交强止期', order.ciEndTime),
    fact('商业起期', order.biStartTime),
    fact('商业止期', order.biEndTime),
  ]
  return facts.map(({ caption, value, kind }) => fact(caption, value || '--', kind))
}

/** What a customer has to pay, with the code that leads to the payment, as a picture to be sent. */
export function usePayment(page: Page) {
  page.bar.title = '支付'
  const order: LeftOrder = carQuote.row.read() ?? {}

  /** The address of the code's picture, and how far it has come. */
  const code = ref('')
  const state = ref<'loading' | 'failed' | 'ready'>('loading')

  async function load() {
    state.value = 'loading'
    const body = { configId: accountOf(order), priceItemId: order.priceItemId }
    const call = http.post<Envelope<string>>(`${carServer}/shie/api/createPayInfo`, body)
    const reply = await succeeded(call, undefined, (reason) => void page.tell(reason))
    code.value = reply?.data ?? ''
    if (!code.value) state.value = 'failed'
  }
  page.onLoad(() => order.priceItemId && load())

  const save = (poster: HTMLElement) => savePoster(page, poster, `${order.licenseNo}支付单`, '保存相册中...')

  page.onBackPress(() => {
    navigateTo('/pages/shie/order/order')
    return true
  })

  return { order, facts: factsOf(order), code, state, load, save }
}
