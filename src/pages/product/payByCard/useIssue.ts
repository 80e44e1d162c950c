import { ref } from 'vue'
import type { useDebit } from '@/components/useDebit'
import { readVerdict, succeeds, type Issue, type PaymentDesk, type Verdict } from '@/domain/payment/procedure'
import { currentSale } from '@/handover'

/** What is left to do once the premium is taken: the insurer is asked for the policy. */
export function useIssue(
  desk: PaymentDesk,
  step: () => Issue | undefined,
  { isTaken, isLost }: Omit<ReturnType<typeof useDebit>, 'debit'>,
) {
  const sale = currentSale()
  /** Whether the button does only that. */
  const isLeft = ref(false)
  let takenHere = false
  /** Whether the premium of an earlier visit may have gone back: the insurer won't issue a policy for it. */
  let isDoubtful = false

  /**
   * Whether the insurer is asked for the policy before any money is taken. Until there is one, the order lists offer the
   * payment, also of what is paid. After a lost reply the insurer knows better: it issues none without the premium.
   */
  function comesFirst() {
    const isNext = Boolean(step()) && !isDoubtful
    isLeft.value = isNext && isTaken()
    return isNext && (isTaken() || isLost())
  }

  async function issue() {
    const { path, values, done } = step()!
    const answer = await desk.hear<Verdict>('form', path, values)
    const isDone = answer && (succeeds(answer) ? readVerdict(answer.data) : false)
    if (isDone) {
      await desk.tell(done)
      sale.addInsureInfo.remove()
      return desk.leave()
    }
    // Where nobody knows whether it was taken, any other answer leaves the payment open.
    isDoubtful = !takenHere && (isLost() ? answer !== undefined : isDone === false)
    comesFirst()
    if (answer) await desk.tell((succeeds(answer) ? answer.data?.message : answer.message) || '没有收到承保结果')
  }

  function follow() {
    takenHere = true
    return issue()
  }

  return { isLeft, comesFirst, issue, follow }
}
