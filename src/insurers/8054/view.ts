import { namedCodes } from '@/domain/codes'
import { clientAnswers, soldProduct, type SavedClient } from '@/domain/facts/clients'
import { formFacts } from '@/domain/facts/policy'
import type { Field } from '@/domain/productForms/fields'
import { withField } from '@/domain/productForms/saved'
import type { PolicyView } from '@/insurers/views'
import { soldForm } from '@/productForms/shared/soldForm'

interface Policy {
  productId: string
  cvaliDate: string
  endDate: string
  apiZhonganClientList: SavedClient[]
}

const usual = 'a640229207704a27956391f7025efc16'

/** More than can be chosen in the form. */
const relation: Field = {
  title: '与投保人的关系',
  key: 'clientType',
  kind: 'choice',
  options: namedCodes('1 本人 | 2 配偶 | 3 子女 | 4 父母 | 5 其他'),
}

export default {
  request: { method: 'get', path: '/api/insured/queryZhongAnPolicy', idName: 'insured' },
  async read({ productId = usual, cvaliDate, endDate, apiZhonganClientList: clients }) {
    const shown = (await soldForm(usual, soldProduct(clients)))!
    const { discounts } = (await soldForm(productId)) ?? shown
    const form = { ...shown, insured: withField(shown.insured, relation), discounts }
    return formFacts({ form, ...clientAnswers(form, clients), start: cvaliDate, end: endDate }, form.most !== 1)
  },
} satisfies PolicyView<Policy>
