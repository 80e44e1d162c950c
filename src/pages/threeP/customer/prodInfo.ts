import { removeRecord } from '@/components/records/removeRecord'
import { usePagedList } from '@/components/usePagedList'
import { customerServer } from '@/config'
import type { ListedPolicy } from '@/domain/customers/policy'
import { formBody, http } from '@/http'
import { navigateTo } from '@/navigator'
import type { Page } from '@/page'
import { customerService } from '@/services'

/** What the page offers to the form above it. */
export interface PolicyBook {
  reload(): void
}

/** The policies of a customer that the agent has entered. */
export function usePolicies(page: Page) {
  const { id: customerId = '', customerName = '' } = page.query
  const policies = usePagedList<ListedPolicy>(
    () => http.post(customerServer + '/policyInfo/queryAll', { customerId }, formBody),
    { onlyFirst: true },
  )
  const reload = () => policies.start()

  const add = () => navigateTo('/pages/threeP/customer/prodInfoAdd', { customerId, customerName })

  const remove = ({ policyNo }: ListedPolicy) =>
    removeRecord(page, {
      question: '是否删除当前保单？',
      about: policyNo,
      send: () => customerService(page).form('/policyInfo/delete', { customerId, policyNo }),
      reload,
      notice: '操作成功',
    })

  page.offer({ reload } satisfies PolicyBook)
  page.onShow(reload)
  page.onBarButton(add)

  return { policies, add, remove }
}
