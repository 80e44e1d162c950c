import { onPhone } from './system'

async function launch(url: string) {
  const { AppLauncher } = await import('@capacitor/app-launcher')
  const { completed } = await AppLauncher.openUrl({ url })
  return completed
}

async function openTab(url: string) {
  window.open(url, '_blank', 'noopener')
  return true
}

/** Leaves the app for a web page. False when the phone has nothing that opens it. */
export const openBrowser: (url: string) => Promise<boolean> = onPhone ? launch : openTab
