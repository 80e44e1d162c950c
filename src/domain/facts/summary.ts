import { namedCodes, sameCode, type Code, type NamedCode } from '../codes'
import type { Fact } from './fact'

/** It went well, it waits for somebody, it failed, or none of these. */
type Meaning = 'good' | 'waiting' | 'failed' | 'plain'

/** How a record stands. */
export interface State {
  text: string
  meaning?: Meaning
}

/** A record at one glance, as lists show it. What has no value is left out. */
export interface Summary {
  /** The product or the person. */
  title: string
  /** Stands before the title: a logo. */
  picture?: string
  state?: State
  /** The sum and the date that matter. */
  figures?: Fact[]
  /** Codes come last. */
  facts: Fact[]
}

type NamedState = NamedCode & Pick<State, 'meaning'>

/** Codes of states by what they mean: `namedStates({ waiting: '0 待处理 | 1 处理中', good: '4 处理完毕' })`. */
export const namedStates = (names: Partial<Record<Meaning, string>>): NamedState[] =>
  (Object.keys(names) as Meaning[]).flatMap((meaning) =>
    namedCodes(names[meaning]!).map((row) => ({ ...row, meaning })),
  )

export function stateFrom(states: readonly NamedState[], code: Code, otherwise = ''): State {
  const { name, meaning } = states.find((row) => sameCode(row.code, code)) ?? { name: otherwise }
  return { text: name, meaning }
}
