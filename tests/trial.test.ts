import { beforeEach, describe, expect, test, vi } from 'vitest'
import { useTrial } from '@/components/trial/useTrial'
import { productRules } from '@/domain/productRules'
import { amountFault, correctAmounts } from '@/domain/trial/amounts'
import { typeAmount } from '@/domain/trial/changes'
import { paysMonthly, shortenNames } from '@/domain/trial/choices'
import { applyReply, firstRequest, trialRequest } from '@/domain/trial/exchange'
import type { Product, RiskItem, RiskParameter, TrialReply } from '@/domain/trial/product'

const minimumProduct = 'c2f7bb7a29da475b86d78567506bfc90'
const { minimum } = productRules[minimumProduct]
const annuity = '6d25432950154e5ea94a911cef35808e'

function parameter(id: string, type: number, names: string[], chosen = 0): RiskParameter {
  const optionList = names.map((name, index) => ({ id: name, name, checked: index === chosen ? '1' : '0' }))
  return { id, name: '缴费期间', type, optionList }
}
function risk(values: Partial<RiskItem> = {}): RiskItem {
  const bounds = { amount: 20000, minAmount: 10000, maxAmount: 50000, rangeAmountMultiple: 1000 }
  return { riskId: 'r', riskCode: 'R', riskName: '金生', countName: '保额', amountType: 1, ...bounds, ...values }
}
const raised = () => risk({ minAmount: 1000, parameterList: [parameter(minimum!.parameter, 0, [minimum!.option])] })

describe('an amount', () => {
  const other = { id: '1', insOrganCodeId: '8021' }
  const strict = { id: '1', insOrganCodeId: 8091 }

  test.each([
    [other, { amount: '20000' }, ''],
    [other, { amount: '020000' }, '金生保额填写仅支持正整数'],
    [other, { amount: 20000.5 }, '金生保额填写仅支持正整数'],
    [other, { amount: '' }, '金生保额填写仅支持正整数'],
    [other, { amount: 60000 }, '金生保额不得超过50000或少于10000'],
    [other, { amount: 10500 }, '金生保额只能是1000倍数'],
    [other, { amount: 60000, maxAmount: null }, ''],
    [other, { amount: 9000, maxAmount: null }, '金生保额不得少于10000'],
    [other, { amount: 60000, minAmount: undefined }, '金生保额不得超过50000'],
    [other, { rangeAmountMultiple: undefined }, '金生保额只能是0倍数'],
    [strict, { amount: 60000 }, ''],
    [strict, { amount: 9000 }, '金生保额必须大于等于10000,且为1000的整数倍'],
    [strict, { amount: 10500 }, '金生保额必须为1000的整数倍'],
  ])('of %o with %o', (product, values, fault) => {
    expect(amountFault(product, risk(values))).toBe(fault)
  })

  test.each([
    ['500,000', '500000'],
    [' 500，000 元', '500000'],
    ['50万', '500000'],
    ['1.5万元', '15000'],
    ['1.5', '1.5'],
    ['五十万', '五十万'],
    ['', ''],
  ])('typed as "%s" is %s', (text, amount) => {
    const mainRisk = risk()
    typeAmount(mainRisk, text)
    expect(mainRisk.amount).toBe(amount)
  })

  test('has a raised minimum with one option of two products, for one of them in the panel only', () => {
    const mainRisk = { ...raised(), amount: 3000 }
    const fault = (id: string, checker?: 'panel' | 'proposal') => amountFault({ id, mainRisk }, mainRisk, checker)
    expect(fault(minimumProduct)).toBe('金生保额不得少于5000')
    expect(fault(minimumProduct, 'proposal')).toBe('')
    expect(fault('535d0fe3553148fbad098ad6d7bfa08b')).toBe('')
    expect(fault('535d0fe3553148fbad098ad6d7bfa08b', 'panel')).toBe('金生保额不得超过50000或少于5000')
  })
})

describe('the correction before a trial', () => {
  const amounts = ({ mainRisk, additionalRiskList }: Product) =>
    [mainRisk, ...additionalRiskList!].map((r) => r?.amount)

  test('puts a failing main amount right and leaves the riders alone', () => {
    const product: Product = {
      id: '1',
      mainRisk: risk({ amount: 1 }),
      additionalRiskList: [risk({ insured: 1, amount: 1 })],
    }
    expect(correctAmounts(product)).toEqual(['金生保额不得超过50000或少于10000'])
    expect(amounts(product)).toEqual([10000, 1])
  })

  test('puts taken riders right; chosen amounts and riders marked by a text are left', () => {
    const riders = [
      { insured: 1 },
      { insured: '1' },
      { insured: 0 },
      { insured: 1, amountType: 0 },
      { insured: 1, amountType: '3' },
    ]
    const additionalRiskList = riders.map((rider) => risk({ ...rider, amount: 1 }))
    const product: Product = { id: '1', mainRisk: risk(), additionalRiskList }
    expect(correctAmounts(product)).toHaveLength(2)
    expect(amounts(product)).toEqual([20000, 10000, 1, 1, 1, 10000])
  })

  test('goes by the raised minimum', () => {
    const product: Product = { id: minimumProduct, mainRisk: { ...raised(), amount: 3000 } }
    correctAmounts(product)
    expect(product.mainRisk!.amount).toBe(5000)
  })
})

