import { sameCode } from '../codes'
import { chooseAt, parametersOf } from './choices'
import { ridersOf } from './panel'
import { parameterType, type Product, type RiskItem, type RiskParameter } from './product'

export const classesOf = (risk: RiskItem | undefined) => parametersOf(risk, parameterType.occupationClass)

/** All risks have one occupation class, told by its position: a parameter with fewer classes keeps its own. */
export function followClass(product: Product, changed: RiskParameter, position: number) {
  if (!sameCode(changed.type, parameterType.occupationClass)) return
  const risks = [product.mainRisk, ...ridersOf(product)]
  risks.flatMap(classesOf).forEach((parameter) => chooseAt(parameter, position))
}

/** The classes that the options name, each by its digit and its numeral. A range names only its two ends. */
export function acceptedClasses({ optionList }: RiskParameter) {
  const classes = [...'零一二三四五六七八九'].map((numeral, digit) => `${digit}${numeral}`)
  const named = (pair: string) => optionList.filter(({ name }) => [...pair].some((sign) => name.includes(sign)))
  return classes.flatMap((pair) => named(pair).map(() => pair)).join()
}
