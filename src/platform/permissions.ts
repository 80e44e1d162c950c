import { onPhone } from './system'

/** Android's names; other systems ask for what comes nearest. */
export type Permission = 'WRITE_EXTERNAL_STORAGE' | 'CAMERA' | 'CALL_PHONE' | 'ACCESS_FINE_LOCATION'

type Requests = Record<Permission, () => Promise<boolean>>

const needless = async () => true

async function askForPictures(from: 'photos' | 'camera') {
  const { Camera } = await import('@capacitor/camera')
  let states = await Camera.checkPermissions()
  // Only what is missing: Android leaves a request for the album, which it always allows, without an answer.
  if (states[from] !== 'granted') states = await Camera.requestPermissions({ permissions: [from] })
  return states[from] === 'granted' || states[from] === 'limited'
}

const phone: Requests = {
  WRITE_EXTERNAL_STORAGE: () => askForPictures('photos'),
  CAMERA: () => askForPictures('camera'),
  CALL_PHONE: needless,
  async ACCESS_FINE_LOCATION() {
    const { Geolocation } = await import('@capacitor/geolocation')
    const { coarseLocation } = await Geolocation.requestPermissions()
    // The agent may allow the approximate place only, which is enough to find the city.
    return coarseLocation === 'granted'
  },
}

/** A browser asks only when the place itself is wanted; the answer is there before the place is. */
async function askForPlace() {
  const permission = await navigator.permissions.query({ name: 'geolocation' })
  if (permission.state === 'prompt') {
    await new Promise((answered) => {
      permission.onchange = answered
      navigator.geolocation.getCurrentPosition(answered, answered)
    })
  }
  return permission.state === 'granted'
}

const browser: Requests = {
  WRITE_EXTERNAL_STORAGE: needless,
  CAMERA: needless,
  CALL_PHONE: needless,
  ACCESS_FINE_LOCATION: askForPlace,
}

const requests = onPhone ? phone : browser

/** Answers 1 when the permission is granted, having asked the agent where the system wants that. */
export async function requestPermissions(name: Permission) {
  const granted = await requests[name]().catch((error) => console.error('permissions', name, error))
  return granted ? 1 : 0
}
