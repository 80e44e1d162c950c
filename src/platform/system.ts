import { Capacitor } from '@capacitor/core'

export const system = { platform: Capacitor.getPlatform() }

export const onPhone = Capacitor.isNativePlatform()
