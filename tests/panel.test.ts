import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest'
import { createApp, h, nextTick, reactive } from 'vue'
import TrialPanel from '@/components/trial/TrialPanel.vue'
import { productRules } from '@/domain/productRules'
import { settleBasicPart } from '@/domain/trial/basicPart'
import { isOn } from '@/domain/trial/choices'
import { changeParameter, stepAmount } from '@/domain/trial/changes'
import { amountControl, controlOf, parameterRows, riderBlocks, riderButtons } from '@/domain/trial/layout'
import { acceptedClasses } from '@/domain/trial/occupation'
import type { Mode, Panel } from '@/domain/trial/panel'
import type { Product, RiskItem, RiskParameter } from '@/domain/trial/product'
import { chooseAgeRanges, toggleRider } from '@/domain/trial/riders'
import { prompts } from '@/prompts'
import { createPage, pageKey } from '@/page'
import { pages } from '@/pages'

function parameter(name: string, type: number | string, options: string, chosen = 0): RiskParameter {
  const optionList = options.split(' ').map((name, index) => ({ id: name, name, checked: index === chosen ? '1' : 0 }))
  return { id: name, name, type, optionList, selectIndex: chosen }
}

function risk(riskCode: string, values: Partial<RiskItem> = {}): RiskItem {
  const bounds = { amount: 20000, minAmount: 10000, maxAmount: 50000, rangeAmountMultiple: 1000 }
  const rider = { insured: 0, showFlag: '1', attachType: 2 }
  return {
    riskId: riskCode,
    riskCode,
    riskName: riskCode,
    countName: '保额',
    amountType: 1,
    ...bounds,
    ...rider,
    ...values,
  }
}

interface Sample extends Partial<Product> {
  mode?: Mode
  parameters?: RiskParameter[]
  riders?: RiskItem[]
}

function panelOf({ mode = 'productDetail', parameters = [], riders = [], ...more }: Sample = {}) {
  const mainRisk = risk('主险', { parameterList: parameters })
  const product: Product = { id: 'x', prodSort: 2, mainRisk, additionalRiskList: riders, ...more }
  const panel: Panel = { mode, product }
  return { panel, product, mainRisk, riders, parameters }
}

const chosen = ({ optionList }: RiskParameter) =>
  optionList.filter(({ checked }) => isOn(checked)).map(({ name }) => name)
const taken = (riders: RiskItem[]) => riders.filter(({ insured }) => isOn(insured)).map(({ riskCode }) => riskCode)
const fault = ['fault', '主险保额只能是1000倍数']

describe('a parameter', () => {
  test.each([
    ['main', 0, 'a', 'list'],
    ['main', '0', 'a b', 'list'],
    ['main', 3, 'a b c', 'list'],
    ['main', 3, 'a很长很长很长很长 b很长很长很长很长', 'pair'],
    ['main', 3, 'a', 'text'],
    ['rider', 0, 'a', 'text'],
    ['rider', 0, 'abcdef ghijkl', 'pair'],
    ['rider', 0, 'abcdef ghijklm', 'list'],
  ])('of the %s risk, type %s, with "%s" is a %s', (of, type, options, control) => {
    const it = parameter('p', type, options)
    const { panel, mainRisk } = panelOf()
    expect(controlOf(panel, of === 'main' ? mainRisk : risk('r'), it)).toBe(control)
  })

  test('stands with its like; class and sexes are asked where nobody else knows them', () => {
    const parameters = [
      parameter('text', 3, 'a'),
      parameter('pair', 3, 'a b'),
      parameter('class', '4', 'a b c'),
      parameter('sex', 5, '男 女'),
      parameter('list', 0, 'a b'),
      { ...parameter('none', 0, 'a'), optionList: [] },
    ]
    const rows = (mode: Mode) => {
      const { panel, mainRisk } = panelOf({ mode, parameters })
      return parameterRows(panel, mainRisk).map((row) => row.parameter.name)
    }
    expect(rows('productDetail')).toEqual(['class', 'list', 'pair', 'sex', 'text'])
    expect(rows('customerForm')).toEqual(['list', 'pair', 'text'])
    expect(rows('proposal')).toEqual(['list', 'pair', 'text'])
  })

  test('accepts occupation classes by each sign that its options name', () => {
    expect(acceptedClasses(parameter('p', 4, '1-3类 3-4类'))).toBe('1一,3三,3三,4四')
    expect(acceptedClasses(parameter('p', 4, '一类 拒保'))).toBe('1一')
  })
})

