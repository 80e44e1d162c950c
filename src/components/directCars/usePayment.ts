import { ref } from 'vue'
import { carChannel, type CarChannel } from '@/carChannels'
import { useSmsCode } from '@/components/smsCode'
import { carPictureServer } from '@/config'
import { namedCodes, sameCode } from '@/domain/codes'
import type { Payable } from '@/domain/directCars/payable'
import { oneAtATime, pause } from '@/domain/timing'
import { directQuote } from '@/handover'
import { wanted } from '@/http'
import { isOnTop, redirectTo, switchTab } from '@/navigator'
import type { Page } from '@/page'
import { hideBoard } from '@/platform/keyboard'
import { toast } from '@/prompts'
import { minePage } from '@/routes'
import { carService } from '@/services'
import { endAtMine, sendPayment } from './payment'

const duration = 2000

/** For so many milliseconds another tap is still the same one. */
const haste = 2000

const allMethods = namedCodes('1 微信支付 | 2 银行卡支付 | 3 支付宝支付')

export type CarPayment = ReturnType<typeof usePayment>

/**
 * How a customer gets to pay for a car's policy: the agent chooses a method, and types the code that came to the
 * applicant. `issue` gives the policy's id, or nothing when there is no policy yet, which the agent has been told.
 * Drawn by `PaymentForm.vue`.
 */
export function usePayment(
  page: Page,
  order: Payable,
  issue: (code?: string) => Promise<string | undefined>,
  channel: CarChannel = carChannel(order.channelCode),
) {
  const { payMethods, payGateway, paysOnWeb } = channel
  const { channelCode, cityCode, licenseNo, orderId } = order
  const service = carService(page)
  const refuse = (reason: string) => page.tell(reason)

  const methods = allMethods.filter(({ code }) => payMethods.includes(code))
  const method = ref(methods[0])

  const asksCode = ref(Boolean(channel.asksPaymentCode))
  const typed = ref('')
  const requestCode = () =>
    payGateway
      ? service.get<string>(`${payGateway}/getValidCode`, { orderId })
      : service.get<string>('/quote/resendMessage', { licenseNo, channelCode })
  const sms = useSmsCode(page, requestCode)

  /** The first code. Some cars need none. */
  async function begin() {
    const reply = await requestCode()
    if (sameCode(reply?.data, 8888)) asksCode.value = false
  }
  if (channel.asksPaymentCode === 'at once') page.onReady(begin)

  /** Where the customer pays in WeChat, while the agent reads what they have to mind there. */
  const address = ref('')
  /** The picture that the customer scans with Alipay. */
  const picture = ref('')

  async function askAddress() {
    const message = typed.value
    if (payGateway) {
      const query = { orderId, verifyCode: message }
      const reply = await service.get<string>(`${payGateway}/getPayUrl`, query, undefined, refuse)
      return wanted(reply, reply?.data, refuse)
    }
    const policyId = await issue(asksCode.value ? message : undefined)
    if (!policyId) return
    const body = { policyId, message, payType: method.value.code }
    const reply = await service.form<string | { payUrl: string }>('/quote/payOrder', body, undefined, refuse)
    const data = reply?.data
    return wanted(reply, typeof data === 'object' ? data?.payUrl : data, refuse)
  }

  async function submit() {
    hideBoard()
    if (asksCode.value && !typed.value) return toast('请输入验证码', { duration })
    picture.value = ''
    const found = await askAddress()
    if (!found || !isOnTop(page)) return
    if (paysOnWeb || method.value.code === '2') {
      directQuote.payAddress.write(found)
      redirectTo('/pages/index/zfWeb')
    } else if (method.value.code === '3') {
      picture.value = carPictureServer + found
      await pause(haste)
    } else address.value = found
  }

  async function share() {
    const found = address.value
    address.value = ''
    await sendPayment(page, found, cityCode)
    await endAtMine(page)
  }

  return {
    methods,
    method,
    phone: order.phone,
    premium: order.premium,
    asksCode,
    typed,
    sms,
    address,
    picture,
    share,
    // The page is uncovered when the agent comes back to the app, whatever is under way.
    submit: oneAtATime()(submit),
    finish: () => switchTab(minePage),
  }
}
