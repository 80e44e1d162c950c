import { execFileSync } from 'node:child_process'
import { createHash } from 'node:crypto'
import { mkdtempSync, readFileSync, rmSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { afterEach, beforeEach, describe, expect, it, onTestFinished, vi } from 'vitest'
import { watch } from 'vue'
import { closeDialog, openDialog } from '@/frame/dialog'
import { systemFault } from '@/http'
import { navigateTo, reLaunch } from '@/navigator'
import { dismissDialog, hideWaiting, prompts } from '@/prompts'
import { loginPage } from '@/routes'
import { system } from '@/platform/system'
import { updater } from '@/platform/updater'
import { storage } from '@/storage'
import { updates } from '@/update'
import { askVersion, checkInForeground, checkUpdate } from '@/update'
import { createDemo, type Demo } from '../demo'

const settings = vi.hoisted(() => ({ updateKey: '' }))
vi.mock('@/config', async (original) => ({
  ...(await original<object>()),
  appVersion: '7.0.0',
  get updateKey() {
    return settings.updateKey
  },
}))
vi.mock('@/frame/dialog', () => ({ openDialog: vi.fn(), closeDialog: vi.fn() }))

const anywhere = () => true
const updateFailed = '更新失败！请重启APP再次更新或重新下载。'
const dialog = vi.mocked(openDialog)
const phone = { install: vi.fn(), restart: vi.fn(), openInstaller: vi.fn(), openStore: vi.fn() }

let demo: Demo
let requests: string[]

/** Answers in place of the demo services when it gives something. */
let answer: (path: string) => Response | undefined

beforeEach(() => {
  demo = createDemo()
  requests = []
  answer = () => undefined
  settings.updateKey = demo.updateKey
  system.platform = 'web'
  Object.assign(updates, { underWay: false, over: false })
  storage.remove('version')
  prompts.toast = ''
  hideWaiting()
  dialog.mockReset().mockResolvedValue(true)
  vi.mocked(closeDialog).mockReset()
  Object.values(phone).forEach((step) => step.mockReset().mockResolvedValue(undefined))
  vi.spyOn(console, 'error').mockImplementation(() => {})
  vi.stubGlobal('fetch', async (address: string, init?: RequestInit) => {
    const request = new Request(address, init)
    const path = new URL(address).pathname
    requests.push(path.split('/').at(-1)!)
    return answer(path) ?? demo.fetch(request)
  })
})

afterEach(() => {
  for (const name of Object.keys(phone)) delete updater[name as keyof typeof phone]
})

function onPhone(platform: string) {
  system.platform = platform
  Object.assign(updater, phone)
}

describe('the version query', () => {
  it('lets the sign-in page go on with the newest version', async () => {
    expect(await checkUpdate(anywhere)).toBe(true)
    expect(storage.get('version')).toBe('7.0.0')
    expect(requests).toEqual(['queryVersion'])
  })

  it.each([
    ['refused', "更新接口提示'服务拒绝了这次请求'，请联系管理员。"],
    ['http500', systemFault],
  ] as const)('settles when it is answered with: %s', async (kind, notice) => {
    demo.answer('/queryVersion', kind)
    expect(await checkUpdate(anywhere)).toBe(false)
    expect(prompts.toast).toBe(notice)
  })

  it('fails within eight seconds when the service keeps silent', async () => {
    vi.useFakeTimers()
    demo.answer('/queryVersion', 'silent')
    const failed = expect(checkUpdate(anywhere)).rejects.toMatchObject({ errMsg: '请求超时，请稍后再试' })
    await vi.advanceTimersByTimeAsync(8000)
    await failed
    expect(prompts).toMatchObject({ toast: '', waiting: '' })
  })

  it('is sent once where the start has asked already', async () => {
    askVersion()
    expect(await checkUpdate(anywhere)).toBe(true)
    expect(requests).toEqual(['queryVersion'])
    expect(await checkUpdate(anywhere)).toBe(true)
    expect(requests).toHaveLength(2)
  })

  it('is sent in the foreground from every page but the sign-in page', async () => {
    checkInForeground()
    reLaunch(loginPage)
    checkInForeground()
    expect(requests).toEqual([])

    navigateTo('/pages/login/testCode')
    checkInForeground()
    checkInForeground()
    await vi.waitFor(() => expect(requests).toEqual(['queryVersion']))
    await checkUpdate(anywhere)
  })
})

describe('a full update', () => {
  it('is offered once in a run', async () => {
    demo.release = { version: '7.1.0', kind: 'installer' }
    dialog.mockResolvedValue(false)
    expect(await checkUpdate(anywhere)).toBe(true)
    expect(dialog).toHaveBeenCalledExactlyOnceWith({ title: '更新', text: '有新版本，确认更新？', cancel: true })

    expect(await checkUpdate(anywhere)).toBe(true)
    expect(requests).toEqual(['queryVersion'])
  })

  it("can't be declined when it is forced, not even with the back button", async () => {
    onPhone('ios')
    demo.release = { version: '7.1.0', kind: 'forced' }
    let confirm!: (confirmed: boolean) => void
    dialog.mockReturnValue(new Promise((resolve) => (confirm = resolve)))
    const outcome = checkUpdate(anywhere)
    await vi.waitFor(() => expect(dialog).toHaveBeenCalledWith(expect.objectContaining({ cancel: false })))
    expect(dismissDialog()).toBe(true)
    expect(closeDialog).not.toHaveBeenCalled()

    confirm(true)
    expect(await outcome).toBe(false)
    expect(phone.openStore).toHaveBeenCalledWith('https://apps.apple.com/cn/')
    expect(prompts.waiting).toBe('正在安装中...')
  })

  it('hands a signed installer to Android', async () => {
    onPhone('android')
    demo.release = { version: '7.1.0', kind: 'installer' }
    expect(await checkUpdate(anywhere)).toBe(false)
    await vi.waitFor(() => expect(phone.openInstaller).toHaveBeenCalled())
    expect(prompts).toMatchObject({ toast: '下载完成', waiting: '' })
  })

  it.each([
    ['an unsigned installer', '.sig', '安装失败'],
    ['a failed download', '.apk', '更新失败'],
  ])('stops at %s', async (_, missing, notice) => {
    onPhone('android')
    demo.release = { version: '7.1.0', kind: 'forced' }
    answer = (path) => (path.endsWith(missing) ? new Response('', { status: 404 }) : undefined)
    await checkUpdate(anywhere)
    await vi.waitFor(() => expect(prompts).toMatchObject({ toast: notice, waiting: '' }))
    expect(phone.openInstaller).not.toHaveBeenCalled()
  })
})

describe('a resource package', () => {
  beforeEach(() => {
    demo.release = { version: '6.9.0', kind: 'package' }
  })

  it('is installed when its signature fits, even with a lower version', async () => {
    onPhone('android')
    expect(await checkUpdate(anywhere)).toBe(false)
    expect(phone.restart).toHaveBeenCalled()
    expect(storage.get('version')).toBe('6.9.0')
  })

  it.each<[string, () => void]>([
    ['a signature by another key', () => (settings.updateKey = createDemo().updateKey)],
    [
      'no signature',
      () => (answer = (path) => (path.endsWith('.sig') ? new Response('', { status: 404 }) : undefined)),
    ],
    [
      'another file than the signed one',
      () => (answer = (path) => (path.endsWith('.zip') ? new Response('PK') : undefined)),
    ],
    [
      'a failed download',
      () => (answer = (path) => (path.endsWith('.zip') ? new Response('', { status: 502 }) : undefined)),
    ],
  ])('is not installed with %s, nor fetched again: the sign-in goes on', async (_, spoil) => {
    onPhone('android')
    spoil()
    expect(await checkUpdate(anywhere)).toBe(true)
    expect(dialog).toHaveBeenCalledWith(expect.objectContaining({ text: updateFailed }))
    expect(phone.install).not.toHaveBeenCalled()
    expect(prompts.waiting).toBe('')

    requests = []
    expect(await checkUpdate(anywhere)).toBe(true)
    expect(requests).toEqual([])
  })

  it.each(['package', 'installer'] as const)('is not even fetched without a key in the settings: %s', async (kind) => {
    onPhone('android')
    settings.updateKey = ''
    demo.release = { version: '7.1.0', kind }
    expect(await checkUpdate(anywhere)).toBe(true)
    expect(requests).toEqual(['queryVersion'])
    expect(dialog).not.toHaveBeenCalled()
  })

  it.each([
    ['/pages/product/index', '/pages/product/detail', false],
    ['/pages/product/detail', '/pages/product/index', true],
  ])('is installed in the foreground by the page on screen: from %s to %s', async (before, after, installed) => {
    onPhone('android')
    reLaunch(before)
    checkInForeground()
    reLaunch(after)
    await checkUpdate(anywhere)
    expect(phone.restart).toHaveBeenCalledTimes(installed ? 1 : 0)
  })

  it('leaves the app as it is when the installation fails', async () => {
    onPhone('ios')
    phone.install.mockRejectedValue(new Error('no space left'))
    await checkUpdate(anywhere)
    await vi.waitFor(() =>
      expect(dialog).toHaveBeenCalledWith(expect.objectContaining({ text: '安装新包失败，请联系管理员。' })),
    )
    expect(phone.restart).not.toHaveBeenCalled()
    expect(storage.get('version')).toBe('7.0.0')
  })

  it('is downloaded and checked in a browser, once, and not installed', async () => {
    await checkUpdate(anywhere)
    await vi.waitFor(() => expect(prompts.toast).toBe('更新包已通过校验，浏览器中不安装'))
    expect(storage.get('version')).toBe('7.0.0')
    expect(await checkUpdate(anywhere)).toBe(true)
    expect(requests).toHaveLength(3)
  })

  it('tells how much of it has arrived', async () => {
    const titles: string[] = []
    const stop = watch(
      () => prompts.waiting,
      (title) => titles.push(title),
      { flush: 'sync' },
    )
    const parts = new ReadableStream({
      start(parts) {
        for (const size of [290, 709, 1]) parts.enqueue(new Uint8Array(size))
        parts.close()
      },
    })
    answer = (path) =>
      path.endsWith('.zip') ? new Response(parts, { headers: { 'content-length': '1000' } }) : undefined
    await checkUpdate(anywhere)
    await vi.waitFor(() => expect(titles).toContain(''))
    stop()
    expect(titles).toEqual(['正在下载', '已连接到服务器', '  正在下载29%  ', '  正在下载99%  ', '  正在下载100%  ', ''])
  })

  it('may be signed with the tool of this project', async () => {
    const folder = mkdtempSync(join(tmpdir(), 'sign-'))
    onTestFinished(() => rmSync(folder, { recursive: true }))
    const [file, key] = [join(folder, 'package.zip'), join(folder, 'private.pem')]
    const run = (...options: string[]) =>
      execFileSync(process.execPath, ['--import', 'tsx', 'scripts/sign.ts', ...options], { encoding: 'utf8' })
    writeFileSync(file, 'a package')
    settings.updateKey = run('--new-key', key).trim().replace('TELLIVO_UPDATE_KEY=', '')
    run(file, '--key', key)
    answer = (path) =>
      path.includes('.zip') ? new Response(readFileSync(path.endsWith('.sig') ? `${file}.sig` : file)) : undefined

    onPhone('android')
    await checkUpdate(anywhere)
    await vi.waitFor(() => expect(phone.install).toHaveBeenCalled())
    const digest = createHash('sha256').update('a package').digest('hex')
    expect(Buffer.from(phone.install.mock.calls[0][2]).toString('hex')).toBe(digest)
  })
})
