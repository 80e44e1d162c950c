import { expect, test } from 'vitest'
import { sale } from '@/handover'
import { topPage } from '@/navigator'
import { useQuotedOffers } from '@/pages/mine/mineAccurateQuotation'
import { useCarPolicy } from '@/pages/mine/single_details'
import { openPage } from '../demo/inApp'
import { insurerList, products } from '../demo/sale/catalogue'
import { runPage, settled, startApp } from './app'

/** As a browser opens the address. */
async function open(query: Record<string, string>) {
  const reply = await fetch(`http://demo.test/demo/open?${new URLSearchParams(query)}`)
  const shown = document.createElement('template')
  shown.innerHTML = await reply.text()
  return openPage(JSON.parse(shown.content.querySelector('iframe')!.dataset.wanted!))
}

test('the review opens in a sale of any insurer, with an application to look at', async () => {
  startApp()
  for (const { insOrganCodeId } of insurerList) {
    expect(await open({ page: '/pages/product/infoSubmit?from=1', sale: insOrganCodeId })).toBeUndefined()
    expect(topPage.value).toMatchObject({ route: '/pages/product/infoSubmit', query: { from: '1' } })
    const { productId, apiInsuredDataList1, apiRateComputeVO } = sale.insureInfoData.read()!
    expect(products.find(({ id }) => id === productId)).toMatchObject({ insOrganCodeId })
    expect(apiInsuredDataList1.find(({ label }) => label === 'appntName')?.dataLabel).toBeTruthy()
    expect(Number(apiRateComputeVO.computeResult)).toBeGreaterThan(0)
  }
  await open({ page: '/pages/index/signView', sale: '8021' })
  expect(sale.signUrl.read()).toContain('/signature')
})

test('a page of one product opens with that product, and of one insurer only there', async () => {
  startApp()
  const product = '9a85dd3bd42d4d37a53af7003a301828'
  expect(await open({ page: '/pages/inform/' + product, sale: '8001' })).toBeUndefined()
  expect(sale.productInfo1.read()?.id).toBe(product)

  const { id } = topPage.value!
  expect(await open({ page: '/pages/inform/' + product, sale: '8021' })).toContain(product)
  expect(await open({ page: '/pages/product/payBN', sale: '8001' })).toContain('8021')
  expect(await open({ page: '/pages/nowhere' })).toContain('/pages/nowhere')
  expect(topPage.value!.id).toBe(id)
})

test('a car opens with what the insurer has quoted, and with its policy', async () => {
  startApp()
  await open({ page: '/pages/mine/mineAccurateQuotation', channel: '7' })
  const { data: quote } = runPage(useQuotedOffers)
  await open({ page: '/pages/mine/single_details', channel: '7' })
  const { policy } = runPage(useCarPolicy)
  await settled()
  expect(quote.value?.quoteEntityList).toContainEqual(expect.objectContaining({ channelCode: '7' }))
  expect(policy.value?.policyCore.channelCode).toBe('7')
})
