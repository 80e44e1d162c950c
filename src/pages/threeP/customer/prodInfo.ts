import { removeRecord } from '@/components/records/removeRecord'
import { usePagedList } from '@/components/usePagedList'
import { customerSarverIP } from '@/config'
import type { ListedPolicy } from '@/domain/customers/policy'
import { $http, formBody } from '@/http'
import { commonGoNav } from '@/navigator'
import type { Page } from '@/page'
import { customerService } from '@/services'

/** What the page offers to the form above it. */
export interface PolicyBook {
  queryAll(): void
}

/** The policies of a customer that the agent has entered. */
export function usePolicies(page: Page) {
  const { id: customerId = '', customerName = '' } = page.query
  const policies = usePagedList<ListedPolicy>(
    () => $http.post(customerSarverIP + '/policyInfo/queryAll', { customerId }, formBody),
    { onlyFirst: true },
  )
  const queryAll = () => policies.start()

  const add = () => commonGoNav('navigateTo', '/pages/threeP/customer/prodInfoAdd', { customerId, customerName })

  const remove = ({ policyNo }: ListedPolicy) =>
    removeRecord(page, {
      question: '是否删除当前保单？',
      about: policyNo,
      send: () => customerService(page).form('/policyInfo/delete', { customerId, policyNo }),
      reload: queryAll,
      notice: '操作成功',
    })

  page.offer({ queryAll } satisfies PolicyBook)
  page.onShow(queryAll)
  page.onBarButton(add)

  return { policies, add, remove }
}
