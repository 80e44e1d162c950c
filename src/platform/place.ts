import { onPhone } from './system'

async function findCity() {
  const { Geolocation } = await import('@capacitor/geolocation')
  const { NativeGeocoder } = await import('@capgo/nativegeocoder')
  const { latitude, longitude } = (await Geolocation.getCurrentPosition()).coords
  const { addresses } = await NativeGeocoder.reverseGeocode({ latitude, longitude, defaultLocale: 'zh-CN' })
  const [{ locality, administrativeArea }] = addresses
  return locality || administrativeArea
}

/** The name of the city where the phone is, such as "石家庄市". Nothing in a browser, which knows no names of places. */
export async function currentCity() {
  if (!onPhone) return
  return findCity().catch((error) => void console.warn('place', error))
}
