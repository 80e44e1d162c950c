import type { Code } from './codes'

/** A choice of the main risk on which a rule depends. */
interface Condition {
  parameter: string
  option: string
}

interface ProductRule {
  /** The least amount while this option is chosen; `panelOnly`: only where the agent edits, not before a trial. */
  minimum?: Condition & { amount: number; panelOnly?: boolean }
  /** The least premium by the chosen option of a parameter; `productName` begins the message. */
  minimumByOption?: { parameter: string; productName: string; amounts: Record<string, number> }
  /** Its amounts have no upper bound worth telling. */
  tellsMinimumOnly?: boolean
  /** The main risk's premium is the total. */
  totalIsMainPremium?: boolean
}

/** What holds for single products, by product id. */
export const productRules: Record<string, ProductRule> = {
  c2f7bb7a29da475b86d78567506bfc90: {
    minimum: {
      parameter: '48c1adb6ced5427fa493a2ed0465086a',
      option: '9f597461bd1545c497a8c507d9cd8ade',
      amount: 5000,
    },
    tellsMinimumOnly: true,
  },
  '535d0fe3553148fbad098ad6d7bfa08b': {
    minimum: {
      parameter: '48c1adb6ced5427fa493a2ed0465086a',
      option: '9f597461bd1545c497a8c507d9cd8ade',
      amount: 5000,
      panelOnly: true,
    },
  },
  '17c58d896d784275856104c8819955a2': { totalIsMainPremium: true },
  d6fcb89b6ee646b6898236072827240d: { totalIsMainPremium: true },
  '6d25432950154e5ea94a911cef35808e': {
    minimumByOption: {
      parameter: 'a0595530416c4ed5b5659c21f09ffa48',
      productName: '百年悦爱一生养老年金保险',
      amounts: {
        '8a78e033e83745b18904fa89d2fe1e03': 100000,
        '70fedfad8ca0451bb1ca9e0b279b56a7': 50000,
        f4dd028d81de478bacedcdf10fe967e4: 20000,
      },
    },
  },
}

interface InsurerRule {
  /** Amounts have no upper bound, and messages of their own. */
  minimumOnly?: boolean
}

/** What holds for all products of an insurer, by insurer organ code. */
const insurerRules: Record<string, InsurerRule> = {
  8091: { minimumOnly: true },
}

export const productRule = (id: string | undefined): ProductRule => productRules[id ?? ''] ?? {}
export const insurerRule = (code: Code): InsurerRule => insurerRules[String(code ?? '')] ?? {}
