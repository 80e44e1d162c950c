import { sameCode } from '../codes'
import { goesBeyondBasicPart, isBeyondBasicPart, isTermFixed } from './basicPart'
import { isOn, parametersOf, paysAtOnce } from './choices'
import { isTaken, modes, ridersOf, type Panel } from './panel'
import { amountType, parameterType, type RiskItem, type RiskParameter } from './product'

/** A parameter is a list to pick from, a pair of options side by side, or the text of its only option. */
export type Control = 'list' | 'pair' | 'text'

function controlFor({ length }: unknown[], prefersList: boolean): Control | undefined {
  if (length === 0) return undefined
  if (length > 2 || prefersList) return 'list'
  return length === 2 ? 'pair' : 'text'
}

const mainControl = ({ type, optionList }: RiskParameter) =>
  controlFor(optionList, sameCode(type, parameterType.choice))

function riderControl({ mode }: Panel, { optionList }: RiskParameter) {
  const letters = optionList.map(({ name }) => name).join('').length
  return controlFor(optionList, optionList.length === 2 && letters > modes[mode].longestPair)
}

export const controlOf = (panel: Panel, risk: RiskItem, parameter: RiskParameter) =>
  risk === panel.product.mainRisk ? mainControl(parameter) : riderControl(panel, parameter)

const drawingOrder: Control[] = ['list', 'pair', 'text']

/** The parameters of a risk as they are shown. */
export function parameterRows(panel: Panel, risk: RiskItem) {
  const { hiddenTypes } = modes[panel.mode]
  const shown = parametersOf(risk).filter(({ type }) => !hiddenTypes.some((hidden) => sameCode(type, hidden)))
  const rows = drawingOrder.flatMap((control) =>
    shown.filter((it) => controlOf(panel, risk, it) === control).map((parameter) => ({ parameter, control })),
  )
  return rows.filter(({ parameter, control }) => control !== 'list' || !isTermFixed(panel, parameter))
}

/** How the amount of a risk is entered; nothing when it has none to show. */
export function amountControl({ amountType: type, countName, fixedAmountList }: RiskItem) {
  if (countName === '不显示') return undefined
  if (sameCode(type, amountType.typed)) return 'input'
  if (!sameCode(type, amountType.chosen) || !fixedAmountList?.length) return undefined
  return fixedAmountList.length > 1 ? 'list' : 'text'
}

export const isShares = ({ amountType: type }: RiskItem) => sameCode(type, amountType.shares)

export function amountTitle({ mode, product }: Panel, risk: RiskItem) {
  const { riderAmountTitle } = modes[mode]
  return (risk !== product.mainRisk && riderAmountTitle) || risk.countName
}

/** The riders that stand below the main risk. In the proposal books these are all on offer. */
export function riderBlocks(panel: Panel) {
  const riders = ridersOf(panel.product)
  if (modes[panel.mode].riderChooser) return riders.filter(isTaken)
  return riders.filter((rider) => (isBeyondBasicPart(panel, rider) ? goesBeyondBasicPart(panel) : isOn(rider.showFlag)))
}

const alwaysGoesAlong = ({ attachType }: RiskItem) => sameCode(attachType, 1)

export const showsParameters = (rider: RiskItem) => isOn(rider.showFlag) && (isTaken(rider) || alwaysGoesAlong(rider))

/** Single payment keeps some riders out. */
export const isBarred = ({ product }: Panel, { notShowBT }: RiskItem) =>
  Boolean(notShowBT) && paysAtOnce(product.prodSort, product.mainRisk)

/** The buttons with which a rider of the proposal books is taken or left out. */
export function riderButtons(panel: Panel, rider: RiskItem) {
  const take = { text: '投保', take: true, chosen: isTaken(rider) || alwaysGoesAlong(rider) }
  const leave = { text: '不投保', take: false, chosen: !isTaken(rider) }
  const canLeave = sameCode(rider.attachType, 2) && !isBeyondBasicPart(panel, rider)
  return [...(isBarred(panel, rider) ? [] : [take]), ...(canLeave ? [leave] : [])]
}
