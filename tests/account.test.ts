import { Preferences } from '@capacitor/preferences'
import { beforeEach, describe, expect, it, test, vi } from 'vitest'
import { carToken, currentSale, lastPlates, sale } from '@/handover'
import { navigateBack, navigateTo, openPages, switchTab, topPage } from '@/navigator'
import { prompts } from '@/prompts'
import { homePage, loginPage } from '@/routes'
import { usePasswordChange } from '@/pages/login/forgetPWD'
import { usePasswordReset } from '@/pages/login/testCode'
import { useAgentDetails } from '@/pages/mine/agentDetails'
import { groups, list, useMine } from '@/pages/mine/index'
import { credentials } from '@/platform/credentials'
import { beginSession, endSession, forgetPassword, session, signOut, userInfo } from '@/session'
import { storage } from '@/storage'
import type { Demo } from '../demo'
import { runPage, signIn, startApp } from './app'

const { openDialog } = vi.hoisted(() => ({ openDialog: vi.fn() }))
vi.mock('@/frame/dialog', () => ({ openDialog, closeDialog() {} }))
vi.mock('@/config', async (original) => ({
  ...(await original<object>()),
  aboutUrl: 'https://pages.example/norvane?from=app',
  privacyUrl: '',
}))

const phone = '13900000268'
const agentCode = '80010268'

let demo: Demo
beforeEach(() => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'setInterval', 'clearInterval', 'Date'] })
  vi.spyOn(console, 'info').mockImplementation(() => {})
  demo = startApp()
})

const routes = () => openPages.value.map(({ route }) => route)
const requested = () => vi.mocked(fetch).mock.calls.map(([address]) => String(address).split('/').at(-1))

/** The phone knows the user name and nothing else, and waits at the sign-in page. */
async function expectForgotten() {
  expect(routes()).toEqual([loginPage])
  expect(storage.read('loginInfo')).toEqual({ username: agentCode, ch: 'car' })
  expect([storage.get('userInfo'), storage.get('token'), session.token, await credentials.read()]).toEqual([
    '',
    '',
    '',
    '',
  ])
}

describe('the password reset', () => {
  function openReset() {
    navigateTo('/pages/login/testCode')
    return runPage(usePasswordReset)
  }

  it.each([
    ['', '请输入手机号'],
    ['12345678901', '手机号格式不正确'],
    ['13800000000', '该手机号未注册'],
  ])('sends no code to "%s"', async (phone, notice) => {
    const { form, code } = openReset()
    form.phone = phone
    await code.get()
    expect(prompts.toast).toBe(notice)
    expect([code.sent.value, code.secondsLeft.value]).toEqual([false, 0])
  })

  it('offers another code after 120 seconds, also when the phone slept meanwhile', async () => {
    const { form, code } = openReset()
    form.phone = phone
    // The second tap of a double tap asks for nothing.
    await Promise.all([code.get(), code.get()])
    await code.get()
    expect(requested()).toEqual(['getPhoneCode'])
    expect(code.secondsLeft.value).toBe(120)
    vi.advanceTimersByTime(1000)
    expect(code.secondsLeft.value).toBe(119)

    // Asleep: the clock goes on, no timer does.
    vi.setSystemTime(Date.now() + 117_000)
    vi.advanceTimersByTime(1000)
    expect(code.secondsLeft.value).toBe(1)
    vi.advanceTimersByTime(1000)
    expect(code.secondsLeft.value).toBe(0)
    await code.get()
    expect(requested()).toHaveLength(2)
  })

  it('needs a code requested in this visit, then everything else', async () => {
    const { form, code, submit } = openReset()
    Object.assign(form, { phone, vcode: '123456', newPwd: 'changed1' })
    await submit()
    expect(prompts.toast).toBe('请获取验证码')

    await code.get()
    for (const [change, notice] of [
      [{ phone: '' }, '请输入手机号'],
      [{ phone: '1390000' }, '手机号格式不正确'],
      [{ phone, newPwd: 'short' }, '请输入新密码长度为6~16'],
      [{ newPwd: 'longer than sixteen' }, '请输入新密码长度为6~16'],
      [{ newPwd: 'sixteen letters!', vcode: '' }, '请输入验证码'],
    ] as const) {
      Object.assign(form, change)
      await submit()
      expect(prompts.toast).toBe(notice)
    }
    expect(requested()).toEqual(['getPhoneCode'])
  })

  it('changes nothing with a wrong code, and the password with the right one', async () => {
    await signIn(demo)
    const { form, code, submit } = openReset()
    Object.assign(form, { phone, vcode: 'wrong', newPwd: 'sixteen letters!' })
    await code.get()
    await submit()
    expect(prompts.toast).toBe('验证码错误或已失效')
    expect(userInfo().agentCode).toBe(agentCode)

    form.vcode = demo.codes.get(phone)!
    await submit()
    expect(prompts.toast).toBe('修改成功')
    expect(demo.passwords.get(agentCode)).toBe('sixteen letters!')
    await expectForgotten()
  })

  it('leaves the agent alone who has signed in before the service answered', async () => {
    const { form, code, submit } = openReset()
    Object.assign(form, { phone, newPwd: 'changed1' })
    await code.get()
    form.vcode = demo.codes.get(phone)!
    const submitted = submit()
    await signIn(demo)
    switchTab(homePage)
    await submitted
    expect([session.token, userInfo().agentCode, ...routes()]).toEqual(['a token', agentCode, homePage])
  })

  it('leaves the agent alone who went back before the service answered', async () => {
    const { form, code, submit } = openReset()
    Object.assign(form, { phone, newPwd: 'changed1' })
    await code.get()
    form.vcode = demo.codes.get(phone)!
    const submitted = submit()
    navigateBack()
    navigateTo('/pages/login/testCode')
    await submitted
    expect(prompts.toast).toBe('修改成功')
    expect(routes()).toEqual([loginPage, '/pages/login/testCode'])
  })
})

