import { beforeEach, describe, expect, test } from 'vitest'
import { routeProduct } from '@/components/catalogue/routeProduct'
import type { CatalogueProduct } from '@/domain/catalogue'
import type { InsureForm } from '@/domain/application/form'
import {
  buildForm,
  control,
  isKind,
  type FormModule,
  type InsureItem,
  type ServedItem,
} from '@/domain/application/items'
import { interimRecord } from '@/domain/application/record'
import { choiceValue } from '@/domain/application/values'
import { applicationPage, generalForm } from '@/domain/trial/handoff'
import type { TrialReply } from '@/domain/trial/product'
import { createDemo, type Demo } from '../demo'
import { products } from '../demo/sale/catalogue'
import type { reopen as reopened } from '../demo/sale/application/saved'

const illness = '804abbf52a18408d8ea631a0a6552af1'
const schoolFund = '947a92b3cead4fafa8aa8762fd01462e'
const doubleAccount = 'af4b7919000442a3b60e161469a9e6da'

const applied = products.filter(
  (product) =>
    routeProduct(product as CatalogueProduct, '', '').to === 'detail' && applicationPage(product) === generalForm,
)

let demo: Demo
beforeEach(() => {
  demo = createDemo()
  demo.agents.forEach((agent, index) => demo.tokens.set(`token ${index}`, agent))
})

async function request<Data>(path: string, body?: object | URLSearchParams, agent = 0) {
  const isForm = body instanceof URLSearchParams
  const type = isForm ? 'application/x-www-form-urlencoded' : 'application/json'
  const init = body && { method: 'POST', body: isForm ? body : JSON.stringify(body) }
  const headers = { token: `token ${agent}`, 'content-type': type }
  const reply = await demo.fetch(new Request(`http://demo.test/2.0/prod${path}`, { ...init, headers }))
  return (await reply.json()) as { code: number; data: Data }
}

const itemsOf = async (productId: string) =>
  (await request<ServedItem[]>('/api/insured/selectInsureItem', { productId })).data
const build = (items: ServedItem[], insuredId = '') => buildForm(items, { insuredId, insurer: 8021 })
const fieldsOf = (form: FormModule[]) => form.flatMap(({ moduleList }) => moduleList)
const find = (form: FormModule[], label: string) => fieldsOf(form).find((item) => item.label === label)!

test.each(applied)('the form of $prodName has the order that the rules rely on', async ({ id }) => {
  const form = build(await itemsOf(id))
  const [applicant, insured, beneficiaries] = [form[0], form[1], form.at(-1)!]
  const captions = [applicant, insured, beneficiaries].map(({ moduleName }) => moduleName)
  expect(captions).toEqual(['投保人信息', '被保人信息', '受益人信息'])

  const [relation] = insured.moduleList
  expect([relation.defType, relation.label, relation.optValues[0].label]).toEqual(['-1', 'relaToAppnt', '00'])
  expect(find(form, 'appntIdType').optValues[0]).toMatchObject({ label: '0', name: '身份证' })
  expect(isKind(beneficiaries.moduleList[0], control.beneficiaries)).toBe(true)

  const fields = fieldsOf(form)
  expect(new Set(fields.map(({ label }) => label)).size).toBe(fields.length)
  // A key that nobody knows would ask for nothing.
  expect(fields.filter(({ name }) => !name)).toEqual([])
  const isChoice = (item: InsureItem) => isKind(item, control.choice) || isKind(item, control.dropDown)
  const strayDefaults = fields.filter((item) => isChoice(item) && item.defValue && item.selIndex === undefined)
  expect(strayDefaults).toEqual([])
})

test('children are insured by somebody else', async () => {
  const relationOf = async (productId: string) => find(build(await itemsOf(productId)), 'relaToAppnt').defValue
  expect([await relationOf(illness), await relationOf(schoolFund)]).toEqual(['本人', '子女'])
})

