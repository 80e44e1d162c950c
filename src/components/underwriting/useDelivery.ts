import { inOrders } from '@/components/saleEnd'
import { useAttempts } from '@/components/useAttempts'
import { useUnderWay } from '@/components/underWay'
import { productServer } from '@/config'
import { http, RequestFailure, unrepeated, type Envelope } from '@/http'
import { navigateTo } from '@/navigator'
import type { Page } from '@/page'

/** Nobody knows whether the insurer has the application. */
export const lost = `没有收到提交结果，投保单可能已经提交。${inOrders}，没有时再重新提交。`

interface Delivery {
  /** Whether the reply to the last application is missing. */
  isLost: () => boolean
  /** Names it where it may have arrived all the same. */
  name?: string
  /** What the agent has to know who would leave before the reply has come. */
  leaving?: () => string
}

/** Takes applications to the service that stores them. */
export function useDelivery(
  page: Page,
  { isLost, name = '投保单', leaving = () => `离开后，${inOrders}提交结果。` }: Delivery,
) {
  // Whoever left unawares would submit the same application once more.
  const { guard } = useUnderWay(page, { text: () => '投保单正在提交。' + leaving() })
  const doubt = `没有收到上次提交的结果，${name}可能已经提交。请先查看，没有时再重新提交。`
  const attempts = useAttempts(page, { text: doubt, look: '查看投保单', again: '重新提交' }, isLost)

  /** Gives nothing when no reply comes. */
  function deliver<Reply>(path: string, body: Record<string, unknown>) {
    const call = http.post<Envelope<Reply | undefined>>(productServer + path, body, unrepeated).catch((error) => {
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

  return { deliver, looksFirst }
}
