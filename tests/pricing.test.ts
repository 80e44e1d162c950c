import { beforeEach, describe, expect, it, test } from 'vitest'
import { routeProduct } from '@/components/catalogue/routeProduct'
import type { CatalogueProduct } from '@/domain/catalogue'
import { productRule, productRules } from '@/domain/productRules'
import { correctAmounts } from '@/domain/trial/amounts'
import { chooseAt, chosenOption } from '@/domain/trial/choices'
import { applyReply, firstRequest, trialRequest } from '@/domain/trial/exchange'
import type { Product, RiskItem, TrialReply } from '@/domain/trial/product'
import { pages } from '@/pages'
import { createDemo, type Demo } from '../demo'
import { products } from '../demo/sale/catalogue'

const site = 'http://demo.test/2.0'
const illness = '804abbf52a18408d8ea631a0a6552af1'
const medical = 'f862b193334048cd80bac7b06421a100'
const accident = '03454a49ac7642679a1e393a32cd4531'
const pension = '1f79d45a386642a6875eb72dc1bb6dff'
const women = '5f660e14eb2342e88e5c0404ccef60e5'
const rivals = 'a640229207704a27956391f7025efc16'
const byClass = 'af4b7919000442a3b60e161469a9e6da'

const sold = products.filter((product) => routeProduct(product as CatalogueProduct, '', '').to === 'detail')

let demo: Demo
beforeEach(() => {
  demo = createDemo()
  demo.tokens.set('a token', demo.agents[0])
})

async function post<Data>(path: string, body: BodyInit, type?: string) {
  const headers = { token: 'a token', ...(type && { 'content-type': type }) }
  const request = new Request(`${site}/prod/api/product/${path}`, { method: 'POST', body, headers })
  return (await demo.fetch(request)).json() as Promise<{ code: number; message: string; data: Data }>
}
const priceWith = (request: object) =>
  post<TrialReply>('productComputeChange', JSON.stringify(request), 'application/json')

/** The product as its page has it after the first trial. */
async function open(productId: string) {
  const { data: product } = await post<Product>('productDetailsInit', new URLSearchParams({ productId }))
  const { data: reply } = await priceWith(firstRequest(product))
  expect(applyReply(product, reply)).toEqual({ computeTip: '', dialog: '' })
  return product
}

/** Prices the product as it is chosen; gives why it can't be sold. */
async function price(product: Product, more = {}) {
  const { code, message, data } = await priceWith({ ...trialRequest(product), ...more })
  return code === 200 ? applyReply(product, data).computeTip : `${code} ${message}`
}

function pick(risk: RiskItem | undefined, name: string, option: string) {
  const parameter = risk!.parameterList!.find((parameter) => parameter.name === name)!
  const position = parameter.optionList.findIndex(({ name }) => name === option)
  expect(chooseAt(parameter, position)).toBe(true)
}
const rider = ({ additionalRiskList }: Product, code: string) =>
  additionalRiskList!.find(({ riskCode }) => riskCode === code)!
const take = (product: Product, code: string) => void (rider(product, code).insured = 1)

type Change = (product: Product) => unknown
const choose =
  (name: string, option: string): Change =>
  ({ mainRisk }) =>
    pick(mainRisk, name, option)
const born =
  (birthday: string): Change =>
  (product) =>
    (product.birthday = birthday)
const amount =
  (amount: number | string): Change =>
  ({ mainRisk }) =>
    (mainRisk!.amount = amount)
const taking =
  (...codes: string[]): Change =>
  (product) =>
    codes.forEach((code) => take(product, code))

const yearsAgo = (years: number) => `${new Date().getFullYear() - years}-01-01`

