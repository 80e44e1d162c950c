import jsQR from 'jsqr'
import { createApp, nextTick } from 'vue'
import { afterEach, beforeEach, describe, expect, it, test, vi } from 'vitest'
import MessengerPopup from '@/components/catalogue/MessengerPopup.vue'
import { useMessengerPopup } from '@/components/catalogue/useMessengerPopup'
import { useProductRouting } from '@/components/catalogue/useProductRouting'
import { navigateBack, navigateTo, pressBack, reLaunch, topPage } from '@/navigator'
import { prompts } from '@/prompts'
import { pageKey } from '@/page'
import { createQrCodeImg } from '@/platform/qr'
import type { LinkCard } from '@/platform/share'
import { homePage } from '@/routes'
import { userInfo } from '@/session'
import { hostedProduct, openAddress, saveQrCode, shareHomepage, shareLink } from '@/sharing'
import { storage } from '@/storage'
import { signIn, startApp } from './app'

const { openDialog, savePicture, prepareCard, send, CapacitorWechat, Media } = vi.hoisted(() => ({
  openDialog: vi.fn(),
  savePicture: vi.fn(),
  prepareCard: vi.fn(),
  send: vi.fn(),
  CapacitorWechat: { initialize: vi.fn(), share: vi.fn() },
  Media: { getAlbumsPath: vi.fn(), createAlbum: vi.fn(), savePhoto: vi.fn() },
}))
vi.mock('@/frame/dialog', () => ({ openDialog, closeDialog() {} }))
vi.mock('@/platform/album', () => ({ savePicture }))
vi.mock('@/platform/share', () => ({ prepareCard }))
vi.mock('@capgo/capacitor-wechat', () => ({ CapacitorWechat }))
vi.mock('@capacitor-community/media', () => ({ Media }))

/** A canvas that keeps its grey pixels, and gives its size in place of a picture. */
class Drawing {
  pixels: Uint8ClampedArray
  fillStyle = ''
  drawImage = () => {}
  constructor(readonly canvas: HTMLCanvasElement) {
    this.pixels = new Uint8ClampedArray(4 * canvas.width * canvas.height)
  }
  fillRect(left: number, top: number, width: number, height: number) {
    for (let y = top; y < top + height; y++) {
      const start = y * this.canvas.width + left
      this.pixels.fill(this.fillStyle === 'white' ? 255 : 0, 4 * start, 4 * (start + width))
    }
  }
}

let drawing: Drawing

beforeEach(async () => {
  await signIn(startApp())
  send.mockReset()
  prepareCard.mockReset().mockImplementation(async (card: LinkCard) => () => send(card))
  const canvas = HTMLCanvasElement.prototype
  vi.spyOn(canvas, 'getContext').mockImplementation(function (this: HTMLCanvasElement) {
    return (drawing = new Drawing(this)) as never
  })
  vi.spyOn(canvas, 'toDataURL').mockImplementation(function (this: HTMLCanvasElement) {
    return `data:${this.width}x${this.height}`
  })
})

test.each([
  ['https://a.cn/重疾 险?b=1&c=[2]#d', 'https://a.cn/%E9%87%8D%E7%96%BE%20%E9%99%A9?b=1&c=%5B2%5D#d'],
  ['HTTP://a.cn/%E9%87%8d?rate=100%&to=a%2Fb', 'HTTP://a.cn/%E9%87%8d?rate=100%25&to=a%2Fb'],
  ['javascript:alert(1)', undefined],
  ['intent://a.cn#Intent;scheme=https;end', undefined],
  ['', undefined],
])('opens %s in the system browser as %s', (address, opened) => {
  const open = vi.spyOn(window, 'open').mockReturnValue(null)
  openAddress(address)
  expect(open.mock.calls.map(([url]) => url)).toEqual(opened ? [opened] : [])
  expect(prompts.toast).toBe(opened ? '' : '该链接无法打开')
})

