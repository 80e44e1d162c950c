import type { NextStep } from '@/domain/directCars/underwriting'
import { isOnTop, navigateTo } from '@/navigator'
import type { Page } from '@/page'
import { sharePicture } from '@/sharing'
import { endAtMine, sendPayPage } from './payment'

const paymentPage = '/pages/index/tsCarInfo'

/** Leads the agent on from an insurer's answer. The payment page finds the offer in storage. */
export async function followStep(page: Page, step: NextStep) {
  if (!isOnTop(page)) return
  switch (step.kind) {
    case 'pay':
      return navigateTo(paymentPage)
    case 'page':
      return navigateTo(step.route, step.query)
    case 'tell':
      return step.stays ? page.tell(step.text, step.title) : endAtMine(page, step.text, step.title)
    case 'sign':
      return sign(page, step.picture)
    case 'link':
      await page.tell('核保成功，开始支付。')
      return sendPayPage(page, step)
  }
}

async function sign(page: Page, picture: string) {
  const buttons: [string, string] = ['电子签名', '纸质签名']
  const isOnPaper = await page.ask({ title: '签名选择', text: '核保成功，请选择签名方式', buttons, plain: true })
  if (isOnPaper) return navigateTo(paymentPage)
  await page.tell('核保成功，请分享后进行支付。')
  await sharePicture(page, picture)
  return endAtMine(page)
}
