import { afterEach, beforeEach, describe, expect, it, test, vi } from 'vitest'
import { openDialog } from '@/frame/dialog'
import { informUrl, sale } from '@/handover'
import { navigateBack, navigateTo, reLaunch, topPage } from '@/navigator'
import { prompts } from '@/prompts'
import { homePage } from '@/routes'
import { useContainer } from '@/pages/web/container'
import { useShareWays } from '@/pages/web/shareWays'
import type { LinkCard } from '@/platform/share'
import { system } from '@/platform/system'
import { storage } from '@/storage'
import { openWeb } from '@/web'
import { runPage, signIn, startApp } from './app'

vi.mock('@/frame/dialog', () => ({ openDialog: vi.fn(), closeDialog() {} }))
const share = vi.hoisted(() => vi.fn())
vi.mock('@/platform/share', () => ({ prepareCard: async (card: LinkCard) => () => share(card) }))
const dialog = vi.mocked(openDialog)

const site = 'https://insurer.example'
const wait = (milliseconds: number) => vi.advanceTimersByTimeAsync(milliseconds)

beforeEach(async () => {
  vi.useFakeTimers()
  vi.clearAllMocks()
  dialog.mockResolvedValue(true)
  system.platform = 'android'
  await signIn(startApp())
})

/** Opens the page and waits until its web page is there. */
async function openContainer(address: string, query?: Record<string, string>) {
  navigateTo(address.startsWith('/') ? address : '/pages/product/' + address, query)
  const container = runPage(useContainer)
  await wait(200)
  container.events.moved(container.web.opened)
  return container
}

const pressBarButton = (kind: string) => topPage.value!.onBarButton.run(0, kind)
const proposal = (record: object) => ({ obj: encodeURIComponent(JSON.stringify(record)) })

describe('the address', () => {
  const plain = site + '/a?name=王芳&rate=5%'
  const encoded = encodeURIComponent(plain)

  test.each([
    { page: 'webTo', stored: encoded, shown: plain },
    { page: 'webTo', stored: plain, shown: plain },
    { page: 'webTo', stored: site + '/a?sign=b%2Fc%3D', shown: site + '/a?sign=b%2Fc%3D' },
    { page: 'webToBNWTJ', stored: site + '/a%20b.pdf', shown: site + '/a%20b.pdf' },
    { page: 'webToInsure', stored: encoded, shown: plain },
    { page: 'webTo', stored: 'javascript:alert(1)', shown: '' },
    { page: 'webTo', stored: 'https://[half', shown: '' },
    { page: 'webTo', stored: '', shown: '' },
  ])('of $page, stored as "$stored"', async ({ page, stored, shown }) => {
    storage.set('webUrl', stored)
    storage.write('webInfo', { url: stored })
    const { web, loading } = await openContainer(page)
    expect(web.opened).toBe(shown)
    expect(loading.value).toBe(shown !== '')
  })

  test.each([
    ['ios', site + '/clause.pdf'],
    ['android', `${site}/viewer?file=${site}/clause.pdf`],
  ])('of a document on %s', async (platform, shown) => {
    system.platform = platform
    const query = { url: encodeURIComponent(site + '/viewer'), file: encodeURIComponent(site + '/clause.pdf') }
    expect((await openContainer('webToTab', query)).web.opened).toBe(shown)
  })

  test.each([
    ['android', '/条款.PDF?id=1', homePage],
    ['android', '/pdf.html?file=a.pdf', '/pages/product/webTo'],
    ['ios', '/条款.PDF?id=1', '/pages/product/webTo'],
  ])('leads out of the app where web views can’t show it: %s, %s', (platform, path, route) => {
    system.platform = platform
    const open = vi.spyOn(window, 'open').mockReturnValue(null)
    reLaunch(homePage)
    openWeb(site + path)
    expect(topPage.value!.route).toBe(route)
    expect(open).toHaveBeenCalledTimes(route === homePage ? 1 : 0)
  })

  test.each([
    ['createdPlan', site + '/book?id=1&token=T'],
    ['plan', site + '/book?id=1&token=T&token=T'],
  ])('of a proposal in %s carries the token', async (page, shown) => {
    const record = { path: site + '/book?id=1&token=T', token: 'T' }
    expect((await openContainer(page, proposal(record))).web.opened).toBe(shown)
  })
})