describe('what leaves the phone', () => {
  const card = { title: '产品', summary: '邀您投保' }
  const page = '/pages/mine/agentDetails'
  const share = (href: string) => shareLink(topPage.value!, { ...card, href })

  // The agent's token is "a token".
  test.each([
    ['?token=a token', ''],
    ['?id=1&token=a%20token', '?id=1'],
    ['?token=a token&id=1&t=a token&token=insurer', '?id=1&token=insurer'],
    ['?token=a token#/b?token=a token&id=1', '#/b?id=1'],
    ['?to=https%3A%2F%2Fb.cn%3Ftoken%3Da%2520token&id=1', '?id=1'],
    ['?channelToken=a token', ''],
    ['?q=', '?q='],
    ['?', '?'],
  ])('is without the sign-in token: %s', async (query, clean) => {
    share('https://a.cn/' + query)
    navigateTo(page)
    const open = vi.spyOn(window, 'open').mockReturnValue(null)
    openAddress('https://a.cn/' + query)
    await saveQrCode('https://a.cn/' + query, '产品')
    expect(prepareCard).toHaveBeenCalledWith({ ...card, href: 'https://a.cn/' + clean })
    expect(open.mock.lastCall![0]).toBe('https://a.cn/' + clean)
    expect(jsQR(drawing.pixels, 300, 300)?.data).toBe('https://a.cn/' + clean)
  })

  const { origin } = location
  test.each([
    [origin + '/app/index.html?channelToken=a token#/detail?id=1', '/app/index.html?channelToken=shared#/detail?id=1'],
    [
      origin + '/customerH5/newIndex.html?a=1&token=a%20token&b=2#/',
      '/customerH5/newIndex.html?a=1&token=shared&b=2#/',
    ],
    [origin + '/app/a.html?to=b.cn%3Ft%3Da%2520token&id=1#/a?token=a token', '/app/a.html?id=1#/a?token=shared'],
  ])('names the agent to pages for customers by the share token: %s', async (href, shared) => {
    storage.write('userInfo', { ...userInfo(), shareToken: 'shared' })
    navigateTo(page)
    share(href)
    await saveQrCode(href, '产品')
    expect(prepareCard).toHaveBeenCalledWith({ ...card, href: origin + shared })
    expect(jsQR(drawing.pixels, 300, 300)?.data).toBe(origin + shared)
  })

  test('doesn’t leave without a share token, where it would lead to no agent', async () => {
    storage.write('userInfo', { ...userInfo(), shareToken: undefined })
    const open = vi.spyOn(window, 'open').mockReturnValue(null)
    savePicture.mockReset()
    for (const way of [
      () => share(hostedProduct('1')),
      () => shareHomepage(topPage.value!, { ...card, href: 'https://a.cn/home' }),
      () => openAddress(hostedProduct('1')),
      () => saveQrCode(hostedProduct('1'), '产品'),
    ]) {
      prompts.toast = ''
      expect(await way()).toBeFalsy()
      expect(prompts.toast).toBe('分享链接尚未开通，请联系管理员')
    }
    for (const sent of [prepareCard, open, savePicture]) expect(sent).not.toHaveBeenCalled()
  })

  test('doesn’t leave where the sign-in token is part of the path, and freezes nothing, however odd it is', () => {
    share('https://a.cn/a%20token/1?id=1')
    expect(prompts.toast).toBe('分享失败')
    expect(prepareCard).not.toHaveBeenCalled()

    const odd = '?'.repeat(100_000) + 'id=1'
    share('https://a.cn/?token=a token' + odd)
    expect(prepareCard).toHaveBeenCalledWith({ ...card, href: 'https://a.cn/?' + odd })
  })

  test('is without the agent’s sign-in to the car platform', () => {
    storage.set('shieToken', 'car token')
    share('https://car.cn/quote?token=car token&id=1')
    expect(prepareCard).toHaveBeenCalledWith({ ...card, href: 'https://car.cn/quote?id=1' })
  })

  describe('goes once', () => {
    const href = 'https://a.cn/'
    beforeEach(() => void vi.useFakeTimers())

    test('however often the agent taps, and has no sequel where the agent has gone on', async () => {
      navigateTo(page)
      const ends = [share(href), share(href), openAddress(href)]
      await vi.advanceTimersByTimeAsync(2000)
      expect(await Promise.all(ends)).toEqual([true, false, false])
      expect(send).toHaveBeenCalledOnce()

      const end = share(href)
      await vi.advanceTimersByTimeAsync(1000)
      expect(send).toHaveBeenCalledTimes(2)
      navigateBack()
      await vi.advanceTimersByTimeAsync(1000)
      expect(await end).toBe(false)
    })

    test('and not at all from a page that the agent has left, or leaves before the card is ready', async () => {
      navigateTo(page)
      const left = topPage.value!
      navigateBack()
      expect(await shareLink(left, { ...card, href })).toBe(false)
      navigateTo(page)
      prepareCard.mockImplementation(() => new Promise((resolve) => setTimeout(resolve, 500, send)))
      share(href)
      await vi.advanceTimersByTimeAsync(499)
      navigateBack()
      await vi.advanceTimersByTimeAsync(5000)
      expect(send).not.toHaveBeenCalled()
    })
  })
})

