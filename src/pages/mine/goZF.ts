import { computed, ref, shallowRef } from 'vue'
import { agreesToSend } from '@/components/agreesToSend'
import { useDebit } from '@/components/useDebit'
import type { SavedApplication } from '@/domain/application/saved'
import { sameCode } from '@/domain/codes'
import { fact } from '@/domain/facts/fact'
import { answerText } from '@/domain/facts/items'
import { inFen } from '@/domain/money'
import { accountFault, accountOf, type Account } from '@/domain/payment/account'
import { payable, premiumOf } from '@/domain/payment/premium'
import { oneAtATime, pause } from '@/domain/timing'
import { currentSale } from '@/handover'
import { reasonOf } from '@/http'
import { isOnTop, navigateTo, switchTab } from '@/navigator'
import { toast } from '@/prompts'
import type { Page } from '@/page'
import { minePage } from '@/routes'
import { productService } from '@/services'
import { userInfo } from '@/session'

/** What the insurer is to do after a debit that failed. */
const ways = [
  { name: '再次支付', code: '0' },
  { name: '转线下批次', code: '2' },
]

const papersLeft = '支付已提交过，还需上传账户资料。已在全部投保单列表确认未支付的，可以重新支付。'

/** Has the premium of an accepted application taken once more, from the account that stands in it. */
export function useSecondDebit(page: Page) {
  const { insuredId = '' } = page.query
  /** In fen. */
  const total = ref(payable(page.query.totalPrem))
  const sale = currentSale()
  const account = shallowRef<Account>()
  const failed = ref(false)
  const way = shallowRef(ways[0])
  const facts = computed(() =>
    account.value?.asked.map((item) => fact(item.name, answerText({ ...item, answer: item.subValue }) || '未填写')),
  )
  const { debit, isTaken } = useDebit(page, insuredId)
  let accepted = false

  async function load() {
    const body = { agentCode: userInfo().agentCode, insuredId }
    const reply = await productService(page).post<SavedApplication>('/api/insured/insuredInfo', body)
    const saved = reply?.data
    // The order doesn't always tell it.
    total.value ||= inFen(premiumOf(saved)) ?? ''
    // Nobody pays a sum that they haven't read.
    const isComplete = saved && total.value
    account.value = isComplete ? accountOf(saved) : undefined
    failed.value = !isComplete
  }

  function bodyOf({ isChanged, moduleList }: Account) {
    const items = moduleList.map(({ dataId, subValue, label }) => ({
      insuredId,
      insuredDataId: dataId,
      dataLabel: subValue,
      label,
    }))
    const sum = { insuredId, dataLabel: total.value, label: 'sumPrem' }
    return { changeType: isChanged, payAgain: way.value.code, insuredDataVoList: [...items, sum] }
  }

  /** The agent may have left an earlier page before the new account's papers were photographed. */
  const goesOnFromEarlier = async ({ isChanged }: Account) =>
    isChanged && isTaken() && !(await page.ask({ text: papersLeft, buttons: ['上传资料', '重新支付'] }))

  async function submit() {
    if (!account.value) return
    if (accepted || (await goesOnFromEarlier(account.value))) return goOn(account.value)
    const fault = accountFault(account.value)
    if (fault) return page.tell(fault)
    if (!(await agreesToSend(page))) return

    const body = bodyOf(account.value)
    const answer = await debit<string>('post', '/api/insured/submitBank', body)
    if (!answer) return
    if (!sameCode(answer.code, 200)) return toast(reasonOf(answer))
    accepted = true
    toast(answer.data || '提交成功')
    await goOn(account.value)
  }

  async function goOn({ isChanged }: Account) {
    if (isChanged) {
      sale.ta_GoReturn.write('true')
      return navigateTo(`/pages/mine/ta_upLoadFiles?insuredId=${insuredId}&pageType=againPay`)
    }
    // The notice stands until then.
    await pause(1500)
    if (isOnTop(page)) switchTab(minePage)
  }

  page.onLoad(load)

  const premium = computed(() => total.value && Number(total.value) / 100)
  return { account, facts, failed, load, ways, way, premium, submit: oneAtATime()(submit) }
}
