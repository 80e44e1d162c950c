import { removeRecord } from '@/components/records/removeRecord'
import { usePagedList } from '@/components/usePagedList'
import { customerServer } from '@/config'
import type { Analysis } from '@/domain/customers/analysis'
import { http, type Envelope } from '@/http'
import type { Page } from '@/page'
import { customerService } from '@/services'

const service = '/MarketCustomerSecurityPlan'

/** The analyses of a customer, or all of the agent's. */
export function useAnalysisHistory(page: Page) {
  const { customerId } = page.query
  const address = customerServer + service + '/queryAll'
  const analyses = usePagedList(() => http.get<Envelope<Analysis[]>>(address, customerId ? { customerId } : {}), {
    rows: (analyses) => analyses,
  })

  const remove = ({ id, customerName, createTime }: Analysis) =>
    removeRecord(page, {
      question: '是否删除当前分析报告？',
      about: [customerName, createTime].join('\n'),
      send: () => customerService(page).get(service + '/delete', { id }),
      reload: () => analyses.start(),
    })

  page.onShow(() => analyses.start())
  return { analyses, remove }
}
