import { beforeEach, expect, test, vi } from 'vitest'
import { openDialog } from '@/frame/dialog'
import { navigateTo, pressBack, topPage } from '@/navigator'
import { prompts } from '@/prompts'
import { useCasePhotos } from '@/pages/mine/upLoadCase'
import { runPage, signIn, startApp } from './app'

vi.mock('@/frame/dialog', () => ({ openDialog: vi.fn(async () => true), closeDialog() {} }))

/** What the service was sent: the type of each photo, and whether it was the last. */
let sent: [type: string, last: string, size: number][]
/** The service's answers, in turn; then it takes everything. */
let answers: (object | string | Error)[]

beforeEach(async () => {
  await signIn(startApp())
  vi.mocked(openDialog).mockResolvedValue(true)
  sent = []
  answers = []
  vi.mocked(fetch).mockImplementation(async (address, init) => {
    if (String(address).startsWith('photo:'))
      return new Response(new Blob(['x'.repeat(Number(String(address).slice(6)))]))
    const form = init!.body as FormData
    expect(form.get('insuredId')).toBe('7')
    sent.push([String(form.get('clientDataType')), String(form.get('type')), (form.get('files') as File).size])
    const answer = answers.shift() ?? { code: 200 }
    if (answer instanceof Error) throw answer
    return new Response(typeof answer === 'string' ? answer : JSON.stringify(answer))
  })
})

function open() {
  navigateTo('/pages/mine/upLoadCase?insuredId=7')
  const unit = runPage(useCasePhotos)
  unit.add(['photo:3000000', 'photo:2', 'photo:3'])
  return unit
}

test('photos are sent as they were taken, numbered by their places', async () => {
  const { remove, submit } = open()
  await remove('photo:2')
  const list = topPage.value
  await submit()
  expect(sent).toEqual([
    ['1001', '0', 3000000],
    ['1002', '1', 3],
  ])
  expect(topPage.value).not.toBe(list)
})

test.each([
  [{ code: 400, message: '太暗' }, '上传第2张图片错误为:太暗'],
  ['<html>', '上传第2张图片失败'],
  [new Error('no network'), '上传第2张图片失败'],
])('after %o the whole list is sent again', async (answer, notice) => {
  const { photos, submit } = open()
  answers = [{ code: 200 }, answer]
  await submit()
  expect([prompts.toast, photos.value.length]).toEqual([notice, 3])
  await submit()
  expect(sent.map(([type]) => type)).toEqual(['1001', '1002', '1001', '1002', '1003'])
})

test('back asks before photos are lost that were never sent', async () => {
  const { photos, remove } = open()
  const page = topPage.value
  vi.mocked(openDialog).mockResolvedValue(false)
  pressBack()
  expect([prompts.asking, topPage.value]).toEqual([true, page])
  await vi.waitFor(() => expect(prompts.asking).toBe(false))
  vi.mocked(openDialog).mockResolvedValue(true)
  for (const photo of photos.value) await remove(photo)
  pressBack()
  expect(topPage.value).not.toBe(page)
})
