import { Capacitor } from '@capacitor/core'
import { appVersion, networkTimeout } from '@/config'
import { onPhone } from './system'

export interface Download {
  /** SHA-256 of the whole file. */
  digest: ArrayBuffer
  /** Where the file lies; a browser keeps none. */
  uri?: string
}

/** `total` is 0 as long as the size isn't known. */
type Progress = (received: number, total: number) => void

interface Updater {
  installedVersion(): Promise<string>
  /** Fetches a file, to be kept under `name` in place of the one before. */
  download(address: string, name: string, onProgress: Progress): Promise<Download>

  // A browser can do none of these.
  /** The running package works: without this word the phone goes back to the one before. */
  confirmPackage?(): Promise<unknown>
  /** Makes a resource package the one that runs from the next restart on. */
  install?(address: string, version: string, digest: ArrayBuffer): Promise<void>
  restart?(): Promise<void>
  openInstaller?(file: Download): Promise<void>
  openStore?(address: string): Promise<void>
}

const sha256 = (content: ArrayBuffer) => crypto.subtle.digest('SHA-256', content)

function hex(bytes: ArrayBuffer) {
  return Array.from(new Uint8Array(bytes), (byte) => byte.toString(16).padStart(2, '0')).join('')
}

const phone: Updater = {
  async installedVersion() {
    const { CapacitorUpdater } = await import('@capgo/capacitor-updater')
    const { bundle } = await CapacitorUpdater.current()
    return bundle.id === 'builtin' ? appVersion : bundle.version
  },

  async confirmPackage() {
    const { CapacitorUpdater } = await import('@capgo/capacitor-updater')
    await CapacitorUpdater.notifyAppReady()
  },

  async download(address, name, onProgress) {
    const { FileTransfer } = await import('@capacitor/file-transfer')
    const { Directory, Filesystem } = await import('@capacitor/filesystem')
    const { uri } = await Filesystem.getUri({ directory: Directory.Cache, path: name })
    const listener = await FileTransfer.addListener('progress', ({ bytes, contentLength, lengthComputable }) =>
      onProgress(bytes, lengthComputable ? contentLength : 0),
    )
    await FileTransfer.downloadFile({ url: address, path: uri, progress: true }).finally(() => listener.remove())
    const file = await fetch(Capacitor.convertFileSrc(uri))
    return { uri, digest: await sha256(await file.arrayBuffer()) }
  },

  async install(address, version, digest) {
    const { CapacitorUpdater } = await import('@capgo/capacitor-updater')
    // The plugin takes no local file. It fetches the package anew and refuses any other than the one with this digest.
    const { id } = await CapacitorUpdater.download({ url: address, version, checksum: hex(digest) })
    await CapacitorUpdater.next({ id })
  },

  async restart() {
    const { CapacitorUpdater } = await import('@capgo/capacitor-updater')
    await CapacitorUpdater.reload()
  },

  async openInstaller({ uri }) {
    const { FileOpener } = await import('@capacitor-community/file-opener')
    await FileOpener.open({ filePath: uri!, contentType: 'application/vnd.android.package-archive' })
  },

  async openStore(address) {
    if (!/^(https?|itms-apps):/.test(address)) throw new Error(`${address} is no store page`)
    const { AppLauncher } = await import('@capacitor/app-launcher')
    const { completed } = await AppLauncher.openUrl({ url: address })
    if (!completed) throw new Error(`${address} can't be opened`)
  },
}

const browser: Updater = {
  installedVersion: async () => appVersion,

  async download(address, _name, onProgress) {
    const reply = await fetch(address, { signal: AbortSignal.timeout(networkTimeout.download) })
    if (!reply.ok || !reply.body) throw new Error(`${address} answers ${reply.status}`)
    const total = Number(reply.headers.get('content-length'))
    let received = 0
    onProgress(received, total)
    const counter = new TransformStream<Uint8Array, Uint8Array>({
      transform(chunk, passed) {
        onProgress((received += chunk.length), total)
        passed.enqueue(chunk)
      },
    })
    return { digest: await sha256(await new Response(reply.body.pipeThrough(counter)).arrayBuffer()) }
  },
}

export const updater = onPhone ? phone : browser