describe('the password change', () => {
  async function openChange() {
    await signIn(demo)
    navigateTo('/pages/login/forgetPWD')
    return runPage(usePasswordChange)
  }

  it.each([
    ['', 'changed1', 'changed1', '请输入旧密码'],
    ['norvane1', 'thirteen chars', 'changed1', '请输入新密码长度为6~12'],
    ['norvane1', 'changed1', 'short', '请输入确认密码长度为6~12'],
    ['norvane1', 'changed1', 'changed2', '两次新密码不一致'],
    ['mistaken', 'changed1', 'changed1', '旧密码错误'],
  ])('refuses "%s", "%s", "%s"', async (oldPwd, newPwd1, newPwd, notice) => {
    const { form, submit } = await openChange()
    Object.assign(form, { oldPwd, newPwd1, newPwd })
    await submit()
    expect(prompts.toast).toBe(notice)
    await vi.advanceTimersByTimeAsync(2000)
    expect(topPage.value!.route).toBe('/pages/login/forgetPWD')
    expect(session.token).not.toBe('')
  })

  it('leads to the sign-in page two seconds later', async () => {
    const { form, submit } = await openChange()
    Object.assign(form, { oldPwd: 'norvane1', newPwd1: 'changed1', newPwd: 'changed1' })
    await submit()
    expect(demo.passwords.get(agentCode)).toBe('changed1')
    // A second tap would send the old password again, and be refused.
    await submit()
    await vi.advanceTimersByTimeAsync(1999)
    expect(prompts.toast).toBe('修改成功')
    expect(session.token).not.toBe('')
    await vi.advanceTimersByTimeAsync(1)
    await expectForgotten()
  })
})

describe('the profile', () => {
  async function openDetails() {
    await signIn(demo)
    navigateTo('/pages/mine/agentDetails')
    return runPage(useAgentDetails)
  }

  it('shows the record as it is now, and nothing for what is missing', async () => {
    const { rows } = await openDetails()
    const values = () => rows.value.map(({ value }) => value)
    expect(values()).toEqual([
      agentCode,
      '林晓雯',
      '130102198805129869',
      phone,
      '女',
      '1988-05-12',
      'linxiaowen@norvane.example',
    ])
    storage.write('userInfo', { agentCode, agentPhone: 'null', agentSex: 1, agentBirthday: '1988-05-12 00:00:00' })
    topPage.value!.show()
    expect(values()).toEqual([agentCode, '', '', '', '男', '1988-05-12', ''])
  })

  it('signs out and keeps the sign-in form filled', async () => {
    const { askToSignOut } = await openDetails()
    storage.set('shieToken', 'of the car platform')
    openDialog.mockResolvedValue(true)
    await askToSignOut()
    expect(openDialog).toHaveBeenCalledWith({ title: '提示', text: '是否退出登录' })
    expect(demo.tokens.size).toBe(0)
    expect(routes()).toEqual([loginPage])
    expect([session.token, storage.get('token'), storage.get('shieToken')]).toEqual(['', '', ''])
    expect([userInfo().agentCode, await credentials.read()]).toEqual([agentCode, 'norvane1'])
  })

  it.each([
    ['the agent declines', false, 'normal', ''],
    ['the service refuses', true, 'refused', '服务拒绝了这次请求'],
    ['the service fails', true, 'http500', '系统异常，请联系管理员。'],
  ] as const)('stays signed in when %s', async (_, answer, kind, notice) => {
    const { askToSignOut } = await openDetails()
    openDialog.mockResolvedValue(answer)
    demo.answer('/exitServer', kind)
    await askToSignOut()
    expect(prompts).toMatchObject({ toast: notice, waiting: '' })
    expect(topPage.value!.route).toBe('/pages/mine/agentDetails')
    expect(storage.get('token')).toBe(session.token)
    expect(demo.tokens.size).toBe(1)
  })
})

