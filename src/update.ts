import { autoSarverIP, networkTimeout, updateKey, updateName } from './config'
import { sameCode } from './domain/codes'
import { exchange, parseBody, type Envelope } from './http'
import { topPage } from './navigator'
import { ask, hideWaiting, lasting, showNotice, showWaiting, tell } from './notices'
import { loginPage } from './routes'
import { system } from './platform/system'
import { updater, type Download } from './platform/updater'
import { storage } from './storage'
import { store } from './store'

/** The newest version, as the version service knows it. */
interface Release {
  version: string
  /** A resource package, scripts and pages only. Without one the whole app is to be updated. */
  wgtUrl: string
  force: boolean
  apkUrl: string
  iosUrl: string
}

/** A version service that keeps silent must not hold the sign-in form back for longer. */
const queryTimeout = 8000

let running: Promise<boolean> | undefined

/**
 * Looks for a new version and starts its installation.
 * True when the sign-in page may go on by itself: the app is the newest, or the agent declined the update.
 */
export function checkUpdate(): Promise<boolean> {
  running ??= check()
    .catch((error) => {
      console.error('update', error)
      return false
    })
    .finally(() => (running = undefined))
  return running
}

/** The sign-in page checks by itself, since its automatic sign-in waits for the outcome. */
export function checkInForeground() {
  if (topPage.value && topPage.value.route !== loginPage) checkUpdate()
}

async function check() {
  if (store.isUpDateing) return false
  if (store.onceNotUpDate) return true

  const installed = await updater.installedVersion()
  storage.set('version', installed)
  const release = await newestRelease(installed)
  if (!release) return false
  if (release.version === installed) return true

  const question = { title: '更新', text: '有新版本，确认更新？', cancel: !release.force }
  if (!release.wgtUrl && !(await ask(question, lasting))) {
    store.onceNotUpDate = true
    return true
  }
  store.isUpDateing = true
  if (release.wgtUrl) updatePackage(release)
  else updateApp(release)
  return false
}

async function newestRelease(installed: string) {
  const query = new URLSearchParams({ version: installed, name: updateName })
  const { text } = await exchange(`${autoSarverIP}/version/queryVersion?${query}`, {}, queryTimeout)
  const reply: Envelope<Release> | undefined = parseBody(text)
  if (sameCode(reply?.code, 200)) return reply?.data
  showNotice(`更新接口提示'${reply?.message ?? ''}'，请联系管理员。`, { duration: 3000 })
}

async function updatePackage({ wgtUrl, version }: Release) {
  if (!/^https?:/.test(wgtUrl)) return showNotice('更新失败')
  const file = await download(wgtUrl, 'update.zip')
  if (!file || !(await succeeds(verify(wgtUrl, file)))) {
    store.isUpDateing = false
    return tell('更新失败！请重启APP再次更新或重新下载。')
  }
  if (!updater.install) {
    // Or every return to the page would download it again.
    store.onceNotUpDate = true
    store.isUpDateing = false
    return showNotice('更新包已通过校验，浏览器中不安装', { duration: 3000 })
  }

  showWaiting('正在安装中...')
  const installed = await succeeds(updater.install(wgtUrl, version, file.digest))
  hideWaiting()
  store.isUpDateing = false
  if (!installed) return tell('安装新包失败，请联系管理员。')
  storage.set('version', version)
  updater.restart?.()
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
  showNotice('更新失败')
}

async function installApp(address: string) {
  const file = await download(address, 'update.apk')
  if (!file) return showNotice('更新失败')
  showNotice('下载完成', { duration: 1000 })
  const opened = verify(address, file).then(() => updater.openInstaller?.(file))
  if (!(await succeeds(opened))) showNotice('安装失败')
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
