import { computed, shallowRef } from 'vue'
import type { Verdict } from './VerdictPopup.vue'
import { openSigning } from '@/components/signing'
import type { Code } from '@/domain/codes'
import { pageOf, type NextStep } from '@/domain/submission/reply'
import type { SentApplication } from '@/domain/submission/sent'
import type { oneAtATime } from '@/domain/timing'
import { insurerRule } from '@/insurers'
import { reLaunch } from '@/navigator'
import { toast } from '@/prompts'
import type { Page } from '@/page'
import { takeBack } from './takeBack'

interface Tools {
  once: ReturnType<typeof oneAtATime>
  /** Submits the application again, under the id that it has by now. */
  resubmit: (id: string) => Promise<unknown>
  /** Leads to the signature, where the documents are there already. */
  sign?: (id: string) => Promise<unknown>
  /** Notes whether the insurer still has the application. */
  noteState: (state: SentApplication['state']) => void
}

/** What the underwriting says to an application. It stays until the agent's choice has led somewhere. */
export function useVerdict(page: Page, insurer: Code, { once, resubmit, sign, noteState }: Tools) {
  const step = shallowRef<NextStep>()
  const rule = insurerRule(insurer)
  const id = () => step.value!.reply.insureId

  async function close() {
    step.value = undefined
  }

  /** The application is taken back, so that it can be changed and submitted anew. */
  async function revise() {
    const state = await takeBack(page, id())
    if (!state) return
    noteState(state)
    await close()
    toast('请返回修改投保信息')
  }

  async function toUnderwriters() {
    if (sign) return sign(id())
    if (rule.signsForUnderwriters) return openSigning(page, insurer, id())
    reLaunch(pageOf({ ...step.value!, to: 'documents' })!)
  }

  const recording = {
    title: '信泰双录提示',
    no: { text: '返回', run: once(close) },
    yes: { text: '确认', run: once(() => resubmit(id())) },
  }
  const underwriting = {
    title: '人核信息提示',
    no: rule.takesNoRevision ? undefined : { text: '重新修改', run: once(revise) },
    yes: { text: '去人核', run: once(toUnderwriters) },
  }

  const popup = computed((): Verdict | undefined => {
    if (!step.value) return undefined
    const { to, reply } = step.value
    const text = (reply.message || '保险公司未说明原因').replace(/[<>]/g, '')
    return { text, ...(to === 'recording' ? recording : underwriting) }
  })

  return { step, popup }
}
