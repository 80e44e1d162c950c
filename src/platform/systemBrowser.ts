import { showNotice } from '@/notices'
import { onPhone } from './system'

/** The whole address with every character escaped that may not stand in one; escapes that it has stay. */
export function encodeAddress(address: string) {
  return encodeURI(address).replace(/%25(?=[\da-f]{2})/gi, '%')
}

async function launch(url: string) {
  const { AppLauncher } = await import('@capacitor/app-launcher')
  const { completed } = await AppLauncher.openUrl({ url })
  if (!completed) showNotice('无法打开浏览器')
}

const open = onPhone ? launch : (url: string) => window.open(url, '_blank', 'noopener')

/** Leaves the app for a web page. */
export function openAddress(address: string) {
  if (/^https?:\/\//i.test(address)) open(encodeAddress(address))
  else showNotice('该链接无法打开')
}
