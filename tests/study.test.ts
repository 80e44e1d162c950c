import { nextTick } from 'vue'
import { beforeEach, describe, expect, test, vi } from 'vitest'
import { useArticles } from '@/components/study/useArticles'
import { picturePaths, timeAgo } from '@/domain/study/post'
import { openDialog } from '@/frame/dialog'
import { navigateBack, navigateTo, topPage } from '@/navigator'
import { prompts } from '@/prompts'
import { useMoments } from '@/pages/threeP/study/friendHelper'
import { useArticle } from '@/pages/threeP/study/textInfo'
import type { LinkCard } from '@/platform/share'
import type { Demo } from '../demo'
import { runPage, settled, signIn, startApp } from './app'

const { share, savePicture } = vi.hoisted(() => ({ share: vi.fn(), savePicture: vi.fn() }))
vi.mock('@/frame/dialog', () => ({ openDialog: vi.fn(), closeDialog() {} }))
vi.mock('@/platform/share', () => ({ prepareCard: async (card: LinkCard) => () => share(card) }))
vi.mock('@/platform/album', () => ({ savePicture }))

let demo: Demo
beforeEach(async () => {
  vi.clearAllMocks()
  vi.mocked(openDialog).mockResolvedValue(true)
  savePicture.mockResolvedValue(undefined)
  demo = startApp()
  await signIn(demo)
})

/** What a service was asked, newest last. */
const asked = (path: string) =>
  vi
    .mocked(fetch)
    .mock.calls.map(([address]) => new URL(String(address)))
    .filter(({ pathname }) => pathname.endsWith(path))
    .map(({ searchParams }) => Object.fromEntries(searchParams))

test('articles follow the tab and the type, and types that failed come with the next list', async () => {
  demo.answer('/selectAll', 'refused', 1)
  navigateTo('/pages/threeP/study/index')
  const { types, typeId, category, list } = runPage((page) => useArticles(page, 'queryAll'))
  await settled()
  expect([list.rows.length, list.total]).toEqual([10, 12])
  expect(types.rows.map(({ typeName }) => typeName)).toContain('产品解读')

  typeId.value = types.rows[1].id
  await settled()
  expect(list.rows.map(({ title }) => title)).toEqual([
    '童护未来少儿重疾险上市，少儿特疾额外赔付',
    '一张图看懂百万医疗险的免赔额',
  ])
  category.value = 1
  await settled()
  typeId.value = ''
  await settled()
  expect(asked('/prodEssayInfo/queryAll').map(({ category, typeId, page }) => [category, typeId, page])).toEqual([
    ['1', '', '1'],
    ['1', '12', '1'],
    ['0', '12', '1'],
    ['0', '', '1'],
  ])
})

describe('an article', () => {
  async function open() {
    navigateTo('/pages/threeP/study/textInfo?id=a2')
    const { article } = runPage(useArticle)
    await settled()
    const [page, tap] = [topPage.value!, (position: number) => topPage.value!.onBarButton.run(position, '')]
    return { page, tap, article }
  }

  test('is marked and unmarked, once for a double tap', async () => {
    const { page, tap, article } = await open()
    const isMarked = () => page.bar.buttons[0].accent
    expect(isMarked()).toBe(false)
    tap(0)
    tap(0)
    await settled()
    expect([isMarked(), prompts.toast, demo.favourites.length]).toEqual([true, '收藏成功', 1])
    expect(article.rows[0].value).toBeTruthy()
    tap(0)
    await settled()
    expect([isMarked(), prompts.toast, demo.favourites.length]).toEqual([false, '移除收藏成功', 0])

    demo.answer('/collectEssayInfo', 'refused')
    tap(0)
    await settled()
    expect([isMarked(), prompts.toast]).toEqual([false, '服务拒绝了这次请求'])
  })

  test('is shared only when the share is on record', async () => {
    const { tap } = await open()
    demo.answer('/trends/add', 'lost', 1)
    tap(1)
    await settled()
    expect(share).not.toHaveBeenCalled()

    tap(1)
    await settled()
    const [{ href, summary }] = share.mock.calls[0]
    expect(href).toMatch(/\/prod\/web\/prodEssayInfo\/insuredShare\?id=a2&agentCode=80010268$/)
    expect(summary).toBe('代理人林晓雯(80010268)给您分享文章')
  })

  test('is not shared from the page to which the agent has gone meanwhile', async () => {
    const { tap } = await open()
    tap(1)
    navigateBack()
    await settled()
    expect([demo.shares.length, share.mock.calls.length]).toEqual([1, 0])
  })
})

describe('a post for the agent’s moments', () => {
  test('is taken over with its text and pictures, and the agent learns of a picture that could not be saved', async () => {
    const writeText = vi.fn(async () => {})
    vi.stubGlobal('navigator', { clipboard: { writeText } })
    navigateTo('/pages/threeP/study/friendHelper')
    const { list, prepare } = runPage(useMoments)
    await settled()

    const [, post] = list.rows
    await prepare(post)
    expect(writeText).toHaveBeenCalledWith(post.value)
    expect(savePicture.mock.calls.map(([address]) => new URL(address).pathname)).toEqual(
      picturePaths(post).map((path) => '/2.0' + path),
    )
    expect(prompts.toast).toBe('文字已复制，图片已保存到相册')
    await settled()
    expect(demo.shares.map(({ flagId }) => flagId)).toEqual([post.id])

    savePicture.mockRejectedValueOnce(new Error('no access'))
    await prepare(post)
    expect(prompts.toast).toContain('保存失败')
    vi.mocked(openDialog).mockResolvedValue(false)
    await prepare(post)
    await nextTick()
    expect(writeText).toHaveBeenCalledTimes(2)
  })

  test.each([
    ['2026-05-17 12:00:00', '1月前'],
    ['2026-06-23 12:00:00', '1周前'],
    ['2026-06-30 12:00:00', '1天前'],
    ['2026-07-01 10:00:01', '1小时前'],
    ['2026-07-01 11:59', '1分钟前'],
    ['2026-07-01 11:59:01', '刚刚'],
    ['2026-07-01 12:00:01', ''],
    [null, ''],
  ])('taken over at %s was taken over "%s"', (time, text) => {
    expect(timeAgo(time, new Date(2026, 6, 1, 12).getTime())).toBe(text)
  })

  test.each([[null], [''], ['{'], ['{"a":1}']])('without pictures (%s) has none', (images) => {
    expect(picturePaths({ id: '1', images })).toEqual([])
  })
})
