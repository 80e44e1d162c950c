import { computed, markRaw, reactive, ref, shallowRef, watch } from 'vue'
import { formLine } from '@/components/productForms/lines'
import { usePremiums } from '@/components/productForms/usePremiums'
import type { Line } from '@/components/rows/line'
import { leadToRow, refuse } from '@/components/productForms/rows'
import { useGroupPolicy } from '@/components/staff/useGroupPolicy'
import { useStaffChange } from '@/components/staff/useStaffChange'
import { useTrial } from '@/components/trial/useTrial'
import { askToLeave } from '@/components/underWay'
import { sameCode, type Code } from '@/domain/codes'
import { todayText } from '@/domain/date'
import { groupProduct, isSamePerson, joiningBy, repeatFault, type StaffEntry } from '@/domain/groupPolicy'
import { sumMoney, type Amount } from '@/domain/money'
import { newApplication, newInsured, type FormApplication, type Insured } from '@/domain/productForms/application'
import { insuredFilled, rowAt } from '@/domain/productForms/checks'
import { changesPrice, type Answers, type Field } from '@/domain/productForms/fields'
import { oneAtATime } from '@/domain/timing'
import type { Product } from '@/domain/trial/product'
import { reasonOf } from '@/http'
import { isOnTop, navigateTo } from '@/navigator'
import type { Page } from '@/page'
import { hideBoard } from '@/platform/keyboard'
import staffWelfare from '@/productForms/staffWelfare'
import { toast } from '@/prompts'
import { productService } from '@/services'

/** What became of a batch. */
interface Batch {
  /** 0: it was handled. */
  resultCode?: Code
  message?: string
  /** Who was accepted, and who wasn't. */
  succMsg?: string
  errMsg?: string
  /** What the accepted ones cost. */
  endorPremium?: Amount
}

const isAnswer = (batch?: Batch) => sameCode(batch?.resultCode, 0) || Boolean(batch?.message)

/** Who is named in the text: by the id number, or else by the name. */
function namedIn(text: string, batch: Insured[]) {
  const numbered = batch.filter(({ answers }) => text.includes(answers.contactCerNo))
  if (numbered.length) return numbered
  const names = batch.map(({ answers }) => answers.contactName)
  /** A longer name can hold this one, which needn't be meant. */
  const withoutLonger = (name: string) =>
    names.filter(({ length }) => length > name.length).reduce((rest, longer) => rest.replaceAll(longer, '；'), text)
  return batch.filter(({ answers: { contactName } }) => withoutLonger(contactName).includes(contactName))
}

const paymentQuestion = '是否支付？(以实际支付金额为准。)'

