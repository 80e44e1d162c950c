import { beforeEach, expect, test, vi } from 'vitest'
import { watch } from 'vue'
import type { Line } from '@/components/rows/line'
import { hasPassed, totalPremium } from '@/domain/productForms/application'
import type { Answers } from '@/domain/productForms/fields'
import { productRule } from '@/domain/productRules'
import { navigateBack, navigateTo, topPage } from '@/navigator'
import type { Question } from '@/prompts'
import type { Demo } from '../demo'
import { people, type Person } from '../demo/people'
import { products } from '../demo/sale/catalogue'
import { surgeryId } from '../demo/sale/surgery'
import { hurry, sentTo, signIn, startApp, stopAging } from './app'
import { agree, answer, openForm, type OwnForm } from './ownForm'
import { chance } from './random'

const { openDialog, leave } = vi.hoisted(() => ({ openDialog: vi.fn(), leave: vi.fn() }))
vi.mock('@/frame/dialog', () => ({ openDialog, closeDialog() {} }))
vi.mock('@/platform/share', () => ({ prepareCard: async () => leave }))
vi.mock('@/platform/systemBrowser', () => ({ openBrowser: async () => (leave(), true) }))

let demo: Demo
beforeEach(async () => {
  stopAging()
  hurry()
  demo = startApp()
  await signIn(demo)
})

const { random, oneOf } = chance()
const passNight = () => vi.setSystemTime(Date.now() + 86_400_000)

const texts: Record<string, string> = {
  统一社会信用代码: '91130102MA07ABCDEX',
  办公电话: '0311-82345678',
  邮政编码: '050000',
  车牌号: '冀A12345',
  车架号: 'LSVAA49J132047371',
  证件结束日期: '2040-01-01',
  '身高(厘米)': '175',
  '体重(公斤)': '70',
}
function textFor(title: string, { name, idNumber, birthday, phone }: Person) {
  if (/证件号|^身份证/.test(title)) return idNumber
  if (title.includes('手机')) return phone
  if (title.includes('邮箱')) return 'liu@example.com'
  return texts[title] ?? (title === '出生日期' ? birthday : name)
}

/** Who or what is asked about, with the lines that are open. */
function groupsOf({ application, lines }: OwnForm) {
  const { applicant, insured, others } = application.value!
  const { first, further, ...more } = lines.value!
  const group = (entry: Answers, all: Line<Answers>[]) => ({
    entry,
    asked: all.filter((line) => (line.isAsked?.(entry) ?? true) && !line.isFixed?.(entry)),
  })
  const persons = insured.map(({ answers }, position) => group(answers, position ? further : first))
  const besides = more.others.map((section) => group(others, section.lines))
  return [group(applicant, more.applicant), ...persons, ...besides]
}

const fillIn = (line: Line<Answers>, entry: Answers, person: Person) =>
  answer([line], entry, {
    [line.title]: line.kind === 'choice' ? oneOf(line.options(entry)).name : textFor(line.title, person),
  })

// The customer tells the rest of an operation.
const own = products.filter(({ id, prodLink }) => productRule(id).application && !prodLink && id !== surgeryId)

test.each(own)('whatever came before, $prodName is applied for as it was read last, and once', async ({ id }) => {
  const unit = await openForm(id)
  const { application, submission, add, remove } = unit
  const { form } = application.value!
  const page = topPage.value
  // Who is on the way to the payment looks at something else, and comes back.
  leave.mockImplementation(() => navigateTo('/pages/mine/utils'))
  let read = ''
  openDialog.mockImplementation(async ({ about }: Question) => {
    if (about) read = about
    // The question lies open overnight.
    if (about && !random(9)) passNight()
    return true
  })
  watch(submission.notice.shown, (shown) => shown && submission.notice.close('none'))

  /** Tells whether the insurer has one more application. */
  async function submit() {
    const known = demo.applications.length
    read = `投保人${application.value!.applicant[form.applicant[0].key]}\n保费${totalPremium(application.value!)}`
    await Promise.all([submission.submit(), submission.submit()])
    if (topPage.value !== page) navigateBack()
    if (demo.applications.length === known) return false
    expect(demo.applications).toHaveLength(known + 1)
    const [{ answers, priced }] = demo.applications
    expect(read).toContain(`投保人${answers.appntName}\n保费${Number(priced.computeResult).toFixed(2)}`)
    const { cvaliDate, startDate = cvaliDate } = sentTo(form.path).at(-1)
    expect(hasPassed(form, startDate)).toBe(false)
    return true
  }

  /** Everybody is a grown-up of their own, and somebody else each time. */
  async function complete(turn: number) {
    while (application.value!.insured.length > 2) await remove(application.value!.insured[2].id)
    if (application.value!.insured.length < 2 && form.most !== 1) add()
    for (const [n, { entry, asked }] of groupsOf(unit).entries())
      for (const line of asked) if (line.kind !== 'choice') await fillIn(line, entry, people[n + 1 + turn])
  }

  agree(unit)
  for (let turn = 0; turn < 3; turn++) {
    for (let step = 0; step < 12; step++) {
      const { entry, asked } = oneOf(groupsOf(unit))
      const acts = [
        () => void fillIn(oneOf(asked), entry, oneOf(people)),
        () => fillIn(oneOf(asked), entry, oneOf(people)),
        add,
        passNight,
        () => demo.answer('productComputeChange', 'refused', 1),
        submit,
      ]
      await oneOf(acts)()
    }
    await complete(turn)
    let tries = 0
    while (!(await submit())) expect(++tries).toBeLessThan(8)
  }
})