test.each([
  [{ amountType: '0', fixedAmountList: [1, 2] }, 'list'],
  [{ amountType: 0, fixedAmountList: [1] }, 'text'],
  [{ amountType: 0, fixedAmountList: [] }, undefined],
  [{ amountType: 1 }, 'input'],
  [{ amountType: 1, countName: '不显示' }, undefined],
  [{ amountType: 3 }, undefined],
])('an amount of %j is a %s', (values, control) => {
  expect(amountControl(risk('r', values))).toBe(control)
})

test('a typed amount goes up and down in steps, past its bounds', () => {
  const it = risk('r', { amount: '10000', rangeAmountMultiple: '1000' })
  stepAmount(it, -1)
  expect(it.amount).toBe(9000)
  stepAmount(it, 1)
  expect(it.amount).toBe(10000)
})

describe('a choice', () => {
  test('is made and priced; a pair tells its type', () => {
    const parameters = [parameter('list', 0, 'a b c'), parameter('pair', 9, 'a b')]
    const { panel, mainRisk } = panelOf({ parameters })
    expect(changeParameter(panel, mainRisk, parameters[0], 2)).toEqual([['trial']])
    expect(changeParameter(panel, mainRisk, parameters[1], 1)).toEqual([['trial', 9]])
    expect(parameters.map(chosen)).toEqual([['c'], ['b']])
    expect(parameters[0].selectIndex).toBe(2)
  })

  test('is refused while an amount is wrong, but the occupation class has changed and renewable riders are gone', () => {
    const parameters = [
      parameter('period', 7, '10年 5年 趸交'),
      parameter('class', 4, '1 2 3'),
      parameter('pair', 1, 'a b'),
    ]
    const riders = [risk('X', { insured: 1, lengthRiskLog: 'X' }), risk('L', { insured: 1, lengthRiskLog: 'L' })]
    const { panel, mainRisk } = panelOf({ parameters, riders })
    mainRisk.amount = 12345
    expect(changeParameter(panel, mainRisk, parameters[0], 2)).toEqual([fault])
    expect(changeParameter(panel, mainRisk, parameters[1], 2)).toEqual([fault])
    expect(changeParameter(panel, mainRisk, parameters[2], 1)).toEqual([fault])
    expect(parameters.map(chosen)).toEqual([['10年'], ['3'], ['a']])
    expect(parameters[0].selectIndex).toBe(0)
    expect(taken(riders)).toEqual(['L'])
  })

  test('is refused for the last wrong amount of the taken riders', () => {
    const riders = ['a', 'b', 'c'].map((code) => risk(code, { amount: 1, insured: code === 'c' ? 0 : '1' }))
    const parameters = [parameter('p', 0, 'a b')]
    const { panel, mainRisk } = panelOf({ parameters, riders })
    expect(changeParameter(panel, mainRisk, parameters[0], 1)).toEqual([['fault', 'b保额不得超过50000或少于10000']])
  })

  test('of single payment from a pair leaves the riders to the next price', () => {
    const parameters = [parameter('period', 7, '10年 趸交')]
    const riders = [risk('X', { insured: 1, lengthRiskLog: 'X' })]
    const { panel, mainRisk } = panelOf({ parameters, riders })
    expect(changeParameter(panel, mainRisk, parameters[0], 1)).toEqual([['trial', 7]])
    expect(taken(riders)).toEqual(['X'])
  })

  test('of an occupation class holds for every risk that has as many classes', () => {
    const classes = ['a b c d', 'a b c', 'a b c d e'].map((options) => parameter('class', '4', options))
    const riders = classes.slice(1).map((it) => risk('r', { parameterList: [it] }))
    const { panel, mainRisk } = panelOf({ parameters: [classes[0]], riders })
    changeParameter(panel, mainRisk, classes[0], 3)
    expect(classes.map(chosen)).toEqual([['d'], ['a'], ['d']])
  })

  test.each<[Mode, string, number]>([
    ['productDetail', 'x', 1],
    ['proposal', 'x', 0],
    ['proposal', '5767c6c36ecd49308d8b67688bb026f8', 1],
  ])(
    'between new and old customer in %s of %s is explained %i times, and only when it changes',
    (mode, productId, times) => {
      const parameters = [parameter('customer', '8', '老 新')]
      const { panel, mainRisk } = panelOf({ mode, productId, parameters })
      expect(changeParameter(panel, mainRisk, parameters[0], 0)).toEqual([])
      const steps = changeParameter(panel, mainRisk, parameters[0], 1)
      expect(
        steps.filter(([what, text]) => what === 'explanation' && String(text).includes('新客户身份')),
      ).toHaveLength(times)
      expect(steps.at(-1)).toEqual(['trial', '8'])
    },
  )

  test('may bring an advice once all its options are chosen', () => {
    const id = 'b5752430a97649eea43a1ed51c522a64'
    const parameters = Object.entries(productRules[id].advice!.when).map(([name, options]) =>
      parameter(name, options.length > 1 ? 0 : 99, ['other', ...options.slice(0, 1)].join(' ')),
    )
    const { panel, mainRisk } = panelOf({ id, parameters })
    const advised = (it: RiskParameter, position: number) =>
      changeParameter(panel, mainRisk, it, position).some(([what]) => what === 'dialog')
    const [hospital, security] = parameters
    expect([advised(hospital, 1), advised(security, 1), advised(security, 0), advised(hospital, 1)]).toEqual([
      false,
      true,
      false,
      false,
    ])
  })
})

