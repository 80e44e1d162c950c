import { beforeEach, describe, expect, test, vi } from 'vitest'
import { createApp } from 'vue'
import NavBar from '@/frame/NavBar.vue'
import {
  navigateBack,
  navigateTo,
  offeredBelow,
  openPages,
  pressBack,
  redirectTo,
  reLaunch,
  switchTab,
  topPage,
} from '@/navigator'
import type { Page } from '@/page'

const login = '/pages/login/login'
const home = '/pages/product/index'
const mine = '/pages/mine/index'
const detail = '/pages/product/detail'
const search = '/pages/product/queryProd'

const routes = () => openPages.value.map(({ route }) => route)

/** Lets the page on top begin, as its view would, and writes down the steps of its life. */
let steps: string[]
function begin(name: string): Page {
  const page = topPage.value!
  page.onLoad(() => steps.push(`${name} load`))
  page.onShow(() => steps.push(`${name} show`))
  page.onHide(() => steps.push(`${name} hide`))
  page.onUnload(() => steps.push(`${name} unload`))
  page.begin()
  return page
}

beforeEach(() => {
  reLaunch(login)
  steps = []
})

describe('query values', () => {
  test.each([
    ['id=7&policyno=P1', { id: '7', policyno: 'P1' }],
    ['url=https://a.cn/b?c=d%20e#f', { url: 'https://a.cn/b?c=d%20e#f' }],
    ['obj={"name":"张 三"}&empty=&flag', { obj: '{"name":"张 三"}', empty: '', flag: '' }],
  ])('%s arrives as it is written', (text, query) => {
    navigateTo(`${detail}?${text}`)
    expect(topPage.value!.query).toEqual(query)
  })

  test('a value handed over beside the address may hold anything', () => {
    const record = JSON.stringify({ link: 'https://a.cn/?a=1&b=%26#c' })
    navigateTo(`${detail}?id=1`, { record })
    expect(topPage.value!.query).toEqual({ id: '1', record })
  })
})

describe('the page stack', () => {
  test('pages of one route lie on top of each other, each with its own state', () => {
    switchTab(home)
    navigateTo(`${detail}?id=1`)
    const first = topPage.value
    navigateTo(`${detail}?id=2`)
    navigateBack()
    expect(topPage.value).toBe(first)
  })

  test('every way of opening runs the steps of the pages concerned, in order', () => {
    switchTab(home)
    begin('home')
    navigateTo(detail)
    begin('detail')
    redirectTo(search)
    begin('search')
    navigateBack()
    navigateTo(detail)
    begin('detail')
    switchTab(mine)
    begin('mine')
    switchTab(home)
    reLaunch(login)
    expect(steps).toEqual([
      'home load',
      'home show',
      'home hide',
      'detail load',
      'detail show',
      'detail unload',
      'search load',
      'search show',
      'search unload',
      'home show',
      'home hide',
      'detail load',
      'detail show',
      'detail unload',
      'mine load',
      'mine show',
      'mine hide',
      'home show',
      'home unload',
      'mine unload',
    ])
    expect(routes()).toEqual([login])
  })

  test('a page that is covered before its code has come is not shown', () => {
    switchTab(home)
    const covered = topPage.value!
    navigateTo(detail)
    covered.onShow(() => steps.push('shown'))
    covered.begin()
    expect(steps).toEqual([])
    navigateBack()
    expect(steps).toEqual(['shown'])
  })

  test('an address that leads nowhere opens nothing', () => {
    switchTab(home)
    switchTab(detail)
    navigateTo(mine)
    redirectTo(mine)
    for (const open of [navigateTo, redirectTo, reLaunch, switchTab]) open('/pages/nowhere')
    expect(routes()).toEqual([home])
  })
})

describe('the back button', () => {
  test('leaves the app on the roots, goes back elsewhere', () => {
    expect(pressBack()).toBe(false)
    switchTab(home)
    expect(pressBack()).toBe(false)
    navigateTo(detail)
    expect(pressBack()).toBe(true)
    expect(topPage.value!.route).toBe(home)
  })

  test('leads home from a page that the stack was begun with', () => {
    reLaunch('/pages/index/signView?organCode=8021')
    expect(pressBack()).toBe(true)
    expect(routes()).toEqual([home])
  })

  test('takes along what is being typed', () => {
    switchTab(home)
    navigateTo(detail)
    begin('detail')
    const field = document.body.appendChild(document.createElement('textarea'))
    field.onblur = () => steps.push('typed')
    field.focus()
    pressBack()
    expect(steps.slice(-2)).toEqual(['typed', 'detail unload'])
  })

  test('a page may refuse to be left', () => {
    switchTab(home)
    navigateTo(detail)
    topPage.value!.onBackPress(() => true)
    expect(pressBack()).toBe(true)
    expect(topPage.value!.route).toBe(detail)
  })
})

test("the title bar's arrow is the same back button, and a double tap presses it once", () => {
  function tapArrow() {
    const bar = createApp(NavBar, { page: topPage.value })
    const place = document.createElement('div')
    bar.mount(place)
    place.querySelector<HTMLElement>('[aria-label=返回]')!.click()
    bar.unmount()
  }
  vi.useFakeTimers()
  switchTab(home)
  for (const id of [1, 2, 3]) navigateTo(`${detail}?id=${id}`)
  tapArrow()
  tapArrow()
  expect(topPage.value!.query.id).toBe('2')

  vi.advanceTimersByTime(300)
  topPage.value!.onBackPress(() => true)
  tapArrow()
  expect(topPage.value!.query.id).toBe('2')
})

test('a page gets what the page below offers, if it is the one it expects', () => {
  const list = '/pages/threeP/customer/list'
  switchTab(list)
  topPage.value!.offer({ tabNum: 0 })
  navigateTo('/pages/threeP/customer/listInfo')
  expect(offeredBelow(topPage.value!, list)).toEqual({ tabNum: 0 })
  navigateTo('/pages/threeP/customer/addList')
  expect(offeredBelow(topPage.value!, list)).toBeUndefined()
})
