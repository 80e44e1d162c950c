import { beforeEach, describe, expect, it, test, vi } from 'vitest'
import { createApp, h } from 'vue'
import ProblemItemList from '@/components/problemItems/ProblemItemList.vue'
import { openDialog } from '@/frame/dialog'
import { itemSummary, type ProblemItem } from '@/domain/problemItems'
import { receiptUrl, webUrl } from '@/handover'
import { navigateBack, navigateTo, pressBack, reLaunch, topPage } from '@/navigator'
import { pageKey } from '@/page'
import { prompts } from '@/prompts'
import { useTileHub } from '@/pages/mine/odersList'
import OrderTiles from '@/pages/mine/odersList.vue'
import { useReceiptProducts } from '@/pages/mine/odersList/useReceiptProducts'
import { useBaiNianItems } from '@/pages/mine/questions'
import { useAiXinItems } from '@/pages/mine/questionsAX'
import { useContainer } from '@/pages/web/container'
import type { LinkCard } from '@/platform/share'
import { minePage } from '@/routes'
import type { Demo } from '../demo'
import { runPage, settled, signIn, startApp } from './app'

vi.mock('@/frame/dialog', () => ({ openDialog: vi.fn(), closeDialog() {} }))
const share = vi.hoisted(() => vi.fn())
vi.mock('@/platform/share', () => ({ prepareCard: async (card: LinkCard) => () => share(card) }))
const dialog = vi.mocked(openDialog)

let demo: Demo
beforeEach(async () => {
  vi.clearAllMocks()
  dialog.mockResolvedValue(true)
  demo = startApp()
  await signIn(demo)
})

describe('the hubs', () => {
  /** The counts by tile and entry. */
  async function openHub(route: string) {
    navigateTo(route)
    const { tiles, counts } = runPage(useTileHub)
    const counted = () =>
      tiles.flatMap(({ name, entries }) => entries.map((entry) => [name + entry.label, counts.get(entry)]))
    await settled()
    return { tiles, counted: () => Object.fromEntries(counted()) }
  }

  it('count what is pending with one insurer and all with another, and keep a count that can’t be renewed', async () => {
    const { counted } = await openHub('/pages/mine/odersListNew')
    const before = { 爱心问题件: 12, '长生回执/问题件': undefined, 百年问题件: 2 }
    expect(counted()).toEqual(before)

    demo.letters.forEach((letter) => (letter.status = '4'))
    demo.answer('queryAXNoticeList', 'http500')
    topPage.value!.show()
    await settled()
    expect(counted()).toEqual({ ...before, 百年问题件: 0 })
    expect(prompts.toast).toBe('')
  })

  it('say of no insurer that nothing is pending before they know', async () => {
    demo.answer('NoticeList', 'lost')
    navigateTo('/pages/mine/odersListNew')
    const place = document.createElement('div')
    const app = createApp(OrderTiles)
    app.provide(pageKey, topPage.value!).mount(place)
    topPage.value!.begin()
    await settled()
    expect([place.textContent, place.querySelector('b')]).toEqual([expect.stringContaining('问题件'), null])
    app.unmount()
  })

  it('open the list of orders of the insurer whose tile it is', async () => {
    const { tiles } = await openHub('/pages/mine/odersList')
    const receipts = runPage(useReceiptProducts)
    const lists = tiles.flatMap(({ name, entries }) => entries.map((entry) => ({ name, entry })))
    const open = (tile: string, label: string) =>
      lists.find(({ name, entry }) => name.startsWith(tile) && entry.label === label)!.entry.open(receipts)
    open('长城', '回执')
    expect(topPage.value).toMatchObject({
      route: '/pages/mine/myOrders',
      query: { status: '2', titleName: '回执', type: '24' },
    })
  })

  it('lead to the pages for a product’s receipts, if it has any', async () => {
    navigateTo('/pages/mine/odersListNew')
    const { choice, open, openPages } = runPage(useReceiptProducts)
    await open()
    choice.position = 1
    await openPages()
    expect(prompts.toast).toBe('此产品暂无可回执保单')
    choice.position = 0
    await openPages()
    expect(webUrl.read()).toContain('/waitTask/index.do')
    expect(topPage.value).toMatchObject({ route: '/pages/product/webTo', query: { isCS: 'true' } })
  })
})

