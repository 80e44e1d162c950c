import { chosenCode, namedCodes } from '../codes'
import type { ChargingPile, SafetyItem } from './quote'

/* What some kinds of cover ask besides. */

const items = namedCodes(`
  01 发动机检测（机油、空滤、燃油、冷却等）
  02 变速器检测
  03 转向系统检测（含车轮定位、轮胎动平衡）
  04 底盘检测
  05 轮胎检测
  06 汽车电子系统检测（全车电控系统检测）
  07 车内环境检测
  08 蓄电池检测
  09 车辆综合安全检测
  10 汽车玻璃检测
`)

/** What can be checked of a car, with what was chosen before. */
export const safetyItems = (chosen: SafetyItem[] = []): SafetyItem[] =>
  items.map(({ code: itemCode, name: label }) => ({
    label,
    itemCode,
    value: chosen.some((item) => item.itemCode === itemCode) ? 1 : 0,
  }))

export const pileCodes = {
  chargingPileType: namedCodes('1 地面充电桩 | 2 壁挂式充电桩 | 9 其他类型充电桩'),
  addressType: namedCodes('1 地面停车场 | 2 地面停车楼/地下停车场'),
  chargingPileUseYears: namedCodes('1 2年及以内 | 2 2-5（含）年 | 3 5年以上'),
}

export const mostPiles = 5

export const emptyPile = (): ChargingPile => ({
  chargingPileModel: '',
  chargingPileCode: '',
  address: '',
  chargingPileType: '1',
  addressType: '1',
  chargingPileUseYears: '1',
})

/** Described before, each of them whole; without any there is one to describe. */
export const pileForms = (stored: ChargingPile[] = []): ChargingPile[] =>
  stored.length ? stored.map(pileForm) : [emptyPile()]

/** What else the service has kept of a pile belongs to the quote before. */
const pileForm = ({ chargingPileModel = '', chargingPileCode = '', address = '', ...stored }: ChargingPile) => ({
  chargingPileModel,
  chargingPileCode,
  address,
  chargingPileType: chosenCode(pileCodes.chargingPileType, stored.chargingPileType),
  addressType: chosenCode(pileCodes.addressType, stored.addressType),
  chargingPileUseYears: chosenCode(pileCodes.chargingPileUseYears, stored.chargingPileUseYears),
})

/** The number of the first pile that isn't described; 0 when all are. */
export const undescribedPile = (piles: ChargingPile[]) =>
  piles.findIndex((pile) => !pile.chargingPileModel || !pile.chargingPileCode || !pile.address) + 1
