import { beforeEach, describe, expect, it, vi } from 'vitest'
import { createApp, h, nextTick, reactive, type Component } from 'vue'
import AreaPicker from '@/components/pickers/AreaPicker.vue'
import MomentSheet from '@/components/pickers/MomentSheet.vue'
import OptionSheet from '@/components/pickers/OptionSheet.vue'
import { useCustomerList } from '@/components/pickers/useCustomerList'
import type { Region } from '@/domain/regions'
import { navigateTo, pressBack, topPage } from '@/navigator'
import { prompts } from '@/prompts'
import { pageKey } from '@/page'
import type { Demo } from '../demo'
import { signIn, startApp } from './app'

let demo: Demo
beforeEach(async () => {
  demo = startApp()
  await signIn(demo)
  navigateTo('/pages/product/detail')
})

/** The picker on the page on top, open. */
function mount(picker: Component, props = {}) {
  document.body.innerHTML = '<div id="app"></div><div id="view"></div>'
  const state = reactive({ show: true })
  const pick = vi.fn()
  const app = createApp(() =>
    h(picker, { ...props, ...state, onPick: pick, 'onUpdate:show': (show: boolean) => (state.show = show) }),
  )
  app.provide(pageKey, topPage.value!)
  app.mount('#view')

  const buttons = () => [...document.querySelectorAll<HTMLElement>('.van-popup button')]
  async function tap(...names: string[]) {
    for (const name of names) {
      buttons()
        .find(({ textContent }) => textContent?.trim() === name)!
        .click()
      await nextTick()
    }
  }
  const offered = () =>
    buttons()
      .map(({ textContent }) => textContent?.trim())
      .slice(1, -1)
  return { state, pick, tap, offered }
}

it('a day that a service tells without a time begins at midnight', async () => {
  const { pick, tap } = mount(MomentSheet, { title: '起保时间', moment: '2024-05-11' })
  await nextTick()
  await tap('确定')
  expect(pick.mock.calls).toEqual([['2024-05-11 00:00']])
})

it('a long list is searched, and tells which row of all was picked', async () => {
  const places = Array.from({ length: 20 }, (_, index) => `保定市${index}区`)
  const { state, pick, tap } = mount(OptionSheet, { names: [...places, '济南市'] })
  const field = document.querySelector('input')!
  const offered = () => [...document.querySelectorAll('[role=option]')].map(({ textContent }) => textContent)
  field.value = '南'
  field.dispatchEvent(new Event('input'))
  await nextTick()
  expect(offered()).toEqual(['济南市'])
  await tap('济南市')
  expect([pick.mock.calls, state.show]).toEqual([[[20]], false])
  state.show = true
  await nextTick()
  expect(offered()).toHaveLength(21)
})

describe('the picker of places', () => {
  const areas: Region[] = [
    {
      name: '广东省',
      code: '440000',
      apiCityList: [
        { name: '东莞市', code: '441900', apiCityList: [] },
        { name: '广州市', code: '440100', apiCityList: [{ name: '天河区', code: '440106' }] },
      ],
    },
    { name: '海南省', code: '460000', apiCityList: [{ name: '三亚市', code: '460200', apiCityList: [] }] },
  ]

  it.each([
    ['a district', ['广东省', '广州市', '天河区'], true],
    ['a city without districts', ['广东省', '东莞市'], true],
    ['a city with districts', ['广东省', '广州市'], false],
    ['a province', ['广东省'], false],
    ['nothing', [], false],
  ])('a place can end at %s: %j %s', async (_, names, complete) => {
    const { state, pick, tap } = mount(AreaPicker, { areas })
    await tap(...names, '确定')
    expect(state.show).toBe(!complete)
    expect(pick.mock.calls.map(([levels]) => levels.map(({ name }: Region) => name))).toEqual(complete ? [names] : [])
  })

  it('forgets what was chosen below when a level changes, and everything when it is closed', async () => {
    const { state, pick, tap, offered } = mount(AreaPicker, { areas })
    await tap('广东省', '广州市', '天河区', '海南省')
    expect(offered()).toEqual(['广东省', '海南省', '三亚市'])
    pressBack()
    await nextTick()
    expect([state.show, topPage.value!.route]).toEqual([false, '/pages/product/detail'])

    state.show = true
    await nextTick()
    expect(offered()).toEqual(['广东省', '海南省'])
    await tap('确定')
    expect(pick).not.toHaveBeenCalled()
  })
})

describe('the saved customers', () => {
  const path = '/likeCarIdByClient'

  it('are all there at first, then those whose id number holds the text', async () => {
    const { text, customers, search } = useCustomerList()
    expect(vi.mocked(fetch).mock.lastCall![1]!.body).toBe('clientCard=')
    await vi.waitFor(() => expect(customers.rows.length).toBeGreaterThan(2))
    text.value = '19991212'
    await search()
    expect(customers.rows).toMatchObject([{ clientName: '张伟', clientBirthday: '1999-12-12' }])
  })

  it.each([
    ['refused', '服务拒绝了这次请求'],
    ['offline', '网络连接失败，请检查网络'],
  ] as const)('can be asked for again when the search is %s, which is told', async (how, told) => {
    const { customers, search } = useCustomerList()
    await vi.waitFor(() => expect(customers.state).toBe('ready'))
    if (how === 'refused') demo.answer(path, 'refused', 1)
    else vi.mocked(fetch).mockRejectedValueOnce(new TypeError('offline'))
    await search()
    expect([customers.rows, customers.state, prompts.toast]).toEqual([[], 'failed', told])
    await search()
    expect([customers.rows.length > 2, customers.state]).toEqual([true, 'ready'])
  })

  it('are those of the newest search, however late an older one ends', async () => {
    const { text, customers, search } = useCustomerList()
    await vi.waitFor(() => expect(customers.state).toBe('ready'))
    let fail!: (failure: Error) => void
    vi.mocked(fetch).mockReturnValueOnce(new Promise((_, reject) => (fail = reject)))
    const older = search()
    text.value = '19991212'
    await search()
    fail(new TypeError('offline'))
    await older
    expect([customers.rows.length, customers.state, prompts.toast]).toEqual([1, 'ready', ''])
  })
})
