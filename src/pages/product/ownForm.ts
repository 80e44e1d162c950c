import { markRaw, reactive, ref, shallowRef } from 'vue'
import { useAgreements } from '@/components/application/useAgreements'
import { useCardReader } from '@/components/application/useRecognition'
import { useRegions } from '@/components/application/useRegions'
import { formLine, type FormHelp } from '@/components/productForms/lines'
import { usePremiums } from '@/components/productForms/usePremiums'
import { todayText } from '@/domain/date'
import {
  isApplicant,
  isAskedOf,
  newApplication,
  newInsured,
  renewAges,
  relationsFor,
  type FormApplication,
} from '@/domain/productForms/application'
import { changesPrice, type Answers, type Field } from '@/domain/productForms/fields'
import type { Product } from '@/domain/trial/product'
import { currentSale } from '@/handover'
import type { Page, Query } from '@/page'
import { hideBoard } from '@/platform/keyboard'
import { loadProductForm } from '@/productForms'
import { toast } from '@/prompts'
import { productService } from '@/services'
import { useSubmission } from './ownForm/useSubmission'

export type OwnForm = ReturnType<typeof useOwnForm>

/** The application form that a product has of its own. */
export function useOwnForm(page: Page) {
  const product = reactive<Product>({ id: '', ...currentSale().productInfo1.read() })
  const application = ref<FormApplication>()
  const lines = shallowRef<ReturnType<typeof linesOf>>()
  const missed = ref('')
  /** The agent has yet to read what this product asks to be read before its form. */
  const confirming = ref(false)
  let persons = 1

  const agreements = useAgreements(() => product)
  const cards = useCardReader(page)
  const regions = useRegions(page, product)
  const premiums = usePremiums(page, () => application.value)
  const submission = useSubmission(page, { application, agreements, premiums })

  const service = productService(page)
  const help: FormHelp = { productId: product.id, service, regions: () => regions.regionsOf(false), readCard, changed }

  function linesOf({ form }: FormApplication) {
    const linesOfInsured = (isFirst: boolean) =>
      form.insured.map((field) => {
        const isRelation = field.kind === 'choice' && field.key === form.relation
        const offered = isRelation ? { ...field, options: relationsFor(form, isFirst) } : field
        const isAsked = (answers: Answers) => isAskedOf(form, answers, field)
        return formLine({ ...offered, isAsked }, help)
      })
    const sectionOf = ({ title, fields }: { title: string; fields: Field[] }) => ({
      title,
      lines: fields.map((field) => formLine(field, help)),
    })
    return {
      applicant: form.applicant.map((field) => formLine(field, help)),
      first: linesOfInsured(true),
      further: linesOfInsured(false),
      others: (form.others ?? []).map(sectionOf),
    }
  }

  async function load(query: Query) {
    if (!product.id) return (missed.value = '产品信息已失效，请返回产品页面重新投保')
    const form = markRaw((await loadProductForm(page.route))(product, query))
    application.value = newApplication(form, { product, query, today: todayText() })
    lines.value = linesOf(application.value)
    confirming.value = Boolean(product.insureConfirm)
    submission.begin()
    const [first] = application.value.insured
    if (!first.premium) premiums.price(first)
    agreements.load()
  }

  function changed(field: Field, answers: Answers, isFound?: boolean) {
    const { form, applicant, insured } = application.value!
    field.follow?.(answers, service)
    renewAges(application.value!)
    const advice = field.advise?.(answers)
    if (advice) page.tell(advice, '提示')
    const isOfApplicant = answers === applicant
    const person = isOfApplicant
      ? insured.find(({ answers }) => isApplicant(form, answers))
      : insured.find((person) => person.answers === answers)
    if (!person) return
    const isRelation = !isOfApplicant && field.key === form.relation
    if (isRelation || changesPrice(field, answers, isFound)) premiums.reprice(person)
  }

  function readCard(...[answers, nameKey, numberKey, takeMore]: Parameters<FormHelp['readCard']>) {
    cards.readIdCard(['front'], (card) => {
      answers[nameKey] = card.Name ?? ''
      answers[numberKey] = card.IdCard ?? ''
      takeMore?.(answers, card)
      const { applicant, form } = application.value!
      const fields = answers === applicant ? form.applicant : form.insured
      changed(
        fields.find(({ key }) => key === numberKey)!,
        answers,
      )
    })
  }

  function add() {
    const { form, insured } = application.value!
    hideBoard()
    if (form.most && insured.length >= form.most) return toast(`被保人最多添加${form.most}人`)
    insured.push(newInsured(form, product, persons++))
    const person = insured.at(-1)!
    if (!person.premium) premiums.price(person)
  }

  async function remove(id: number) {
    const { insured } = application.value!
    hideBoard()
    const position = insured.findIndex((person) => person.id === id)
    if (!(await page.ask({ title: '提示', text: `是否删除被保人${position + 1}` }))) return
    application.value!.insured = insured.filter((person) => person.id !== id)
  }

  page.onLoad(load)

  return {
    product,
    application,
    lines,
    missed,
    confirming,
    agreements,
    cards,
    premiums,
    submission,
    add,
    remove,
  }
}