test.each([
  ['a short link', 'https://a.cn/重疾', 300],
  [
    'a link with a long token',
    `https://norvane.example/app/index.html?channelToken=${'eyJhbGciOi.'.repeat(40)}#/a?id=1`,
    300,
  ],
  ['an application that has been begun', `https://a.cn/?info=${encodeURIComponent('手术'.repeat(64))}`, 726],
])('a QR code can be read: %s', (_, text, size) => {
  expect(createQrCodeImg(text, { size: 300 })).toBe(`data:${size}x${size}`)
  expect(jsQR(drawing.pixels, size, size)?.data).toBe(text)
})

describe('on a phone', () => {
  const card: LinkCard = { href: 'https://a.cn/?token=secret', title: '产品', summary: '邀您投保' }

  async function load<Module>(name: string, platform = 'android') {
    vi.resetModules()
    vi.doMock('@/platform/system', () => ({ onPhone: true, system: { platform } }))
    return vi.importActual<Module>(name)
  }
  afterEach(() => vi.doUnmock('@/platform/system'))

  test.each([
    ['its picture, made small', '/wide.png', 'data:200x50'],
    ['the logo when there is no picture', undefined, 'data:120x120'],
    ['the logo when the picture is missing', '/missing.png', 'data:120x120'],
  ])('a link card carries %s', async (_, imageUrl, thumbUrl) => {
    vi.stubGlobal('fetch', async (address: string) => ({ blob: async () => address }))
    vi.stubGlobal('createImageBitmap', async (address: string) => {
      if (address === '/missing.png') throw new Error('No picture')
      return { close() {}, ...(address === '/wide.png' ? { width: 800, height: 200 } : { width: 120, height: 120 }) }
    })
    vi.spyOn(console, 'info').mockReturnValue()
    CapacitorWechat.share.mockResolvedValue(undefined)
    const { prepareCard } = await load<typeof import('@/platform/share')>('@/platform/share')
    await (
      await prepareCard({ ...card, imageUrl })
    )()
    const { href: link, title, summary: description } = card
    expect(CapacitorWechat.share).toHaveBeenLastCalledWith({
      scene: 0,
      type: 'link',
      link,
      title,
      description,
      thumbUrl,
    })
  })

  it('traces a share that fails without its address', async () => {
    const trace = vi.spyOn(console, 'error').mockReturnValue()
    prepareCard.mockRejectedValue(new Error('WeChat is not installed'))
    shareLink(topPage.value!, card)
    await nextTick()
    expect(trace).toHaveBeenCalledOnce()
    expect(JSON.stringify(trace.mock.lastCall)).not.toContain('secret')
  })

  test.each([
    ['android', '/media/Tellivo'],
    ['ios', undefined],
  ])('a picture goes into the album of %s', async (platform, albumIdentifier) => {
    Media.getAlbumsPath.mockResolvedValue({ path: '/media' })
    Media.createAlbum.mockRejectedValue(new Error('Album already exists'))
    const { savePicture } = await load<typeof import('@/platform/album')>('@/platform/album', platform)
    await savePicture('data:', 'a.png')
    expect(Media.savePhoto).toHaveBeenLastCalledWith({ path: 'data:', albumIdentifier })
    Media.savePhoto.mockRejectedValueOnce(new Error('Access denied'))
    await expect(savePicture('data:', 'a.png')).rejects.toThrow('Access denied')
  })
})

