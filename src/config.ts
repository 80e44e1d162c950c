/** Everything that is fixed when the app is built. The values stand in `.env`. */
const settings = import.meta.env

/** The agency's web server, with its pages for customers. */
export const agencyOrigin = settings.TELLIVO_ORIGIN || location.origin
export const hostedCatalogue = agencyOrigin + '/app/index.html'
export const carCollection = agencyOrigin + '/customerH5/newIndex.html'

/** Where the services are, with the pictures and pages whose paths they tell. */
export const serviceRoot = agencyOrigin + '/2.0'
export const productServer = serviceRoot + '/prod'
export const carServer = serviceRoot + '/carapp'
export const customerServer = serviceRoot + '/market/api'
export const accountServer = serviceRoot + '/uac'
export const carUploadServer = serviceRoot + '/auto'
export const carPictureServer = agencyOrigin + '/carImage/'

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