describe('problem items', () => {
  async function openItems<List>(route: string, use: (page: never) => List) {
    navigateTo(route)
    const unit = runPage(use as (page: unknown) => List)
    await settled()
    return unit
  }
  const openBaiNian = () => openItems('/pages/mine/questions', useBaiNianItems)

  test.each([
    ['0', 'N', ['分享', '签字']],
    ['0', 'Y', []],
    ['2', 'Y', ['审核']],
    ['2', 'N', []],
    ['4', 'N', ['查看']],
    ['1', 'N', []],
  ])('in state %s, signed: %s, offer %j', async (status, isNoticeSign, texts) => {
    const { list } = await openBaiNian()
    const actions = list.actions({ noticeNo: '', noticeType: '', status, isNoticeSign })
    expect(actions.map(({ text }) => text)).toEqual(texts)
  })

  test.each([
    ['/pages/mine/questions', async () => (await openBaiNian()).list],
    ['/pages/mine/questionsAX', () => openItems('/pages/mine/questionsAX', useAiXinItems)],
  ])('in %s are signed with the agent’s token, and shared without it', async (_, open) => {
    const { items, actions } = await open()
    const [item] = items.rows
    const run = (name: string) =>
      actions(item)
        .find(({ text }) => text === name)!
        .run(item)
    await run('分享')
    await settled()
    const [{ href }] = share.mock.lastCall!
    expect(href).toMatch(item.noticeNo)
    expect(href).not.toContain('token')
    await run('签字')
    expect(webUrl.read()).toBe(`${href}?token=a token`)
  })

  it('are to be reviewed once the customer has signed them', async () => {
    const { list } = await openBaiNian()
    const place = document.createElement('div')
    const app = createApp(() => h(ProblemItemList, list))
    app.provide(pageKey, topPage.value!).mount(place)
    const buttons = () => [...place.querySelector('article')!.querySelectorAll('button.pill')] as HTMLElement[]
    buttons()
      .find(({ textContent }) => textContent?.includes('签字'))!
      .click()
    await vi.waitFor(() => expect(topPage.value!.route).toBe('/pages/product/webTo'))
    navigateBack()
    await settled()
    // The customer signs on their own phone, while the agent is in another app.
    const letter = demo.letters.find(({ noticeNo }) => noticeNo === list.items.rows[0].noticeNo)!
    Object.assign(letter, { isNoticeSign: 'Y', status: '2' })
    topPage.value!.show()
    await vi.waitFor(() => expect(buttons().map(({ textContent }) => textContent?.trim())).toEqual(['审核']))
    app.unmount()
  })

  it('are reviewed, and a refused decision leaves the sheet open', async () => {
    const { list, review, decide } = await openBaiNian()
    const signed = list.items.rows.find(({ status }) => status === '2')!
    await list.actions(signed)[0].run(signed)
    expect(review).toMatchObject({ shown: true, noticeNo: signed.noticeNo })

    demo.answer('referNotice', 'refused', 1)
    await decide(true)
    expect([review.shown, prompts.toast]).toEqual([true, '服务拒绝了这次请求'])
    await decide(true)
    await settled()
    expect(review.shown).toBe(false)
    expect(list.items.rows.find(({ noticeNo }) => noticeNo === signed.noticeNo)).toMatchObject({ status: '4' })
  })

  it('are decided as they were opened, whatever comes late of another one', async () => {
    const { list, review } = await openBaiNian()
    const [one, other] = list.items.rows.map((item) => ({ ...item, status: '2', isNoticeSign: 'Y' }))
    vi.useFakeTimers()
    demo.answer('reviewNotice', 'slow', 1)
    for (const item of [one, other]) list.actions(item)[0].run(item)
    await vi.advanceTimersByTimeAsync(5000)
    expect(review).toMatchObject({ shown: true, noticeNo: other.noticeNo })
  })

  it('show a decision that was stored although its reply was lost', async () => {
    const { list, decide } = await openBaiNian()
    const signed = list.items.rows.find(({ status }) => status === '2')!
    await list.actions(signed)[0].run(signed)
    demo.answer('referNotice', 'lost', 1)
    await decide(true)
    expect(list.items.rows.find(({ noticeNo }) => noticeNo === signed.noticeNo)).toMatchObject({ status: '4' })
  })

  it('say what is missing', () => {
    const item: ProblemItem = { noticeNo: '1', noticeType: '', status: '9', isNoticeSign: '' }
    const summary = itemSummary(item, [], [])
    const told = Object.fromEntries(summary.facts.map(({ caption, value }) => [caption, value]))
    expect(told).toMatchObject({ 保单号: '待生成', 投保人: '', 被保人: '同投保人' })
    expect(summary).toMatchObject({ title: '暂无', state: { text: '暂无' } })
  })
})

describe('a receipt', () => {
  const query = '?otherinsuredId=1&insuredId=a%26b&token=a token'

  async function openReceipt(link: string) {
    vi.useFakeTimers()
    receiptUrl.write(link)
    reLaunch('/pages/mine/returnReceipt')
    const container = runPage(useContainer)
    await vi.advanceTimersByTimeAsync(200)
    expect([container.web.opened, receiptUrl.read()]).toEqual([link, ''])
    topPage.value!.onBarButton.run(1, 'share')
    await vi.advanceTimersByTimeAsync(100)
  }

  it.each([['https://insurer.example/receipt' + query], ['https://insurer.example/#/receipt' + query]])(
    'is shared as the service describes it, without the token, and leads to the agent’s own tab: %s',
    async (link) => {
      const reply = { path: 'https://insurer.example/r?id=1&token=a token', title: '回执', desc: '请签收', img: 'P' }
      vi.mocked(fetch).mockImplementation(async () => Response.json({ code: 200, data: reply }))
      await openReceipt(link)
      expect(vi.mocked(fetch).mock.lastCall![1]!.body).toBe('insuredId=a%26b')
      const card = { href: 'https://insurer.example/r?id=1', title: '回执', summary: '请签收', imageUrl: 'P' }
      expect(share).toHaveBeenCalledWith(card)
      await vi.advanceTimersByTimeAsync(2000)
      expect(topPage.value!.route).toBe(minePage)
    },
  )

  it('that can’t be shared stays, and back leads to the agent’s own tab', async () => {
    demo.answer('receiptShareHtml', 'refused')
    await openReceipt('https://insurer.example/receipt' + query)
    expect(share).not.toHaveBeenCalled()
    expect([prompts.toast, prompts.waiting]).toEqual(['服务拒绝了这次请求', ''])
    pressBack()
    expect(topPage.value!.route).toBe(minePage)
  })
})
