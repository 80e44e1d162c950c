import { beforeEach, describe, expect, test, vi } from 'vitest'
import { navigateTo, switchTab, topPage } from '@/navigator'
import { notices } from '@/notices'
import { productKinds, productTypes, useCatalogue } from '@/pages/product/new_index'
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
    const { chosen, insurers, listData, choose } = await openTab()
    await vi.waitFor(() => expect(listData.value.length).toBeGreaterThan(30))
    expect(asked()).toEqual([everything])
    expect([chosen.kind.label, chosen.insurer.insOrganName]).toEqual(['全部', '全部公司'])

    const insurer = insurers.value.find(({ insOrganCodeId }) => insOrganCodeId === '8066')!
    await choose({ type: productTypes.find(({ label }) => label === '意外') })
    await choose({ kind: productKinds.find(({ label }) => label === '非车') })
    await choose({ insurer })
    expect(asked().at(-1)).toEqual({ ...everything, modeType: '2', insOrganCodeId: '8066', prodSort: '1' })
    expect(listData.value.map(({ insOrganCodeId }) => insOrganCodeId)).toEqual(Array(4).fill('8066'))

    await choose({ insurer: insurers.value[0] })
    expect(asked().at(-1)).toMatchObject({ insOrganCodeId: '' })
  })

  test('shows nothing after a refusal, and all insurers without their list', async () => {
    vi.spyOn(console, 'warn').mockImplementation(() => {})
    const services = vi.mocked(fetch).getMockImplementation()!
    vi.mocked(fetch).mockImplementation((address, init) =>
      String(address).endsWith('/selectProdName') ? Promise.reject(new TypeError()) : services(address, init),
    )
    const { insurers, listData, choose } = await openTab()
    await vi.waitFor(() => expect(listData.value).not.toEqual([]))
    expect([insurers.value, notices.notice]).toEqual([[], ''])

    demo.answer('/myProductList', 'refused')
    await choose({ kind: productKinds[1] })
    expect([listData.value, notices.notice]).toEqual([[], '服务拒绝了这次请求'])
  })
})

describe('the product search', () => {
  function openSearch() {
    navigateTo('/pages/product/queryProd')
    const { listData, tips } = runPage(useProductSearch)
    const page = topPage.value!
    const type = (text: string) => Promise.all(page.onSearch.run(text))
    const shown = () => [listData.value.length, tips.value]
    return { page, type, shown }
  }

  test('begins with what was typed before its code had come', async () => {
    navigateTo('/pages/product/queryProd')
    topPage.value!.bar.search = '摩托车'
    const { listData } = runPage(useProductSearch)
    await vi.waitFor(() => expect(listData.value).toHaveLength(1))
  })

  test('says when nothing is found, and is blank without a text', async () => {
    const { page, type, shown } = openSearch()
    await type('摩托车')
    expect(asked()).toEqual([{ page: '1', size: '100', prodName: '摩托车' }])
    expect(shown()).toEqual([1, ''])
    await type('摩托艇')
    expect(shown()).toEqual([0, '未搜索到相关产品'])
    await Promise.all([type('摩托车'), type('')])
    expect(shown()).toEqual([0, ''])

    await Promise.all(page.onSearchConfirm.run('摩托车'))
    demo.answer('/myProductList', 'refused')
    await type('摩托艇')
    expect(shown()).toEqual([1, ''])
  })
})
