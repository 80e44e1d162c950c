import { useUnderWay } from '@/components/underWay'
import { useVerdict } from '@/components/underwriting/useVerdict'
import { prodSarverIP } from '@/config'
import { oneAtATime } from '@/domain/checks'
import type { ApplicationRecord } from '@/domain/application/record'
import { sameCode, type Code } from '@/domain/codes'
import { submissionBody } from '@/domain/submission/body'
import { nextStep, nextTime, type NextStep, type SubmissionReply } from '@/domain/submission/reply'
import { currentSale } from '@/handover'
import { $http, RequestFailure, succeeded, type Envelope } from '@/http'
import { insurerSubmission } from '@/insurers/submissions'
import { isOnTop } from '@/navigator'
import { toast } from '@/prompts'
import type { Page } from '@/page'
import { storage } from '@/storage'
import { useMobileCheck } from './useMobileCheck'
import { useNextStep } from './useNextStep'

const inOrders = '请到全部投保单列表查看'
const lost = `没有收到提交结果，投保单可能已经提交。${inOrders}，没有时再重新提交。`
const leaving = `投保单正在提交。离开后，${inOrders}提交结果。`

/** The way of an application from "提交" to wherever its answer leads. */
export function useSubmission(page: Page, record: ApplicationRecord, insurer: Code) {
  const once = oneAtATime()
  const sale = currentSale()
  const mobile = useMobileCheck(page)
  const follow = useNextStep(page, insurer)
  const verdict = useVerdict(page, insurer, { once, resubmit: submitAs })
  let accepted: NextStep | undefined
  // Whoever left unawares would submit the same application once more.
  const { guard } = useUnderWay(page, { text: leaving })

  /** Gives the answer. The agent has been told when there is none. */
  async function send(id: string) {
    const body = { ...submissionBody(record, insurer, storage), id }
    const answered = () =>
      $http.post<Envelope<SubmissionReply>>(prodSarverIP + '/api/insured/addInsureInfo', body).catch((error) => {
        if (!(error instanceof RequestFailure)) throw error
        page.tell(lost, '投保信息提交失败')
      })
    const reply = await guard(() => page.during(succeeded(answered())))
    return reply?.data
  }

  async function submitAs(id: string) {
    const reply = await send(id)
    if (!reply) return
    const step = nextStep(reply)
    const isVerdict = step.to === 'recording' || step.to === 'underwriting'
    if (step.accepted) {
      accepted = step
      sale.submittedId.write(reply.insureId)
    }
    if (isVerdict || sameCode(reply.type, 0)) sale.informData.remove()
    if (!isOnTop(page)) return toast(`投保单已有提交结果，${inOrders}`)

    verdict.step.value = isVerdict ? step : undefined
    if (step.to === 'furtherDocuments') {
      sale.addInsureInfo.write({ ...record, id: reply.insureId, message: reply.message, organCode: insurer })
    }
    if (!isVerdict) await follow(step)
  }

  const tools = {
    storage,
    get: <Data>(path: string, query: Record<string, string>) =>
      page.during(succeeded($http.get<Envelope<Data>>(prodSarverIP + path, query))),
    toast,
  }

  async function submit() {
    if (!mobile.passes()) return
    if (accepted) return follow(nextTime(accepted))
    const isReady = (await insurerSubmission(insurer).prepare?.(record, tools)) ?? true
    if (!isReady || !isOnTop(page)) return
    // Whoever goes back after the submission changes that application, and makes no second one.
    const earlier = sale.submittedId.read()
    const text = earlier ? '投保单已提交过，是否按现在的信息重新提交？' : '请确认信息是否正确'
    const agrees = await page.ask({ title: '信息', text, buttons: ['取消', '确认'] })
    if (agrees) await submitAs(earlier || record.id)
    else toast('已取消')
  }

  return { mobile, verdict, submit: once(submit) }
}
