import { agreesToSend } from '@/components/agreesToSend'
import { computed, ref, shallowRef } from 'vue'
import { useDebit } from '@/components/useDebit'
import type { SavedApplication } from '@/domain/application/saved'
import { sameCode } from '@/domain/codes'
import { fact } from '@/domain/facts/fact'
import { answerText } from '@/domain/facts/items'
import { accountFault, accountOf, type Account } from '@/domain/payment/account'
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
export function useGoZF(page: Page) {
  const { insuredId = '', totalPrem = '' } = page.query
  const premium = totalPrem && Number(totalPrem) / 100
  const sale = currentSale()
  const account = shallowRef<Account>()
  const isMissed = ref(false)
  const way = shallowRef(ways[0])
  const facts = computed(() =>
    account.value?.asked.map((item) => fact(item.name, answerText({ ...item, answer: item.subValue }) || '未填写')),
  )
  const { debit, isTaken } = useDebit(page, insuredId)
  let accepted = false

  async function load() {
    const body = { agentCode: userInfo().agentCode, insuredId }
    const reply = await productService(page).post<SavedApplication>('/api/insured/insuredInfo', body)
    account.value = reply?.data && accountOf(reply.data)
    isMissed.value = !reply?.data
  }

  function bodyOf({ isChanged, moduleList }: Account) {
    const items = moduleList.map(({ dataId, subValue, label }) => ({
      insuredId,
      insuredDataId: dataId,
      dataLabel: subValue,
      label,
    }))
    const premium = { insuredId, dataLabel: totalPrem, label: 'sumPrem' }
    return { changeType: isChanged, payAgain: way.value.code, insuredDataVoList: [...items, premium] }
  }

  /** The agent may have left an earlier page before the new account's papers were photographed. */
  const goesOnFromEarlier = async ({ isChanged }: Account) =>
    isChanged && isTaken() && !(await page.ask({ text: papersLeft, buttons: ['上传资料', '重新支付'] }))

  async function submit() {
    if (!account.value) return
    if (accepted || (await goesOnFromEarlier(account.value))) return goOn(account.value)
    // Nobody pays a sum that they haven't read.
    if (!premium) return page.tell('没有取到保费，请返回后刷新订单列表再试')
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

  return { account, facts, isMissed, load, ways, way, premium, submit: oneAtATime()(submit) }
}
