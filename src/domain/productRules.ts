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
  /** What is priced is the cover: its total is a sum insured. */
  totalIsCover?: boolean
  /** Priced in its own application only. */
  withoutTrial?: boolean
  /** The page of its own application; `afterNotice`: only from its notice, otherwise the general form serves it. */
  application?: { page: string; afterNotice?: boolean }
  noticeTitle?: string
  /** With a premium waiver the notice asks more, on a page of its own. */
  waiverNotice?: boolean
  /** When points of the notice apply, the insurer asks on, provided this option is chosen. */
  questionnaire?: Condition
  /** Amounts of the main risk that one tap sets; the product's own choice of amounts isn't shown then. */
  quickAmounts?: number[]
  /** Riders that shut each other out, by risk code. */
  rivalRiders?: string[]
  /** What to think of once each of these parameters has one of its options chosen. */
  advice?: { when: Record<string, string[]>; text: string }
  /** The proposal books, too, explain what a new and an old customer get. */
  explainsCustomerKind?: boolean
  /** A choice of the main risk that says nothing once another one is made so. */
  needless?: { parameter: string; when: Condition }
  /** The parameter that tells from which age the pension is paid: at 55 to women only. */
  pensionAge?: string
}

/** What holds for single products, by product id. */
export const productRules: Record<string, ProductRule> = {
  '4eb1331d22c949a099a06a80fbd23de2': {
    withoutTrial: true,
    application: { page: '/pages/product/4eb1331d22c949a099a06a80fbd23de2' },
  },
  '8b8323d7ce6342d98288e6cd1194c9ac': {
    withoutTrial: true,
    application: { page: '/pages/product/8b8323d7ce6342d98288e6cd1194c9ac' },
  },
  a640229207704a27956391f7025efc16: {
    application: { page: '/pages/product/a640229207704a27956391f7025efc16' },
    rivalRiders: ['HTA14', 'HTA16'],
  },
  b5752430a97649eea43a1ed51c522a64: {
    application: { page: '/pages/product/b5752430a97649eea43a1ed51c522a64' },
    advice: {
      when: {
        ac023ad91d214c84b4530fcf2bc0d16d: [
          'beb94f3e3fab45fb9c8a52d477250f75',
          'c1a601f689074ada95fd1359720b03e8',
          '609d88fce6164f34a670676d0962aeb8',
          '97463bd1d97b408c9f5300a93db7cfc2',
          '0b55c87d325e4ef6944140b86ebbb293',
        ],
        '1d9cb26b58ce4933b9789ca943da8225': ['23ab85b399094391a797f50ff300fdff'],
      },
      text: '到国际部，特需部时会遇到无法使用社保卡情形，报销比例为60%，建议选择无社保费率',
    },
  },
  b7875053d59640b08a6f21cbaecb9c77: { application: { page: '/pages/product/guorenOnce' } },
  '6d55359d9f3a46c1bec465c5d8f2778a': { application: { page: '/pages/product/guorenOnce' } },
  adc4f3dd73174177b2ba283de6000a31: { application: { page: '/pages/product/guorenOnces' } },
  c1a8ed05be9449409edd93727e93df93: { application: { page: '/pages/product/guorenOnces' } },
  '98bdd85776ac45cd9ccce521b4e9665d': { application: { page: '/pages/product/98bdd85776ac45cd9ccce521b4e9665d' } },
  b7ac38a5b5344d3ebeee4e851df1bc92: {
    application: { page: '/pages/product/b7ac38a5b5344d3ebeee4e851df1bc92', afterNotice: true },
    noticeTitle: '健康告知',
    questionnaire: { parameter: '54f5d7474f2e44ff8bdaa29e6fc8baf9', option: '2e1201f73cd046cf8a650cb459083774' },
  },
  '19196c4de9f348bdaea9fa256c043829': {
    application: { page: '/pages/product/19196c4de9f348bdaea9fa256c043829', afterNotice: true },
  },
  '46eb90d8ce7543ebbffd6fcd6d1b8242': {
    application: { page: '/pages/product/46eb90d8ce7543ebbffd6fcd6d1b8242', afterNotice: true },
  },
  '4211dfe9f4064d29926ed97f9def147a': {
    needless: {
      parameter: '336a5d9a5f524ad3b6120cfbd346c43c',
      when: { parameter: 'fd0f16366e5f4944a5a0f210102d6bae', option: 'fa387e1726804dfbbdce23869013eec9' },
    },
  },
  '1e61eb1238b44b94a30d67146dab0cf3': { totalIsCover: true },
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
  d6fcb89b6ee646b6898236072827240d: { totalIsMainPremium: true, waiverNotice: true },
  '804abbf52a18408d8ea631a0a6552af1': { waiverNotice: true, pensionAge: 'cf83a906174640cf98f929d0145dfa1d' },
  '78242bc9b1964654aa70e42a4b48c928': { waiverNotice: true, pensionAge: '9509c402784c4bb0a704410020e65aa1' },
  '6d25432950154e5ea94a911cef35808e': {
    pensionAge: '343938aa81874e69be06cd66d10c7684',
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
  '84833b361eeb4ed7b5e5fc75e083beae': { quickAmounts: [100000, 150000, 200000, 300000] },
  '5767c6c36ecd49308d8b67688bb026f8': { explainsCustomerKind: true },
}

export const productRule = (id: string | undefined): ProductRule => productRules[id ?? ''] ?? {}
