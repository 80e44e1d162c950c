import { reactive, ref } from 'vue'
import { useTyped } from '@/components/underWay'
import { useAttempts } from '@/components/useAttempts'
import { customerServer } from '@/config'
import {
  analysisOf,
  newQuestionnaire,
  placeFamily,
  reopen,
  type Analysis,
  type Insured,
} from '@/domain/customers/analysis'
import { orBlank, withNulls } from '@/domain/json'
import { oneAtATime } from '@/domain/timing'
import { http, succeeded, type Envelope } from '@/http'
import { isOnTop, navigateTo } from '@/navigator'
import { showSuccess, toast } from '@/prompts'
import type { Page } from '@/page'
import { customerService } from '@/services'
import { hideBoard } from '@/platform/keyboard'

const service = '/MarketCustomerSecurityPlan'
const doubt = {
  text: '上次确认没有收到结果，分析报告可能已经保存。请先在历史中查看，确认没有后再重新确认。',
  look: '查看历史',
  again: '重新确认',
}

/** What the result page may have asked anew. */
export interface Analysing {
  loadAnalysis(id: string): void
}

/** Asks in six questions which cover a family needs. */
export function useAnalysis(page: Page) {
  const { customerId = '', id, customerName } = page.query
  /** The saved analysis from which the agent goes on. */
  let saved = id
  const familyId = orBlank(page.query.familyId ?? '')
  const questionnaire = reactive(newQuestionnaire(customerName))
  /** What is known of the family didn't come. */
  const failed = ref(false)

  const attempts = useAttempts(page, doubt)
  const keep = useTyped(page, () => questionnaire)
  const openHistory = () => navigateTo(`/pages/threeP/customer/HAList?customerId=${customerId}&familyId=${familyId}`)

  async function loadFamily() {
    const query = { familyId, customerId }
    const reply = await customerService(page).get<Insured[] | null>(service + '/selectFamilySecurity', query)
    // The agent may have chosen a saved analysis meanwhile.
    if (saved) return
    failed.value = !reply
    if (!reply) return
    placeFamily(questionnaire, reply.data ?? [])
    keep()
  }

  async function loadAnalysis(id: string) {
    saved = id
    const reply = await customerService(page).get<Analysis | null>(service + '/detail', { id })
    if (saved !== id) return
    failed.value = !reply?.data
    if (!reply?.data) return
    reopen(questionnaire, reply.data)
    keep()
  }

  function load() {
    if (saved) return loadAnalysis(saved)
    if (familyId) return loadFamily()
  }

  async function submit() {
    hideBoard()
    if (!questionnaire.customerName) return toast('请输入客户名称')
    if (await attempts.looksFirst()) return openHistory()
    const analysis = withNulls({ customerId, ...analysisOf(questionnaire) })
    const call = attempts.watch(http.post<Envelope<string>>(customerServer + service + '/add', analysis))
    const reply = await page.during(succeeded(call))
    if (!reply) return
    keep()
    await showSuccess('操作成功', 1000)
    if (!isOnTop(page)) return
    navigateTo(`/pages/threeP/customer/HAInfo?id=${reply.data}&customerId=${customerId}&familyId=${familyId}`)
  }

  page.offer({ loadAnalysis } satisfies Analysing)
  page.onReady(load)
  page.onBarButton(openHistory)

  return { questionnaire, failed, isSaved: Boolean(id), load, submit: oneAtATime()(submit) }
}
