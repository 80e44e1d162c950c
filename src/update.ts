import { carServer, networkTimeout, updateKey, updateName } from './config'
import { sameCode } from './domain/codes'
import { exchange, parseBody, systemFault, type Envelope } from './http'
import { topPage } from './navigator'
import { ask, hideWaiting, lasting, toast, showWaiting, tell } from './prompts'
import { isTab, loginPage } from './routes'
import { system } from './platform/system'
import { updater, type Download } from './platform/updater'
import { storage } from './storage'

/** The newest version, as the version service knows it. */
interface Release {
  version: string
  /** A resource package, scripts and pages only. Without one the whole app is to be updated. */
  wgtUrl: string
  force: boolean
  apkUrl: string
  iosUrl: string
}

/** What the version service answered, and the version that it was asked for. */
interface Answer {
  installed: string
  reply?: Envelope<Release>
}

/** What became of updates in this run. */
export const updates = {
  /** One is being downloaded or installed. */
  underWay: false,
  /** The agent declined the offered one, or a package was tried: the next attempt is at the next start. */
  over: false,
}

let asked: Promise<Answer> | undefined

/** Asks for the newest version while the app still starts; the first check takes the answer. */
export function askVersion() {
  asked = queryVersion()
  // That check tells when no answer came.
  asked.catch(() => {})
}

async function queryVersion(): Promise<Answer> {
  const installed = await updater.installedVersion()
  storage.set('version', installed)
  const query = new URLSearchParams({ version: installed, name: updateName })
  const address = `${carServer}/version/queryVersion?${query}`
  const { text } = await exchange(address, {}, networkTimeout.versionQuery)
  return { installed, reply: parseBody(text) }
}

let running: Promise<boolean> | undefined

/**
 * Looks for a new version and installs it, if the agent may be interrupted when the answer comes.
 * True when the sign-in page may go on by itself: the app stays as it is. Fails when no answer comes.
 */
export function checkUpdate(mayInterrupt: () => boolean): Promise<boolean> {
  running ??= check(mayInterrupt).finally(() => (running = undefined))
  return running
}

/** The sign-in page checks by itself, since its automatic sign-in waits for the outcome. */
export function checkInForeground() {
  if (!topPage.value || topPage.value.route === loginPage) return
  // On any other page something may be half filled in.
  const onTab = () => isTab(topPage.value?.route)
  checkUpdate(onTab).catch((error) => console.error('update', error))
}

async function check(mayInterrupt: () => boolean) {
  if (updates.underWay) return false
  if (updates.over) return true

  const answer = asked ?? queryVersion()
  asked = undefined
  const { installed, reply } = await answer
  const release = reply?.data
  if (!release || !sameCode(reply.code, 200)) {
    toast(reply?.message ? `更新接口提示'${reply.message}'，请联系管理员。` : systemFault, { duration: 3000 })
    return false
  }
  if (release.version === installed || !canInstall(release) || !mayInterrupt()) return true
  return release.wgtUrl ? updatePackage(release) : offerApp(release)
}

/** The app store checks what it installs; all else has to be signed. */
const canInstall = ({ wgtUrl }: Release) => updateKey !== '' || (!wgtUrl && system.platform !== 'android')

/** True when the app doesn't restart: the package could not be installed. It is tried once in a run. */
async function updatePackage({ wgtUrl, version }: Release) {
  updates.over = true
  const file = /^https?:/.test(wgtUrl) && (await download(wgtUrl, 'update.zip'))
  if (!file || !(await succeeds(verify(wgtUrl, file)))) {
    await tell('更新失败！请重启APP再次更新或重新下载。', undefined, lasting)
    return true
  }
  if (!updater.install) {
    toast('更新包已通过校验，浏览器中不安装', { duration: 3000 })
    return true
  }

  showWaiting('正在安装中...')
  const installed = await succeeds(updater.install(wgtUrl, version, file.digest))
  hideWaiting()
  if (!installed) {
    await tell('安装新包失败，请联系管理员。', undefined, lasting)
    return true
  }
  storage.set('version', version)
  updater.restart?.()
  return false
}

/** True when the agent declines. */
async function offerApp(release: Release) {
  const accepted = await ask({ title: '更新', text: '有新版本，确认更新？', cancel: !release.force }, lasting)
  updates.over = !accepted
  updates.underWay = accepted
  if (accepted) updateApp(release)
  return !accepted
}

/** A forced update leaves the indicator up where the app store takes over. */
async function updateApp({ force, apkUrl, iosUrl }: Release) {
  if (force) showWaiting('正在安装中...')
  if (system.platform === 'android') await installApp(apkUrl)
  if (system.platform === 'ios') await openStore(iosUrl)
}

async function openStore(address: string) {
  if (await succeeds(updater.openStore?.(address))) return
  hideWaiting()
  toast('更新失败')
}

async function installApp(address: string) {
  const file = await download(address, 'update.apk')
  if (!file) return toast('更新失败')
  toast('下载完成', { duration: 1000 })
  const opened = verify(address, file).then(() => updater.openInstaller?.(file))
  if (!(await succeeds(opened))) toast('安装失败')
}

/** Gives nothing when the file can't be had. */
async function download(address: string, name: string) {
  showWaiting('正在下载')
  try {
    return await updater.download(address, name, showProgress)
  } catch (error) {
    console.error('update', error)
  } finally {
    hideWaiting()
  }
}

function showProgress(received: number, total: number) {
  if (!received) showWaiting('已连接到服务器')
  else if (total) showWaiting(`  正在下载${Math.floor((received * 100) / total)}%  `)
}

/** Fails unless the agency signed the file's digest. The signature lies beside the file. */
async function verify(address: string, { digest }: Download) {
  const { text } = await exchange(address + '.sig', {}, networkTimeout.download)
  const algorithm = { name: 'ECDSA', namedCurve: 'P-256', hash: 'SHA-256' }
  const key = await crypto.subtle.importKey('spki', fromBase64(updateKey), algorithm, false, ['verify'])
  if (!(await crypto.subtle.verify(algorithm, key, fromBase64(text), digest))) {
    throw new Error(`${address} has a wrong signature`)
  }
}

function fromBase64(text: string) {
  return Uint8Array.from(atob(text), (character) => character.charCodeAt(0))
}

async function succeeds(step?: Promise<unknown>) {
  try {
    await step
    return true
  } catch (error) {
    console.error('update', error)
    return false
  }
}
