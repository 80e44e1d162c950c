import type { ProductForm } from '@/productForms'
import type { Amount } from '../money'
import { isAskedOf, totalPremium } from '../productForms/application'
import { formats, shownAnswer, type Answers, type Field } from '../productForms/fields'
import { fact, type Fact, type FactGroup } from './fact'

/** A policy, or the application for it, to be read as its insurer knows it. */
export interface PolicyFacts {
  /** Read at once. */
  cards: PolicyCard[]
  /** Opened with a tap, each by itself. */
  sections?: FactGroup[]
  /** The premium that counts, in yuan. */
  total?: { title: string; amount: string }
}

interface PolicyCard extends FactGroup {
  groups?: PersonFacts[]
}

interface PersonFacts extends FactGroup {
  /** What gives the address of this person's electronic policy. */
  document?: DocumentRequest
}

interface DocumentRequest {
  path: string
  values: Record<string, string>
}

/** An amount in yuan as an insurer tells it. That it is 0 is told as well. */
const yuan = (value: Amount) => ((value ?? '') === '' ? '' : `${value}元`)
export const amount = (caption: string, value: Amount) => fact(caption, yuan(value))
export const premium = (caption: string, value: Amount) => fact(caption, yuan(value), 'price')

function answerFacts(fields: Field[], answers: Answers): Fact[] {
  return fields.map((field) => {
    const text = shownAnswer(field, answers)
    const isPhone = 'keyboard' in field && field.keyboard === 'tel' && formats.mobile.test(text)
    return fact(field.title, text, isPhone ? 'phone' : undefined)
  })
}

/** An application as it was saved, with the form in which it was made. */
export interface SavedForm {
  form: ProductForm
  applicant: Answers
  insured: SavedPerson[]
  /** What the form's own sections were answered. */
  others?: Answers
  start?: string
  end?: string
}

interface SavedPerson {
  answers: Answers
  /** Without one only the total is shown. */
  premium?: Amount
  document?: DocumentRequest
}

/** Shows an application in the order of its form. `isNumbered`: the persons have titles. */
export function formFacts(saved: SavedForm, isNumbered: boolean): PolicyFacts {
  const { form, applicant, insured, others = {} } = saved
  const persons = insured.map(({ answers, document, ...person }, position) => {
    const fields = form.insured.filter((field) => isAskedOf(form, answers, field))
    const price = person.premium === undefined ? [] : [premium('保费', person.premium)]
    return {
      title: isNumbered ? `第${position + 1}被保人` : '',
      facts: [...answerFacts(fields, answers), ...price],
      document,
    }
  })
  const { title = '', facts = {}, cover, legalBeneficiaries } = form
  const product = Object.entries(facts).map(([caption, text]) => fact(caption, text))
  return {
    cards: [
      ...(cover.below ? [] : [{ title, facts: [...product, ...coverFacts(saved)] }]),
      { title: '投保人信息', facts: answerFacts(form.applicant, applicant) },
      { title: '被保人信息', facts: [], groups: persons },
      ...(legalBeneficiaries ? [{ title: '受益人信息', facts: [fact('是否指定受益人', '法定')] }] : []),
      ...(form.others ?? []).map(({ title, fields }) => ({ title, facts: answerFacts(fields, others) })),
      ...(cover.below ? [{ title: cover.below, facts: coverFacts(saved) }] : []),
    ],
    total: { title: '总保费', amount: totalPremium(saved) },
  }
}

function coverFacts({ form, start, end }: SavedForm) {
  const { titles } = form.cover
  return [
    ...(titles.term ? [fact(titles.term, '1年')] : []),
    fact(titles.start, start),
    ...(titles.end ? [fact(titles.end, end)] : []),
  ]
}
