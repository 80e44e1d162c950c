import { beginSale, webInfo } from '@/handover'
import { navigateTo } from '@/navigator'
import { userInfo } from '@/session'
import { saveQrCode, shareLink } from '@/sharing'

/** The product whose own form takes the place of the QR code. */
const ownForm = '4eb1331d22c949a099a06a80fbd23de2'

export const panelHeight = 264
const cancelHeight = 44
const edge = 5
const captionHeight = 12
const captionDistance = 5

/** Four columns of icons, spread over the screen's width. All sizes are pixels. */
export function layOut(width: number) {
  const spread = (margin: number, icon: number) => ({ width, margin, icon, gap: (width - 2 * margin - 4 * icon) / 3 })
  const usual = spread((25 / 360) * width, 55)
  return usual.gap > 5 ? usual : spread((15 / 360) * width, 40)
}

/** What a tap on the panel means: the nearest of its eight places, 'cancel', or nothing too close to an edge. */
export function placeAt(x: number, y: number, { width, margin, icon, gap }: ReturnType<typeof layOut>) {
  if (y >= panelHeight - cancelHeight) return 'cancel'
  if (Math.min(x, width - x, y) <= edge) return
  const row = y < margin + icon + captionDistance + captionHeight + margin / 2 ? 0 : 1
  const column = Math.floor((x - margin + gap / 2) / (icon + gap))
  return row * 4 + Math.min(Math.max(column, 0), 3)
}

export function useSharePanel() {
  const info = webInfo.read() ?? { url: '', id: '' }
  const hasOwnForm = info.id === ownForm
  const name = info.prodName || info.newsName || ''

  function share() {
    const { agentName = '', agentCode = '' } = userInfo()
    const summary = `【Norvane保险投保】代理人：${agentName} 工号：${agentCode}邀您投保`
    shareLink({ href: info.url, title: name, summary, imageUrl: info.shareImageUrl })
  }

  function openOwnForm() {
    beginSale().productInfo1.write(info)
    navigateTo(`/pages/product/${ownForm}?id=${ownForm}`)
  }

  /** The first two places have buttons; the others are empty. */
  const actions = [share, hasOwnForm ? openOwnForm : () => saveQrCode(info.url, name)]
  return { hasOwnForm, actions }
}
