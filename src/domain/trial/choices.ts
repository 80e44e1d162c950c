import { sameCode, type Code } from '../codes'
import { parameterType, type ParameterOption, type Product, type RiskItem, type RiskParameter } from './product'

export const isOn = (flag: Code) => sameCode(flag, 1)

export const parametersOf = (risk: RiskItem | undefined, type?: number) =>
  (risk?.parameterList ?? []).filter((parameter) => type === undefined || sameCode(parameter.type, type))

export const chosenOption = ({ optionList }: RiskParameter) => optionList?.find(({ checked }) => isOn(checked))

export function isChosen(risk: RiskItem | undefined, parameterId: string, optionId: string) {
  const options = parametersOf(risk).find(({ id }) => id === parameterId)?.optionList
  return options?.some(({ id, checked }) => id === optionId && isOn(checked)) ?? false
}

export function choose({ optionList }: RiskParameter, chosen: (option: ParameterOption, index: number) => boolean) {
  optionList.forEach((option, index) => (option.checked = chosen(option, index) ? 1 : 0))
}

/** Chooses the option at a position and lets the picker stand there; false when there is none. */
export function chooseAt(parameter: RiskParameter, position: number) {
  if (!parameter.optionList[position]) return false
  parameter.selectIndex = position
  choose(parameter, (_, index) => index === position)
  return true
}

/** Names the main risk's options as its buttons show them: without the part before the first "-". */
export function shortenNames(mainRisk: RiskItem | undefined) {
  for (const option of parametersOf(mainRisk).flatMap(({ optionList }) => optionList)) {
    option.nameContent = option.name.split('-')[1] ?? option.name
  }
}

/** Fills in what the service may leave out: the options where there are none, and their names. Gives all parameters. */
export function completeParameters({ mainRisk, additionalRiskList = [] }: Omit<Product, 'id'>) {
  const parameters = [mainRisk, ...additionalRiskList].flatMap((risk) => parametersOf(risk))
  for (const parameter of parameters) {
    parameter.optionList ??= []
    for (const option of parameter.optionList) option.name ??= ''
  }
  return parameters
}

/** Lets every picker stand where the choice is. Of several chosen options the last one counts. */
export function showChoices(product: Product) {
  for (const parameter of completeParameters(product)) {
    parameter.selectIndex = Math.max(
      0,
      parameter.optionList.findLastIndex(({ checked }) => isOn(checked)),
    )
  }
  for (const rider of product.additionalRiskList ?? []) {
    const index = (rider.fixedAmountList ?? []).findLastIndex((amount) => sameCode(amount, rider.amount))
    if (sameCode(rider.amountType, 0) && index >= 0) rider.coverageIndex = index
  }
}

export const isSinglePayment = ({ name }: ParameterOption) => name === '趸交' || name === '一次交清'

/** Whether the premium is paid at once, which bars some riders of products for individuals. */
export function paysAtOnce(prodSort: Code, mainRisk: RiskItem | undefined) {
  if (!sameCode(prodSort, 2)) return false
  const periods = parametersOf(mainRisk, parameterType.paymentPeriod)
  return periods.some(({ optionList }) => optionList.some((option) => isOn(option.checked) && isSinglePayment(option)))
}

/** Drops and bars the riders that can't go with a single payment. */
export function barRiders(riders: RiskItem[]) {
  for (const rider of riders) {
    rider.notShowBT = rider.lengthRiskLog === 'X'
    if (rider.notShowBT) rider.insured = 0
  }
}

/** Paid monthly: the chosen frequency is named "1" or "1-…". */
export function paysMonthly(mainRisk: RiskItem | undefined) {
  return parametersOf(mainRisk, parameterType.paymentFrequency).some(
    (parameter) => chosenOption(parameter)?.name.split('-')[0] === '1',
  )
}
