import { ref } from 'vue'
import { useSmsCode } from '@/components/smsCode'
import { currentSale } from '@/handover'
import { toast } from '@/prompts'
import type { Page } from '@/page'
import { hideBoard } from '@/platform/keyboard'
import { productService } from '@/services'

/** The applicant's phone is confirmed by a code, once in a sale unless its number changes. */
export function useMobileCheck(page: Page) {
  const sale = currentSale()
  const { get } = productService(page)
  const mobile = sale.appntMobile.read()
  const open = ref(false)
  const typed = ref('')
  const code = useSmsCode(page, request)
  /** The code may have come though the reply was lost. */
  let isAskedFor = false

  async function request() {
    if (!mobile) return toast('没有投保人手机号，请返回填写')
    isAskedFor = true
    const sent = await get('/api/send/sendMessage', { Mobile: mobile })
    if (sent) toast('获取验证码成功')
    return sent
  }

  function fault() {
    if (!isAskedFor) return '请先获取验证码'
    if (!typed.value) return '请输入验证码'
    if (typed.value.length !== 6) return '请输入六位验证码'
  }

  async function verify() {
    hideBoard()
    const reason = fault()
    if (reason) return toast(reason)
    const isRight = await get('/api/send/checkNum', { Mobile: mobile, code: typed.value })
    if (!isRight || sale.appntMobile.read() !== mobile) return
    sale.appntMobileCode.write('true')
    open.value = false
    toast('验证成功')
  }

  /** Whether the phone is confirmed; otherwise the agent is asked to do so. */
  function passes() {
    // From the order list above this page another application was begun.
    if (sale.appntMobile.read() !== mobile) {
      toast('投保信息已失效，请返回重新填写')
      return false
    }
    open.value = sale.appntMobileCode.read() !== 'true'
    return !open.value
  }

  return { mobile, open, typed, code, verify, passes, close: () => (open.value = false) }
}
