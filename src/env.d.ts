/// <reference types="vite/client" />

interface ImportMetaEnv {
  readonly TELLIVO_ORIGIN: string
  readonly TELLIVO_VERSION: string
  readonly TELLIVO_UPDATE_NAME: string
  readonly TELLIVO_UPDATE_KEY: string
  readonly TELLIVO_WECHAT_ID: string
  readonly TELLIVO_WECHAT_LINK: string
  readonly TELLIVO_CAR_PLATFORM: string
  readonly TELLIVO_ABOUT_URL: string
  readonly TELLIVO_SITE_HOST: string
}