describe('a web page', () => {
  const link = { href: site, title: 'A', summary: 'B', imageUrl: 'C' }

  it.each([
    { message: { type: 'shareWeiXin', ...link }, shared: link },
    { message: { type: 'shareWeiXin', href: 0 }, shared: { href: '0', title: '标题', summary: '分享的描述' } },
    { message: { type: 'shareWeiXin', title: 'A' }, notice: '请将必传字段填写' },
    { message: 'setImmediate' },
  ])('shares what it hands over: $message', async ({ message, shared, notice = '' }) => {
    const { events } = await openContainer('webTo')
    events.message({ data: [message] })
    await wait(0)
    expect(share.mock.calls).toEqual(shared ? [[shared]] : [])
    expect(prompts.toast).toBe(notice)
    await wait(2000)
    expect(dialog).toHaveBeenCalledTimes(shared ? 1 : 0)
  })

  const webNotice = '/pages/inform/informWV'
  const ownForm = '/pages/product/b7ac38a5b5344d3ebeee4e851df1bc92'
  it.each<[container: string, url?: string, query?: object]>([
    ['/pages/product/webTo?signsCard=a%26b', '/pages/product/payAX?id=a%26b&QY=1=2', { id: 'a%26b', QY: '1=2' }],
    ['/pages/product/webTo?signsCard=1', '/pages/product/payAX?id=2&QY=1'],
    ['/pages/product/webTo?signsCard=1', '/pages/product/payAX?id=1&from=2'],
    ['/pages/product/webTo', '/pages/product/payAX?id=1'],
    ['/pages/product/webToTab?signsAgent=7', '/pages/mine/ta_upLoadFiles?insuredId=7', { insuredId: '7' }],
    ['/pages/product/webToTab', '/pages/mine/ta_upLoadFiles?insuredId=7'],
    [webNotice, '/pages/index/signViewAXTB?types=1&info=a;b'],
    [webNotice, '/pages/product/insureInfo?impartcode=3-7&serialNumber=N', { impartcode: '3-7', serialNumber: 'N' }],
    [webNotice, ownForm + '?questionnaireId=Q'],
    [webNotice, '/pages/product/FXInfoSubmit?serialNo=1'],
    [webNotice, '/pages/product/insureInfo?pageType=1'],
    [webNotice, '/pages/mine/agentDetails'],
    [webNotice, 'constructor'],
    [webNotice],
  ])('in %s may open %s: %o', async (container, url, query) => {
    const { events } = await openContainer(container)
    events.message({ data: [{ type: 'navigateTo', url }] })
    const route = (query ? url! : container).split('?')[0]
    expect(topPage.value).toMatchObject({ route, ...(query && { query }) })
  })

  it.each([
    [ownForm + '?questionnaireId=Q', ownForm],
    ['/pages/product/a640229207704a27956391f7025efc16?questionnaireId=Q', webNotice],
    ['/pages/product/insureInfo?impartcode=3', webNotice],
  ])('about a product with a form of its own leads to that form only: %s', async (url, route) => {
    sale.productInfo1.write({ id: 'b7ac38a5b5344d3ebeee4e851df1bc92' })
    const { events } = await openContainer(webNotice)
    events.message({ data: [{ type: 'navigateTo', url }] })
    expect(topPage.value!.route).toBe(route)
  })

  it('that asks ten times sends one card, and lets the agent go', async () => {
    const { events } = await openContainer('webTo?signsCard=1')
    const askOn = async () => {
      for (let times = 0; times < 10; times++) {
        events.message({ data: [{ type: 'shareWeiXin', ...link }] })
        await wait(90)
      }
    }
    let acknowledge: (answer: boolean) => void
    dialog.mockReturnValueOnce(new Promise((resolve) => (acknowledge = resolve)))
    await askOn()
    await wait(2000)
    await askOn()
    expect(dialog).toHaveBeenCalledOnce()
    acknowledge!(true)
    await wait(0)
    await askOn()
    expect(share).toHaveBeenCalledOnce()
    await wait(100)
    events.message({ data: [{ type: 'shareWeiXin', ...link }] })
    await wait(0)
    expect(share).toHaveBeenCalledTimes(2)
  })

  it('that leads on at once lets the agent go back', async () => {
    const { events } = await openContainer(webNotice)
    const leadOn = () => events.message({ data: [{ type: 'navigateTo', url: '/pages/product/insureInfo' }] })
    leadOn()
    navigateBack()
    await wait(999)
    leadOn()
    expect(topPage.value!.route).toBe(webNotice)
    await wait(1)
    leadOn()
    expect(topPage.value!.route).toBe('/pages/product/insureInfo')
  })

  it.each([null, 'ready', { data: 5 }])('may say %j, which is not for the app', async (event) => {
    const { events } = await openContainer('webTo')
    expect(() => events.message(event)).not.toThrow()
  })

  it('has no say in other containers, or once the agent has gone on', async () => {
    const event = { data: [{ type: 'shareWeiXin', ...link }] }
    const { events } = await openContainer('webTo')
    const above = await openContainer('webToBN')
    events.message(event)
    events.message({ data: [{ type: 'navigateTo', url: '/pages/product/payAX' }] })
    above.events.message(event)
    await wait(0)
    expect(share).not.toHaveBeenCalled()
    expect(topPage.value!.route).toBe('/pages/product/webToBN')
  })

  it('gives the title bar its title, but for documents', async () => {
    for (const [page, title] of [
      ['webTo', '待办任务'],
      ['webToBNWTJ', '预览'],
      ['createdPlan', '计划书'],
    ]) {
      const { events } = await openContainer(page)
      events.message({ data: [{ type: 'showing', href: site, title: '待办任务' }] })
      await wait(1000)
      expect(topPage.value!.bar.title, page).toBe(title)
    }
  })

  it('is covered by whatever the app shows over it', async () => {
    storage.write('webInfo', { url: site })
    const { covered, web } = await openContainer('webToInsure')
    expect(covered.value).toBe(false)
    pressBarButton('share')
    expect(covered.value).toBe(true)
    web.panel = false
    navigateTo('/pages/product/payAX')
    expect(covered.value).toBe(true)
    navigateBack()
    expect(covered.value).toBe(false)

    let answer: (answer: boolean) => void
    dialog.mockReturnValue(new Promise((resolve) => (answer = resolve)))
    const asking = await openContainer('webTo')
    pressBarButton('close')
    await wait(0)
    expect(asking.covered.value).toBe(true)
    answer!(false)
    await wait(0)
    expect(prompts.toast).toBe('已取消')
    expect(topPage.value!.route).toBe('/pages/product/webTo')
    await wait(1500)
    expect(asking.covered.value).toBe(false)
  })
})

