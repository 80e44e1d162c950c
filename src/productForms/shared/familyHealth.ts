import { agencyOrigin } from '@/config'
import { namedCodes } from '@/domain/codes'
import type { Field } from '@/domain/productForms/fields'
import { payAddress } from './payAddress'
import type { ProductForm } from '..'

/* What the health forms of insurer 8054 have in common. */

export const idType: Field = { title: '证件类型', key: 'idType', kind: 'choice', options: namedCodes('01 身份证') }

/** Nothing in the health notice applies to a person, or nobody has said yet what does. */
export const unconcerned = { healthInfoFlag: '1' }

export const familyHealth = {
  cover: { from: [1], days: 364, titles: { start: '生效日期', end: '保险止期' }, below: '其他' },
  relation: 'clientType',
  consent: { sentence: '本人已阅读并同意', ending: ',其中所有内容请以最新的材料为准。' },
  path: '/api/insured/addAnsheng',
  pay: {
    by: 'browser',
    address: ({ insureId }) =>
      payAddress(insureId ? `${agencyOrigin}/ASPay/index.html?insureId=${insureId}` : undefined),
  },
} satisfies Partial<ProductForm>
