import { createApp } from 'vue'
import { wechatId, wechatLink } from '@/config'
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

/** A picture that takes longer must not hold the card up. */
const tooLate = () => new Promise<never>((_, reject) => setTimeout(reject, 2000, new Error('The picture is late')))

/** Readies a card, and gives what sends it. */
type PrepareCard = (card: LinkCard) => Promise<() => void | Promise<void>>

const prepareForChat: PrepareCard = async ({ href, title, summary, imageUrl }) => {
  const { CapacitorWechat } = await import('@capgo/capacitor-wechat')
  await CapacitorWechat.initialize({ appId: wechatId, universalLink: wechatLink })
  const picture = Promise.race([thumbnail(imageUrl || logo), tooLate()])
  const thumbUrl = await picture.catch(() => thumbnail(logo))
  const card = { scene: 0, type: 'link', link: href, title, description: summary, thumbUrl } as const
  // Nothing waits for the end: an agent who stays in WeChat never brings it.
  return () => {
    CapacitorWechat.share(card).then(
      () => console.info('share', 'sent'),
      (error) => console.error('share', error),
    )
  }
}

/** A browser can't reach WeChat: it shows what a phone would send, until the agent closes it. */
const preparePreview: PrepareCard = async (card) => {
  const { default: ShareSheet } = await import('@/frame/ShareSheet.vue')
  return () =>
    new Promise((resolve) => {
      function end() {
        sheet.unmount()
        resolve()
      }
      const sheet = createApp(ShareSheet, { card, onClosed: end })
      sheet.provide(pageKey, topPage.value!)
      sheet.mount(document.createElement('div'))
    })
}

export const prepareCard = onPhone ? prepareForChat : preparePreview