describe('a trial', () => {
  const reply = (mainRisk: RiskItem, riders: RiskItem[] = [], more: Partial<TrialReply> = {}): TrialReply => ({
    productRateVO: { mainRisk, additionalRiskList: riders, computeResult: 1200.5, minBirthday: '1970-01-01 00:00:00' },
    ...more,
  })

  test('first asks for the defaults, later with what was chosen', () => {
    expect(firstRequest({ id: '1' })).toEqual({ productId: '1' })
    expect(firstRequest({ id: '1', initDate: '1990-01-01' })).toEqual({ productId: '1', birthday: '1990-01-01' })
    const chosen = { birthday: '1990-01-01', mainRisk: risk(), additionalRiskList: [risk()] }
    expect(trialRequest({ id: '1', ...chosen, computeResult: 1 })).toEqual({ productId: '1', ...chosen })
  })

  test('replaces the state, empty values too, but keeps birthday limits that do not come', () => {
    const product: Product = {
      id: '1',
      maxBirthday: '2000-01-01',
      insureBirthday: '1980-01-01',
      riskClauses: [{ clauseName: 'a' }],
    }
    expect(applyReply(product, reply(risk(), [], { validateMsg: '超过年龄' }))).toEqual({
      computeTip: '超过年龄',
      dialog: '',
    })
    expect(product).toMatchObject({
      minBirthday: '1970-01-01 00:00:00',
      maxBirthday: '2000-01-01',
      computeResult: 1200.5,
    })
    expect([product.insureBirthday, product.riskClauses, product.computeResult2]).toEqual([
      undefined,
      undefined,
      undefined,
    ])
  })

  test('paid at once bars long-term riders of products for individuals', () => {
    const riders = () => [
      risk({ insured: 1, lengthRiskLog: 'X' }),
      risk({ insured: 1, lengthRiskLog: 'L', notShowBT: true }),
    ]
    const states = (prodSort: string, period: string) => {
      const product: Product = { id: '1', prodSort }
      applyReply(product, reply(risk({ parameterList: [parameter('p', 7, [period, '10年'])] }), riders()))
      return product.additionalRiskList!.map(({ insured, notShowBT }) => [insured, notShowBT])
    }
    expect(states('2', '趸交')).toEqual([
      [0, true],
      [1, false],
    ])
    expect(states('1', '趸交')).toEqual([
      [1, undefined],
      [1, true],
    ])
    expect(states('2', '5年')).toEqual([
      [1, undefined],
      [1, true],
    ])
  })

  test('counts a typed premium exactly, and one premium as the total for two products', () => {
    const total = (id: string, values: Partial<RiskItem>) => {
      const product: Product = { id }
      applyReply(product, reply(risk(values)))
      return [product.computeResult, product.computeResult2]
    }
    expect(total('1', { countName: '保费', premium: 1000, amount: '1500' })).toEqual([1200.5, '1700.50'])
    expect(total('1', { countName: '年交保费', premium: '1200.4', amount: '0.2' })).toEqual([1200.5, '0.30'])
    expect(total('17c58d896d784275856104c8819955a2', { premium: '99.9' })).toEqual(['99.9', undefined])
  })

  test('tells the annuity minimum of the chosen option, and raises it for the next trial', () => {
    const { parameter: id, amounts } = productRules[annuity].minimumByOption!
    const [option] = Object.keys(amounts)
    const choice = parameter(id, 0, [option])
    choice.optionList[0].name = '趸交'
    const product: Product = { id: annuity }
    const outcome = applyReply(
      product,
      reply(risk({ amount: 80000, parameterList: [choice] }), [], { validateMsg: 'x' }),
    )
    const text = '百年悦爱一生养老年金保险缴费期间选择为趸交时，保费最少输入100000'
    expect(outcome).toEqual({ computeTip: text, dialog: text })
    expect(product.mainRisk!.minAmount).toBe(100000)
  })

  test('lets the pickers stand where the choices are', () => {
    const product: Product = { id: '1' }
    const rider = risk({
      amountType: '0',
      amount: '20000',
      fixedAmountList: [10000, 20000],
      parameterList: [parameter('p', 0, ['a', 'b'], 1)],
    })
    const withoutOptions = { id: 'q', name: 'q', type: 0 } as RiskParameter
    const unnamed = { ...withoutOptions, optionList: [{ id: 'o', checked: '0' }] } as RiskParameter
    const mainRisk = risk({ parameterList: [parameter('p', 0, ['a', 'b'], -1), withoutOptions, unnamed] })
    applyReply(product, reply(mainRisk, [rider]))
    shortenNames(product.mainRisk)
    expect(product.mainRisk!.parameterList).toMatchObject([
      { selectIndex: 0 },
      { optionList: [] },
      { optionList: [{ nameContent: '' }] },
    ])
    expect(product.additionalRiskList![0]).toMatchObject({ coverageIndex: 1, parameterList: [{ selectIndex: 1 }] })
  })

  test.each([
    [['1-月交', '12-年交'], true],
    [['12-年交', '1-月交'], false],
    [['10'], false],
  ])('paid as %j is monthly: %s', (names, monthly) => {
    expect(paysMonthly(risk({ parameterList: [parameter('f', 9, names)] }))).toBe(monthly)
  })
})

