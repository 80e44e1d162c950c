import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest'
import { createApp, nextTick, ref, type Component } from 'vue'
import OccupationPicker from '@/components/occupation/OccupationPicker.vue'
import { useLayer } from '@/layers'
import { navigateBack, navigateTo, pressBack, stepsBack, switchTab, topPage } from '@/navigator'
import { ask, lasting, prompts, tell } from '@/prompts'
import { pageKey } from '@/page'
import { homePage } from '@/routes'
import { signOut } from '@/session'
import { signIn, startApp } from './app'

const { openDialog } = vi.hoisted(() => ({ openDialog: vi.fn() }))
vi.mock('@/frame/dialog', () => ({ openDialog, closeDialog() {} }))

const detail = '/pages/product/detail'

/** Draws something on the page on top. */
function draw(component: Component, props = {}) {
  document.body.innerHTML = '<div id="app"></div><div id="view"></div>'
  const app = createApp(component, props)
  app.provide(pageKey, topPage.value!)
  const drawn = app.mount('#view')
  return { drawn, unmount: () => app.unmount() }
}

beforeEach(() => {
  openDialog.mockReset().mockReturnValue(new Promise(() => {}))
  startApp()
  switchTab(homePage)
})
afterEach(() => void (lasting.length = 0))

describe('back', () => {
  it('closes the layers of a page one by one, the newest first, also on a tab', () => {
    const shown = { menu: ref(false), sheet: ref(false), card: ref(false) }
    const open = () => Object.entries(shown).flatMap(([name, { value }]) => (value ? name : []))
    const { unmount } = draw({
      setup() {
        Object.values(shown).forEach((show) => useLayer(show))
        return () => null
      },
    })
    for (const name of ['card', 'menu', 'sheet'] as const) shown[name].value = true
    const seen = [1, 2, 3].map(() => [stepsBack(), pressBack(), open()])
    expect(seen).toEqual([
      [3, true, ['menu', 'card']],
      [2, true, ['card']],
      [1, true, []],
    ])
    expect([stepsBack(), pressBack()]).toEqual([0, false])

    shown.card.value = true
    unmount()
    expect(pressBack()).toBe(false)
  })

  it('leads out of the search for an occupation, up its groups, away, then off the page', async () => {
    const demo = startApp()
    await signIn(demo)
    switchTab(homePage)
    navigateTo(detail)
    const { drawn } = draw(OccupationPicker, { productId: 'a product' })
    const { open } = drawn as unknown as { open: () => Promise<void> }
    const tap = async (text: string) => {
      const buttons = [...document.querySelectorAll('button')]
      buttons.find(({ textContent }) => textContent!.includes(text))!.click()
      await nextTick()
    }
    const place = () => {
      if (document.querySelector('[type=search]')) return 'search'
      const drawer = document.querySelector<HTMLElement>('.drawer')!
      if (topPage.value!.layers.length === 0) return 'away'
      return drawer.querySelector<HTMLButtonElement>('header button')!.disabled ? 'top' : 'group'
    }
    await open()
    await nextTick()
    await tap('采矿业')
    await tap('请输入关键词')
    const seen = [place()]
    for (let times = 0; times < 3; times++) {
      pressBack()
      await nextTick()
      seen.push(place())
    }
    expect(seen).toEqual(['search', 'group', 'top', 'away'])
    pressBack()
    expect(topPage.value!.route).toBe(homePage)
  })

  it.each([
    ['a question', () => ask({ text: '?' }), false],
    ['something told', () => tell('!').then(() => 'read'), 'read'],
  ])('answers %s', async (_, open, answer) => {
    const answered = open()
    expect(pressBack()).toBe(true)
    expect(await answered).toBe(answer)
    expect(prompts.asking).toBe(false)
  })

  it.each([{ cancel: false }, { buttons: ['否', '是'] as [string, string] }])('leaves %o to the agent', (kind) => {
    ask({ text: '?', ...kind })
    expect([pressBack(), prompts.asking]).toEqual([true, true])
  })
})

describe('a dialog', () => {
  /** What the dialogs on screen have asked, one after the other. */
  const asked = () => openDialog.mock.calls.map(([{ text }]) => text)
  const settled = vi.fn()
  beforeEach(() => void settled.mockReset())

  it.each([
    ['goes back', () => navigateBack()],
    ['is signed out', signOut],
  ])('gets no answer when the agent %s, and makes way for the next', async (_, leave) => {
    navigateTo(detail)
    ask({ text: 'first' }).finally(settled)
    ask({ text: 'second' }).finally(settled)
    await vi.waitFor(() => expect(asked()).toEqual(['first']))
    leave()
    expect(prompts.asking).toBe(false)

    openDialog.mockResolvedValue(true)
    expect(await ask({ text: 'next' })).toBe(true)
    expect(asked()).toEqual(['first', 'next'])
    expect(settled).not.toHaveBeenCalled()
  })

  it('of a covered page waits until the agent is back, and one of a page that was left never opens', async () => {
    navigateTo(detail)
    const page = topPage.value!
    navigateTo(detail)
    page.ask({ text: 'late' }).then(settled)
    expect(prompts.asking).toBe(false)
    openDialog.mockResolvedValue(true)
    navigateBack()
    await vi.waitFor(() => expect(settled).toHaveBeenCalledWith(true))

    navigateBack()
    page.tell('too late')
    expect(prompts.asking).toBe(false)
    expect(asked()).toEqual(['late'])
  })

  it('can belong to the app: it stays through a sign-out, before those of the pages', async () => {
    navigateTo(detail)
    ask({ text: 'of the page' })
    await vi.waitFor(() => expect(asked()).toEqual(['of the page']))
    const answer = ask({ text: 'of the app' }, lasting)
    signOut()
    await vi.waitFor(() => expect(asked().at(-1)).toBe('of the app'))
    pressBack()
    expect([await answer, prompts.asking]).toEqual([false, false])
  })

  it('whose code can not be had fails, and blocks no other', async () => {
    openDialog.mockRejectedValueOnce(new TypeError('offline'))
    await expect(ask({ text: 'first' })).rejects.toThrow('offline')
    openDialog.mockResolvedValue(true)
    expect(await ask({ text: 'second' })).toBe(true)
  })
})
