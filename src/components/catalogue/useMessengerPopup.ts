import type { Page } from '@/page'
import { userInfo } from '@/session'
import { openAddress, saveQrCode, shareLink } from '@/sharing'
import type { useProductRouting } from './useProductRouting'

export type MessengerPopupState = ReturnType<typeof useProductRouting>['popup']

/** What the buttons of the messenger popup do with its product. */
export function useMessengerPopup(page: Page, popup: MessengerPopupState) {
  const title = () => popup.product.prodName || popup.product.newsName || ''

  function close() {
    popup.shown = false
  }

  function shareProduct() {
    const { agentName = '', agentCode = '' } = userInfo()
    const summary = `代理人${agentName}(${agentCode})邀您投保`
    shareLink(page, { href: popup.address, title: title(), summary, imageUrl: popup.product.shareImageUrl })
    close()
  }

  async function saveCode() {
    if (await page.ask({ text: '是否保存二维码到相册' })) await saveQrCode(popup.address, title())
  }

  function openInBrowser() {
    openAddress(popup.address)
    close()
  }

  return { close, shareProduct, saveCode, openInBrowser }
}
