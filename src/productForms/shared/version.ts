import { isOn, parametersOf } from '@/domain/trial/choices'
import type { Product } from '@/domain/trial/product'

/** What was chosen on the product's page: one person, or a family. Given are the ids of the choice and of its option. */
export function versionOf({ mainRisk }: Product, ids: { parameter: string; individual: string }) {
  const parameter = parametersOf(mainRisk).find(({ id }) => id === ids.parameter)
  const chosen = parameter?.optionList.findLast(({ checked }) => isOn(checked))
  return { plan: chosen?.name ?? '个人版', isForOne: !chosen || chosen.id === ids.individual }
}
