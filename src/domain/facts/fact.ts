/* A record to be read, as captions with their values. */

export interface Fact {
  caption: string
  value: string
  /** What the value is, if more than a text: a phone can be called, a code copied, a price meets the eye. */
  kind?: 'phone' | 'code' | 'price'
  /** Stands in the place of a missing value. */
  hint?: string
}

/** What stands under one title; the groups inside it follow its own facts. */
export interface FactGroup {
  title: string
  facts: Fact[]
  groups?: FactGroup[]
}

export const fact = (caption: string, value: unknown, kind?: Fact['kind']): Fact => ({
  caption,
  value: String(value ?? ''),
  kind,
})

/** An amount in yuan; without one, or with 0, there is nothing to tell. */
export const yuan = (amount: unknown) => (Number(amount ?? 0) === 0 ? '' : `${amount}元`)

export const price = (caption: string, amount: unknown) => fact(caption, yuan(amount), 'price')