describe('the messenger popup', () => {
  const product = { id: '1', insOrganCodeId: '8046', prodLink: 'https://a.cn/重疾', prodName: '护身福' }

  function offer(changes: object = {}) {
    reLaunch(homePage)
    const { popup, openProduct } = useProductRouting()
    openProduct({ ...product, ...changes })
    return { popup, ...useMessengerPopup(topPage.value!, popup) }
  }

  it('shares the product, or the headline of a news item, and closes', async () => {
    const { popup, shareProduct } = offer({ shareImageUrl: '/a.png' })
    shareProduct()
    const card = { href: product.prodLink, summary: '代理人林晓雯(80010268)邀您投保' }
    expect(prepareCard).toHaveBeenLastCalledWith({ ...card, title: '护身福', imageUrl: '/a.png' })
    expect(popup.shown).toBe(false)
    offer({ prodName: undefined, newsName: '新品上市' }).shareProduct()
    expect(prepareCard).toHaveBeenLastCalledWith({ ...card, title: '新品上市', imageUrl: undefined })
  })

  test.each([
    { answer: true, failure: undefined, notice: '保存成功，您可以通过微信分享给好友' },
    { answer: true, failure: new Error('The album is closed'), notice: '' },
    { answer: false, failure: undefined, notice: '' },
  ])('saves the QR code when asked to, and stays open: $answer, $failure', async ({ answer, failure, notice }) => {
    vi.spyOn(console, 'error').mockReturnValue()
    openDialog.mockResolvedValue(answer)
    savePicture.mockReset().mockImplementation(async () => {
      if (failure) throw failure
    })
    const { popup, saveCode } = offer()
    await saveCode()
    expect(savePicture).toHaveBeenCalledTimes(answer ? 1 : 0)
    expect(prompts.toast).toBe(notice)
    expect(popup.shown).toBe(true)
  })

  test.each([
    ['8046', ['分享微信', '保存二维码', '默认浏览器'], 3],
    ['8048', ['分享微信', '保存二维码'], 2],
  ])('offers what suits insurer %s, and closes before its page does', async (insOrganCodeId, buttons, paragraphs) => {
    const { popup } = offer({ insOrganCodeId })
    navigateTo('/pages/mine/agentDetails')
    document.body.innerHTML = '<div id="app"></div>'
    const app = createApp(MessengerPopup, { popup }).provide(pageKey, topPage.value!)
    app.mount(document.createElement('div'))

    const shown = [...document.querySelectorAll('#app button')].map((button) => button.textContent?.trim())
    expect(shown.filter(Boolean)).toEqual(buttons)
    expect(document.querySelectorAll('#app p')).toHaveLength(paragraphs)
    expect(pressBack()).toBe(true)
    expect(popup.shown).toBe(false)
    expect(topPage.value?.route).toBe('/pages/mine/agentDetails')
    await nextTick()
    pressBack()
    expect(topPage.value?.route).not.toBe('/pages/mine/agentDetails')
    app.unmount()
  })
})
