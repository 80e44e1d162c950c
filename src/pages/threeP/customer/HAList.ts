import { ref, shallowRef } from 'vue'
import type { Analysis } from '@/domain/customers/analysis'
import type { Page } from '@/page'
import { customerService } from '@/services'

const service = '/MarketCustomerSecurityPlan'

/** The analyses of a customer, or all of the agent's. */
export function useAnalysisHistory(page: Page) {
  const { customerId } = page.query
  const analyses = shallowRef<Analysis[]>()
  const failed = ref(false)

  async function queryList() {
    const query = customerId ? { customerId } : {}
    const reply = await customerService(page).get<Analysis[] | null>(service + '/queryAll', query)
    failed.value = !reply && !analyses.value
    if (reply) analyses.value = reply.data ?? []
  }

  async function deleteList({ id }: Analysis) {
    if (!(await page.ask({ text: '是否删除当前分析报告？' }))) return
    if (await customerService(page).get(service + '/delete', { id })) await queryList()
  }

  page.onShow(queryList)
  return { analyses, failed, queryList, deleteList }
}
