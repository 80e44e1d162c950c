import { ref, shallowRef } from 'vue'
import { customerSarverIP } from '@/config'
import type { ListedPolicy } from '@/domain/customers/policy'
import { $http, formBody, succeeded, type Envelope } from '@/http'
import { commonGoNav } from '@/navigator'
import { toast } from '@/prompts'
import type { Page } from '@/page'

const service = customerSarverIP + '/policyInfo'

/** The policies of a customer that the agent has entered. */
export function usePolicies(page: Page) {
  const { id: customerId = '', customerName = '' } = page.query
  const policies = shallowRef<ListedPolicy[]>()
  const failed = ref(false)

  async function queryAll() {
    const call = $http.post<Envelope<{ list?: ListedPolicy[] } | null>>(service + '/queryAll', { customerId }, formBody)
    const reply = await page.during(succeeded(call))
    failed.value = !reply && !policies.value
    if (reply) policies.value = reply.data?.list ?? []
  }

  async function remove({ policyNo }: ListedPolicy) {
    if (!(await page.ask({ text: '是否删除当前保单？' }))) return
    const call = $http.post(service + '/delete', { customerId, policyNo }, formBody)
    if (!(await page.during(succeeded(call)))) return
    toast('操作成功', { success: true })
    await queryAll()
  }

  page.onShow(queryAll)
  page.onBarButton(() => commonGoNav('navigateTo', '/pages/threeP/customer/prodInfoAdd', { customerId, customerName }))

  return { policies, failed, queryAll, remove }
}
