import { networkTimeout } from '@/config'
import { encodeAddress } from '@/domain/addresses'
import { onPhone } from './system'

/** Fetches a document and keeps it under a name. Gives what opens it; rejects when it can't be had. */
type Download = (address: string, name: string) => Promise<() => Promise<void>>

const folder = 'documents'

const downloadToPhone: Download = async (address, name) => {
  const { FileTransfer } = await import('@capacitor/file-transfer')
  const { Directory, Filesystem } = await import('@capacitor/filesystem')
  const directory = Directory.Data
  // Refused when the folder is there already.
  await Filesystem.mkdir({ directory, path: folder }).catch(() => {})
  const { uri } = await Filesystem.getUri({ directory, path: `${folder}/${name}` })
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

/** Removes what the phone has kept; a browser's documents are the user's own. */
export async function forgetDocuments() {
  if (!onPhone) return
  const { Directory, Filesystem } = await import('@capacitor/filesystem')
  // Refused when there are none.
  await Filesystem.rmdir({ directory: Directory.Data, path: folder, recursive: true }).catch(() => {})
}
