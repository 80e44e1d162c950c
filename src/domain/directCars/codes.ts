import { namedCodes } from '../codes'

/* What the codes of a direct car quote mean. */

export const beijing = '110100'
export const newEnergyPlate = '52'

/** `businessStatus` of a look-up: last year's policy was found, or the car without it. */
export const found = { policy: 1, car: 3 }

export const plateKinds = namedCodes('02 小型汽车号牌 | 52 小型新能源汽车 | 01 大型汽车号牌 | 51 大型新能源汽车')

/** Where a car comes from. */
export const certificateKinds = namedCodes(`
  01 销售发票
  02 法院调解书
  03 法院裁定书
  04 法院判决书
  05 仲裁裁决书
  06 相关文书（继承、赠予、协议抵债）
  07 批准文件
  08 调拨证明
  09 修理发票
`)

export const inspectionStates = namedCodes('1 未验车 | 2 免验车 | 3 已验车 | 4 待补资料')
export const waived = '2'
export const waiverReasons = namedCodes('1 单保责任险 | 2 按期续保 | 3 新车 | 4 团单')

export const policyTypes = namedCodes('0 监制保单 | 1 电子保单')

export const customerTypes = namedCodes(`
  -1 往年战败
  0 新车
  1 在修不在保
  2 不在修不在保
  3 续保客户
  4 新转续
  5 潜转续
  6 间转续
  7 续转续
  8 三年联保
`)

/* What is photographed of a car, by what the services call it. */

export const usualPhotos = namedCodes(`
  VehicleCopy 行驶证复印件
  IDCardCopy 身份证复印件
  PurchaseInvoice 新车购置发票
  prpolcarimg 验车照片
`)

/** Of new cars (01-05) and of used ones (01-06). */
export const gatewayPhotos = namedCodes(`
  01-05-01 投保业务-新车-投保单
  01-05-02 投保业务-新车-购车发票
  01-05-03 投保业务-新车-合格证
  01-05-04 投保业务-新车-行驶证
  01-05-05 投保业务-新车-证件
  01-05-06 投保业务-新车-驾驶证
  01-05-07 投保业务-新车-验车照片
  01-05-08 投保业务-新车-已完税/减免税凭证
  01-05-09 投保业务-新车-新增设备发票与清单
  01-05-10 投保业务-新车-其他资料
  01-06-01 投保业务-旧车-投保单
  01-06-02 投保业务-旧车-行驶证或机动车登记证书
  01-06-03 投保业务-旧车-证件
  01-06-04 投保业务-旧车-二手车购车合同或发票
  01-06-05 投保业务-旧车-驾驶证
  01-06-06 投保业务-旧车-验车照片
  01-06-07 投保业务-旧车-已完税/减免税凭证
  01-06-08 投保业务-旧车-新增设备发票与清单
  01-06-09 投保业务-旧车-其他资料
`)
