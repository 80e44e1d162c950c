import { onPhone } from './system'

/** The sign-in password's only place on the device. */
interface Credentials {
  read(): Promise<string>
  write(password: string): Promise<void>
  remove(): Promise<void>
}

const key = 'tellivo.password'

/** On a phone: its keychain or keystore. */
const phone: Credentials = {
  async read() {
    const { SecureStorage } = await import('@aparajita/capacitor-secure-storage')
    return String((await SecureStorage.get(key)) ?? '')
  },
  async write(password) {
    const { KeychainAccess, SecureStorage } = await import('@aparajita/capacitor-secure-storage')
    // An iPhone's backups would take it along to other devices.
    await SecureStorage.set(key, password, false, false, KeychainAccess.whenUnlockedThisDeviceOnly)
  },
  async remove() {
    const { SecureStorage } = await import('@aparajita/capacitor-secure-storage')
    await SecureStorage.remove(key)
  },
}

const algorithm = 'AES-GCM'

interface Sealed {
  secret: CryptoKey
  iv: Uint8Array<ArrayBuffer>
  text: ArrayBuffer
}

function records<T>(mode: IDBTransactionMode, use: (store: IDBObjectStore) => IDBRequest<T>) {
  return new Promise<T>((resolve, reject) => {
    const opening = indexedDB.open('credentials', 1)
    opening.onupgradeneeded = () => opening.result.createObjectStore('sealed')
    opening.onerror = () => reject(opening.error)
    opening.onsuccess = () => {
      const request = use(opening.result.transaction('sealed', mode).objectStore('sealed'))
      request.onsuccess = () => resolve(request.result)
      request.onerror = () => reject(request.error)
      request.transaction!.oncomplete = () => opening.result.close()
    }
  })
}

/** In a browser: encrypted with a key that the browser keeps and gives to nobody. */
const browser: Credentials = {
  async read() {
    const sealed = await records<Sealed | undefined>('readonly', (store) => store.get(key))
    if (!sealed) return ''
    const { secret, iv, text } = sealed
    return new TextDecoder().decode(await crypto.subtle.decrypt({ name: algorithm, iv }, secret, text))
  },
  async write(password) {
    const secret = await crypto.subtle.generateKey({ name: algorithm, length: 256 }, false, ['encrypt', 'decrypt'])
    const iv = crypto.getRandomValues(new Uint8Array(12))
    const text = await crypto.subtle.encrypt({ name: algorithm, iv }, secret, new TextEncoder().encode(password))
    await records('readwrite', (store) => store.put({ secret, iv, text } satisfies Sealed, key))
  },
  async remove() {
    await records('readwrite', (store) => store.delete(key))
  },
}

const place = onPhone ? phone : browser

/** A store that can't be used costs the agent some typing, never the sign-in. */
function tolerant<T>(work: Promise<T>, otherwise: T) {
  return work.catch((error) => {
    console.error('credentials', error)
    return otherwise
  })
}

export const credentials: Credentials = {
  read: () => tolerant(place.read(), ''),
  write: (password) => tolerant(place.write(password), undefined),
  remove: () => tolerant(place.remove(), undefined),
}
