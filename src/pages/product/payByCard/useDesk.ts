import { ref, shallowRef } from 'vue'
import { prodSarverIP } from '@/config'
import type { SavedApplication } from '@/domain/application/saved'
import { sameCode } from '@/domain/codes'
import { succeeds, type Answer, type PaymentDesk } from '@/domain/payment/procedure'
import { openDebits, webUrl } from '@/handover'
import { $http, formBody, RequestFailure, type Result } from '@/http'
import { isOnTop, navigateBack, redirectTo, switchTab } from '@/navigator'
import { showNotice } from '@/notices'
import type { Page } from '@/page'
import { homePage } from '@/routes'
import { store } from '@/store'
import type { useAuthorization } from './useAuthorization'

const ordersTab = '/pages/mine/index'
const inOrders = '请到全部投保单列表查看'
const unanswered = `没有收到支付结果，保费可能已经扣除。${inOrders}，确认未支付后再重新支付。`
const again = '上次支付没有收到结果，保费可能已经扣除。请先到全部投保单列表查看，确认未支付后再重新支付。'

const send = {
  get: (path: string, values: Record<string, unknown>) => $http.get(prodSarverIP + path, values),
  json: (path: string, values: Record<string, unknown>) => $http.post(prodSarverIP + path, values),
  form: (path: string, values: Record<string, unknown>) => $http.post(prodSarverIP + path, values, formBody),
}

const answerIn = ({ data, errMsg }: Result): Answer<never> => ({
  code: data?.code,
  message: data?.message || errMsg,
  data: data?.data,
})

/** After a fault of the service, too, the money may have been taken. */
const isClear = ({ state, data }: Result) => state === 200 && data?.code !== undefined && !sameCode(data.code, 500)

/** What the procedures of the insurers are given to work with. */
export function useDesk(page: Page, authorization: ReturnType<typeof useAuthorization>) {
  const insureId = page.query.insureId ?? page.query.id ?? ''
  const paying = ref(false)
  /** What is left to do once the money is taken. */
  const rest = shallowRef<() => Promise<unknown>>()
  let application: SavedApplication | undefined

  /** Covers the page without a gap between a request and the next. */
  function covered<T>(work: Promise<T>) {
    clearTimeout(store.timeoutFun)
    return page.during(work)
  }

  const hear: PaymentDesk['hear'] = async (how, path, values) => {
    try {
      const result = await covered(send[how](path, values))
      return result && isOnTop(page) ? answerIn(result) : undefined
    } catch (error) {
      if (!(error instanceof RequestFailure)) throw error
      showNotice(error.errMsg)
    }
  }

  const ask: PaymentDesk['ask'] = async (how, path, values) => {
    const answer = await hear(how, path, values)
    if (answer && succeeds(answer)) return answer
    if (answer) showNotice(answer.message)
    return undefined
  }

  const isOpen = () => openDebits.read()?.includes(insureId)
  function markOpen(open: boolean) {
    const others = (openDebits.read() ?? []).filter((id) => id !== insureId)
    openDebits.write(open ? [...others, insureId] : others)
  }

  const debit: PaymentDesk['debit'] = async (how, path, values) => {
    if (isOpen() && !(await page.ask({ text: again, buttons: ['取消', '重新支付'] }))) return
    markOpen(true)
    paying.value = true
    const call = send[how](path, values).catch((error) => {
      if (!(error instanceof RequestFailure)) throw error
      return { state: 0, errMsg: error.errMsg } as Result
    })
    const result = await covered(call).finally(() => (paying.value = false))
    // Signed out meanwhile: the page is gone.
    if (!result) return
    if (isClear(result)) markOpen(false)
    if (!isOnTop(page)) showNotice(`支付已有结果，${inOrders}`)
    else if (isClear(result)) return answerIn(result)
    else await end(unanswered)
    return undefined
  }

  const tell = (text: string | undefined, title?: string) => page.tell(text || `${inOrders}支付结果`, title)
  const leave = () => switchTab(ordersTab)
  async function end(text: string | undefined, title?: string) {
    await tell(text, title)
    leave()
  }

  const desk: PaymentDesk = {
    insureId,
    isSigned: Boolean(page.query.QY),
    ask,
    hear,
    debit,
    async application() {
      application ??= (await ask<SavedApplication>('json', '/api/insured/insuredInfo', { insuredId: insureId }))
        ?.data as SavedApplication | undefined
      return application
    },
    notice: (text) => showNotice(text),
    tell,
    end,
    leave,
    async giveUp(text) {
      await tell(text)
      switchTab(homePage)
    },
    authorize: authorization.begin,
    paid: (work) => void (rest.value = work),
    signAtBank(address) {
      webUrl.write(address)
      redirectTo('/pages/product/webTo?signsCard=true')
    },
  }

  async function askToLeave() {
    const text = `正在支付。离开后，${inOrders}支付结果，请勿重复支付。`
    const leaves = await page.ask({ text, buttons: ['继续等待', '离开'] })
    if (leaves && paying.value) navigateBack()
  }

  // Whoever left unawares would pay once more.
  page.onBackPress(() => {
    if (paying.value) askToLeave()
    return paying.value
  })

  return { desk, paying, rest }
}
