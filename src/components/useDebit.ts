import { sameCode } from '@/domain/codes'
import { openDebits } from '@/handover'
import { RequestFailure, type Envelope, type Result } from '@/http'
import { isOnTop } from '@/navigator'
import { toast } from '@/prompts'
import type { Page } from '@/page'
import { leadToOrders } from './saleEnd'
import { useUnderWay } from './underWay'

const inOrders = '请到全部投保单列表查看'
const unanswered = `没有收到支付结果，保费可能已经扣除。${inOrders}，确认未支付后再重新支付。`
const again = '上次支付没有收到结果，保费可能已经扣除。已在全部投保单列表确认未支付，需要重新支付吗？'
const leaving = `正在支付。离开后，${inOrders}支付结果，请勿重复支付。`

/** After a fault of the service, too, the money may have been taken. */
const isClear = ({ state, data }: Result) => state === 200 && data?.code !== undefined && !sameCode(data.code, 500)

const lost: Result = { state: 0, errMsg: '', data: { code: '', data: null } }

/** Asks for the premium of an application, and never twice unless the agent knows that it wasn't taken. */
export function useDebit(page: Page, id: string) {
  // Whoever left unawares would pay once more.
  const { guard } = useUnderWay(page, { text: leaving })

  function markOpen(open: boolean) {
    const others = (openDebits.read() ?? []).filter((other) => other !== id)
    openDebits.write(open ? [...others, id] : others)
  }

  /** Gives the answer, if it tells whether the money was taken; without one the agent is sent to look it up. */
  async function debit(request: () => Promise<Result | void>): Promise<Envelope | undefined> {
    const isOpen = openDebits.read()?.includes(id)
    if (isOpen && !(await page.ask({ text: again, buttons: ['取消', '重新支付'] }))) return
    markOpen(true)
    const answered = () =>
      request().catch((error) => {
        if (error instanceof RequestFailure) return lost
        throw error
      })
    const result = await guard(() => page.during(answered()))
    // Signed out meanwhile: the page is gone.
    if (!result) return
    if (isClear(result)) markOpen(false)
    if (!isOnTop(page)) toast(`支付已有结果，${inOrders}`)
    else if (isClear(result)) return result.data
    else await leadToOrders(page, unanswered)
  }

  return debit
}