/** Adds people to the staff that a company insures. They are asked what its own application form asks. */
export function useStaffAddition(page: Page) {
  const service = productService(page)
  const group = useGroupPolicy(page)
  const product = shallowRef<Product>()
  const application = ref<FormApplication>()
  const lines = shallowRef<Line<Answers>[]>([])
  let persons = 0

  const plans = useTrial<object>({
    take: ({ productRateVO }) => (product.value = { ...productRateVO, id: groupProduct }),
    miss: toast,
    during: page.during,
  })
  const premiums = usePremiums(page, () => application.value)
  // No other page knows what staff that has joined owes.
  const leaving = '离开后，新增人员的保费无法在此支付。'
  const change = useStaffChange(page, '/api/tkGroup/addBatch', { leaving, isAnswer, find })

  /** The staff, as the service has told it last. */
  let staff: StaffEntry[] = []
  const askStaff = async () => void (staff = (await group.ask())?.data?.insuredList ?? staff)
  /** Who was submitted last, as they were then. */
  let sent: Insured[] = []
  const joining = computed(() => application.value?.insured ?? [])
  /** Who was accepted, by their ids. Nothing about them changes here any more. */
  const accepted = reactive(new Set<number>())
  const isDone = ({ id }: Insured) => accepted.has(id)
  const open = () => joining.value.filter((person) => !isDone(person))
  /** What the batches cost together. Whoever has paid doesn't come back to this page. */
  let bill: Amount

  askToLeave(page, () => {
    if (open().length && change.isLost()) return '没有收到提交结果，新增的人员可能已经在保，保费还未支付。' + leaving
    if (bill) return '还有保费未支付。' + leaving
    return open().length > 0 && '离开后，新增的人员将丢失。'
  })

  /** Once the policy and the plans are there. */
  function begin() {
    if (!group.policy.value || !product.value) return
    staff = group.policy.value.insuredList ?? []
    const form = markRaw({ ...staffWelfare(product.value), insuredFacts: undefined })
    application.value = {
      ...newApplication(form, { product: product.value, query: page.query, today: todayText() }),
      insured: [],
      insuredBefore: staff.length,
    }
    // Staff is asked for neither places nor id cards.
    const help = { productId: groupProduct, service, regions: async () => [], readCard() {}, changed }
    const isFixed = (answers: Answers) => joining.value.some((person) => person.answers === answers && isDone(person))
    const required = (answers: Answers) => !isFixed(answers)
    lines.value = form.insured.map((field) => ({ ...formLine(field, help), isFixed, required }))
  }
  watch([group.policy, product], begin, { flush: 'sync' })

  function changed(field: Field, answers: Answers) {
    field.follow?.(answers, service)
    const person = joining.value.find((person) => person.answers === answers)
    if (person && changesPrice(field, answers)) premiums.reprice(person)
  }

  function add() {
    hideBoard()
    const { form, insured } = application.value!
    insured.push(newInsured(form, product.value!, persons++))
    const person = insured.at(-1)!
    premiums.price(person)
    leadToRow(page, rowAt(person.id, 'planCode'))
  }

  async function remove(id: number) {
    hideBoard()
    const { insured, insuredBefore = 0 } = application.value!
    const position = insuredBefore + insured.findIndex((person) => person.id === id)
    if (!(await page.ask({ title: '提示', text: `是否删除被保人${position + 1}` }))) return
    application.value!.insured = insured.filter((person) => person.id !== id)
  }

  /** A lost reply is made up from the policy, if that has somebody who was sent, with their plan. */
  async function find(): Promise<Batch | undefined> {
    await askStaff()
    const isInsured = (answers: Answers) =>
      staff.some((entry) => isSamePerson(entry, answers) && entry.planName === answers.planCode)
    const joined = sent.filter(({ answers }) => isInsured(answers))
    if (!joined.length) return
    // What was changed since came too late.
    const others = joining.value.filter(({ id }) => !joined.some((person) => person.id === id))
    application.value!.insured = [...joined, ...others]
    const names = (people: Insured[]) =>
      people.map(({ answers }) => `${answers.contactName}（${answers.contactCerNo}）；`).join('')
    return {
      resultCode: 0,
      succMsg: names(joined),
      errMsg: names(sent.filter((person) => !joined.includes(person))),
      // Only the lost reply knew the bill: the question says that it isn't the last word.
      endorPremium: sumMoney(joined.map(({ premium }) => premium)),
    }
  }

  /** Somebody is on the staff already, since before or from here, or was entered twice. */
  function repeated(entered: FormApplication) {
    const everybody = joiningBy(entered)
    const isKnown = ({ row }: { row: number }) => accepted.has(row)
    const joins = everybody.filter((person) => !isKnown(person))
    return repeatFault(joins, [...staff, ...everybody.filter(isKnown)])
  }

  const pay = () => navigateTo(`/pages/product/paymentTKTX?id=${page.query.id}&type=1&premiums=${bill}&AOrD=true`)

  async function submit() {
    hideBoard()
    if (!open().length && bill) return (await page.ask({ title: '提示', text: paymentQuestion })) && pay()
    if (!open().length) return refuse(page, { text: '请最少新增一位员工!' })
    const fault = insuredFilled(application.value!) ?? repeated(application.value!)
    if (fault) return refuse(page, fault)
    const found = await change.look()
    if (found) return follow(found.data)
    // Where several have one name, what was said of the last ones needn't tell who of them has joined.
    if (sent.length) await askStaff()
    const repeat = repeated(application.value!)
    if (repeat) return refuse(page, repeat)
    if (!(await premiums.settle()) || !isOnTop(page)) return

    const { form } = application.value!
    const policy = group.policy.value!
    const added = joining.value.map(({ premium, priced }) => ({ premium, amount: priced?.mainRisk.amount }))
    const batch = open().map((person) => ({ ...person, answers: { ...person.answers } }))
    const reply = await change.submit({
      batchFlag: 'A',
      policy,
      staff: [...(policy.insuredList ?? []), ...added],
      insuredList: form.body({ ...application.value!, insured: batch }).insuredList,
      about: `新增：${batch.map(({ answers }) => answers.contactName).join('、')}`,
      onSend: () => (sent = batch),
    })
    if (reply?.data) await follow(reply.data)
  }

  async function follow({ resultCode, message, ...result }: Batch) {
    if (!sameCode(resultCode, 0)) return page.tell(reasonOf({ message }), '提示')
    const { succMsg, errMsg = '', endorPremium } = result
    const refused = namedIn(errMsg, sent)
    for (const person of sent) {
      if (!refused.includes(person)) accepted.add(person.id)
    }
    const costs = Boolean(Number(endorPremium))
    if (costs) bill = bill ? sumMoney([bill, endorPremium]) : endorPremium
    const outcome = `提交成功人员:${succMsg || '暂无；'}提交失败人员:${errMsg || '暂无；'}`
    await page.tell(outcome + (costs ? paymentQuestion : ''), '提示')
    if (costs) pay()
  }

  page.onLoad(() => {
    if (page.query.id) plans.price(() => ({ productId: groupProduct, birthday: '' }))
  })

  return { group, plans, application, lines, joining, premiums, isDone, add, remove, submit: oneAtATime()(submit) }
}
