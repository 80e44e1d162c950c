import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { routeProduct } from '@/components/catalogue/routeProduct'
import type { CatalogueProduct } from '@/domain/catalogue'
import type { ApplicationRecord } from '@/domain/application/record'
import type { SavedApplication } from '@/domain/application/saved'
import { applicationPage, generalForm } from '@/domain/trial/handoff'
import { topPage } from '@/navigator'
import { storage } from '@/storage'
import { products } from '../demo/sale/catalogue'
import { signIn, startApp } from './app'
import { idNumber } from './insureForm'
import { agree, fillIn, handOver, open, request, type FormPage } from './insurePage'

const { openDialog } = vi.hoisted(() => ({ openDialog: vi.fn() }))
vi.mock('@/frame/dialog', () => ({ openDialog, closeDialog() {} }))

beforeEach(async () => {
  openDialog.mockReset().mockResolvedValue(true)
  await signIn(startApp())
})
afterEach(() => vi.unstubAllGlobals())

const applied = products.filter(
  (product) =>
    routeProduct(product as CatalogueProduct, '', '').to === 'detail' && applicationPage(product) === generalForm,
)

const shownValues = ({ form, shownItems }: FormPage) =>
  form.insureItemList.flatMap(shownItems).map(({ label, defValue }) => [label, defValue])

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
