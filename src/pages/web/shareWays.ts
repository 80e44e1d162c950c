import type { Way } from '@/components/SharePanel.vue'
import { beginSale, webInfo } from '@/handover'
import { navigateTo } from '@/navigator'
import type { Page } from '@/page'
import { userInfo } from '@/session'
import { saveQrCode, shareLink } from '@/sharing'

/** The product whose own form takes the place of the QR code. */
const ownForm = '4eb1331d22c949a099a06a80fbd23de2'

/** How the page's product is handed on. Each way closes the panel. */
export function useShareWays(page: Page, close: () => void): Way[] {
  const info = webInfo.read() ?? { url: '', id: '' }
  const hasOwnForm = info.id === ownForm
  const name = info.prodName || info.newsName || ''

  function share() {
    const { agentName = '', agentCode = '' } = userInfo()
    const summary = `【Norvane保险投保】代理人：${agentName} 工号：${agentCode}邀您投保`
    shareLink(page, { href: info.url, title: name, summary, imageUrl: info.shareImageUrl })
  }

  function openOwnForm() {
    beginSale().productInfo1.write(info)
    navigateTo(`/pages/product/${ownForm}?id=${ownForm}`)
  }

  const ways: Way[] = [
    { text: '微信好友', icon: 'chat', run: share },
    hasOwnForm
      ? { text: '专属二维码', icon: 'code', run: openOwnForm }
      : { text: '保存二维码', icon: 'code', run: () => saveQrCode(info.url, name) },
  ]
  return ways.map(({ run, ...way }) => ({ ...way, run: () => (close(), run()) }))
}
