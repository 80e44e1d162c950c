import { useAttempts } from '@/components/useAttempts'
import { useUnderWay } from '@/components/underWay'
import { carServer } from '@/config'
import { sameCode, type Code } from '@/domain/codes'
import { noVerdict, readable, type NextStep, type Underwriter } from '@/domain/directCars/underwriting'
import { directQuote, notes } from '@/handover'
import { http, isRefusal, succeeded, unrepeated, type Envelope, type Result } from '@/http'
import { isOnTop, navigateBack } from '@/navigator'
import type { Page } from '@/page'

const leaving = '正在核保。离开后，请稍后在报价记录或出单记录中查看结果。'
const doubt = {
  text: '没有收到上次核保的结果，可能已经核保。请先查看报价：仍可申请投保时再重新核保，否则去支付，或到出单记录中查看。',
  look: '查看报价',
  again: '重新核保',
}

/**
 * The car service, as a page asks it to underwrite an offer: that can make a policy. Its refusals are long, and have to be
 * read.
 */
export function useUnderwriter(page: Page, quoteId: Code) {
  const { underwritten } = directQuote
  const { guard } = useUnderWay(page, { text: leaving })
  const { looksFirst } = useAttempts(page, doubt, () => underwritten.read() === String(quoteId))
  const refuse = (reason: string) => page.tell(readable(reason))

  function hear<T>(call: Promise<Result<Envelope<T>> | undefined>) {
    underwritten.write(String(quoteId))
    // What comes after the agent has left tells them nothing, nor does a fault of the service.
    const heard = call.then((result) => {
      const isAnswer = !result || isRefusal(result) || sameCode(result.data?.code, 200)
      if (isAnswer && isOnTop(page)) underwritten.remove()
      return result
    })
    return guard(() => page.during(succeeded(heard, undefined, refuse)))
  }

  const service: Underwriter = {
    get: (path, query) => hear(http.get(carServer + path, query, unrepeated)),
    post: (path, body) => hear(http.post(carServer + path, body, unrepeated)),
  }

  let passed: { asked: string; step: NextStep } | undefined

  /**
   * Gives what follows for an offer. It isn't underwritten again for who comes back and changes nothing: the customer may
   * be paying by then. Who hasn't heard what became of it looks first, at the offer on the page below.
   */
  async function once(offer: object, underwrite: () => Promise<NextStep | undefined>) {
    const asked = JSON.stringify(offer)
    if (passed?.asked === asked) return passed.step
    if (await looksFirst()) return void navigateBack()
    passed = undefined
    const step = await underwrite()
    if (step === noVerdict) underwritten.write(String(quoteId))
    if (step && step.kind !== 'tell') passed = { asked, step }
    // What an underwriter has to look at is a policy by then. Once that has passed, the offer looks like any other.
    if (step?.kind === 'tell' && !step.stays) notes.issued.keep(quoteId, 'unclear')
    return step
  }

  return { ...service, once }
}
