import type { InsurerRule } from '@/insurers'

export default {
  salesPlace: {
    hosted: {
      except: [
        '4bea58f123f94042babde14de9069286',
        'b0b63e3941dd4acfb010c7faf099ea63',
        '828480d7f41e49d18e20d7b18c949753',
        '6b5f4478e92e4b81a418f602d27ea329',
      ],
    },
  },
} satisfies InsurerRule