describe('no customer stays on the phone, nor comes back with a late reply', () => {
  it.each([
    ['signs out', signOut, ['loginInfo', 'msgtipId', 'openDebits', 'userInfo', 'version']],
    ['is signed out', endSession, ['openDebits', 'version']],
    ['has a new password', forgetPassword, ['loginInfo', 'openDebits', 'version']],
  ])('when the agent %s', async (_, end, left) => {
    await signIn(demo)
    for (const key of ['msgtipId', 'openDebits', 'version', 'insureInfoData', 'qvm-listInfo', 'a key of tomorrow']) {
      storage.write(key, ['1'])
    }
    const { AXappentStr } = currentSale()
    await end()
    AXappentStr.write('signature')
    await vi.advanceTimersByTimeAsync(0)
    expect((await Preferences.keys()).keys.sort()).toEqual(left)
  })

  it('when the run before ended in the middle of a sale', async () => {
    storage.set('insureInfoData', '{}')
    await signIn(demo)
    expect(storage.get('insureInfoData')).toBe('')
  })

  it('but the agent learns of an application that was going out then', async () => {
    openDialog.mockReset().mockResolvedValue(true)
    await signIn(demo)
    sale.sent.write({ '/': { id: '', state: 'asked' } })
    await signIn(demo)
    await signIn(demo)
    await vi.dynamicImportSettled()
    const text = expect.stringContaining('没有收到提交结果')
    expect(openDialog).toHaveBeenCalledExactlyOnceWith(expect.objectContaining({ text }))
  })

  it('but the last plates and the sign-in at the car platform wait for the agent whose they are', async () => {
    await signIn(demo)
    lastPlates.write(['冀A11111'])
    carToken.write('of the car platform')
    const kept = () => [lastPlates.read(), carToken.read()]
    await signIn(demo)
    expect(kept()).toEqual([['冀A11111'], 'of the car platform'])
    beginSession('another token', demo.agents[1])
    expect(kept()).toEqual([undefined, ''])
  })
})

describe('the tab of the agent', () => {
  const entries = [...groups.flatMap(({ entries }) => entries), ...list]
  const tap = (text: string) => entries.find((entry) => entry.text === text)!.action(topPage.value!)

  async function openMine() {
    await signIn(demo)
    switchTab('/pages/mine/index')
    return runPage(useMine)
  }

  it('shows a changed record when it is shown again', async () => {
    const { agent, version } = await openMine()
    expect(version.value).toBe('1.0.0')
    storage.write('userInfo', { ...userInfo(), agentName: '林晓' })
    navigateTo('/pages/mine/agentDetails')
    switchTab('/pages/mine/index')
    expect(agent).toMatchObject({ agentName: '林晓', agentCode })
  })

  test.each([
    ['车辆收集', `${location.origin}/customerH5/newIndex.html?token=a token`],
    ['关于Norvane', 'https://pages.example/norvane?from=app'],
  ])('%s opens its web page', async (text, address) => {
    await openMine()
    await tap(text)
    expect(storage.get('webUrl')).toBe(address)
    expect(topPage.value!.route).toBe('/pages/product/webTo')
  })

  it('says when a web page has no address', async () => {
    await openMine()
    await tap('隐私政策')
    expect(prompts.toast).toBe('该页面地址尚未配置')
    expect(topPage.value!.route).toBe('/pages/mine/index')
  })

  it("hands the partner's address over intact, and stays when there is none", async () => {
    const address = 'https://partner.example/card?to=%2Fgift&agent=7'
    await openMine()
    vi.mocked(fetch).mockResolvedValueOnce(Response.json({ code: 300, message: '未开通' }))
    await tap('转赠记录')
    expect(prompts).toMatchObject({ toast: '未开通', waiting: '' })
    expect(topPage.value!.route).toBe('/pages/mine/index')

    vi.mocked(fetch).mockResolvedValueOnce(Response.json({ code: 200, data: address }))
    await tap('转赠记录')
    expect(vi.mocked(fetch).mock.lastCall![0]).toContain(
      '/2.0/prod/api/jianyi/jumpUrl?path=%2Fhealth-card%2Fgift-record',
    )
    expect(storage.get('webUrl')).toBe(address)
    expect(topPage.value!.route).toBe('/pages/product/webTo')
  })

  it('has no dead entry', async () => {
    for (const { text } of entries.filter(({ text }) => !['转赠记录', '服务协议', '隐私政策'].includes(text))) {
      await openMine()
      await tap(text)
      expect(topPage.value!.route, text).not.toBe('/pages/mine/index')
    }
  })
})
