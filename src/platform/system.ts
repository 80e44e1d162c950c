import { Capacitor } from '@capacitor/core'

/** The phone as pages need it for their layout, in pixels. It is measured when a page asks: the app starts sooner. */
export const system = {
  platform: Capacitor.getPlatform(),
  get StatusBar() {
    const probe = document.body.appendChild(document.createElement('div'))
    probe.style.height = 'var(--status-bar)'
    const height = probe.offsetHeight
    probe.remove()
    return height
  },
  get CustomBar() {
    return system.StatusBar + (system.platform === 'android' ? 50 : 45)
  },
}

export const onPhone = Capacitor.isNativePlatform()
