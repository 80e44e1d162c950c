import type { Amount } from '../../../src/domain/money.ts'

/** What a product is made of: enough to price it and to tell the app its choices. */
export interface Tariff {
  main: Risk
  riders?: Rider[]
}

export interface Risk {
  /** Given where the app knows it; otherwise it follows from the code. */
  id?: string
  code: string
  name: string
  /**
   * What the least amount costs at the cheapest age and with the cheapest choices. Where the amount is itself a premium,
   * it is the cover that this premium buys.
   */
  price: Amount
  /** How many times the price is asked at an age; between two ages it changes evenly. */
  byAge?: Record<number, number>
  /** Missing: there is none. */
  amount?: AmountRule
  choices?: Choice[]
  protections?: Protection[]
  /** Its clauses are named, but can't be read online. */
  withoutDocument?: boolean
  /** What the app calls "X" or "L": the application asks how it is renewed. */
  lasting?: 'X' | 'L'
}

export interface AmountRule {
  name: string
  /** As the app knows it: chosen, typed, or a number of shares. */
  type: number
  least: number
  most: number
  step: number
  usual: number
  list?: number[]
  /** Lower upper bounds from some ages on. */
  mostFromAge?: Record<number, number>
}

export interface Rider extends Risk {
  taken?: boolean
  /** Always goes with the main risk. */
  mandatory?: boolean
  /** Whose illness ends the main risk's premiums; the price is a part of these. */
  waiverFor?: 'insured' | 'applicant'
  /** What the main risk has to be chosen with: options by the name of their parameter. */
  needs?: Record<string, string>
  /** The code of a rider that can't be taken beside it. */
  rival?: string
  /** Insures no more than the main risk does. */
  withinMain?: boolean
}

export interface Choice {
  name: string
  type: number
  /** How many times the price each option costs; 0: it isn't sold. */
  options: Record<string, number>
  /** The option of a first trial; otherwise the first one. */
  usual?: string
  /** Ids that the app knows; the others follow from the names. */
  id?: string
  optionIds?: Record<string, string>
}

export interface Protection {
  title: string
  /** The part of the amount that is paid, or what is said in its place. */
  pays?: number | string
  text?: string
}