describe('a trial', () => {
  it.each(sold)('prices $prodName at first, and again with its own reply', async ({ id }) => {
    const product = await open(id)
    const { computeResult } = product
    expect(Number(computeResult)).toBeGreaterThan(0)
    expect(correctAmounts(product)).toEqual([])
    expect(await price(product)).toBe('')
    expect(product.computeResult).toBe(computeResult)
  })

  it.each(sold)('gives back every choice of $prodName', async ({ id }) => {
    const product = await open(id)
    const parameters = () => [product.mainRisk!, ...product.additionalRiskList!].flatMap((risk) => risk.parameterList!)
    for (const [index, { name, optionList }] of parameters().entries()) {
      if (name === '年龄') continue
      for (const position of optionList.keys()) {
        chooseAt(parameters()[index], position)
        await price(product)
        expect(chosenOption(parameters()[index])).toEqual({ ...optionList[position], checked: '1' })
      }
    }
  })

  it('takes over amounts, riders and birthdays', async () => {
    const product = await open(illness)
    Object.assign(product, { birthday: yearsAgo(20), insureBirthday: yearsAgo(45) })
    Object.assign(product.mainRisk!, { amount: '250000' })
    Object.assign(rider(product, 'HCB01'), { insured: 1, amount: 200 })
    expect(await price(product)).toBe('')
    expect(product).toMatchObject({ birthday: yearsAgo(20), insureBirthday: yearsAgo(45) })
    expect(product.mainRisk!.amount).toBe('250000')
    expect(product.additionalRiskList!.map(({ insured }) => insured)).toEqual([0, 0, 1])
    expect(rider(product, 'HCB01').amount).toBe(200)
  })

  it('is exact', async () => {
    const product = await open(illness)
    // 1286.00 for 100000, × 1.3 at 30, × 1.1 for a man, × 1.05 over 20 years, × 1.2 for life
    expect(product.computeResult).toBe('6951.34')
    amount(800000)(product)
    await price(product)
    expect(product.computeResult).toBe('18536.92')
  })

  const nothing = () => {}
  it.each<[what: string, product: string, cheap: Change, dear: Change]>([
    ['age', illness, born(yearsAgo(20)), born(yearsAgo(40))],
    ['sex', illness, choose('性别', '女'), choose('性别', '男')],
    ['amount', illness, amount(100000), amount(110000)],
    ['payment period', illness, choose('交费期间', '30年交'), choose('交费期间', '10年交')],
    ['insured period', illness, choose('保障期间', '至70周岁'), choose('保障期间', '终身')],
    ['riders', illness, taking('HCB01'), taking('HCB01', 'WVI01')],
    ['social security', medical, choose('社保', '有社保'), choose('社保', '无社保')],
    ['payment frequency', medical, choose('交费频率', '1-月交'), choose('交费频率', '12-年交')],
    ['occupation class', accident, choose('职业类别', '1-3类'), choose('职业类别', '4类')],
    ['shares', '3e6f9c72b1d04a85978ce0d4a5b3f217', nothing, amount(2)],
    // Here the agent enters the premium, and the price is what it buys.
    ['age at an annuity', pension, born(yearsAgo(60)), born(yearsAgo(30))],
  ])('costs more or less by %s', async (_, id, cheap, dear) => {
    const totalWith = async (change: Change) => {
      const product = await open(id)
      change(product)
      expect(await price(product)).toBe('')
      return Number(product.computeResult)
    }
    expect(await totalWith(cheap)).toBeLessThan(await totalWith(dear))
  })

  it("asks for the applicant where the price depends on that person's age and sex", async () => {
    const product = await open(illness)
    expect(product.showInsureFlag).toBe('0')
    const waiver = async (change: Change) => {
      taking('WVA01')(product)
      change(product)
      expect(await price(product)).toBe('')
      return Number(rider(product, 'WVA01').premium)
    }
    const young = await waiver((product) => (product.insureBirthday = yearsAgo(25)))
    const old = await waiver((product) => (product.insureBirthday = yearsAgo(50)))
    const woman = await waiver((product) => pick(rider(product, 'WVA01'), '投保人性别', '女'))
    expect(product.showInsureFlag).toBe('1')
    expect(young).toBeLessThan(woman)
    expect(woman).toBeLessThan(old)
  })
})

