import { reactive } from 'vue'
import { useSmsCode } from '@/components/smsCode'
import { formFault, isMobileNumber, ofLength, type Rule } from '@/domain/checks'
import { isOnTop, navigateBack, offeredBelow } from '@/navigator'
import { toast } from '@/prompts'
import type { Page } from '@/page'
import { loginPage } from '@/routes'
import { hideBoard } from '@/platform/keyboard'
import { accountService } from '@/services'
import { forgetPassword, session } from '@/session'

const rules: Rule[] = [
  { field: 'newPwd', fits: ofLength(6, 16), fault: '请输入新密码长度为6~16' },
  { field: 'vcode', fits: ofLength(1, 6), fault: '请输入验证码' },
]

function phoneFault(phone: string) {
  if (!phone) return '请输入手机号'
  if (!isMobileNumber(phone)) return '手机号格式不正确'
}

export function usePasswordReset(page: Page) {
  const form = reactive({ phone: '', vcode: '', newPwd: '' })
  const code = useSmsCode(page, requestCode)

  async function requestCode() {
    const fault = phoneFault(form.phone)
    if (fault) return toast(fault, { duration: 2000 })
    return accountService(page).form('/AgentLogin/getPhoneCode', { phone: form.phone })
  }

  async function submit() {
    hideBoard()
    const fault = code.sent.value ? phoneFault(form.phone) : '请获取验证码'
    if (fault) return toast(fault, { duration: 2000 })
    const mistake = formFault(form, rules)
    if (mistake) return toast(mistake)

    const { token } = session
    if (!(await accountService(page).form('/AgentLogin/getPhoneUpdatePwd', form))) return
    toast('修改成功')
    // The agent may have gone back and signed in while the service took its time.
    if (session.token !== token) return
    await forgetPassword()
    offeredBelow<{ forgetPassword(): void }>(page, loginPage)?.forgetPassword?.()
    if (isOnTop(page)) navigateBack()
  }

  return { form, code, submit }
}
