import type { Tile } from '@/components/photos/usePhotoUpload'
import { productServer } from '@/config'
import { sameCode } from '@/domain/codes'
import type { Answer } from '@/domain/photos/documents'
import { cardFault, isIdCardBack, type CardBack } from '@/domain/photos/idCard'
import { RequestFailure, upload, type Envelope } from '@/http'
import { toast } from '@/prompts'
import type { Page } from '@/page'

/** Has the back of an id card read, and compares its end with the application. False when the photo can't stay. */
export function useIdCardCheck(page: Page) {
  return async function check(tile: Tile, answers: Answer[]) {
    if (!isIdCardBack(tile) || !tile.photo) return true
    const reading = upload<Envelope<CardBack>>(
      `${productServer}/api/client/readIdCard`,
      { field: 'file', path: tile.photo },
      { cardType: '2', idType: '1' },
    )
    try {
      const { data: reply } = await page.during(reading)
      const isRead = sameCode(reply.code, 200)
      if (isRead && reply.data) return await compare(tile, reply.data, answers)
      toast((!isRead && reply.message) || '未识别到证件，请重新拍摄')
      return false
    } catch (error) {
      if (!(error instanceof RequestFailure)) throw error
      await page.tell(`识别“${tile.name}”错误，请重新上传识别`, '提示')
      return false
    }
  }

  async function compare(tile: Tile, card: CardBack, answers: Answer[]) {
    const fault = cardFault(tile, card, answers)
    if (fault) {
      await page.tell(fault, '提示')
      return false
    }
    tile.imgInfo = JSON.stringify(card)
    const { Office = '', CardStartDate = '', CardEndDate = '' } = card
    await page.tell(`签发机关：${Office}，\n有效期限：${CardStartDate} ~ ${CardEndDate}`, `“${tile.name}”信息`)
    return true
  }
}
