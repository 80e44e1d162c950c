import { navigateTo } from './navigator'
import { storage } from './storage'

/** Shows a web page inside the app. The container decodes the address once: it may come plain or encoded. */
export function openWeb(address: string, container = '/pages/product/webTo') {
  storage.set('webUrl', address)
  navigateTo(container)
}