describe('what is not sold', () => {
  it.each<[string, Change, string]>([
    [illness, born(yearsAgo(62)), '400 被保险人年龄须为出生满28天-60周岁'],
    [illness, (product) => (product.insureBirthday = yearsAgo(10)), '400 投保人年龄须为18-70周岁'],
    [illness, amount('12.5'), '400 岁禾康佑一生重大疾病保险保额填写有误'],
    [illness, amount(90000), '岁禾康佑一生重大疾病保险保额不得低于100000'],
    [illness, amount(105000), '岁禾康佑一生重大疾病保险保额须为10000的整数倍'],
    [accident, amount(150000), '明岳平步意外伤害保险保额不在可选范围内'],
    [accident, choose('职业类别', '5-6类'), '明岳平步意外伤害保险不承保职业类别为“5-6类”的客户'],
    [women, choose('性别', '男'), '岁禾木兰女性特定疾病保险不承保性别为“男”的客户'],
    [
      rivals,
      taking('HTA14', 'HTA16'),
      '附加院外特定药品费用保险（标准版）与附加院外特定药品费用保险（升级版）不可同时投保',
    ],
  ])('in %s is refused or warned of', async (id, change, reason) => {
    const product = await open(id)
    change(product)
    expect(await price(product)).toBe(reason)
  })

  it('begins the day after the limits', async () => {
    const product = await open(illness)
    const [first, last] = [product.minBirthday!, product.maxBirthday!]
    expect(first).toMatch(/^\d{4}\/\d\d\/\d\d 00:00:00$/)
    const dayFrom = (limit: string, days: number) => {
      const [year, month, day] = limit.slice(0, 10).split('/').map(Number)
      return new Date(Date.UTC(year, month - 1, day + days)).toISOString().slice(0, 10)
    }
    const codes = [dayFrom(first, 0), dayFrom(last, 0), dayFrom(first, -1), dayFrom(last, 1)].map(async (birthday) => {
      return (await priceWith({ productId: illness, birthday })).code
    })
    expect(await Promise.all(codes)).toEqual([200, 200, 400, 400])
  })

  it('depends on what else is chosen', async () => {
    const product = await open(illness)
    amount(600000)(product)
    expect(await price(product)).toBe('')
    born(yearsAgo(45))(product)
    expect(await price(product)).toBe('岁禾康佑一生重大疾病保险保额不得高于500000')

    const insured = await open(medical)
    taking('SWB01')(insured)
    expect(await price(insured)).toBe('')
    choose('社保', '无社保')(insured)
    expect(await price(insured)).toBe('附加特需医疗保险只可与社保“有社保”一同投保')
    rider(insured, 'SWB01').insured = 0
    await price(insured)
    expect(rider(insured, 'SWB01').showFlag).toBe(0)
  })

  it('follows the occupation class that an application names', async () => {
    const product = await open(byClass)
    taking('FAC01')(product)
    expect(await price(product, { realJobLevel: '4' })).toBe('')
    expect(chosenOption(rider(product, 'FAC01').parameterList![1])!.name).toBe('4类')
    expect(await price(product, { realJobLevel: 'S' })).toBe('附加家庭意外伤害保险不承保该职业类别的客户')
  })
})

test('the products have the choices on which the app has rules', async () => {
  for (const [id, { minimum, minimumByOption, questionnaire, advice, rivalRiders = [] }] of Object.entries(
    productRules,
  )) {
    const needed = [
      ...[minimum, questionnaire].flatMap((rule) => (rule ? [[rule.parameter, [rule.option]] as const] : [])),
      ...(minimumByOption ? [[minimumByOption.parameter, Object.keys(minimumByOption.amounts)] as const] : []),
      ...Object.entries(advice?.when ?? {}),
    ]
    const { mainRisk, additionalRiskList } = await open(id)
    for (const [parameterId, options] of needed) {
      const parameter = mainRisk!.parameterList!.find(({ id }) => id === parameterId)
      expect(parameter?.optionList.map(({ id }) => id)).toEqual(expect.arrayContaining([...options]))
    }
    expect(additionalRiskList!.map(({ riskCode }) => riskCode)).toEqual(expect.arrayContaining(rivalRiders))
  }
})

describe('a health notice in the app', () => {
  it('is there for every product that asks for one, and for no other', async () => {
    const asking = []
    for (const { id } of sold) if ((await open(id)).healthType === '1') asking.push(`/pages/inform/${id}`)
    const notices = Object.keys(pages).filter((route) => /inform\/[0-9a-f]{32}$/.test(route))
    expect(asking.toSorted()).toEqual(notices.toSorted())
  })

  it('finds the riders on which its questions depend', async () => {
    const waived = sold.filter(({ id }) => productRule(id).waiverNotice)
    expect(waived).toHaveLength(3)
    for (const { id } of waived) {
      const waiver = { exemptFlag: '1', lengthRiskLog: 'L' }
      expect((await open(id)).additionalRiskList).toContainEqual(expect.objectContaining(waiver))
    }
    for (const { id } of sold.filter(({ insOrganCodeId }) => insOrganCodeId === '8001')) {
      const parameters = (await open(id)).additionalRiskList!.flatMap(({ parameterList = [] }) => parameterList)
      const first = parameters.find(({ name }) => name === '社保')!
      expect([first.type, first.optionList.map(({ name }) => name)]).toEqual(['99', ['有社保', '无社保']])
    }
  })
})

test('every document, notice and picture that a product names is there', async () => {
  const addresses = new Set<string>()
  for (const { id } of sold) {
    const product = await open(id)
    const pictures = [product.bannerImageUrl, product.shareImageUrl].map((path) => site + path)
    const inText = [...product.prodFeature!.matchAll(/src="(.+?)"/g)].map(([, address]) => address)
    const documents = [product.outerLink, ...product.riskClauses!.map(({ value }) => value)]
    for (const address of [...pictures, ...inText, ...documents]) if (address) addresses.add(address)
  }
  const replies = await Promise.all([...addresses].map((address) => demo.fetch(new Request(address))))
  expect([...addresses].filter((_, index) => !replies[index].ok)).toEqual([])
})
