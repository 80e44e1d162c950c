import { ref, shallowRef } from 'vue'
import type { ListedPolicy } from '@/domain/customers/policy'
import { commonGoNav } from '@/navigator'
import { toast } from '@/prompts'
import type { Page } from '@/page'
import { customerService } from '@/services'

/** The policies of a customer that the agent has entered. */
export function usePolicies(page: Page) {
  const { id: customerId = '', customerName = '' } = page.query
  const policies = shallowRef<ListedPolicy[]>()
  const failed = ref(false)

  async function queryAll() {
    const service = customerService(page)
    const reply = await service.form<{ list?: ListedPolicy[] } | null>('/policyInfo/queryAll', { customerId })
    failed.value = !reply && !policies.value
    if (reply) policies.value = reply.data?.list ?? []
  }

  async function remove({ policyNo }: ListedPolicy) {
    if (!(await page.ask({ text: '是否删除当前保单？' }))) return
    if (!(await customerService(page).form('/policyInfo/delete', { customerId, policyNo }))) return
    toast('操作成功', { success: true })
    await queryAll()
  }

  page.onShow(queryAll)
  page.onBarButton(() => commonGoNav('navigateTo', '/pages/threeP/customer/prodInfoAdd', { customerId, customerName }))

  return { policies, failed, queryAll, remove }
}