test('an insurer’s notice is shown once, and closes to the home tab', async () => {
  informUrl.write(site + '/notice')
  expect((await openContainer('/pages/inform/informWV')).web.opened).toBe(site + '/notice')
  expect((await openContainer('/pages/inform/informWV')).web.opened).toBe('')
  pressBarButton('close')
  expect(topPage.value!.route).toBe(homePage)
})

describe('sharing', () => {
  const tasks = site + '/waitTask/index.do?agent=1'
  const receipt = site + '/receipt?no=1'

  it.each([
    {
      page: 'webToBN',
      title: '百年承保前撤件签名',
      summary: '代理人林晓雯(80010268)给您分享',
    },
    { page: 'webToCJ', title: '承保前撤件', summary: '请打开问题件并处理' },
  ])('from $page sends the address it was opened with', async ({ page, ...card }) => {
    storage.set('webUrl', site + '/a?no=1&token=a token')
    const { events } = await openContainer(page)
    events.moved(site + '/b')
    pressBarButton('share')
    pressBarButton('share')
    await wait(0)
    expect(share.mock.calls).toEqual([[{ ...card, href: site + '/a?no=1' }]])
    await wait(1999)
    expect(dialog).not.toHaveBeenCalled()
    await wait(1)
    expect(dialog).toHaveBeenCalledWith({ title: undefined, text: '已分享，请到微信中进行操作', cancel: false })
    expect(topPage.value!.route).toBe(homePage)
  })

  it('sends the first receipt that is opened from the list of tasks, once', async () => {
    storage.set('webUrl', tasks)
    const { events } = await openContainer('webTo', { isCS: 'true' })
    await wait(10_000)
    expect(share).not.toHaveBeenCalled()
    events.moved(receipt)
    await wait(1000)
    expect(share).toHaveBeenCalledWith(expect.objectContaining({ href: receipt, title: '回执问题件签字' }))
    events.moved(receipt + '2')
    await wait(1000)
    expect(share).toHaveBeenCalledOnce()
  })

  it('ends when the page of the tasks is hidden', async () => {
    storage.set('webUrl', tasks)
    const { events } = await openContainer('webTo', { isCS: 'true' })
    navigateTo('/pages/product/payAX')
    navigateBack()
    events.moved(receipt)
    await wait(5000)
    expect(share).not.toHaveBeenCalled()
  })

  const book = { path: site + '/book?id=1&token=a token', title: 'A', desc: 'B', img: 'C', token: 'a token' }
  const card = { title: 'A', summary: 'B', imageUrl: 'C' }

  it('sends the page of a proposal that is shown, without the token, and leads home', async () => {
    const { events } = await openContainer('createdPlan', proposal(book))
    pressBarButton('share')
    await wait(1999)
    expect(share).not.toHaveBeenCalled()
    events.moved(site + '/benefits?token=a%20token&id=1')
    await wait(1)
    expect(share.mock.calls).toEqual([[{ ...card, href: site + '/benefits?id=1' }]])
    await wait(2000)
    expect(topPage.value!.route).toBe(homePage)
  })

  it('sends nothing of a proposal that the agent has left, or declines to share', async () => {
    await openContainer('createdPlan', proposal(book))
    dialog.mockResolvedValueOnce(false)
    pressBarButton('share')
    await wait(5000)
    pressBarButton('share')
    await wait(900)
    navigateBack()
    await wait(5000)
    expect(share).not.toHaveBeenCalled()
  })

  it('sends the address of the simple viewer at once, without the token', async () => {
    await openContainer('plan', proposal(book))
    pressBarButton('share')
    await wait(0)
    expect(share.mock.calls).toEqual([[{ ...card, href: site + '/book?id=1' }]])
    await wait(5000)
    expect(topPage.value!.route).toBe('/pages/product/plan')
  })
})

