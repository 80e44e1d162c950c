import { beforeEach, expect, test, vi } from 'vitest'
import type { SavedApplication } from '@/domain/application/saved'
import { beginSale, sale } from '@/handover'
import { systemFault } from '@/http'
import { navigateBack, navigateTo, topPage } from '@/navigator'
import { useEarlyPhotos, useLetterPhotos } from '@/pages/mine/la_uploadFiles'
import { useRecording } from '@/pages/mine/la_uploadFiles/useRecording'
import { takePictures } from '@/platform/camera'
import { minePage } from '@/routes'
import type { Demo } from '../demo'
import { hurry, runPage, signIn, startApp } from './app'
import { agree, fillIn, handOver, open, request, type FormPage } from './insurePage'
import { leaveApplication } from './record'

vi.mock('@/platform/camera', () => ({
  takePictures: vi.fn(),
  measure: async (path: string) => ({ path, size: path.length * 1_000_000 }),
  compressImage: async (path: string) => ({ path: `half of ${path}` }),
}))
const { openDialog } = vi.hoisted(() => ({ openDialog: vi.fn() }))
vi.mock('@/frame/dialog', () => ({ openDialog, closeDialog() {} }))

/* Insurer 8091 gets the photos before the application is submitted. */
const product = 'af4b7919000442a3b60e161469a9e6da'
const photos = '/pages/mine/la_uploadFiles'
const picture = `${location.origin}/2.0/picture/card/f862b193334048cd80bac7b06421a100.svg`

let demo: Demo
beforeEach(async () => {
  hurry()
  openDialog.mockReset().mockResolvedValue(true)
  demo = startApp()
  demo.applications = []
  await signIn(demo)
  vi.mocked(takePictures).mockResolvedValue([{ path: picture, size: 1 }])
})

function openPhotos() {
  navigateTo(photos)
  const upload = runPage(useEarlyPhotos)
  const loaded = (state: string) => vi.waitFor(() => expect(upload.state.value).toBe(state))
  return { upload, loaded }
}

/** Takes and sends what is missing. Gives what that was. */
async function complete({ upload, loaded }: ReturnType<typeof openPhotos>) {
  await loaded('ready')
  const missing = upload.tiles.value.filter(({ photo }) => !photo)
  for (const tile of missing) await upload.choose(tile)
  await vi.waitFor(() => expect(upload.tiles.value.every(({ photo }) => photo)).toBe(true))
  await upload.next()
  return missing.map(({ type }) => type)
}

/** From the form to the review and back. Gives which photos had to be taken. */
async function passPhotos(page: FormPage) {
  const form = topPage.value
  await page.premium.settled()
  await fillIn(page)
  agree(page)
  await page.submission.next()
  expect(topPage.value).not.toBe(form)
  const taken = await complete(openPhotos())
  expect(topPage.value!.route).toBe('/pages/product/infoSubmit')
  while (topPage.value !== form) navigateBack()
  return taken
}

test('a corrected application keeps its draft and its photos, but not those of somebody else', async () => {
  await handOver(product)
  const page = await open()
  expect(await passPhotos(page)).toEqual(['1', '2', '7'])
  page.fields.enter(page.find('appntAddress'), '中关村大街二号院')
  expect(await passPhotos(page)).toEqual([])
  expect(demo.applications).toMatchObject([{ answers: { appntAddress: '中关村大街二号院' } }])
  page.fields.enter(page.find('appntIdNo'), '110105199701010046')
  expect(await passPhotos(page)).toEqual(['1', '2', '7'])
  expect(demo.applications).toHaveLength(1)

  const { id } = demo.applications[0]
  const saved = await request<SavedApplication>('/api/insured/insuredInfo', { insuredId: id })
  const { productInfo1 } = sale
  const opened = productInfo1.read()!
  beginSale()
  productInfo1.write(opened)
  sale.insuredInfo.write(saved)
  const reopened = await open('?pageType=1')
  expect(await passPhotos(reopened)).toEqual([])
  reopened.fields.enter(reopened.find('appntIdNo'), '370202199701010024')
  expect(await passPhotos(reopened)).toEqual(['1', '2', '7'])
})

test('whoever leaves and comes back before the reply makes no second draft', async () => {
  await leaveApplication(product)
  demo.answer('/api/insured/preserve', 'slow', 1)
  openPhotos()
  navigateBack()
  await openPhotos().loaded('ready')
  expect(demo.applications.map(({ id }) => id)).toEqual([sale.insureInfoData.read()!.id])
})

test('only an answer tells whether a letter is wanted, too', async () => {
  await leaveApplication(product)
  demo.tokens.set('a token', demo.agents[1])
  demo.answer('/lian/isHeNan', 'http500', 1)
  const page = openPhotos()
  await page.loaded('failed')
  demo.answer('/lian/isHeNan', '500', 1)
  await page.upload.next()
  expect(page.upload.state.value).toBe('failed')
  await page.upload.next()
  await complete(page)
  expect(topPage.value!.route).toBe('/pages/mine/la_uploadFiles_henan')
  const { upload } = runPage(useLetterPhotos)
  await complete({ ...page, upload, loaded: (state) => vi.waitFor(() => expect(upload.state.value).toBe(state)) })
  expect(topPage.value!.route).toBe('/pages/product/infoSubmit')
  expect(Object.keys(demo.applications[0].photos!)).toEqual(['1', '2', '7', '30001', '30002', '30003'])
})

test('photos of the notice are sent no larger than others', async () => {
  await leaveApplication(product)
  sale.form.write({ insuremessage: [], imgList: ['a', 'bb'] })
  const { upload, loaded } = openPhotos()
  await loaded('ready')
  const ofNotice = upload.tiles.value.filter(({ name }) => name === '健康告知')
  expect(ofNotice.map(({ photo }) => photo)).toEqual(['a', 'half of bb'])
})

test('without a code to record the sale the agent is told, also for no reason, and led to the orders', async () => {
  await leaveApplication(product)
  vi.mocked(fetch).mockResolvedValueOnce(Response.json({ code: 300 }))
  navigateTo(`${photos}?showUpload=false`)
  runPage(useRecording)
  await vi.waitFor(() => expect(topPage.value!.route).toBe(minePage))
  expect(openDialog).toHaveBeenCalledExactlyOnceWith({ title: '双录提示信息', text: systemFault, cancel: false })
})
