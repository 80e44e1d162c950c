import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest'
import { effectScope } from 'vue'
import { useOccupationPicker } from '@/components/occupation/useOccupationPicker'
import { useOccupationSearch } from '@/components/occupation/useOccupationSearch'
import { classLabel, foundOccupations, isAccepted, type Occupation } from '@/domain/occupations'
import { navigateTo } from '@/navigator'
import { prompts } from '@/prompts'
import type { Demo } from '../demo'
import { runPage, signIn, startApp } from './app'

const path = '/selectChildrenCareer'
const pick = vi.fn()
const names = (rows: { name: string }[]) => rows.map(({ name }) => name)

let demo: Demo
beforeEach(async () => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  demo = startApp()
  await signIn(demo)
  navigateTo('/pages/product/detail')
})
afterEach(() => void pick.mockClear())

function node(name: string, code: string, level: string, ...apiProdCareers: Occupation[]): Occupation {
  return { name, code, level, apiProdCareers }
}

describe('a class', () => {
  it.each([
    ['3', '3类', true],
    ['2', '2类', false],
    ['0', '', false],
  ])('%s is shown as "%s"; accepted: %s', (level, label, accepted) => {
    expect(classLabel(level)).toBe(label)
    expect(isAccepted(level, '1一,3三,4四')).toBe(accepted)
  })
})

describe('the drawer', () => {
  const openPicker = () => runPage((page) => useOccupationPicker(page, () => 'a product', pick))

  it('asks for the tree until it has come, then keeps it', async () => {
    demo.answer(path, 'refused', 1)
    const { level, failed, open, load, tap } = openPicker()
    await open('1一')
    expect([level.value, failed.value]).toEqual([[], true])
    await load()
    expect(failed.value).toBe(false)
    const top = level.value
    expect(names(top)).toContain('采矿业')
    tap(top[0])
    await open('2二')
    expect(level.value).toBe(top)
    expect(fetch).toHaveBeenCalledTimes(2)
  })

  it('goes back the way it came, whatever the codes', async () => {
    const twins = [
      node('农业', '1', '', node('种植', '9', '', node('蔬菜', '3', '', node('菜农', '31', '2')))),
      node('渔业', '2', '', node('捕捞', '9', '', node('船员', '21', '6'))),
    ]
    vi.mocked(fetch).mockResolvedValueOnce(Response.json({ code: 200, data: twins }))
    const { level, tapped, open, tap, goUp } = openPicker()
    await open()
    for (const name of ['农业', '种植', '蔬菜', '菜农']) tap(level.value.find((node) => node.name === name)!)
    expect(tapped.value?.level).toBe('2')
    expect(pick.mock.calls).toEqual([
      [{ name: '农业-种植-蔬菜-菜农', nameCode: '农业:1,-种植:9,-蔬菜:3,-菜农:31,2', level: '2' }],
    ])
    goUp()
    expect(names(level.value)).toEqual(['蔬菜'])
    expect(tapped.value).toBeUndefined()
  })
})

describe('the search', () => {
  function openSearch() {
    const scope = effectScope()
    return { ...scope.run(() => runPage((page) => useOccupationSearch(page, 'a product')))!, leave: () => scope.stop() }
  }

  it('lists occupations only, each with the groups above it', () => {
    const reply = [node('农业', '1', '', node('种植', '11', '', node('菜农', '111', '2'))), node('学生', '2', '1')]
    expect(foundOccupations(reply)).toEqual([
      { name: '农业-种植-菜农', nameCode: '农业:1,-种植:11,-菜农:111,2', level: '2' },
      { name: '-学生', nameCode: '学生:2,1', level: '1' },
    ])
  })

  it('shows what the newest text finds, though an older reply comes later', async () => {
    demo.answer(path, 'slow', 1)
    const { text, found, search } = openSearch()
    text.value = '学龄前儿童'
    const older = search()
    text.value = '快递员'
    await search()
    const newest = ['快递与仓储-快递-快递员（电动三轮车）', '快递与仓储-快递-快递员（摩托车）']
    expect(names(found.value)).toEqual(newest)
    await vi.advanceTimersByTimeAsync(3000)
    await older
    expect(names(found.value)).toEqual(newest)
  })

  it('says when nothing is found, but not to an agent who has left, nor of a refusal', async () => {
    const log = vi.spyOn(console, 'error').mockImplementation(() => {})
    const { text, found, search, leave } = openSearch()
    await search()
    expect(found.value).not.toEqual([])

    demo.answer(path, 'refused', 1)
    await search()
    expect([found.value, prompts.toast]).toEqual([[], ''])
    expect(log).toHaveBeenCalledOnce()

    text.value = '宇航员'
    await search()
    expect(prompts.toast).toBe('暂无相关数据!')

    prompts.toast = ''
    const last = search()
    leave()
    await last
    expect(prompts.toast).toBe('')
  })
})
