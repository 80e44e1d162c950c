import { beforeEach, expect, test, vi } from 'vitest'
import { navigateTo, topPage } from '@/navigator'
import { prompts } from '@/prompts'
import { useFeedback } from '@/pages/threeP/feedback'
import { compressImage } from '@/platform/camera'
import type { Demo } from '../demo'
import { runPage, signIn, startApp } from './app'

vi.mock('@/platform/camera', () => ({ compressImage: vi.fn(async (path: string) => ({ path: path + '-half' })) }))

let demo: Demo
beforeEach(async () => {
  demo = startApp()
  await signIn(demo)
  const serve = vi.mocked(fetch).getMockImplementation()!
  vi.mocked(fetch).mockImplementation(async (address, init) =>
    String(address).startsWith('photo:') ? new Response(new Blob(['x'], { type: 'image/png' })) : serve(address, init),
  )
  navigateTo('/pages/threeP/feedback')
})

test('a feedback with its pictures is sent once; after a refused picture it is sent anew', async () => {
  const page = topPage.value
  const { feedback, photos, take, submit } = runPage(useFeedback)
  await take([1, 2, 3].map((number) => ({ path: `photo:${number}`, size: 1_024_000 })))
  await submit()
  expect([prompts.toast, demo.feedback]).toEqual(['请输入沟通内容', []])

  Object.assign(feedback, { type: '4', problemDirections: '列表打不开' })
  demo.answer('/insertImage', 'refused', 1)
  await submit()
  expect([prompts.toast, topPage.value]).toEqual(['上传第1张图片错误：服务拒绝了这次请求', page])
  expect(photos.value).toHaveLength(3)

  await Promise.all([submit(), submit()])
  expect(demo.feedback.map(({ type, pictures }) => [type, pictures])).toEqual([
    ['4', 0],
    ['4', 3],
  ])
  expect(topPage.value).not.toBe(page)
})

test('a picture over the limit is halved, one that cannot be is left out', async () => {
  const { photos, take } = runPage(useFeedback)
  vi.spyOn(console, 'error').mockImplementation(() => {})
  const release = vi.spyOn(URL, 'revokeObjectURL')
  vi.mocked(compressImage).mockRejectedValueOnce(new Error('too large to draw'))
  await take([
    { path: 'photo:1', size: 9_000_000 },
    { path: 'photo:2', size: 1_024_001 },
    { path: 'photo:3', size: 1_024_000 },
  ])
  expect(photos.value).toEqual(['photo:2-half', 'photo:3'])
  expect(release.mock.calls).toEqual([['photo:1'], ['photo:2']])
})
