import { isIn } from '@/domain/application/values'
import { neededSlots, type PhotoSlot } from '@/domain/photos/slot'
import { notes } from '@/handover'
import type { InsurerPhotos } from '@/insurers/photos'

const tips: Record<string, string> = {
  331: '人身保险投保提示书正面，要求准确填写投保单号码;',
  332: '人身保险投保提示书背面，要求准确填写投保单号码、投保人亲笔签名、投保日期书写准确;',
  335: '投保人本人签署人身保险投保提示书的签字过程的照片。照片要求可清晰辨别签字人为投保人本人。',
}

/** The letter that customers in Henan sign. */
const letter = neededSlots(
  '331 人身保险投保提示书正面',
  '332 人身保险投保提示书背面',
  '335 投保人本人签署人身保险投保提示书的签字过程',
).map((slot): PhotoSlot => ({ ...slot, tips: tips[slot.type] }))

export default {
  further: ({ id, region }) => (isIn(region, '河南省') && notes.selfFlags.of(id) === 'N' ? letter : []),
  readsIdCards: true,
} satisfies InsurerPhotos