describe('social security', () => {
  const sample = () => ({
    parameters: [parameter('社保', '99', '有 无')],
    riders: [
      risk('only', { insured: 1, parameterList: [parameter('社保', 99, '有')] }),
      risk('both', { insured: 1, parameterList: [parameter('社保', 99, '有 无')] }),
    ],
  })

  test('spreads to the riders, drops those that need it, and is priced twice', () => {
    const { panel, mainRisk, parameters, riders } = panelOf(sample())
    expect(changeParameter(panel, mainRisk, parameters[0], 1)).toEqual([
      ['socialSecurity', 1],
      ['trial'],
      ['trial', '99'],
    ])
    expect(taken(riders)).toEqual(['both'])
    expect(chosen(riders[1].parameterList![0])).toEqual(['无'])
    expect(riders[0].showFlag).toBe(0)
    changeParameter(panel, mainRisk, parameters[0], 0)
    expect(riders[0]).toMatchObject({ showFlag: 1, insured: 0 })
  })

  test('of the main risk stays there in the proposal books, that of a rider spreads', () => {
    const { panel, mainRisk, parameters, riders } = panelOf({ ...sample(), mode: 'proposal' })
    expect(changeParameter(panel, mainRisk, parameters[0], 1)).toEqual([['trial', '99']])
    expect(taken(riders)).toEqual(['only', 'both'])
    changeParameter(panel, riders[1], riders[1].parameterList![0], 1)
    expect(taken(riders)).toEqual(['both'])
  })

  test('ends at a parameter without such an option and is then priced once', () => {
    const { panel, riders } = panelOf({
      riders: [
        risk('three', { parameterList: [parameter('社保', 99, 'a b c')] }),
        risk('none', { parameterList: [{ ...parameter('社保', 99, 'a'), optionList: [] }] }),
        risk('pair', { parameterList: [parameter('社保', 99, 'a b')] }),
      ],
    })
    expect(changeParameter(panel, riders[2], riders[2].parameterList![0], 1)).toEqual([
      ['socialSecurity', 1],
      ['trial'],
    ])
    expect(chosen(riders[0].parameterList![0])).toEqual(['b'])
  })

  test.each<[Mode, string, string]>([
    ['productDetail', '社保', 'any'],
    ['proposal', 'any', '8d08879714b544e4b926e9d73869246f'],
  ])('is the same for twin riders in %s, even when the choice is refused', (mode, name, id) => {
    const riders = ['CIME_WN0', 'CIME_CN0'].map((code) =>
      risk(code, { parameterList: [{ ...parameter(name, 1, '有 无'), id }] }),
    )
    const { panel, mainRisk } = panelOf({ mode, insOrganCodeId: 8001, riders })
    mainRisk.amount = 12345
    expect(changeParameter(panel, riders[0], riders[0].parameterList![0], 1)).toEqual([fault])
    expect(riders.map(({ parameterList }) => chosen(parameterList![0]))).toEqual([['有'], ['无']])
  })
})

