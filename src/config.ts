/** Everything that is fixed when the app is built. The values stand in `.env`. */
const settings = import.meta.env

const origin = settings.TELLIVO_ORIGIN || location.origin

export const prodSarverIP = origin + '/2.0/prod'
export const autoSarverIP = origin + '/2.0/carapp'
export const customerSarverIP = origin + '/2.0/market/api'
export const uacSarverIP = origin + '/2.0/uac'
export const shareIP = origin + '/2.0'
export const imageSarverIP = origin + '/2.0'
export const appImgRBUrl = origin
export const shareH5Url = origin + '/app/index.html'
export const vehicleH5Url = origin + '/customerH5/newIndex.html'
export const payImgSarverIP = origin + '/carImage/'
export const autoUploadSarverIP = origin + '/2.0/auto'

export const appVersion = settings.TELLIVO_VERSION
export const updateName = settings.TELLIVO_UPDATE_NAME
export const updateKey = settings.TELLIVO_UPDATE_KEY

/** The app as WeChat knows it; empty: WeChat refuses what the app shares. */
export const wechatId = settings.TELLIVO_WECHAT_ID
export const wechatLink = settings.TELLIVO_WECHAT_LINK

const site = settings.TELLIVO_SITE_HOST
const policies = site && `https://${site}/norvane/2.0/app_policy`

/** The agency's public pages; empty while the settings don't say where they are. */
export const aboutUrl = settings.TELLIVO_ABOUT_URL
export const userAgreementUrl = policies && policies + '/tellivo-user.html'
export const privacyUrl = policies && policies + '/tellivo-privacy.html'

/** The car platform's own server; empty while the settings don't name it. */
export const carPlatformUrl = settings.TELLIVO_CAR_PLATFORM

/** How long an exchange may take, in milliseconds. */
export const networkTimeout = {
  request: 180_000,
  signIn: 30_000,
  price: 20_000,
  versionQuery: 8000,
  upload: 60_000,
  download: 60_000,
}
