import { reactive } from 'vue'
import { formFault, ofLength, type Rule } from '@/domain/checks'
import { reLaunch } from '@/navigator'
import { toast } from '@/prompts'
import type { Page } from '@/page'
import { loginPage } from '@/routes'
import { hideBoard } from '@/platform/keyboard'
import { accountService } from '@/services'
import { forgetPassword, session, userInfo } from '@/session'

const rules: Rule[] = [
  { field: 'oldPwd', fits: ofLength(1, 16), fault: '请输入旧密码' },
  { field: 'newPwd1', fits: ofLength(6, 12), fault: '请输入新密码长度为6~12' },
  { field: 'newPwd', fits: ofLength(6, 12), fault: '请输入确认密码长度为6~12' },
]

export function usePasswordChange(page: Page) {
  /** `newPwd` is the confirmation of `newPwd1`. */
  const form = reactive({ oldPwd: '', newPwd1: '', newPwd: '' })
  let changed = false

  async function submit() {
    hideBoard()
    if (changed) return
    const fault = formFault(form, rules)
    if (fault) return toast(fault)
    const { oldPwd, newPwd1, newPwd } = form
    if (newPwd !== newPwd1) return toast('两次新密码不一致')

    const values = { oldPwd, newPwd, agentCode: userInfo().agentCode }
    if (!(await accountService(page).form('/AgentLogin/modifyPwd', values))) return
    changed = true
    toast('修改成功', { duration: 2000 })
    const { token } = session
    // Another sign-in may have taken its place by then.
    setTimeout(() => session.token === token && signInAnew(), 2000)
  }

  return { form, submit }
}

async function signInAnew() {
  await forgetPassword()
  reLaunch(loginPage)
}