describe('a saved application', () => {
  const answers: Record<string, string> = {
    appntName: '王芳',
    appntIdType: '护照:1',
    appntJobCode: '一般职业:00,-机关、团体、企事业单位:0001,-内勤人员:0001001,1',
    appntArea: '河北省:130000-石家庄市:130100-长安区:130102',
    relaToAppnt: '子女:32',
    insuredName: '王小明',
    insuredIdExpDate: '1',
    dispute: '仲裁:2',
    arbitration: '石家庄仲裁委员会',
  }

  /** The form as the agent leaves it. */
  async function fillIn(changes: Record<string, string> = {}) {
    const form = build(await itemsOf(illness))
    for (const [label, value] of Object.entries({ ...answers, ...changes })) find(form, label).subValue = value
    const { data } = await request<TrialReply>('/api/product/productComputeChange', { productId: illness })
    return { insureItemList: form, productInfo: { id: illness, ...data.productRateVO }, apiHealthNoticeVoList: [] }
  }
  const save = async (form: object, insuredId = '', agent = 0) =>
    request<string>('/api/insured/preserve', interimRecord({ ...form, insuredId } as InsureForm), agent)
  const reopen = (insuredId: string, agent = 0) =>
    request<ReturnType<typeof reopened>>('/api/insured/insuredInfo', { insuredId }, agent)

  test('comes back as it was saved', async () => {
    const filled = await fillIn()
    find(filled.insureItemList, 'beneficiary').beneficiaryList = [
      { id: 'module_1', relaToInsured: '父母:31', name: '王建国', grede: 1, lot: '100' },
    ]
    const { data: id } = await save(filled)
    const { data: saved } = await reopen(id)
    expect(saved).toMatchObject({ id, productId: illness, organCode: '8021' })
    expect(saved.apiRateComputeVO).toMatchObject({ mainRisk: filled.productInfo.mainRisk })

    const form = build(saved.apiInsuredItemList, id)
    expect(find(form, 'beneficiary').beneficiaryList).toMatchObject([
      { relaToInsuredP: '父母', name: '王建国', lot: '100' },
    ])
    const valuesOf = (form: FormModule[]) =>
      fieldsOf(form).map(({ itemId, label, subValue }) => [itemId, label, label === 'beneficiary' || subValue])
    expect(valuesOf(form)).toEqual(valuesOf(filled.insureItemList))
  })

  test('is saved again under its id, and is its agent’s alone', async () => {
    const { data: id } = await save(await fillIn())
    expect(await save(await fillIn({ appntName: '王方' }), id)).toMatchObject({ code: 200, data: id })
    const form = build((await reopen(id)).data.apiInsuredItemList, id)
    expect(find(form, 'appntName').subValue).toBe('王方')

    expect((await save(await fillIn())).data).not.toBe(id)
    expect([(await reopen(id, 1)).code, (await save(await fillIn(), id, 1)).code]).toEqual([400, 400])

    const page = await (await demo.fetch(new Request('http://demo.test/demo'))).text()
    expect(page).toContain('王方为王小明投保')
  })
})

interface Region {
  name: string
  code: string
  parentCode: string
  apiCityList: Region[]
}

test('regions lie within one another; banks know no districts', async () => {
  const regionsFor = async (prodId: string) => (await request<Region[]>('/api/InsuredArea/selectArea', { prodId })).data
  const within = ({ code, apiCityList }: Region) => {
    expect(apiCityList.filter(({ parentCode }) => parentCode !== code)).toEqual([])
    return apiCityList
  }
  const provinces = await regionsFor(illness)
  const districts = provinces.flatMap(within).flatMap(within)
  expect(provinces.map(({ name }) => name)).toContain('河北省')
  expect(districts.find(({ code }) => code === '130102')).toMatchObject({ name: '长安区', apiCityList: [] })

  const bankCities = (await regionsFor('3')).flatMap(within)
  expect(bankCities.find(({ code }) => code === '130100')).toMatchObject({ name: '石家庄市', apiCityList: [] })
})

describe('before an application goes on', () => {
  test.each([
    ['王芳', '20', { Flag: 1, Msg: { DRAgentRelated: 'N' } }],
    [
      '林芳',
      '20',
      { Flag: 1, Msg: { DRAgentRelated: 'Y', DRAgentRelatedQuestion: expect.stringContaining('林晓雯') } },
    ],
    ['王芳', '0.5', { Flag: 0, Desc: expect.stringContaining('年收入') }],
  ])('the online trial answers %s with an income of %s', async (appntName, appntSalary, answer) => {
    const answers = Object.entries({ appntName, appntSalary }).map(([label, dataLabel]) => ({ label, dataLabel }))
    const trial = { apiInsuredDataList: answers, riskDetailList: [{ prem: 6000 }, { prem: '120.50' }] }
    expect((await request('/xinTai/onlineTryCompute', trial)).data).toMatchObject(answer)
  })

  test.each([
    ['子女:32', true],
    ['本人:00', false],
  ])('the insured signs separately as %s: %s', async (relaToAppnt, separately) => {
    const names = new URLSearchParams({ appntName: '王芳', insuredName: '王小明', relaToAppnt })
    const { data } = await request<Record<string, string>>('/api/insured/signature', names)
    expect([Boolean(data.appntUrl), Boolean(data.insuredUrl)]).toEqual([true, separately])
    const page = await demo.fetch(new Request(data.appntUrl))
    expect(await page.text()).toContain('王芳')
  })

  test('every way to pay has banks that the form knows', async () => {
    const form = build(await itemsOf(doubleAccount))
    const known = find(form, 'bank').optValues.map(({ label, name }) => choiceValue({ label, name }))
    for (const { label } of find(form, 'payType').optValues) {
      const { data } = await request<{ label: string; name: string }[]>(`/lian/bankList/${label}`)
      expect(data.length).toBeGreaterThan(0)
      expect(known).toEqual(expect.arrayContaining(data.map(choiceValue)))
    }
  })
})
