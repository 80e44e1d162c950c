import type { Code } from '@/domain/codes'
import { clientAnswers, type SavedClient } from '@/domain/facts/clients'
import { formFacts } from '@/domain/facts/policy'
import { savedAnswers, withField } from '@/domain/productForms/saved'
import type { PolicyView } from '@/insurers/views'
import { soldForm } from '@/productForms/shared/soldForm'

interface Policy {
  productId: string
  cvaliDate: string
  prodZhonganClientList: SavedClient[]
  licenseNo: string
  carVin: string
  seating: Code
  carNew: string
}

/** Asks what every product of the insurer does. */
const usual = 'adc4f3dd73174177b2ba283de6000a31'

/** A car has any number of seats. */
const seats = { title: '座位数', key: 'seating' }

export default {
  request: { method: 'post', path: '/api/guoren/queryInfo', idName: 'id' },
  async read({ productId = '', cvaliDate, prodZhonganClientList, carNew: isNew, ...vehicle }) {
    const form = (await soldForm(productId)) ?? { ...(await soldForm(usual))!, discounts: undefined }
    const others = form.others?.map(({ title, fields }) => ({ title, fields: withField(fields, seats) }))
    const saved = {
      form: { ...form, others },
      ...clientAnswers(form, prodZhonganClientList, ''),
      others: savedAnswers(others?.flatMap(({ fields }) => fields) ?? [], { ...vehicle, isNew }),
      start: cvaliDate,
    }
    return formFacts(saved, true)
  },
} satisfies PolicyView<Policy>
