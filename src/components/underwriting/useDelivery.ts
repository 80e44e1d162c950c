import { useAttempts } from '@/components/useAttempts'
import { useUnderWay, type Leaving } from '@/components/underWay'
import { prodSarverIP } from '@/config'
import { $http, RequestFailure, unrepeated, type Envelope } from '@/http'
import { navigateTo } from '@/navigator'
import type { Page } from '@/page'

/** Where it is seen what became of an application. */
export const inOrders = '请到全部投保单列表查看'
/** Nobody knows whether the insurer has the application. */
export const lost = `没有收到提交结果，投保单可能已经提交。${inOrders}，没有时再重新提交。`

const leaving = `投保单正在提交。离开后，${inOrders}提交结果。`

/** Takes applications to the service that stores them. `isLost`: the reply to the last one is missing. */
export function useDelivery(page: Page, isLost: () => boolean, name = '投保单', text: Leaving['text'] = leaving) {
  // Whoever left unawares would submit the same application once more.
  const { isUnderWay, guard } = useUnderWay(page, { text })
  const doubt = `没有收到上次提交的结果，${name}可能已经提交。请先查看，没有时再重新提交。`
  const attempts = useAttempts(page, { text: doubt, look: '查看投保单', again: '重新提交' }, isLost)

  /** Gives nothing when no reply comes. */
  function deliver<Reply>(path: string, body: Record<string, unknown>) {
    const call = $http.post<Envelope<Reply | undefined>>(prodSarverIP + path, body, unrepeated).catch((error) => {
      if (!(error instanceof RequestFailure)) throw error
    })
    return guard(() => page.during(call))
  }

  /** Whether the agent looks for the last one: on top of this page, from which it may have to go out again. */
  async function looksFirst() {
    const looks = await attempts.looksFirst()
    if (looks) navigateTo('/pages/mine/myOrdersNew?looks=1')
    return looks
  }

  return { isUnderWay, deliver, looksFirst }
}
