import { formFacts } from '@/domain/facts/policy'
import { isAskedOf, relationsFor } from '@/domain/productForms/application'
import type { Field } from '@/domain/productForms/fields'
import { savedAnswers, withField } from '@/domain/productForms/saved'
import type { PolicyView } from '@/insurers/views'
import type { ProductForm } from '@/productForms'
import { soldForm } from '@/productForms/shared/soldForm'

interface Policy {
  cvaliDate: string
  apiInsuredDataList: { itemId: string; dataLabel?: string | number }[]
}

const surgery = '4eb1331d22c949a099a06a80fbd23de2'

/** Kept as "方案A-603c913b0efe914c935217699", whatever can be chosen today. */
const plan: Field = { title: '方案', key: 'plan_code_id' }

export default {
  request: { method: 'get', path: '/api/insured/shoushuDetail' },
  async read({ cvaliDate, apiInsuredDataList = [] }) {
    const entries = apiInsuredDataList.map(({ itemId, dataLabel }) => [itemId, String(dataLabel ?? '')])
    const saved: Record<string, string> = Object.fromEntries(entries)
    const form = (await soldForm(surgery))!
    const others = form.others!.map(({ title, fields }) => ({ title, fields: withField(fields, plan) }))
    const application = {
      form: { ...form, others, insured: insuredFields(form, saved) },
      applicant: savedAnswers(form.applicant, saved),
      insured: [{ answers: savedAnswers(form.insured, saved) }],
      others: savedAnswers(others[0].fields, { ...saved, [plan.key]: saved[plan.key]?.split('-')[0] }),
      start: cvaliDate,
    }
    return { ...formFacts(application, false), total: { title: '保费', amount: saved.price ?? '' } }
  },
} satisfies PolicyView<Policy>

/** Whoever is nothing known to the applicant is the applicant. */
function insuredFields(form: ProductForm, saved: Record<string, string>) {
  const relation = form.relation!
  if (savedAnswers(form.insured, saved)[relation]) return form.insured
  const [self] = relationsFor(form, true)
  return form.insured.filter((field) => isAskedOf(form, { [relation]: self.name }, field))
}