describe('a rider', () => {
  const waiver = (code: string, values: Partial<RiskItem> = {}) => risk(code, { exemptFlag: '1', ...values })

  test.each<[string, Partial<RiskItem>, string]>([
    ['that must go along', { insured: 1, attachType: '1' }, '此险种必须投保'],
    ['barred by single payment', { notShowBT: true }, '缴费期间/交费期间为“趸交”时，不可投保此险种。'],
  ])('%s is left as it is', (_, values, refusal) => {
    const riders = [risk('r', values)]
    const { panel } = panelOf({ parameters: [parameter('period', 7, '趸交 5年')], riders })
    expect(toggleRider(panel, riders[0])).toEqual([['refusal', refusal]])
    expect(riders[0].insured).toBe(values.insured ?? 0)
  })

  test('is taken and dropped; the application learns whether the occupation matters', () => {
    const riders = [risk('plain'), risk('class', { parameterList: [parameter('class', '4', 'a b')] })]
    const { panel } = panelOf({ riders })
    expect(toggleRider(panel, riders[0])).toEqual([['trial', undefined, false]])
    expect(toggleRider(panel, riders[1])).toEqual([['trial', undefined, true]])
    toggleRider(panel, riders[0])
    expect(taken(riders)).toEqual(['class'])
  })

  test('that waives premiums goes alone, and a long-term one needs another insured', () => {
    const riders = [waiver('L', { lengthRiskLog: 'L' }), waiver('X', { lengthRiskLog: 'X' })]
    const { panel } = panelOf({ mode: 'customerForm', riders })
    const toggle = (index: number) => toggleRider(panel, riders[index])
    const priced = [['trial', undefined, false]]
    panel.insuredIsApplicant = true
    expect(toggle(0)).toEqual([['dialog', '投保人与被投保人是同一人时不能投保']])
    expect(toggle(1)).toEqual(priced)
    expect(toggle(0)).toEqual([['dialog', '只可投保一个豁免险']])
    expect(toggle(1)).toEqual(priced)
    panel.insuredIsApplicant = false
    expect(toggle(0)).toEqual(priced)
  })

  test('hides its rival when taken, and brings it back when dropped', () => {
    const riders = [risk('HTA14'), risk('HTA16', { insured: 1 }), risk('other')]
    const { panel } = panelOf({ id: 'a640229207704a27956391f7025efc16', riders })
    const offered = () => riders.filter(({ showFlag }) => isOn(showFlag)).map(({ riskCode }) => riskCode)
    toggleRider(panel, riders[0])
    expect(offered()).toEqual(['HTA14', 'other'])
    expect(taken(riders)).toEqual(['HTA14', 'HTA16'])
    toggleRider(panel, riders[0])
    expect(offered()).toEqual(['HTA14', 'HTA16', 'other'])
  })

  test('of the proposal books has the buttons that can be used', () => {
    const { panel } = panelOf({ mode: 'proposal', parameters: [parameter('period', 7, '趸交 5年')] })
    const buttons = (values: Partial<RiskItem>) =>
      riderButtons(panel, risk('r', values)).map(({ text, chosen }) => text + (chosen ? '*' : ''))
    expect(buttons({})).toEqual(['投保', '不投保*'])
    expect(buttons({ insured: '1' })).toEqual(['投保*', '不投保'])
    expect(buttons({ attachType: '1' })).toEqual(['投保*'])
    expect(buttons({ notShowBT: true })).toEqual(['不投保*'])
  })

  test.each([
    ['1986-03-02', ['18-40', '30-39'], 1],
    ['1986-03-01', ['18-40', '40-60', '40'], 3],
    ['', [], 0],
  ])('has the age ranges of somebody born on "%s"', (birthday, ranges, position) => {
    const ages = parameter('年龄', 0, '18-40 30-39 40-60 40')
    const product = (insOrganCodeId: number) =>
      panelOf({ insOrganCodeId, riders: [risk('r', { parameterList: [ages] })] }).product
    chooseAgeRanges(product(8021), birthday, '2026-03-01')
    expect(chosen(ages)).toEqual(['18-40'])
    chooseAgeRanges(product(8091), birthday, '2026-03-01')
    expect(chosen(ages)).toEqual(ranges)
    expect(ages.selectIndex).toBe(position)
  })
})

