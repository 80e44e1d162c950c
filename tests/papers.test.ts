import { beforeEach, expect, it, vi } from 'vitest'
import { navigateTo } from '@/navigator'
import { prompts } from '@/prompts'
import { usePapers } from '@/pages/threeP/customer/informationAdmission'
import { compressImage, takePictures } from '@/platform/camera'
import type { Demo } from '../demo'
import { runPage, signIn, startApp } from './app'

vi.mock('@/platform/camera', () => ({ takePictures: vi.fn(), compressImage: vi.fn() }))
vi.mock('@/frame/dialog', () => ({ openDialog: async () => true, closeDialog() {} }))

let demo: Demo
let size: number
const pictures = ['card', 'share'].map(
  (shape) => `${location.origin}/2.0/picture/${shape}/f862b193334048cd80bac7b06421a100.svg`,
)

beforeEach(async () => {
  demo = startApp()
  await signIn(demo)
  size = 1_024_000
  vi.mocked(takePictures).mockImplementation(async () => [{ path: pictures[0], size }])
  vi.mocked(compressImage).mockReset().mockResolvedValue({ path: pictures[1], size: 1 })
})

async function openPapers() {
  navigateTo(`/pages/threeP/customer/informationAdmission?id=${demo.customers[0].id}`)
  const page = runPage(usePapers)
  await vi.waitFor(() => expect(page.state.value).toBe('ready'))
  return page
}

it('sends a photo at once, one that is too large as a smaller copy, and shows it at the next visit', async () => {
  const { cards, choosePaper } = await openPapers()
  const [front, back] = cards[0].papers
  await choosePaper(front)
  await vi.waitFor(() => expect(front.progress).toBe('sent'))
  expect(compressImage).not.toHaveBeenCalled()
  size++
  await choosePaper(back)
  await vi.waitFor(() => expect(back.progress).toBe('sent'))
  expect(compressImage).toHaveBeenCalledOnce()
  expect((await openPapers()).cards[0].papers.map(({ id }) => id)).toEqual([front.id, back.id])
})

it('leaves the place free for another try when a photo is not taken, and shows one whose reply was lost', async () => {
  const { cards, choosePaper } = await openPapers()
  const [front] = cards[0].papers
  demo.answer('/upload', 'refused', 1)
  await choosePaper(front)
  await vi.waitFor(() => expect(front.progress).toBeUndefined())
  expect([prompts.toast, front.photo]).toEqual(['服务拒绝了这次请求', undefined])
  demo.answer('/upload', 'lost', 1)
  await choosePaper(front)
  await vi.waitFor(() => expect(front.id).toBe(demo.customerFiles[0]?.id))
})

it('offers room for five other photos, and for one again when one is removed', async () => {
  const { others, canAdd, chooseOther, remove } = await openPapers()
  await Promise.all(Array.from({ length: 5 }, chooseOther))
  expect(canAdd.value).toBe(false)
  await vi.waitFor(() => expect(others.value.every(({ id }) => id)).toBe(true))
  await remove(others.value[2])
  expect([canAdd.value, others.value.length, demo.customerFiles.length]).toEqual([true, 4, 4])
})
