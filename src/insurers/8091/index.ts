import { namedCodes } from '@/domain/codes'
import type { InsurerRule } from '@/insurers'

export default {
  minimumOnly: true,
  ridersByAge: true,
  hidesProtections: true,
  purchaseTip: {
    text: '您将进入投保流程，请您仔细阅读保险条款及各项说明文件。为保护您的合法权益，您的投保操作过程将会被记录。您本次投保的产品由利安人寿保险股份有限公司承保。',
    folder: 'lian',
  },

  relations: namedCodes('01 丈夫 | 02 妻子 | 03 父亲 | 04 母亲 | 05 儿子 | 06 女儿'),
  idTypes: namedCodes('0 身份证 | 4 户口簿 | 7 出生证'),
  nationalities: namedCodes('CHN 中国'),
  asksIdStart: true,
  familyPapersEnd: 'hidden',
  registerUntil: 16,
  typesRegisters: true,
  countsIdFromStart: true,
  keepsIdEnd: true,

  pricesOccupation: true,
  applicantsAccount: true,
  banksByPayType: true,
  copiesBank: true,
  ownSales:
    '投保人、被保人、受益人是否为本单销售人员（含本单销售人员所在公司其他销售人员）及其直系亲属（直系血亲和直系姻亲，如配偶、父母、子女、祖父母、孙子女、外祖父母、外孙子女）',
  signsForUnderwriters: true,
  sharesNoSigning: true,

  notice: { title: '利安健康告知', products: ['af4b7919000442a3b60e161469a9e6da'], isDual: true },
} satisfies InsurerRule
