import type { ItemOption, ServedItem } from '../../../src/domain/application/items.ts'
import { choiceValue } from '../../../src/domain/application/values.ts'
import type { Kind, Product } from '../catalogue.ts'
import { idOf } from '../pricing/ids.ts'
import { tariffOf } from '../pricing/tariffs.ts'
import { financialInquiry } from './financial.ts'
import { formOf, type Form } from './insurers.ts'
import { personal, single, type Asked } from './questions.ts'

/** What a kind of insurance asks beyond its insurer's questions. */
const kinds: Record<Kind, { person: string; policy: string }> = {
  重疾: { person: 'Stature Weight', policy: '' },
  寿险: { person: 'Stature Weight', policy: '' },
  医疗: { person: 'Stature Weight SocialSecurity', policy: 'startDate' },
  意外: { person: 'SocialSecurity', policy: 'startDate' },
  年金: { person: '', policy: 'LiveGetMode RelaPrtNo' },
  其他: { person: '', policy: 'startDate' },
}

/** Sold for sums that the insurer wants explained. */
const explained = ['17c58d896d784275856104c8819955a2']

/** What the product's application form asks, in the order on which the app relies. */
export function itemsOf(product: Product): ServedItem[] {
  const form = formOf(product.insOrganCodeId)
  const { person, policy } = kinds[product.kind]
  const read = (keys: string, whose?: string) => readQuestions(keys, form, whose)

  const sections: Record<string, Asked[]> = {
    投保人信息: read(`${form.applicant} ${person}`, 'appnt'),
    被保人信息: [relation(product, form), ...read(`${form.insured} ${person}`, 'insured')],
    保单信息: read(`${policy} ${form.policy}`),
    ...(explained.includes(product.id) && financialInquiry),
    续保信息: isRenewable(product) ? read(form.renewal) : [],
    续期缴费信息: read(form.laterAccount),
    受益人信息: read('beneficiary'),
  }
  return Object.entries(sections).flatMap(([moduleName, asked]) =>
    asked.map((question) => ({
      id: idOf(product.id, question.label),
      moduleName,
      points: question.limitType ? `请输入${question.name}` : '请选择',
      ...question,
    })),
  )
}

/** Children aren't insured by themselves. */
function relation({ description }: Product, form: Form): Asked {
  const [question] = readQuestions('relaToAppnt', form)
  const [, oldest = 100] = /-(\d+)周岁/.exec(description) ?? []
  const usual = Number(oldest) < 18 ? '子女' : '本人'
  const option = (JSON.parse(question.optValue!) as ItemOption[]).find(({ name }) => name === usual)
  return { ...question, defValue: choiceValue(option!) }
}

function isRenewable(product: Product) {
  const { main, riders = [] } = tariffOf(product)
  return [main, ...riders].some(({ lasting }) => lasting)
}

function readQuestions(keys: string, { differently }: Form, whose = ''): Asked[] {
  const listed = keys.match(/\S+/g) ?? []
  return listed.map((key) => {
    const name = key.replace('?', '')
    const label = personal[name] ? whose + name : name
    const question = personal[name] ?? single[name]
    return { label, isRequired: key === name ? 1 : 0, ...question, ...differently[name], ...differently[label] }
  })
}
