import { payOutside } from '@/components/saleEnd'
import { openSigning } from '@/components/signing'
import { agencyOrigin } from '@/config'
import { toast } from '@/prompts'
import { openAddress, shareLink } from '@/sharing'
import payPicture from '@/static/img/index/pay.png'
import { invitation } from './sharing'
import type { StepWork } from './tools'

/* From the underwriting to the policy: sign, pay, have it issued. Payments with a page of their own are opened as pages. */

export const sign: StepWork<'sign'> = ({ page }, { insCode, id }) => openSigning(page, insCode, id)

export const pay: StepWork<'payOutside'> = async ({ page, fetchFrom }, order, { request, address, ...outside }) => {
  const data = request && (await fetchFrom(request, order))
  if (request && !data) return
  const target = address(data, order)
  await payOutside(page, target.startsWith('/') ? agencyOrigin + target : target, outside)
}

const question = '是否支付当前投保单'

export const payAtInsurer: StepWork<'payAtInsurer'> = async ({ page, list, agrees }, order) => {
  if (!(await agrees(question, order))) return
  const { insuredThreemessage } = order
  if (!insuredThreemessage) return toast('当前投保单暂无支付地址，请联系管理员。')
  if (!(await openAddress(insuredThreemessage))) return
  await page.tell('请到浏览器中支付当前保单。', '提示')
  list.reload()
}

export const sharePayment: StepWork<'sharePayment'> = async ({ page, agrees, fetchFrom }, order) => {
  if (!(await agrees(question, order))) return
  const href = await fetchFrom<string>({ method: 'get', path: '/aiXin/aiXinPayInfo' }, order)
  if (href) await shareLink(page, { href, title: '保单支付链接', summary: invitation(), imageUrl: payPicture })
}

/** The policy comes a while later: the list needn't be asked again. */
export const issue: StepWork<'issue'> = async ({ ask }, order) => {
  const reply = await ask({ method: 'get', path: '/api/insured/sendPolicy', idName: 'id' }, order)
  if (reply) toast('出单成功，请稍后获取电子保单。', { success: true })
}
