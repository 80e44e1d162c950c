import { webUrl } from './handover'
import { navigateTo } from './navigator'
import { system } from './platform/system'
import { openAddress } from './sharing'

const isDocument = (address: string) => /\.(pdf|docx?|xlsx?)$/i.test(address.split(/[?#]/, 1)[0])

/** Shows a web page inside the app. */
export function openWeb(address: string, container = '/pages/product/webTo') {
  // Web views on Android show no documents.
  if (system.platform === 'android' && isDocument(address)) return void openAddress(address)
  webUrl.write(address)
  navigateTo(container)
}
