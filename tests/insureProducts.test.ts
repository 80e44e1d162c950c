import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { routeProduct, type CatalogueProduct } from '@/domain/catalogue'
import type { ApplicationRecord } from '@/domain/application/record'
import { applicationPage, generalForm } from '@/domain/trial/handoff'
import { topPage } from '@/navigator'
import { storage } from '@/storage'
import { products } from '../demo/catalogue'
import { signIn, startApp } from './app'
import { agree, fillIn, handOver, open } from './insurePage'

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
