import { beforeEach, expect, test, vi } from 'vitest'
import { beginSale, sale } from '@/handover'
import { navigateTo, switchTab, topPage } from '@/navigator'
import { useEarlyPhotos } from '@/pages/mine/la_uploadFiles'
import { useSubmittedPhotos } from '@/pages/mine/ta_upLoadFiles'
import { useInfoSubmit } from '@/pages/product/infoSubmit'
import { prompts } from '@/prompts'
import { homePage } from '@/routes'
import { products } from '../demo/sale/catalogue'
import type { Demo } from '../demo'
import { runPage, settled, signIn, startApp } from './app'
import { leaveApplication } from './record'
import { submittedTo } from './submitted'

const prepareCard = vi.hoisted(() => vi.fn(async () => () => {}))
vi.mock('@/platform/share', () => ({ prepareCard }))
vi.mock('@/frame/dialog', () => ({ openDialog: async () => true, closeDialog() {} }))

let demo: Demo
beforeEach(async () => {
  demo = startApp()
  await signIn(demo)
})

const productOf = (insurer: string) => products.find(({ insOrganCodeId }) => insOrganCodeId === insurer)!.id

/** Keeps the replies of a service until they are let go. */
function hold(path: string) {
  let letGo = () => {}
  const held = new Promise<void>((resolve) => (letGo = resolve))
  const answer = fetch
  const late = vi.fn(async (address: string, init?: RequestInit) => {
    const reply = await answer(address, init)
    if (address.includes(path)) await held
    return reply
  })
  vi.stubGlobal('fetch', late)
  return {
    asked: () => vi.waitFor(() => expect(late.mock.calls.some(([address]) => address.includes(path))).toBe(true)),
    letGo,
  }
}

async function sellToAnother() {
  switchTab(homePage)
  beginSale()
  return leaveApplication(productOf('8005'))
}

test('the record of the customer before stays out of the next sale', async () => {
  await leaveApplication(productOf('8091'))
  navigateTo('/pages/mine/la_uploadFiles')
  const { asked, letGo } = hold('/api/insured/preserve')
  runPage(useEarlyPhotos)
  await asked()
  const { productId } = await sellToAnother()
  letGo()
  await settled()
  expect(sale.insureInfoData.read()!.productId).toBe(productId)
})

test('so does the id of their application', async () => {
  await leaveApplication(productOf('8021'))
  sale.appntMobileCode.write('true')
  navigateTo('/pages/product/infoSubmit')
  const { asked, letGo } = hold('/addInsureInfo')
  runPage(useInfoSubmit)!.submission.submit()
  await asked()
  await sellToAnother()
  letGo()
  await settled()
  expect(sale.sent.read()).toBeUndefined()
})

test.each([
  ['customer', sellToAnother],
  ['number', async () => sale.appntMobile.write('13900139000')],
])('and the confirmation of a phone, once there is another %s', async (_, change) => {
  await leaveApplication(productOf('8021'))
  navigateTo('/pages/product/infoSubmit')
  const { mobile } = runPage(useInfoSubmit)!.submission
  await mobile.code.get()
  mobile.typed.value = demo.codes.get('13800138000')!
  const { asked, letGo } = hold('/api/send/checkNum')
  mobile.verify()
  await asked()
  await change()
  letGo()
  await settled()
  expect(sale.appntMobileCode.read()).not.toBe('true')
})

test('and their signatures', async () => {
  await leaveApplication(productOf('804703'))
  sale.appntMobileCode.write('true')
  sale.appntShearAX.write('true')
  navigateTo('/pages/product/infoSubmit')
  const { asked, letGo } = hold('/aiXin/queryRedis')
  runPage(useInfoSubmit)!.submission.submit()
  await asked()
  await sellToAnother()
  letGo()
  await settled()
  expect([sale.AXappentStr.read(), prompts.toast]).toEqual(['', ''])
})

test('the link by which they sign isn’t sent from the page of another customer', async () => {
  const openPhotos = async () => {
    navigateTo('/pages/mine/ta_upLoadFiles', { insuredId: submittedTo(demo, '8005').id })
    const { upload } = runPage(useSubmittedPhotos)
    await vi.waitFor(() => expect(upload.state.value).toBe('ready'))
  }
  await openPhotos()
  const { asked, letGo } = hold('/insured/shareHtml')
  topPage.value!.onBarButton.run(0, 'share')
  await asked()
  switchTab(homePage)
  await openPhotos()
  letGo()
  await settled()
  expect(prepareCard).not.toHaveBeenCalled()
})
