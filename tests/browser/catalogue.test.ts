import type { Page } from 'playwright-core'
import { expect } from 'vitest'
import { sendMessage } from '../../demo/agency/messages.ts'
import { arriveAt, signIn, test, type } from './phone.ts'

const tap = (phone: Page, name: string) =>
  phone.getByRole('button', { name, exact: true }).filter({ visible: true }).tap()
const products = (phone: Page) => phone.locator('.product').filter({ visible: true })

test('the home tab turns its banners at the height of their pictures and sells what is tapped', async ({
  phone,
  demo,
}) => {
  await signIn(phone)
  await products(phone).nth(3).waitFor()
  const banner = phone.getByRole('button', { name: '康佑一生，守护全家' }).locator('img')
  const distortion = () =>
    banner.evaluate((picture: HTMLImageElement) => {
      const { clientWidth, clientHeight, naturalWidth, naturalHeight } = picture
      return clientWidth / clientHeight - naturalWidth / naturalHeight
    })
  await expect.poll(distortion).toBeCloseTo(0, 1)

  sendMessage(demo, '1')
  await tap(phone, '产品')
  await tap(phone, '首页')
  await phone.getByRole('button', { name: '消息中心' }).locator('i').waitFor()

  await products(phone).first().tap()
  await arriveAt(phone, '/pages/product/detail')
})

test('the banners rest while another page is on screen', async ({ phone }) => {
  await phone.clock.install()
  await signIn(phone)
  const banners = phone.locator('.banners .van-swipe__track')
  const position = () => banners.evaluate((track) => track.style.transform)
  await phone.getByRole('button', { name: '康佑一生，守护全家' }).waitFor()

  await tap(phone, '产品')
  await arriveAt(phone, '/pages/product/new_index')
  // A turn that had begun may end.
  await phone.clock.runFor(500)
  const left = await position()
  await phone.clock.runFor(9000)
  expect(await position()).toBe(left)
  await tap(phone, '首页')
  await phone.clock.runFor(5000)
  await expect.poll(position).not.toBe(left)
})

test('the product tab narrows its list by kind, insurer and type, and offers what is sold elsewhere', async ({
  phone,
}) => {
  await signIn(phone)
  await tap(phone, '产品')
  const names = products(phone).locator('strong')
  await phone.getByText('阔原安居家庭财产保险').waitFor()

  await phone.getByRole('button', { name: '全部', exact: true }).first().tap()
  await tap(phone, '渠道')
  // Taps of the moment in which the menu closes don't count.
  await phone.locator('.van-dropdown-menu__title', { hasText: '渠道' }).waitFor()
  await tap(phone, '全部公司')
  await phone.getByRole('option', { name: '心屿人寿' }).tap()
  await expect.poll(() => names.allTextContents()).toHaveLength(3)
  await tap(phone, '医疗')
  await expect.poll(() => names.allTextContents()).toEqual(['心屿家庭共享医疗保险'])

  await products(phone).tap()
  await phone.getByRole('button', { name: '默认浏览器' }).waitFor()
})

test('a swipe at the end of a list that failed loads it again', async ({ phone, demo }) => {
  await signIn(phone)
  await tap(phone, '产品')
  await products(phone).first().waitFor()
  demo.answer('/myProductList', 'refused', 1)
  await tap(phone, '医疗')
  await phone.getByText('加载失败').waitFor()

  const devtools = await phone.context().newCDPSession(phone)
  const touch = (type: 'touchStart' | 'touchMove', y: number) =>
    devtools.send('Input.dispatchTouchEvent', { type, touchPoints: [{ x: 250, y }] })
  await touch('touchStart', 500)
  for (let y = 480; y >= 400; y -= 20) await touch('touchMove', y)
  await products(phone).first().waitFor()
})

test('the search finds while the agent types, and keeps its results below an opened product', async ({ phone }) => {
  await signIn(phone)
  await tap(phone, '查询产品')
  await type(phone, '请输入产品名称进行搜索', '没有的产品')
  await phone.getByText('未搜索到相关产品').waitFor()
  await type(phone, '请输入产品名称进行搜索', '岁禾满堂')
  await products(phone).tap()
  await arriveAt(phone, '/pages/product/detail')
  await phone.goBack()
  await products(phone).waitFor()
  await phone.getByText('取消').tap()
  await arriveAt(phone, '/pages/product/index')
})
