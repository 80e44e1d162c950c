import { reactive, ref, shallowRef } from 'vue'
import type { SavedApplication } from '@/domain/application/saved'
import { sameCode } from '@/domain/codes'
import { payable, premiumOf } from '@/domain/payment/premium'
import { oneAtATime } from '@/domain/timing'
import { sale } from '@/handover'
import { isOnTop, navigateBack, switchTab } from '@/navigator'
import type { Page } from '@/page'
import { homePage } from '@/routes'
import { productService } from '@/services'
import { payServices, type Bill } from './payment/services'

const issued = '出单成功，请稍后去我的->寿险保单中查看电子保单。'

/** Group policies come with their premium and without a name; others are looked up. */
function billOf({ id = '', type, prodName = '', premiums }: Page['query']): Bill {
  if (premiums !== undefined) return { id, name: '', productId: '', premium: payable(premiums) }
  const name = sameCode(type, 1) ? sale.productInfo.read()?.prodName : prodName
  return { id, name: name ?? '', productId: '', premium: '' }
}

/** An accepted application is paid at an address that the agent opens, or sends to the customer. */
export function usePayment(page: Page) {
  const isNew = sameCode(page.query.type, 1)
  const service = productService(page)
  const { modes, findPremium, findAddress } = payServices[page.route](page.query)
  const bill = reactive(billOf(page.query))
  const mode = shallowRef(modes[0])
  const failed = ref(false)

  async function findBill(): Promise<Partial<Bill>> {
    if (findPremium) return { premium: payable(await findPremium(service, bill.id)) }
    const reply = await service.post<SavedApplication>('/api/insured/insuredInfo', { insuredId: bill.id })
    return { productId: reply?.data?.productId, premium: premiumOf(reply?.data) }
  }

  async function load() {
    Object.assign(bill, await findBill())
    failed.value = !bill.premium
  }

  async function pay() {
    // Nobody pays a sum that they haven't read.
    if (!bill.premium) return
    const address = await findAddress(service, bill, mode.value.code)
    if (!address || !isOnTop(page)) return
    if (await mode.value.send(page, address, bill)) await askResult()
  }

  /** Nobody else tells how the payment ended. */
  async function askResult() {
    const isPaid = await page.ask({ title: '支付结果', text: '是否支付成功？', buttons: ['支付失败', '支付成功'] })
    if (!isPaid) return
    await page.tell(issued, '确认')
    leave()
  }

  const leave = () => (isNew ? switchTab(homePage) : navigateBack())

  async function close() {
    // Only the page with the new staff knows their bill, and reminds the agent of it.
    if (page.query.AOrD) return navigateBack()
    if (!isNew || (await page.ask({ title: '确认', text: '请确认离开' }))) leave()
  }

  page.onLoad(() => bill.premium || load())
  page.onBarButton(close)

  return { modes, mode, bill, failed, load, pay: oneAtATime()(pay) }
}
