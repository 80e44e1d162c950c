import type { CapacitorConfig } from '@capacitor/cli'

export default {
  appId: 'com.norvane.tellivo',
  appName: 'Tellivo',
  webDir: 'dist',
  backgroundColor: '#f5f5f5',
  // Debug builds would log every call to the phone with its data: the password and the sign-in token.
  loggingBehavior: 'none',
  android: { path: 'phone/android' },
  ios: { path: 'phone/ios' },
  plugins: {
    // The services answer only their own origin; a request that the phone itself sends has none.
    CapacitorHttp: { enabled: true },
    // The page shrinks above the keyboard: its bars and the focused field stay in sight.
    Keyboard: { resize: 'native' },
    // Dark text over the page, which keeps clear of it by env(safe-area-inset-…).
    SystemBars: { style: 'LIGHT', insetsHandling: 'native', initialViewportFitValueHint: 'cover' },
    // Installs what the app tells it to. Without these addresses it would talk to its maker.
    CapacitorUpdater: { autoUpdate: false, updateUrl: '', channelUrl: '', statsUrl: '', responseTimeout: 180 },
  },
} satisfies CapacitorConfig
