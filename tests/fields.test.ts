import { beforeEach, describe, expect, test, vi } from 'vitest'
import { createApp, h, nextTick, reactive, type Component } from 'vue'
import FieldRows from '@/components/rows/FieldRows.vue'
import SmsCodeRow from '@/components/SmsCodeRow.vue'
import type { Line } from '@/components/rows/line'
import DaySheet from '@/components/pickers/DaySheet.vue'
import { birthdays, type Days } from '@/components/rows/days'
import type { Region } from '@/domain/regions'
import { navigateTo, topPage } from '@/navigator'
import { prompts } from '@/prompts'
import { pageKey } from '@/page'
import { useFields } from '@/pages/product/insureInfo/useFields'
import { signIn, startApp } from './app'
import { formWith } from './insureForm'

beforeEach(async () => {
  await signIn(startApp())
  navigateTo('/pages/product/detail')
  document.body.innerHTML = '<div id="app"></div><div id="view"></div>'
})

/** On the page on top; what it emits goes to the listeners among the props. */
function mount(component: Component, props: object) {
  const app = createApp(() => h(component, props))
  app.provide(pageKey, topPage.value!)
  app.mount('#view')
}

const labelled = (label: string) => document.querySelector<HTMLButtonElement>(`[aria-label="${label}"]`)!
const button = (text: string) =>
  [...document.querySelectorAll('button')].findLast(({ textContent }) => textContent!.trim() === text)!

function type(text: string) {
  const field = document.querySelector('textarea')!
  field.value = text
  field.dispatchEvent(new Event('input'))
  return field
}

test('a copied SMS code loses its blanks, and no digit', async () => {
  const take = vi.fn()
  mount(SmsCodeRow, { modelValue: '', length: 6, code: { secondsLeft: {} }, 'onUpdate:modelValue': take })
  const field = labelled('验证码') as unknown as HTMLInputElement
  field.value = ' 123 4567'
  field.dispatchEvent(new Event('input'))
  expect([take.mock.lastCall, field.value, field.maxLength]).toEqual([['123456'], '123456', -1])
})

