import { onPhone } from './system'

/** Android's names; other systems ask for what comes nearest. */
export type Permission = 'WRITE_EXTERNAL_STORAGE' | 'CAMERA' | 'CALL_PHONE' | 'ACCESS_FINE_LOCATION'

async function askForPictures(from: 'photos' | 'camera') {
  const { Camera } = await import('@capacitor/camera')
  let states = await Camera.checkPermissions()
  // Only what is missing: Android leaves a request for the album, which it always allows, without an answer.
  if (states[from] !== 'granted') states = await Camera.requestPermissions({ permissions: [from] })
  return states[from] === 'granted' || states[from] === 'limited'
}

const requests: Record<Permission, () => Promise<boolean>> = {
  WRITE_EXTERNAL_STORAGE: () => askForPictures('photos'),
  CAMERA: () => askForPictures('camera'),
  CALL_PHONE: async () => true,
  async ACCESS_FINE_LOCATION() {
    const { Geolocation } = await import('@capacitor/geolocation')
    const { coarseLocation } = await Geolocation.requestPermissions()
    // The agent may allow the approximate place only, which is enough to find the city.
    return coarseLocation === 'granted'
  },
}

/**
 * Answers 1 when the permission is granted, having asked the agent where the system wants that. A browser asks by itself.
 */
export async function requestPermissions(name: Permission) {
  if (!onPhone) return 1
  const granted = await requests[name]().catch((error) => console.error('permissions', name, error))
  return granted ? 1 : 0
}
