import { networkTimeout } from '@/config'
import { encodeAddress } from '@/domain/addresses'
import { onPhone } from './system'

/** Fetches a document and keeps it under a name. Gives what opens it; rejects when it can't be had. */
type Download = (address: string, name: string) => Promise<() => Promise<void>>

const downloadToPhone: Download = async (address, name) => {
  const { FileTransfer } = await import('@capacitor/file-transfer')
  const { Directory, Filesystem } = await import('@capacitor/filesystem')
  // No backup takes it along from there.
  const { uri } = await Filesystem.getUri({ directory: Directory.Temporary, path: name })
  await FileTransfer.downloadFile({ url: encodeAddress(address), path: uri })
  return async () => {
    const { FileOpener } = await import('@capacitor-community/file-opener')
    await FileOpener.open({ filePath: uri, contentType: 'application/pdf' })
  }
}

/** A browser has its own place for documents, and opens them from there. */
const downloadInBrowser: Download = async (address, name) => {
  const reply = await fetch(address, { signal: AbortSignal.timeout(networkTimeout.download) })
  if (!reply.ok) throw new Error(`${address} answers ${reply.status}`)
  const copy = URL.createObjectURL(await reply.blob())
  return async () => {
    const link = document.createElement('a')
    Object.assign(link, { href: copy, download: name }).click()
    URL.revokeObjectURL(copy)
  }
}

export const downloadDocument = onPhone ? downloadToPhone : downloadInBrowser

/** Removes what the phone has kept of customers; a browser's files are the user's own. */
export async function forgetFiles() {
  if (!onPhone) return
  const { Directory, Filesystem } = await import('@capacitor/filesystem')
  // What web pages have photographed on Android. Refused when there is nothing.
  await Filesystem.rmdir({ directory: Directory.External, path: 'Pictures', recursive: true }).catch(() => {})

  // Of every photo that was taken or chosen the system leaves a copy beside the documents, among other files.
  const directory = Directory.Temporary
  const { files } = await Filesystem.readdir({ directory, path: '' })
  const ofCustomers = files.filter(({ name }) => /\.(pdf|jpe?g|png|heic|webp)$/i.test(name))
  await Promise.all(ofCustomers.map(({ name }) => Filesystem.deleteFile({ directory, path: name })))
}
