import type { Page } from '@/page'
import { userInfo } from '@/session'
import { openAddress, saveQrCode, shareLink } from '@/sharing'
import type { useProductRouting } from './useProductRouting'

export type MessengerPopupState = ReturnType<typeof useProductRouting>['popup']

/** What the buttons of the messenger popup do with its product. */
export function useMessengerPopup(page: Page, popup: MessengerPopupState) {
  const title = () => popup.hgItem.prodName || popup.hgItem.newsName || ''
  const address = () => popup.hgItem.strUrl ?? ''

  function close() {
    popup.hgShow = false
  }

  function goWX() {
    const { agentName = '', agentCode = '' } = userInfo()
    const summary = `代理人${agentName}(${agentCode})邀您投保`
    shareLink(page, { href: address(), title: title(), summary, imageUrl: popup.hgItem.shareImageUrl })
    close()
  }

  async function codeIMG() {
    if (await page.ask({ text: '是否保存二维码到相册' })) await saveQrCode(address(), title())
  }

  function goPage() {
    openAddress(address())
    close()
  }

  return { close, goWX, codeIMG, goPage }
}
