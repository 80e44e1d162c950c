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

async function sendToChat({ href, title, summary, imageUrl }: LinkCard) {
  const { CapacitorWechat } = await import('@capgo/capacitor-wechat')
  await CapacitorWechat.initialize({ appId: wechatId, universalLink: wechatLink })
  const thumbUrl = await thumbnail(imageUrl || logo).catch(() => thumbnail(logo))
  await CapacitorWechat.share({ scene: 0, type: 'link', link: href, title, description: summary, thumbUrl })
  console.info('share', 'sent')
}

/** A browser can't reach WeChat: it shows what a phone would send. */
async function preview(card: LinkCard) {
  const { default: ShareSheet } = await import('@/frame/ShareSheet.vue')
  const sheet = createApp(ShareSheet, { card, onClosed: () => sheet.unmount() })
  sheet.provide(pageKey, topPage.value!)
  sheet.mount(document.createElement('div'))
}

const send = onPhone ? sendToChat : preview

/**
 * Sends the link to a WeChat chat that the agent chooses there. What became of it is only traced.
 * Nothing should wait for the end: an agent who stays in WeChat never brings it.
 */
export async function shareLink(card: LinkCard) {
  try {
    await send(card)
  } catch (error) {
    console.error('share', error)
  }
}
