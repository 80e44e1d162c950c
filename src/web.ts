import { webUrl } from './handover'
import { navigateTo } from './navigator'

/** Shows a web page inside the app. */
export function openWeb(address: string, container = '/pages/product/webTo') {
  webUrl.write(address)
  navigateTo(container)
}