describe('the panel of the web insure page', () => {
  it('shares the product by the address it was stored with', async () => {
    const product = { url: site + '/a%20b?channelToken=C', id: '1', newsName: '手术意外险', shareImageUrl: 'P' }
    storage.write('webInfo', product)
    useShareWays(topPage.value!, () => {})[0].run()
    await wait(0)
    expect(share).toHaveBeenCalledWith({
      href: product.url,
      title: '手术意外险',
      summary: '【Norvane保险投保】代理人：林晓雯 工号：80010268邀您投保',
      imageUrl: 'P',
    })
  })

  it('leads to the own form of the product that has one', () => {
    const product = { url: site, id: '4eb1331d22c949a099a06a80fbd23de2' }
    storage.write('webInfo', product)
    useShareWays(topPage.value!, () => {})[1].run()
    expect(storage.read('productInfo1')).toEqual(product)
    expect(topPage.value).toMatchObject({ route: '/pages/product/' + product.id, query: { id: product.id } })
  })
})

describe('on a phone', () => {
  const InAppBrowser = {
    openWebView: vi.fn(async () => ({ id: 'own' })),
    addListener: vi.fn(async (name: string, listener: (event: object) => void) => {
      tell[name] = listener
      return { remove: async () => {} }
    }),
    takeScreenshot: vi.fn(async () => ({ dataUrl: 'data:,' })),
    hide: vi.fn(async () => {}),
    show: vi.fn(async () => {}),
    close: vi.fn(async ({ id }: { id: string }) => id),
    updateDimensions: vi.fn(async () => {}),
    executeScript: vi.fn(async () => {}),
  }
  const tell: Record<string, (event: object) => void> = {}
  const events = { moved: vi.fn(), loaded: vi.fn(), message: vi.fn(), back: vi.fn() }

  async function openNative(address = site) {
    vi.resetModules()
    vi.doMock('@/platform/system', () => ({ onPhone: true }))
    vi.doMock('@capgo/inappbrowser', () => ({ InAppBrowser, ToolBarType: {} }))
    const { openWebView } = await import('@/platform/webView')
    return openWebView(document.createElement('div'), address, events)
  }
  afterEach(() => {
    vi.doUnmock('@/platform/system')
    vi.doUnmock('@capgo/inappbrowser')
  })

  it('hears its own web page only', async () => {
    await openNative()
    for (const id of ['other', 'own']) {
      tell.urlChangeEvent({ id, url: id })
      tell.messageFromWebview({ id, detail: id })
    }
    await wait(0)
    expect(events.moved.mock.calls).toEqual([['own']])
    expect(events.message.mock.calls).toEqual([['own']])
  })

  it('opens an address that is not written as it should be, and says when there is nothing', async () => {
    await openNative(site + '/条款 100%.pdf?to=a%2Fb')
    const url = site + '/%E6%9D%A1%E6%AC%BE%20100%25.pdf?to=a%2Fb'
    expect(InAppBrowser.openWebView).toHaveBeenLastCalledWith(expect.objectContaining({ url }))
    events.loaded.mockClear()
    tell.pageLoadError({ id: 'own' })
    await wait(0)
    expect(events.loaded).toHaveBeenCalledOnce()
  })

  it('gives way to the app, and closes once', async () => {
    const view = await openNative()
    InAppBrowser.takeScreenshot.mockRejectedValueOnce(new Error('not drawn yet'))
    view.cover(false)
    view.cover(true)
    view.cover(false)
    await wait(0)
    expect(InAppBrowser.show).toHaveBeenCalledOnce()
    expect(InAppBrowser.hide).toHaveBeenCalledBefore(InAppBrowser.show)

    tell.closeEvent({ id: 'own' })
    await wait(0)
    expect(events.back).toHaveBeenCalledOnce()
    view.close()
    await wait(0)
    expect(InAppBrowser.close).not.toHaveBeenCalled()
  })

  it('leaves none of the windows that its web page has opened over the app', async () => {
    const view = await openNative()
    const open = async (windows: Record<string, string>) => {
      for (const [id, parentId] of Object.entries(windows)) {
        tell.popupWindowOpened({ id, parentId })
        await wait(0)
      }
    }
    const closed = () => InAppBrowser.close.mock.calls.splice(0).map(([{ id }]) => id)
    events.back.mockClear()
    await open({ read: 'own', first: 'own', second: 'first', foreign: 'other' })
    tell.closeEvent({ id: 'read' })
    // A short notice takes nothing away.
    view.cover('briefly')
    await wait(0)
    expect(closed()).toEqual([])
    view.cover(true)
    await wait(0)
    expect(closed()).toEqual(['second', 'first'])

    view.cover(false)
    await open({ last: 'own' })
    view.close()
    await wait(0)
    expect(closed()).toEqual(['last', 'own'])
    expect(events.back).not.toHaveBeenCalled()
  })
})
