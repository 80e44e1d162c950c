import { reactive, ref } from 'vue'
import { uacSarverIP } from '@/config'
import { graceChecker, isPoneAvailable, type CheckRule } from '@/domain/checks'
import { $http, formBody, succeeded } from '@/http'
import { isOnTop, navigateBack, offeredBelow } from '@/navigator'
import { showNotice } from '@/notices'
import type { Page } from '@/page'
import { loginPage } from '@/routes'
import { hideBoard } from '@/platform/keyboard'
import { forgetPassword } from '@/session'

const rules: CheckRule[] = [
  { name: 'newPwd', checkType: 'string', checkRule: '6,16', errorMsg: '请输入新密码长度为6~16' },
  { name: 'vcode', checkType: 'string', checkRule: '1,6', errorMsg: '请输入验证码' },
]

function phoneFault(phone: string) {
  if (!phone) return '请输入手机号'
  if (!isPoneAvailable(phone)) return '手机号格式不正确'
}

export function useTestCode(page: Page) {
  const form = reactive({ phone: '', vcode: '', newPwd: '' })
  const { secondsLeft, start, stop } = useCountdown(120)
  const requesting = ref(false)
  let requested = false

  async function getCode() {
    const fault = phoneFault(form.phone)
    if (fault) return showNotice(fault, { duration: 2000 })

    requesting.value = true
    const reply = await succeeded($http.post(uacSarverIP + '/AgentLogin/getPhoneCode', { phone: form.phone }, formBody))
    requesting.value = false
    if (!reply) return
    requested = true
    start()
  }

  async function submit() {
    hideBoard()
    const fault = requested ? phoneFault(form.phone) : '请获取验证码'
    if (fault) return showNotice(fault, { duration: 2000 })
    if (!graceChecker.check(form, rules)) return showNotice(graceChecker.error)

    const reset = $http.post(uacSarverIP + '/AgentLogin/getPhoneUpdatePwd', form, formBody)
    const reply = await page.during(succeeded(reset))
    if (!reply) return
    showNotice('修改成功')
    await forgetPassword()
    offeredBelow<{ forgetPassword(): void }>(page, loginPage)?.forgetPassword?.()
    // The agent may have gone back already while the service took its time.
    if (isOnTop(page)) navigateBack()
  }

  page.onReady(() => page.isLoading(false))
  page.onUnload(stop)

  return { form, secondsLeft, requesting, getCode, submit }
}

/** Counts down to 0, where it rests. */
function useCountdown(seconds: number) {
  const secondsLeft = ref(0)
  let timer: ReturnType<typeof setInterval>

  function stop() {
    clearInterval(timer)
    secondsLeft.value = 0
  }
  function start() {
    stop()
    secondsLeft.value = seconds
    timer = setInterval(() => --secondsLeft.value || stop(), 1000)
  }
  return { secondsLeft, start, stop }
}
