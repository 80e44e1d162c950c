import { beforeEach, describe, expect, test, vi } from 'vitest'
import { openAgencyApp, openCarPlatform, openHealthCards, openInsurersForm } from '@/components/partnerPages'
import { carSettings } from '@/handover'
import { navigateBack, navigateTo, switchTab, topPage } from '@/navigator'
import { prompts } from '@/prompts'
import { shown } from '@/page'
import { homePage } from '@/routes'
import { shortcuts, useHome } from '@/pages/product/index'
import { storage } from '@/storage'
import type { Demo } from '../demo'
import { sendMessage } from '../demo/agency/messages'
import { runPage, settled, signIn, startApp } from './app'

let demo: Demo
beforeEach(async () => {
  demo = startApp()
  await signIn(demo)
  switchTab(homePage)
})

/** What was sent to a service, in the order of sending. */
const sent = (service: string) =>
  vi
    .mocked(fetch)
    .mock.calls.filter(([address]) => String(address).includes(service))
    .map(([, init]) => Object.fromEntries(new URLSearchParams(init?.body as string)))

async function openHome() {
  const home = runPage(useHome)
  await shown()
  await settled()
  expect(home.products.rows).toHaveLength(4)
  return home
}

test('the hottest products are asked for once, the newest with their tab, the news with every show', async () => {
  const { current, products, banners, headlines, changeTab } = await openHome()
  expect(banners.value![0].imageUrl).toMatch(/^http.+\/2\.0\/picture\/banner/)
  expect(headlines.value!.length).toBeGreaterThan(1)

  await changeTab(0)
  navigateTo('/pages/mine/agentDetails')
  navigateBack()
  await shown()
  expect(sent('/news/queryAll').map(({ contentType }) => contentType)).toEqual(['1', '2', '1', '2'])
  expect(sent('/myProductList')).toEqual([{ page: '1', size: '4', modeType: 'R' }])

  demo.answer('/myProductList', 'refused', 1)
  const hottest = products.rows
  await changeTab(1)
  expect([current.value, products.rows, prompts.toast]).toEqual([1, hottest, '服务拒绝了这次请求'])
  await changeTab(1)
  expect(products.rows).not.toEqual(hottest)
  expect(sent('/myProductList').slice(1)).toEqual(Array(2).fill({ page: '1', size: '4', modeType: 'X' }))
})

test('the bell has a dot while the newest message is one that the agent has not seen', async () => {
  const { hasUnseen } = await openHome()
  const newest = () => demo.messages[0].id
  const show = async () => {
    await Promise.all(topPage.value!.onShow.run())
    return hasUnseen.value
  }
  await vi.waitFor(() => expect(storage.get('msgtipId')).toBe(newest()))
  expect(hasUnseen.value).toBe(false)

  sendMessage(demo, '2')
  expect(await show()).toBe(true)
  demo.answer('/MarketMessageCenter/queryAll', 'refused', 1)
  expect([await show(), prompts.toast]).toEqual([true, ''])
  storage.set('msgtipId', newest())
  expect(await show()).toBe(false)

  demo.messages = []
  expect([await show(), storage.get('msgtipId')]).toEqual([false, ''])
})

test.each([
  ['a product', { newsType: '2', relateId: 'p1' }, '/pages/product/detail?id=p1', ''],
  ['a shared product', { newsType: '2', relateId: 'p1', insOrganCodeId: '8066' }, homePage, ''],
  ['a web page', { newsType: '4', relateId: 'https://a.cn/?b=%20' }, '/pages/product/webTo', 'https://a.cn/?b=%20'],
  ['a web page without an address', { newsType: '4', relateId: '' }, homePage, ''],
  ['a plain headline', { newsType: '3', relateId: 'p1' }, homePage, ''],
])('a tap on news about %s', async (_, item, address, webUrl) => {
  const { popup, openNews } = await openHome()
  openNews({ newsName: '消息', ...item })
  const { route, query } = topPage.value!
  expect([route + (query.id ? `?id=${query.id}` : ''), storage.get('webUrl')]).toEqual([address, webUrl])
  expect(popup.shown).toBe('insOrganCodeId' in item)
  if (popup.shown) expect(popup.product).toMatchObject({ id: 'p1', newsName: '消息' })
})

test('car quotes ask for the settings that the sign-in has not brought', async () => {
  const { action } = shortcuts[0]
  for (const path of ['/insuranceSetting', '/getRiskKindSetting', '/commonDicList']) demo.answer(path, 'lost', 1)
  await action(topPage.value!)
  expect([topPage.value!.route, prompts.toast]).toEqual([homePage, '无法进行车险下单，请进行车险相关配置'])
  await action(topPage.value!)
  expect([topPage.value!.route, carSettings.covers.read()?.length]).toEqual(['/pages/shie/index', expect.any(Number)])

  navigateBack()
  vi.mocked(fetch).mockClear()
  await action(topPage.value!)
  expect([topPage.value!.route, vi.mocked(fetch).mock.calls]).toEqual(['/pages/shie/index', []])
})

describe('partner pages', () => {
  test('open with the address that the service gives', async () => {
    await openHealthCards(topPage.value!)
    expect(storage.get('webUrl')).toMatch(/^http.+\/health-card\/card-list\?agentCode=80010268$/)
    await openInsurersForm(topPage.value!, 'P7')
    expect(storage.get('webUrl')).toMatch(/^http.+prodCode=P7/)
    openAgencyApp()
    expect(storage.get('webUrl')).toMatch(/\/xbApph5\/index\.html\?token=a token&agentCode=80010268#\/$/)
    expect(topPage.value!.route).toBe('/pages/product/webToTab')
  })

  test('of the car platform open for agents who may order there', async () => {
    const answer = vi.fn(async () => new Response('0'))
    vi.stubGlobal('fetch', answer)
    const steps: [() => void, string][] = [
      [() => {}, '尚未开通车险H5下单功能'],
      [
        () => answer.mockImplementation(async () => new Response('1')),
        '当前用户尚未开通车险H5页面下单权限，请联系管理员',
      ],
      [() => storage.set('shieToken', 't'), '没有维护车险H5页面，请联系管理员'],
    ]
    for (const [prepare, notice] of steps) {
      prepare()
      await openCarPlatform()
      expect([topPage.value!.route, prompts.toast]).toEqual([homePage, notice])
    }
    storage.set('shieUrl', 'https://car.cn/')
    await openCarPlatform()
    expect([topPage.value!.route, storage.get('webUrl')]).toEqual(['/pages/product/webTo', 'https://car.cn/?token=t'])
  })
})
