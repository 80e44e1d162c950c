import { useRecord } from '@/components/useRecord'
import type { GroupPolicy } from '@/domain/groupPolicy'
import { wanted } from '@/http'
import type { Page } from '@/page'
import { productService } from '@/services'

/** The company's policy that the page was opened with. */
export function useGroupPolicy(page: Page) {
  const insuredId = page.query.id
  /** Why there is nothing to load. */
  const lost = insuredId ? '' : '没有指定保单，请从保单列表进入'

  /** As it is by now, which `policy` needn't be. */
  const ask = () => productService(page).form<GroupPolicy>('/api/tkGroup/queryInfo', { insuredId })

  const { data, state, load } = useRecord(async () => {
    const reply = await ask()
    return wanted(reply, reply?.data)
  })
  page.onLoad(() => lost || load())
  return { policy: data, lost, state, load, ask }
}
