import { agencyOrigin } from '@/config'
import { withToken } from '@/session'
import { openWeb } from '@/web'

interface Car {
  licenseNo?: string
  cityCode?: string
  channelCode: string
}

/** Insurers whom the app doesn't quote are quoted on the agency's own web pages: one of them, for a car. */
export function openAgencyPage({ cityCode, licenseNo, channelCode }: Car, page: string) {
  const address = withToken(`${agencyOrigin}/app/index.html`)
  const car = `&cityCode=${cityCode}&licenseNo=${licenseNo}&channelCode=${channelCode}`
  openWeb(`${address}${car}#${page}`, '/pages/product/webToTab')
}
