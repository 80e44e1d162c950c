import { Capacitor } from '@capacitor/core'

/** The phone as pages need it for their layout; set once, at launch. */
export const system = { platform: '', StatusBar: 0, CustomBar: 45 }

export const onPhone = Capacitor.isNativePlatform()

export function readSystem() {
  const probe = document.body.appendChild(document.createElement('div'))
  probe.style.height = 'var(--status-bar)'
  const platform = Capacitor.getPlatform()
  const StatusBar = probe.offsetHeight
  probe.remove()
  Object.assign(system, { platform, StatusBar, CustomBar: StatusBar + (platform === 'android' ? 50 : 45) })
}
