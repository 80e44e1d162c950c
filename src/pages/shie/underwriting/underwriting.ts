import { reactive, ref } from 'vue'
import { relay } from '@/components/shie/relay'
import { isRight, useRules } from '@/components/shie/rules'
import { useOrderPhotos } from '@/components/shie/useOrderPhotos'
import { underNotice } from '@/components/underNotice'
import { askToLeave, useUnderWay } from '@/components/underWay'
import { carServer } from '@/config'
import { sameCode, type Code } from '@/domain/codes'
import { isChosen, submitted, type Clause } from '@/domain/shie/clauses'
import { emptyInvoice, invoiceAsked } from '@/domain/shie/invoice'
import { changesOf } from '@/domain/shie/photos'
import { offeredCodes } from '@/domain/shie/settings'
import { oneAtATime } from '@/domain/timing'
import { carSettings } from '@/handover'
import { http, RequestFailure, unrepeated, type Envelope } from '@/http'
import { isOnTop, navigateTo } from '@/navigator'
import type { Page } from '@/page'
import { invoiceLines } from './lines'

interface Verdict {
  message?: string
  checkState?: Code
}

/** The order has passed: the customer can pay. */
const toBePaid = 23

/** Sends a quote to the insurer's underwriting: its photos first, then what was agreed on and the invoice. */
export function useUnderwriting(page: Page) {
  page.bar.title = '申请核保'
  const { priceItemId, configId, supplierId, orderId } = page.query

  const invoice = reactive(emptyInvoice())
  const lines = invoiceLines(offeredCodes(carSettings.dictionary.read() ?? [], 11))
  const { isChecked, pass } = useRules(page, () => isRight(lines, invoice))

  const photos = useOrderPhotos(page)

  /** All that can be agreed on, and what is. */
  const clauses = ref<Clause[]>([])
  const agreed = ref<Clause[]>([])
  const agree = () => void (agreed.value = clauses.value.filter(isChosen).map((clause) => ({ ...clause })))

  /** Gives whether it is known what the platform proposes to agree on. */
  async function askClauses() {
    const asked = { priceItemId, configId, supplierId, clauseCode: '', insType: '', searchKey: '' }
    const answer = await relay(page).post<Clause[]>('special', { ...asked, pageIndex: 1, pageSize: 10 })
    if (!answer) proposal = undefined
    if (Array.isArray(answer?.data)) {
      clauses.value = [...answer.data, ...clauses.value]
      agree()
    }
    return answer !== undefined
  }
  let proposal: Promise<boolean> | undefined
  /** Once. Who comes meanwhile waits for the same answer; a lost one is asked for again. */
  const loadClauses = () => (proposal ??= askClauses())

  /** Nobody should lose a clause because a reply got lost. */
  const mayGo = async () =>
    (await loadClauses()) || page.ask({ text: '特约信息加载失败。仍要提交，不带平台建议的特约吗？' })
  page.onLoad(() => {
    void photos.open(orderId)
    void loadClauses()
  })
  page.offer({ addClause: (clause: Clause) => void clauses.value.push(clause) })

  /** What the platform says to the order. Without its reply the order may have been sent all the same. */
  async function underwrite(): Promise<Verdict | undefined> {
    const insSpecialClause = submitted(agreed.value)
    const body = { priceItemId, insSpecialClause, invoiceInfo: invoiceAsked(invoice) }
    const call = http.post<Envelope<Verdict>>(`${carServer}/shie/api/submitUnderWrite`, body, unrepeated)
    try {
      const result = await underNotice('核保中', call)
      if (!result) return
      const { code, data, message } = result.data ?? {}
      return sameCode(code, 200) && data ? data : { message: message || result.errMsg }
    } catch (error) {
      if (!(error instanceof RequestFailure)) throw error
      return { message: '没有收到核保结果，请在订单列表中查看' }
    }
  }

  const { guard } = useUnderWay(page, { text: '订单正在提交核保。离开后，请在订单列表中查看结果。' })
  askToLeave(page, () => changesOf(photos.groups.value).length > 0 && '离开后，未提交的影像将丢失。')

  const submit = oneAtATime()(async () => {
    if (!(await pass()) || !(await mayGo())) return
    const verdict = await guard(async () => {
      if ((await photos.send('影像上传中')) && isOnTop(page)) return underwrite()
    })
    if (!verdict) return
    await page.tell(verdict.message || '请在订单列表中查看核保结果')
    navigateTo(verdict.checkState === toBePaid ? '/pages/shie/payment/payment' : '/pages/shie/order/order')
  })

  return { invoice, lines, isChecked, photos, clauses, agreed, agree, loadClauses, submit }
}
