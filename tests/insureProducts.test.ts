import { beforeEach, expect, test, vi } from 'vitest'
import { routeProduct } from '@/components/catalogue/routeProduct'
import type { CatalogueProduct } from '@/domain/catalogue'
import type { ApplicationRecord } from '@/domain/application/record'
import type { SavedApplication } from '@/domain/application/saved'
import { applicationPage, generalForm } from '@/domain/trial/handoff'
import { chooseAt, chosenOption, isOn, parametersOf } from '@/domain/trial/choices'
import { isTaken } from '@/domain/trial/panel'
import type { Product } from '@/domain/trial/product'
import { navigateTo, topPage } from '@/navigator'
import { useDetail } from '@/pages/product/detail'
import { storage } from '@/storage'
import { products } from '../demo/sale/catalogue'
import { runPage, signIn, startApp } from './app'
import { idNumber } from './insureForm'
import { agree, fillIn, handOver, open, request, type FormPage } from './insurePage'

const { openDialog } = vi.hoisted(() => ({ openDialog: vi.fn() }))
vi.mock('@/frame/dialog', () => ({ openDialog, closeDialog() {} }))

beforeEach(async () => {
  openDialog.mockReset().mockResolvedValue(true)
  await signIn(startApp())
})

const applied = products.filter(
  (product) =>
    routeProduct(product as CatalogueProduct, '', '').to === 'detail' && applicationPage(product) === generalForm,
)

const shownValues = ({ form, shownItems }: FormPage) =>
  form.insureItemList.flatMap(shownItems).map(({ label, defValue }) => [label, defValue])

/** The taken risks with their amounts and choices. Waivers aside: the form alone knows whom they cover. */
function sold({ mainRisk, additionalRiskList = [] }: Product) {
  const riders = additionalRiskList.filter((rider) => isTaken(rider) && !isOn(rider.exemptFlag))
  return [mainRisk!, ...riders].map((risk) => [
    risk.riskName,
    String(risk.amount),
    ...parametersOf(risk).map((parameter) => chosenOption(parameter)?.name),
  ])
}

/** Shapes a product otherwise than its page does at first. */
function reshape({ mainRisk, additionalRiskList = [] }: Product) {
  const { amount, rangeAmountMultiple: step, fixedAmountList: amounts } = mainRisk!
  mainRisk!.amount = amounts?.length ? amounts.at(-1) : String(Number(amount) + Number(step))
  for (const parameter of parametersOf(mainRisk))
    chooseAt(parameter, chosenOption(parameter) === parameter.optionList[1] ? 0 : 1)
  for (const rider of additionalRiskList.slice(-1)) rider.insured = 1
}

const ofEachKind = [...new Map(applied.map((product) => [product.kind, product])).values()]

test.each(ofEachKind)('$kind: the form sells $prodName as it was chosen on its page', async ({ id }) => {
  navigateTo(`/pages/product/detail?id=${id}`)
  const { product, state, price, handoff } = runPage(useDetail)
  await vi.waitFor(() => expect(state.value).toBe('ready'))
  const usual = sold(product)
  reshape(product)
  price.ask()
  await price.settled()
  const chosen = sold(product)
  expect(price.computeTip.value).toBe('')
  expect(chosen).not.toEqual(usual)
  handoff.insure()
  expect(sold((await open()).form.productInfo)).toEqual(chosen)
})

const ofEachInsurer = [...new Map(applied.map((product) => [product.insOrganCodeId, product])).values()]

test.each(ofEachInsurer)('$insOrganCodeId: $prodName for a child comes back as it was left', async (product) => {
  await handOver(product.id)
  const page = await open()
  const { fields, find, form } = page
  const choose = (label: string, name: string) => {
    const position = find(label).optValues.findLastIndex((option) => option.name.includes(name))
    fields.pick(find(label), position)
  }
  fields.enter(find('appntIdNo'), idNumber('1990-03-07'))
  choose('relaToAppnt', '子')
  choose('insuredIdType', '户口')
  fields.enter(find('insuredIdNo'), idNumber('2020-06-15'))
  for (const label of ['riskRenew', 'RenewFlag']) if (find(label)) fields.pick(find(label), 1)
  await page.submission.save()
  const left = shownValues(page)

  const saved = await request<SavedApplication>('/api/insured/insuredInfo', { insuredId: form.insuredId })
  storage.write('insuredInfo', saved)
  storage.write('productInfo1', saved.apiRateComputeVO)
  expect(shownValues(await open('?pageType=1'))).toEqual(left)
})

test.each(applied)('$insOrganCodeId: $prodName can be applied for with what the form shows', async ({ id }) => {
  await handOver(id)
  const page = await open()
  await fillIn(page)
  agree(page)
  await page.submission.next()
  expect(openDialog.mock.calls.map(([{ text }]) => text)).toEqual([])
  expect(topPage.value!.route).not.toBe(generalForm)
  expect(storage.read<ApplicationRecord>('insureInfoData')!.productId).toBe(id)
})