describe('the exchange', () => {
  type Answer = (reply: object | 'lost') => Promise<unknown>
  let answers: Answer[]
  let asked: object[]
  let outcomes: unknown[]
  beforeEach(() => {
    ;[answers, asked, outcomes] = [[], [], []]
    vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
    vi.stubGlobal('fetch', (_: string, { body }: RequestInit) => {
      asked.push(JSON.parse(String(body)))
      return new Promise((resolve, reject) => {
        answers.push((reply) => {
          if (reply === 'lost') reject(new TypeError('offline'))
          else resolve(Response.json(reply))
          return vi.advanceTimersByTimeAsync(0)
        })
      })
    })
  })

  const priced = (computeResult: number) => {
    const productRateVO = { mainRisk: { riskId: 'r' }, additionalRiskList: null, computeResult }
    return { code: '200', data: { productRateVO } }
  }
  function start() {
    const covers: Promise<unknown>[] = []
    const trial = useTrial<{ birthday: string }>({
      take: ({ productRateVO: it }) => outcomes.push([it.computeResult, it.additionalRiskList]),
      miss: (reason) => outcomes.push(reason),
      during: (pricing) => covers.push(pricing),
    })
    async function price(birthday?: string) {
      trial.price(() => (birthday ? { birthday } : undefined))
      await vi.advanceTimersByTimeAsync(0)
    }
    return { ...trial, price, covers }
  }

  test.each<[string, object | 'lost']>([
    ['price', priced(6951)],
    ['failure', 'lost'],
  ])('drops the %s of an earlier request, whichever comes last', async (_, late) => {
    const { price, missed, settled, covers } = start()
    await price('1996-01-01')
    await price('1970-01-01')
    const settling = vi.fn()
    settled()!.then(settling)
    await answers[0](late)
    expect([outcomes, settling.mock.calls.length]).toEqual([[], 0])
    await answers[1](priced(19677))
    expect([outcomes, settling.mock.calls.length, missed.value]).toEqual([[[19677, []]], 1, false])
    expect([covers.length, settled()]).toEqual([1, undefined])
  })

  test('drops what is on its way once there is no price for what is chosen', async () => {
    const { price, settled, missed, repeat } = start()
    await price('1996-01-01')
    await answers[0]('lost')
    await price('1996-01-01')
    await price()
    await answers[1](priced(6951))
    repeat()
    await settled()
    expect([outcomes, asked.length, missed.value]).toEqual([['网络连接失败，请检查网络'], 2, false])
  })

  test.each<[string, object | 'lost', string]>([
    ['nothing', 'lost', '网络连接失败，请检查网络'],
    ['a refusal', { code: 300, message: '暂停销售' }, '暂停销售'],
    ['a refusal without a word', { code: 300 }, '保费试算失败，请重试'],
    ['no data', { code: 200, data: null }, '保费试算失败，请重试'],
    ['a reason in place of a price', { code: 200, data: { validateMsg: '超过年龄' } }, '超过年龄'],
  ])('answered with %s tells why and can be repeated, once for a double tap', async (_, answer, reason) => {
    const { price, missed, repeat, settled } = start()
    await price('1996-01-01')
    await answers[0](answer)
    expect([outcomes, missed.value, settled()]).toEqual([[reason], true, undefined])
    repeat()
    repeat()
    await vi.advanceTimersByTimeAsync(0)
    expect([asked, missed.value]).toEqual([[{ birthday: '1996-01-01' }, { birthday: '1996-01-01' }], false])
    await answers[1](priced(6951))
    expect(outcomes).toEqual([reason, [6951, []]])
  })
})
