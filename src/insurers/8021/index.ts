import type { InsurerRule } from '@/insurers'

export default {
  beneficiaries: 4,
  registerEnd: 'majority',
  sharesSigningPage: true,
  notice: {
    products: [
      'd6fcb89b6ee646b6898236072827240d',
      '804abbf52a18408d8ea631a0a6552af1',
      '78242bc9b1964654aa70e42a4b48c928',
      '6d25432950154e5ea94a911cef35808e',
      '17c58d896d784275856104c8819955a2',
      '804abbf52a18408d8ea631a0a6552af1-1',
      '78242bc9b1964654aa70e42a4b48c928-1',
      'd6fcb89b6ee646b6898236072827240d-1',
      '6d25432950154e5ea94a911cef35808e-1',
      'eb4bb847c440427cbddf89b2dc030307',
      'fd5aca2c08fc42b3a119c8835f003728',
      '5f660e14eb2342e88e5c0404ccef60e5',
      '947a92b3cead4fafa8aa8762fd01462e',
      '6d49e5eb68c841acb89628d9140d084c',
      '50e7aa236e2b43dd8e31ebbc809d5e5c',
      'd80987a04f2a48a29b6fc729626db278',
      '392ceadf0f814114bcaa3f4dbccd3a96',
      'f862b193334048cd80bac7b06421a100',
      'fc77767ada744e54b825e678da402baa',
    ],
  },
} satisfies InsurerRule
