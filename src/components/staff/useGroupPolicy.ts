import { ref, shallowRef } from 'vue'
import type { GroupPolicy } from '@/domain/groupPolicy'
import { wanted } from '@/http'
import type { Page } from '@/page'
import { productService } from '@/services'

/** The company's policy that the page was opened with. */
export function useGroupPolicy(page: Page) {
  const insuredId = page.query.id
  const policy = shallowRef<GroupPolicy>()
  const missed = ref('')

  /** As it is by now, which `policy` needn't be. */
  const ask = () => productService(page).form<GroupPolicy>('/api/tkGroup/queryInfo', { insuredId })

  async function load() {
    missed.value = insuredId ? '' : '没有指定保单，请从保单列表进入'
    if (!insuredId) return
    const reply = await ask()
    const found = wanted(reply, reply?.data)
    if (found) policy.value = found
    else missed.value = '保单加载失败'
  }

  page.onLoad(load)
  return { policy, missed, load, ask }
}
