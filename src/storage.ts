import { Preferences } from '@capacitor/preferences'
import { readJson, writeJson } from './domain/json'

const values = new Map<string, string>()
let writing: Promise<unknown> = Promise.resolve()

/** Writes reach the phone one after the other, in the order in which they were made. */
function write(step: () => Promise<void>) {
  writing = writing.then(step).catch((error) => console.error('storage', error))
}

/** The phone's key-value storage, mirrored in memory: what is written can be read at once. */
export const storage = {
  /** Reads everything that earlier runs left. Done once, before the first page opens. */
  async open() {
    const { keys } = await Preferences.keys()
    const found = await Promise.all(keys.map((key) => Preferences.get({ key })))
    found.forEach(({ value }, index) => {
      // What this run has written meanwhile is newer.
      if (value !== null && !values.has(keys[index])) values.set(keys[index], value)
    })
  },

  /** Keeps up with what other tabs of a browser write under a key. */
  follow(key: string, take = (value: string) => void values.set(key, value)) {
    addEventListener('storage', ({ key: written, newValue }) => {
      if (written?.endsWith(key) && newValue !== null) take(newValue)
    })
  },

  /** The text under a key; empty when there is none. */
  get(key: string) {
    return values.get(key) ?? ''
  },
  set(key: string, value: string) {
    values.set(key, value)
    write(() => Preferences.set({ key, value }))
  },

  /** The record under a key, kept as JSON text; undefined when there is none that can be read. */
  read<T>(key: string): T | undefined {
    const text = storage.get(key)
    if (!text) return undefined
    try {
      return readJson(text) as T | undefined
    } catch {
      return undefined
    }
  },
  write(key: string, record: unknown) {
    storage.set(key, writeJson(record))
  },

  remove(key: string) {
    values.delete(key)
    write(() => Preferences.remove({ key }))
  },
  /** Forgets everything but what lies under these keys. */
  clear(...kept: string[]) {
    const dropped = [...values.keys()].filter((key) => !kept.includes(key))
    dropped.forEach(storage.remove)
  },
}
