import { productServer } from '@/config'
import { sameCode } from '@/domain/codes'
import { succeeds, type Debit, type Way } from '@/domain/payment/procedure'
import { notes } from '@/handover'
import { formBody, http, RequestFailure, unrepeated, type Envelope, type Result } from '@/http'
import { isOnTop, offeredAnywhere } from '@/navigator'
import { toast } from '@/prompts'
import type { Page } from '@/page'
import { session } from '@/session'
import type { ShownOrders } from './orders/useOrderList'
import { inOrders, leadToOrders } from './saleEnd'
import { useUnderWay } from './underWay'

const unanswered = `没有收到支付结果，保费可能已经扣除。${inOrders}，确认未支付后再重新支付。`
const again = '这份投保单已提交过支付，保费可能已经扣除。已在全部投保单列表确认未支付，需要重新支付吗？'
const leaving = `正在支付。离开后，${inOrders}支付结果，请勿重复支付。`

// eslint-disable-next-line @typescript-eslint/no-explicit-any -- each insurer's procedure knows what its gateway says
type Said = Envelope<any>

export function send(way: Way, path: string, values: Record<string, unknown>, options?: typeof unrepeated) {
  const address = productServer + path
  if (way === 'get') return http.get<Said>(address, values, options)
  return http.post<Said>(address, values, way === 'form' ? { ...formBody, ...options } : options)
}

const lost: Result<Said> = { state: 0, errMsg: '', data: { code: '' } }

/** After a fault of the service, too, the money may have been taken. */
const isClear = ({ state, data }: Result) => state === 200 && data?.code !== undefined && !sameCode(data.code, 500)

/** The applications whose premium is being asked for, even if the agent has left the page that did. */
const underWay = new Set<string>()

/** Asks for the premium of an application, and never twice unless the agent knows that it wasn't taken. */
export function useDebit(page: Page, id: string) {
  // Whoever left unawares would pay once more.
  const { guard } = useUnderWay(page, { text: leaving })
  const known = () => notes.debits.of(id)
  const keep = (state?: 'unclear' | 'taken') => notes.debits.keep(id, state)

  async function answerTo(...request: Parameters<typeof send>) {
    underWay.add(id)
    try {
      return await send(...request)
    } catch (error) {
      if (error instanceof RequestFailure) return lost
      throw error
    } finally {
      underWay.delete(id)
    }
  }

  const debit: Debit = async (way, path, values, readTaken = () => true) => {
    if (underWay.has(id)) return toast('上次支付还没有结果，请稍后再试')
    const before = known()
    if (before && !(await page.ask({ text: again, buttons: ['取消', '重新支付'] }))) return
    if (!before) keep('unclear')
    const { token } = session

    const result = await guard(() => page.during(answerTo(way, path, values, unrepeated)))
    if (!result) return
    const answer = result.data
    const isTaken = isClear(result) ? succeeds(answer) && readTaken(answer.data) : undefined
    if (isTaken !== undefined) keep(isTaken ? 'taken' : before)
    // Whoever has signed in since knows nothing of this payment.
    if (token !== session.token) return

    if (!isOnTop(page)) {
      // The list to which the agent has gone back, or that they have opened again, still offers to pay.
      offeredAnywhere<ShownOrders['renewOrder']>('renewOrder').forEach((renewOrder) => renewOrder(id))
      return toast(`${isTaken === undefined ? '没有收到支付结果' : '支付已有结果'}，${inOrders}`)
    }
    if (isTaken === undefined) return leadToOrders(page, answer?.data?.message || unanswered)
    return answer
  }

  return {
    debit,
    isTaken: () => known() === 'taken',
    /** Nobody will say any more whether the premium was taken. */
    isLost: () => known() === 'unclear' && !underWay.has(id),
  }
}
