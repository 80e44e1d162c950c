/* An application to be read, as captions with their values. */

export interface Fact {
  caption: string
  value: string
}

/** What stands under one title; the groups inside it follow its own facts. */
export interface FactGroup {
  title: string
  facts: Fact[]
  groups?: FactGroup[]
}

export const fact = (caption: string, value: unknown): Fact => ({ caption, value: String(value ?? '') })
