import { ref, shallowRef } from 'vue'
import { customerSarverIP } from '@/config'
import type { Analysis } from '@/domain/customers/analysis'
import { $http, succeeded, type Envelope } from '@/http'
import type { Page } from '@/page'

const service = customerSarverIP + '/MarketCustomerSecurityPlan'

/** The analyses of a customer, or all of the agent's. */
export function useAnalysisHistory(page: Page) {
  const { customerId } = page.query
  const analyses = shallowRef<Analysis[]>()
  const failed = ref(false)

  async function queryList() {
    const call = $http.get<Envelope<Analysis[] | null>>(service + '/queryAll', customerId ? { customerId } : {})
    const reply = await page.during(succeeded(call))
    failed.value = !reply && !analyses.value
    if (reply) analyses.value = reply.data ?? []
  }

  async function deleteList({ id }: Analysis) {
    if (!(await page.ask({ text: '是否删除当前分析报告？' }))) return
    if (await page.during(succeeded($http.get(service + '/delete', { id })))) await queryList()
  }

  page.onShow(queryList)
  return { analyses, failed, queryList, deleteList }
}