describe('a form whose lines are data', () => {
  interface Customer {
    name: string
    paper: string
    area: string
    job: string
    married: boolean
    spouse?: string
  }
  const papers = ['身份证', '护照'].map((name) => ({ name }))
  const choose = vi.fn((customer: Customer, position: number) => void (customer.paper = papers[position].name))

  function draw(lines: Line<Customer>[]) {
    const customer = reactive<Customer>({ name: '', paper: '身份证', area: '', job: '', married: false })
    mount(FieldRows, { lines, entry: customer })
    return customer
  }

  test('redraws the row whose answer has changed, and no other', async () => {
    const drawn: number[] = []
    const many = Array.from({ length: 200 }, (_, index): Line<Record<string, string>> => ({
      title: `第${index}项`,
      field: `answer${index}`,
      hint: () => String(drawn.push(index)),
    }))
    const answers = reactive<Record<string, string>>({})
    mount(FieldRows, { lines: many, entry: answers })
    expect(drawn).toHaveLength(200)
    answers.answer7 = '是'
    await nextTick()
    expect(drawn.slice(200)).toEqual([7])
  })

  test('asks only what the other answers call for', async () => {
    const customer = draw([{ title: '配偶', field: 'spouse', isAsked: ({ married }) => married }])
    expect(labelled('配偶')).toBeNull()
    customer.married = true
    await nextTick()
    expect(labelled('配偶')).not.toBeNull()
  })

  test('lets an answer without an alternative stand, and the same answer change nothing', async () => {
    const line = { kind: 'choice', field: 'paper', choose } as const
    const customer = draw([
      { ...line, title: '证件类型', options: () => papers },
      { ...line, title: '唯一的证件', options: () => papers.slice(0, 1) },
    ])
    expect([labelled('证件类型'), labelled('唯一的证件')].map(({ disabled }) => disabled)).toEqual([false, true])
    for (const name of ['身份证', '护照']) {
      labelled('证件类型').click()
      await nextTick()
      button(name).click()
    }
    expect([choose.mock.calls.length, customer.paper]).toEqual([1, '护照'])
  })

  test.each<[string, Partial<Line<Customer>>, string, string]>([
    ['an id has capitals, and no blanks', { capitals: true }, ' g123 4567x\n', 'G1234567X'],
    [
      'a phone number is as long as without its blanks',
      { keyboard: 'tel', maxlength: 11 },
      '138 0013 8000',
      '13800138000',
    ],
    ['a phone number has no marks of direction', { keyboard: 'tel' }, '\u202d138 0013 8000\u202c', '13800138000'],
    ['a mobile number has no country', { keyboard: 'tel', maxlength: 11 }, '+86 138-0013-8000', '13800138000'],
    ['another phone number stays', { keyboard: 'tel' }, '010-86138001', '010-86138001'],
    [
      'full-width signs are usual ones',
      { capitals: true },
      '１１０１０１１９９００３０７７７５ｘ',
      '11010119900307775X',
    ],
    ['a plate has no dot', { capitals: true }, '京a·12345', '京A12345'],
    ['an amount has no commas', { keyboard: 'decimal' }, '300,000.5', '300000.5'],
    ['a mail address has a real point', { keyboard: 'email' }, 'li＠qq。com', 'li@qq.com'],
    ['a Chinese name has the usual dot', { title: '投保人姓名' }, '买买提•艾力 ', '买买提·艾力'],
    ['a Chinese name has no blanks', { title: '姓名' }, '张　三', '张三'],
    ['a name keeps the blanks inside', { title: '姓名' }, ' Anna Li\n', 'Anna Li'],
    ['an address keeps its signs', { title: '地址' }, '人民路１号 （东门）\n', '人民路１号 （东门）'],
  ])('of what was copied, %s', (_, line, copied, kept) => {
    const customer = draw([{ title: '证件号', field: 'name', ...line } as Line<Customer>])
    type(copied)
    document.querySelector('textarea')!.dispatchEvent(new Event('blur'))
    expect(customer.name).toBe(kept)
  })

  test('cuts what is too long while it is typed, and nothing that is only looked at', async () => {
    const customer = draw([{ title: '年收入', field: 'name', keyboard: 'numeric', maxlength: 5 }])
    const field = type('150000')
    await nextTick()
    expect(field.value).toBe('15000')

    // A digit too many in their midst pushes none out.
    field.value = '185000'
    field.setSelectionRange(2, 2)
    field.dispatchEvent(new Event('input'))
    await new Promise((resolve) => setTimeout(resolve))
    expect([field.value, field.selectionStart]).toEqual(['15000', 1])

    customer.name = '1,500,000'
    await nextTick()
    field.dispatchEvent(new Event('blur'))
    expect([field.value, customer.name]).toEqual(['1,500,000', '1,500,000'])
  })

  test('is left by “完成”, but not by the key that ends a word being composed', () => {
    draw([{ title: '姓名', field: 'name' }])
    const field = type('zhang')
    field.focus()
    const press = (more: object) => field.dispatchEvent(new KeyboardEvent('keydown', { key: 'Enter', ...more }))
    press({ isComposing: true })
    expect(document.activeElement).toBe(field)
    press({})
    expect(document.activeElement).not.toBe(field)
  })

  test('offers places once they are there', async () => {
    const tree: Region[] = [{ name: '海南省', code: '46', apiCityList: [{ name: '三亚市', code: '4602' }] }]
    const areas = vi.fn(async () => tree)
    const customer = draw([
      {
        title: '地址',
        kind: 'place',
        field: 'area',
        areas,
        choose: (entry, levels) => (entry.area = levels.map(({ code }) => code).join()),
      },
    ])
    expect(areas).not.toHaveBeenCalled()
    labelled('地址').click()
    for (const name of ['海南省', '三亚市', '确定']) {
      await vi.waitFor(() => expect(button(name)).toBeDefined())
      button(name).click()
    }
    expect(customer.area).toBe('46,4602')
  })

  test.each([
    ['宇航员', '', '暂无该职业'],
    ['内勤人员', expect.stringContaining('内勤人员'), ''],
  ])('fills in an occupation that leaves no choice: %s', async (preset, found, told) => {
    const productId = '804abbf52a18408d8ea631a0a6552af1'
    const customer = draw([
      {
        title: '职业',
        kind: 'occupation',
        field: 'job',
        productId,
        preset: () => preset,
        choose: (entry, { name }) => (entry.job = name),
      },
    ])
    labelled('职业').click()
    await vi.waitFor(() => expect([customer.job, prompts.toast]).toEqual([found, told]))
  })
})

test('a default of an application that lacks its code gets it by a tap', async () => {
  const { form, find } = formWith([], {}, '本人')
  const relation = find('relaToAppnt')
  const { lineOf } = useFields(form, { recognition: {}, follow() {} } as never)
  mount(FieldRows, { lines: [lineOf(relation)], entry: relation })
  labelled('relaToAppnt').click()
  await nextTick()
  button('本人').click()
  expect(relation.subValue).toBe('本人:00')
})

describe('a day is picked', () => {
  test.each<[string, string | undefined, Days, string]>([
    ['at the one that is there', '2001-02-03', birthdays(), '2001-02-03'],
    ['at a grown-up’s birthday', undefined, birthdays('', '2026-06-15'), '1991-06-15'],
    ['at the birthday that the price is for', '', birthdays('2020-01-02'), '2020-01-02'],
    ['at today', undefined, {}, '2026-06-15'],
    ['at the first day on offer', '1', { earliest: '2026-06-16' }, '2026-06-16'],
    ['at the last day on offer', '2030-01-01', { latest: '2026-05-31' }, '2026-05-31'],
  ])('%s', async (_, day, days, expected) => {
    vi.useFakeTimers({ now: new Date(2026, 5, 15), toFake: ['Date'] })
    const onPick = vi.fn()
    mount(DaySheet, { title: '日期', show: true, day, ...days, onPick })
    await nextTick()
    button('确定').click()
    await nextTick()
    expect(onPick).toHaveBeenCalledWith(expected)
  })
})
