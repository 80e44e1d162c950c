/** Everything that is fixed when the app is built. The values stand in `.env`. */
const settings = import.meta.env

/** Where the agency's pages for customers begin. */
export const agencyOrigin = settings.TELLIVO_ORIGIN || location.origin
export const hostedCatalogue = agencyOrigin + '/app/index.html'
export const carCollection = agencyOrigin + '/customerH5/newIndex.html'

/** Pictures, and pages that come with a service. */
export const agencySite = agencyOrigin + '/2.0'

export const productServer = agencySite + '/prod'
export const carServer = agencySite + '/carapp'
export const customerServer = agencySite + '/market/api'
export const accountServer = agencySite + '/uac'

export const carUploadServer = agencySite + '/auto'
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
