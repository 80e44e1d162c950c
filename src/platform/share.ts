import { createApp } from 'vue'
import { wechatId, wechatLink } from '@/config'
import { pause } from '@/domain/timing'
import { topPage } from '@/navigator'
import { pageKey } from '@/page'
import logo from '@/static/img/login/120.png'
import { drawPicture } from './picture'
import { onPhone } from './system'

/** A link as a WeChat chat shows it. */
export interface LinkCard {
  href: string
  title: string
  summary: string
  /** Without one the card carries the app's logo. */
  imageUrl?: string
}

/** A copy small enough for WeChat, which refuses cards with more than 32 kB of picture. */
async function thumbnail(address: string) {
  const canvas = await drawPicture(address, ({ width, height }) => Math.min(1, 200 / Math.max(width, height)))
  return canvas.toDataURL('image/jpeg', 0.8)
}

/** A picture that takes longer must not hold the agent up. */
const tooLate = (milliseconds: number) =>
  new Promise<never>((_, reject) => setTimeout(reject, milliseconds, new Error('The picture is late')))

/** Readies a card, or a picture by its address, and gives what sends it. */
type Prepare<Content> = (content: Content) => Promise<() => void | Promise<void>>

async function openWechat() {
  const { CapacitorWechat } = await import('@capgo/capacitor-wechat')
  await CapacitorWechat.initialize({ appId: wechatId, universalLink: wechatLink })
  return CapacitorWechat
}

const prepareForChat: Prepare<LinkCard> = async ({ href, title, summary, imageUrl }) => {
  const wechat = await openWechat()
  const picture = Promise.race([thumbnail(imageUrl || logo), tooLate(2000)])
  const thumbUrl = await picture.catch(() => thumbnail(logo))
  const card = { scene: 0, type: 'link', link: href, title, description: summary, thumbUrl } as const
  // Nothing waits for the end: an agent who stays in WeChat never brings it.
  return () => {
    wechat.share(card).then(
      () => console.info('share', 'sent'),
      (error) => console.error('share', error),
    )
  }
}

const preparePictureForChat: Prepare<string> = async (address) => {
  const wechat = await openWechat()
  const canvas = await Promise.race([drawPicture(address, () => 1), tooLate(10_000)])
  const imageUrl = canvas.toDataURL()
  // Here, too, the end may never come: what isn't refused at once is on its way.
  return () => Promise.race([wechat.share({ scene: 0, type: 'image', imageUrl }), pause(2000)])
}

/** A browser can't reach WeChat: it shows what a phone would send, until the agent closes it. */
const preparePreview: Prepare<LinkCard | string> = async (content) => {
  const { default: ShareSheet } = await import('@/frame/ShareSheet.vue')
  return () =>
    new Promise((resolve) => {
      function end() {
        sheet.unmount()
        resolve()
      }
      const sheet = createApp(ShareSheet, { content, onClosed: end })
      sheet.provide(pageKey, topPage.value!)
      sheet.mount(document.createElement('div'))
    })
}

export const prepareCard: Prepare<LinkCard> = onPhone ? prepareForChat : preparePreview
export const preparePicture: Prepare<string> = onPhone ? preparePictureForChat : preparePreview
