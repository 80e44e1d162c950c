import { agreesToSend } from '@/components/agreesToSend'
import { inOrders } from '@/components/saleEnd'
import { outdatedBy, type ApplicationRecord } from '@/domain/application/record'
import { sameCode, type Code } from '@/domain/codes'
import { nextStep, nextTime, type NextStep, type SubmissionReply } from '@/domain/submission/reply'
import { idFor, namesIn, personsKey, type SentApplication } from '@/domain/submission/sent'
import { oneAtATime } from '@/domain/timing'
import { currentSale } from '@/handover'
import { isRefusal } from '@/http'
import { insurerSubmission } from '@/insurers/submissions'
import { isOnTop, offeredByAll } from '@/navigator'
import type { Page } from '@/page'
import { lost, useDelivery } from './useDelivery'
import { useVerdict } from './useVerdict'

interface Way {
  /** The application as the service takes it, under that id. */
  body: (id: string) => Record<string, unknown>
  /** Sees to what has to be there first. False when the application can't go out yet, which the agent is told. */
  prepare?: () => Promise<boolean>
  /** Whether the agent is asked before it goes out. */
  confirms?: boolean
  /** Tells why the service refuses it, if not by a short notice. */
  refuse?: (reason: string) => unknown
  /** What an answer means, where it isn't the usual. */
  stepOf?: (reply: SubmissionReply) => NextStep
  /** Leads on from an answer that leaves nothing to decide. */
  follow: (step: NextStep) => Promise<unknown>
  /** Leads to the signature, where the documents are there already. */
  sign?: (id: string) => Promise<unknown>
}

const failed = '投保信息提交失败'

/** Whoever isn't refused is told under which id the application is saved. */
const isAnswer = (reply?: SubmissionReply): reply is SubmissionReply =>
  Boolean(reply?.insureId) || sameCode(reply?.type, 1)

/** There is something to decide. */
const isVerdict = ({ to }: NextStep) => to === 'recording' || to === 'underwriting'

/** Submits an application, and keeps for whom that was: nobody's is submitted twice, or in the place of another's. */
export function useSending(page: Page, record: ApplicationRecord, insurer: Code, way: Way) {
  const sale = currentSale()
  const { body, prepare, confirms, refuse = sale.toast, stepOf = nextStep, follow, sign } = way
  const { toast } = sale
  const once = oneAtATime()
  const persons = personsKey(record)
  const names = namesIn(record)
  const name = names + '的投保单'
  let accepted: NextStep | undefined

  const sent = () => sale.sent.read() ?? {}
  const earlier = () => sent()[persons]
  const note = (application?: SentApplication) =>
    sale.sent.write({ ...sent(), [persons]: application && { ...application, names } })

  const noteState = (state: SentApplication['state']) => note({ ...earlier()!, state })
  const verdict = useVerdict(page, insurer, { once, resubmit: send, sign, noteState })
  const isLost = () => earlier()?.state === 'asked'
  const { deliver, looksFirst } = useDelivery(page, { isLost, name })

  async function send(id = idFor(sent(), record.id, persons)) {
    const before = earlier()
    const keep = insurerSubmission(insurer).keep?.(sale)
    note({ id, state: 'asked' })
    const result = await deliver<SubmissionReply>('/api/insured/addInsureInfo', body(id))
    if (result && isRefusal(result)) {
      note(before)
      return refuse(result.data.message || failed)
    }
    const reply = result?.data?.data
    if (!isAnswer(reply)) return page.tell(lost, failed)

    const step = stepOf(reply)
    keepOutcome(step, before)
    if (reply.insureId) keep?.(String(reply.insureId))
    if (!isOnTop(page)) return toast(`投保单已有提交结果，${inOrders}`)
    verdict.step.value = isVerdict(step) ? step : undefined
    if (!isVerdict(step)) await follow(step)
  }

  /** Takes down what became of the application, also when the agent has left the page. */
  function keepOutcome(step: NextStep, before?: SentApplication) {
    const { insureId, type } = step.reply
    const isOut = step.to === 'recording' || step.to === 'refusal'
    note(isOut ? before : { id: String(insureId), state: 'taken' })
    // Whoever leaves the pages on which it was filled in loses nothing any more.
    if (!isOut && isOnTop(page)) offeredByAll<() => void>(page, 'keep').forEach((keep) => keep())
    if (step.accepted) accepted = step
    if (isVerdict(step) || sameCode(type, 0)) sale.informData.remove()
  }

  function agrees() {
    const again = earlier()?.state === 'taken' && `${name}已提交过，是否按现在的信息重新提交？`
    return agreesToSend(page, again ? { text: again } : { about: names })
  }

  async function submit() {
    if (accepted) return follow(nextTime(accepted))
    const outdated = outdatedBy(record, sale.pricedOn.read())
    if (outdated) return page.tell(`${outdated}，请返回“填写投保信息”，点击“下一步”更新`)
    const isReady = !prepare || ((await prepare()) && isOnTop(page))
    if (!isReady) return
    const wasLost = isLost()
    if (await looksFirst()) return
    if (wasLost || !confirms || (await agrees())) await send()
  }

  return { verdict, once, submit, isAccepted: () => accepted !== undefined }
}
