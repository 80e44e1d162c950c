import { beforeEach, describe, expect, test, vi } from 'vitest'
import { navigateTo, switchTab, topPage } from '@/navigator'
import { prompts } from '@/prompts'
import { productKinds, productTypes } from '@/domain/catalogue'
import { useCatalogue } from '@/pages/product/new_index'
import { useProductSearch } from '@/pages/product/queryProd'
import type { Demo } from '../demo'
import { runPage, signIn, startApp } from './app'

let demo: Demo
beforeEach(async () => {
  demo = startApp()
  await signIn(demo)
})

/** The filters of the product lists that were asked for. */
const asked = () =>
  vi
    .mocked(fetch)
    .mock.calls.filter(([address]) => String(address).endsWith('/myProductList'))
    .map(([, init]) => Object.fromEntries(new URLSearchParams(init?.body as string)))

describe('the product tab', () => {
  const everything = { page: '1', size: '100', modeType: '', insOrganCodeId: '', prodSort: '' }

  async function openTab() {
    switchTab('/pages/product/new_index')
    const tab = runPage(useCatalogue)
    await vi.waitFor(() => expect(asked()).toHaveLength(1))
    return tab
  }

  test('begins with everything, then narrows by type, kind and insurer together', async () => {
    const { chosen, insurers, products, choose } = await openTab()
    await vi.waitFor(() => expect(products.rows.length).toBeGreaterThan(30))
    expect(asked()).toEqual([everything])
    expect([chosen.kind.label, chosen.insurer.insOrganName]).toEqual(['全部', '全部公司'])

    const insurer = insurers.rows.find(({ insOrganCodeId }) => insOrganCodeId === '8066')!
    await choose({ type: productTypes.find(({ label }) => label === '意外') })
    await choose({ kind: productKinds.find(({ label }) => label === '非车') })
    await choose({ insurer })
    expect(asked().at(-1)).toEqual({ ...everything, modeType: '2', insOrganCodeId: '8066', prodSort: '1' })
    expect(products.rows.map(({ insOrganCodeId }) => insOrganCodeId)).toEqual(Array(4).fill('8066'))

    await choose({ insurer: insurers.rows[0] })
    expect(asked().at(-1)).toMatchObject({ insOrganCodeId: '' })
  })

  test('asks again for the type that failed when it is tapped again, and only then', async () => {
    const { products, chooseType } = await openTab()
    demo.answer('/myProductList', 'refused', 1)
    await chooseType(productTypes[3])
    expect([products.rows, prompts.toast]).toEqual([[], '服务拒绝了这次请求'])
    await chooseType(productTypes[3])
    expect(products.rows).not.toEqual([])
    const requests = asked().length
    await chooseType(productTypes[3])
    expect(asked()).toHaveLength(requests)
  })

  test('shows all insurers without their list, and asks for it again when the agent wants one', async () => {
    vi.spyOn(console, 'warn').mockImplementation(() => {})
    const services = vi.mocked(fetch).getMockImplementation()!
    vi.mocked(fetch).mockImplementation((address, init) =>
      String(address).endsWith('/selectProdName') ? Promise.reject(new TypeError()) : services(address, init),
    )
    const { insurers, products, openInsurers } = await openTab()
    await vi.waitFor(() => expect(products.rows).not.toEqual([]))
    expect([insurers.state, prompts.toast]).toEqual(['failed', ''])

    vi.mocked(fetch).mockImplementation(services)
    await openInsurers()
    expect(insurers.rows.length).toBeGreaterThan(10)
  })
})

describe('the product search', () => {
  function openSearch() {
    navigateTo('/pages/product/queryProd')
    const { products } = runPage(useProductSearch)
    const page = topPage.value!
    const type = (text: string) => Promise.all(page.onSearch.run(text))
    const shown = () => [products.rows.length, products.state]
    return { page, type, shown }
  }

  test('begins with what was typed before its code had come', async () => {
    navigateTo('/pages/product/queryProd')
    topPage.value!.bar.search = '摩托车'
    const { products } = runPage(useProductSearch)
    await vi.waitFor(() => expect(products.rows).toHaveLength(1))
  })

  test('tells nothing found from nothing asked, and keeps its products when a search fails', async () => {
    const { page, type, shown } = openSearch()
    await type('摩托车')
    expect(asked()).toEqual([{ page: '1', size: '100', prodName: '摩托车' }])
    expect(shown()).toEqual([1, 'ready'])
    await type('摩托艇')
    expect(shown()).toEqual([0, 'ready'])
    await Promise.all([type('摩托车'), type('')])
    expect(shown()).toEqual([0, 'unasked'])

    await Promise.all(page.onSearchConfirm.run('摩托车'))
    demo.answer('/myProductList', 'refused')
    await type('摩托艇')
    expect(shown()).toEqual([1, 'failed'])
  })
})
