import { computed, reactive, watch } from 'vue'
import { networkTimeout, productServer } from '@/config'
import { isAddress } from '@/domain/addresses'
import { markRead, type Agreement, type Consent } from '@/domain/application/agreements'
import { sameCode } from '@/domain/codes'
import type { Product, RiskClause } from '@/domain/trial/product'
import { formBody, http, type Envelope } from '@/http'
import { openWeb } from '@/web'

/** What the agent has to read and to agree to before an application goes on. */
export function useAgreements(product: () => Product) {
  const consent = reactive<Consent>({ ifAllOnreadly: false, agreementArr: [] })
  const clauses = computed(() => product().riskClauses ?? [])
  /** The popup over the page: the product's clauses, or the text of an agreement. */
  const popup = reactive({ shown: false, title: '', text: undefined as string | undefined })
  let haveCome = false
  let asking = Promise.resolve()

  /** Where the service names none there is nothing but the clauses to agree to. */
  async function request() {
    if (haveCome) return
    const address = productServer + '/api/insured/selectProtocol'
    const options = { ...formBody, timeout: networkTimeout.price }
    const result = await http.post<Envelope<Agreement[]>>(address, { prodId: product().id }, options)
    if (!sameCode(result?.data?.code, 200)) return
    const named = (agreement: Agreement) => ({ ...agreement, protocolName: agreement.protocolName || '协议' })
    consent.agreementArr = (result!.data.data ?? []).map(named)
    haveCome = true
  }

  /** Asks for them, unless they come by the request before. */
  const load = () => (asking = asking.then(request).catch((error) => console.error('agreements', error)))

  // Nobody agrees without those that didn't come at first.
  watch(
    () => consent.ifAllOnreadly,
    (agrees) => agrees && load(),
    { flush: 'sync' },
  )

  /** Whoever agrees waits for those that are still on their way. */
  async function settled() {
    if (consent.ifAllOnreadly) await asking
  }

  function openClauses() {
    markRead(clauses.value)
    Object.assign(popup, { shown: true, title: '产品条款', text: undefined })
  }

  function openClause(clause: RiskClause) {
    if (!isAddress(clause.value)) return
    markRead([clause])
    openWeb(clause.value!)
  }

  function openAgreement(agreement: Agreement) {
    const { protocolName: title, protocolContent: text = '' } = agreement
    markRead([agreement])
    if (isAddress(text)) openWeb(text)
    else Object.assign(popup, { shown: true, title, text })
  }

  return { consent, popup, clauses, load, settled, openClauses, openClause, openAgreement }
}