test('the basic part fixes the longest term and hides two riders, which every other choice takes', () => {
  const parameters = [parameter('投保选择', 0, '基础部分 全部'), parameter('保障年限', 0, '10年 20年 终身')]
  const riders = [risk('CNED_RN0'), risk('CIED_UN0'), risk('other')]
  const { panel, mainRisk } = panelOf({ mode: 'proposal', insOrganCodeId: '8001', parameters, riders })
  const shown = () => [...parameterRows(panel, mainRisk).map((row) => row.parameter), ...riderBlocks(panel)].length
  settleBasicPart(panel)
  expect([chosen(parameters[1]), taken(riders), shown()]).toEqual([['终身'], [], 2])
  changeParameter(panel, mainRisk, parameters[0], 1)
  expect([taken(riders), shown()]).toEqual([['CNED_RN0', 'CIED_UN0'], 5])
  expect(riderButtons(panel, riders[0]).map(({ text }) => text)).toEqual(['投保'])
})

describe('on screen', () => {
  let close = () => {}
  beforeEach(() => vi.useFakeTimers())
  afterEach(() => close())

  function show(sample: Sample) {
    const { panel, ...rest } = panelOf(sample)
    const product = reactive(panel.product)
    const trials: unknown[][] = []
    const onTrial = (...change: unknown[]) => trials.push(change)
    document.body.innerHTML = '<div id="app"><div id="page"></div></div>'
    const app = createApp({ render: () => h(TrialPanel, { product, mode: panel.mode, onTrial }) })
    app.provide(pageKey, createPage('/pages/product/detail', pages['/pages/login/login'], {}))
    app.mount('#page')
    close = () => app.unmount()
    const button = (text: string) =>
      [...document.querySelectorAll('button')].find((it) => it.textContent?.replace('\ue63c', '').trim() === text)!
    return { ...rest, product, trials, button }
  }

  test('a typed amount stays while a price comes, and is priced once its input is left', async () => {
    const { product, trials } = show({})
    const input = document.querySelector('input')!
    const type = (text: string) => {
      input.value = text
      input.dispatchEvent(new Event('input'))
    }
    type('3')
    product.mainRisk = risk('主险', { amount: 50000 })
    await nextTick()
    expect(input.value).toBe('3')
    type('300000')
    expect([product.mainRisk.amount, trials.length]).toEqual([50000, 0])
    input.dispatchEvent(new Event('blur'))
    expect([product.mainRisk.amount, trials.length]).toEqual(['300000', 1])

    product.mainRisk.amount = 50000
    await nextTick()
    input.dispatchEvent(new Event('blur'))
    expect([input.value, trials.length]).toEqual(['50000', 1])
  })

  test('the panel follows a price that replaces the risks', async () => {
    const { product, trials, button } = show({ parameters: [parameter('frequency', 9, '12-年交 1-月交')] })
    button('月交').click()
    expect(trials).toEqual([[9, undefined]])
    product.mainRisk = risk('主险', { parameterList: [parameter('customer', 3, '1-甲 2-乙')] })
    await nextTick()
    button('乙').click()
    expect(chosen(product.mainRisk.parameterList![0])).toEqual(['2-乙'])
  })

  test('a double tap takes a rider once', async () => {
    const { product, button } = show({ riders: [risk('附加险')] })
    button('附加险选择').click()
    await nextTick()
    const taps = [0, 500, 2000].map((wait) => {
      vi.advanceTimersByTime(wait)
      button('附加险').click()
      return taken(product.additionalRiskList!).length
    })
    expect(taps).toEqual([1, 1, 0])
  })

  test('without riders on offer the chooser stays closed', async () => {
    const { button } = show({ riders: [risk('附加险', { showFlag: 0 })] })
    button('附加险选择').click()
    await nextTick()
    expect(prompts.toast).toBe('暂无附加险可选')
    expect(button('附加险')).toBeUndefined()
  })
})
