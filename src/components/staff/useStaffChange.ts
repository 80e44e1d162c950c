import { agreesToSend } from '@/components/agreesToSend'
import { useAttempts } from '@/components/useAttempts'
import { useUnderWay } from '@/components/underWay'
import { productServer } from '@/config'
import { sameCode } from '@/domain/codes'
import { groupProduct, type GroupPolicy, type StaffEntry } from '@/domain/groupPolicy'
import { withNulls } from '@/domain/json'
import { sumMoney, type Amount } from '@/domain/money'
import { notes } from '@/handover'
import { http, isRefusal, reasonOf, RequestFailure, unrepeated, type Envelope } from '@/http'
import { navigateTo } from '@/navigator'
import type { Page } from '@/page'
import { toast } from '@/prompts'

const lost = '没有收到提交结果，人员可能已经变更。请再次点击“提交”查看结果。'
const doubt = {
  text: '没有收到上次提交的结果，人员可能已经变更。请先查看保单中的人员，没有变更时再重新提交。',
  look: '查看保单',
  again: '重新提交',
}

interface Change {
  policy: GroupPolicy
  /** Everybody who is insured then, with what they cost. */
  staff: Pick<StaffEntry, 'premium' | 'amount'>[]
  /** Only who joins or leaves. */
  insuredList: unknown
  /** Told when the agent is asked for the last time. */
  about: string
  /** The agent has agreed: it goes out now. */
  onSend?: () => void
  [further: string]: unknown
}

const total = (amounts: Amount[]) => Number(sumMoney(amounts))

interface Kind<Reply> {
  /** What the agent has to know who would leave before the reply has come. */
  leaving?: string
  /** Whether a reply says what became of the change. */
  isAnswer?: (reply?: Reply) => boolean
  /** Looks what a lost reply would have said. */
  find?: () => Promise<Reply | undefined>
}

/** Submits changes of a company's staff to one service. Where the reply is lost and can't be found, the agent looks. */
export function useStaffChange<Reply>(
  page: Page,
  path: string,
  { leaving = '离开后，请到保单中查看结果。', isAnswer = () => true, find = async () => undefined }: Kind<Reply> = {},
) {
  const insuredId = page.query.id
  const { guard } = useUnderWay(page, { text: '人员变更正在提交。' + leaving })
  /** The app may end before the reply comes: the next submission, from whatever page, has to know of this one. */
  const isOpen = () => notes.staffChanges.of(insuredId) === 'unclear'
  const { looksFirst } = useAttempts(page, doubt, isOpen)
  /** What became of the last submission from this page isn't known. */
  let isLost = false

  function settle() {
    isLost = false
    notes.staffChanges.keep(insuredId)
  }

  async function request(body: object) {
    isLost = true
    notes.staffChanges.keep(insuredId, 'unclear')
    const result = await http.post<Envelope<Reply>>(productServer + path, withNulls(body), unrepeated)
    const isClear = !result || isRefusal(result) || (sameCode(result.data?.code, 200) && isAnswer(result.data.data))
    if (!isClear) throw new RequestFailure(lost)
    settle()
    return result
  }

  /** What a lost reply has said, as far as the policy tells by now. */
  async function look() {
    const data = isOpen() ? await find() : undefined
    if (data) settle()
    return data && { data }
  }

  /** Gives the service's answer; nothing when there is none, which the agent has been told. */
  async function submit({ policy, staff, about, onSend, ...change }: Change) {
    if (await looksFirst()) return void navigateTo(`/pages/mine/myOrderDetail_TK?id=${insuredId}`)
    if (!(await agreesToSend(page, { about }))) return
    const body = {
      ...change,
      productId: groupProduct,
      insuredId,
      amount: total(staff.map(({ amount }) => amount)),
      premium: total(staff.map(({ premium }) => premium)),
      startDate: policy.startDate,
    }
    onSend?.()
    try {
      const result = await guard(() => page.during(request(body)))
      if (!result) return
      if (!isRefusal(result)) return result.data
      toast(reasonOf(result.data))
    } catch (error) {
      if (!(error instanceof RequestFailure)) throw error
      return (await look()) ?? void (await page.tell(lost, '提示'))
    }
  }

  return { isLost: () => isLost, look, submit }
}
