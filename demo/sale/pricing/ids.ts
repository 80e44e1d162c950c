import { createHash } from 'node:crypto'
import type { Choice, Risk } from './tariff.ts'

/** An id that never changes, of the kind that the services use. */
export const idOf = (...names: string[]) => createHash('md5').update(names.join()).digest('hex')

export const parameterId = ({ code }: Risk, { id, name }: Choice) => id ?? idOf(code, name)

/** The ids of a parameter's options by their names. */
export function optionIds(risk: Risk, choice: Choice) {
  const id = parameterId(risk, choice)
  const generated = Object.keys(choice.options).map((name) => [name, idOf(id, name)])
  return { ...Object.fromEntries(generated), ...choice.optionIds } as Record<string, string>
}
