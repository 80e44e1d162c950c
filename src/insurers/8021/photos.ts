import { isIn } from '@/domain/application/values'
import { neededSlots, type PhotoSlot } from '@/domain/photos/slot'
import type { InsurerPhotos } from '@/insurers/photos'

const tips: Record<string, string> = {
  331: '人身保险投保提示书正面，要求准确填写投保单号码;',
  332: '人身保险投保提示书背面，要求准确填写投保单号码、投保人亲笔签名、投保日期书写准确;',
  333: '照片须清晰显示：与系统一致的投保单号码；投保人亲笔抄写的已了解提示书内容的声明；所投保产品的代码和名称；投保人和销售人员的亲笔签名；与证件一致的双方证件号码；与投保日期一致的签署日期。所有内容不得涂改。',
  334: '投保人手持身份证件原件拍照，可清晰辨别为投保人本人;',
  335: '投保人本人签署第三张单证的签字过程的照片。照片要求可清晰辨别签字人为投保人本人。',
}

/** The letter that customers in Henan sign. */
const letter = neededSlots(
  '331 人身保险投保提示书正面',
  '332 人身保险投保提示书背面',
  '333 客户签署人身保险投保提示书',
  '334 投保人手持身份证件原件',
  '335 投保人本人签署第三张单证的签字过程',
).map((slot): PhotoSlot => ({ ...slot, tips: tips[slot.type] }))

const henan = 'H'
const others = 'S'

function agentArea(region: string) {
  if (isIn(region, '山东省', '重庆市')) return others
  if (isIn(region, '广东省') && isIn(region, '东莞市')) return others
  if (isIn(region, '河南省') && !isIn(region, '新乡市', '洛阳市', '焦作市', '南阳市')) return henan
}

export default {
  further: ({ region, caseId }) => (!caseId && agentArea(region) === henan ? letter : []),
  signing: {
    gateway: '/BaiNian',
    agentArea,
    consent: {
      title: '《电子签名服务告知及签署多份文件提示》',
      paragraphs: [
        '1.本人同意以电子签名的方式签署本次投保的投保书、投保提示书、人身保险产品说明等多份文件。电子签名与本人手写签名或者盖章具有同等的法律效力。',
        '2.本人同意由依法设立的第三方电子认证服务机构，按照其公布的电子认证业务规则，对本人的电子签名提供认证服务。',
      ],
    },
  },
} satisfies InsurerPhotos
