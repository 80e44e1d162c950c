import { agencyOrigin } from '@/config'
import { receiptUrl } from '@/handover'
import { reLaunch } from '@/navigator'
import { withToken } from '@/session'
import { shareLink } from '@/sharing'
import { codeFor, type ReceiptPage } from './receiptCode'
import ReceiptSheet from './ReceiptSheet.vue'
import { invitation } from './sharing'
import type { StepWork } from './tools'

/* The customer confirms that the policy has come. */

const question = '是否回执当前投保单'

export const receipt: StepWork<'receipt'> = async ({ agrees, fetchFrom }, order, step) => {
  if (!(await agrees(question, order))) return
  const address = await fetchFrom<string>({ method: 'post', path: '/api/insured/receipt' }, order)
  if (!address) return
  receiptUrl.write(withToken(address))
  reLaunch(step.page ?? '/pages/mine/returnReceipt')
}

const codePage = { method: 'post', path: '/BaiNian/getReceiptHtml' } as const

export const receiptByCode: StepWork<'receiptByCode'> = async (tools, order) => {
  if (!(await tools.agrees(question, order))) return
  const receiptPage = await tools.fetchFrom<ReceiptPage>(codePage, order)
  if (receiptPage) tools.open(ReceiptSheet, { order, receiptPage, entry: codeFor(tools, order) })
}

export const shareReceipt: StepWork<'shareReceipt'> = async ({ page, fetchFrom }, order) => {
  const receiptPage = await fetchFrom<ReceiptPage>(codePage, order)
  if (!receiptPage) return
  const { appntName = '', appntMobile = '' } = receiptPage
  const query = `insuredId=${order.id}&appntMobile=${appntMobile}&appntName=${appntName}`
  await shareLink(page, {
    href: `${agencyOrigin}/bnReturn/index.html?${query}`,
    title: `百年回执邀请投保人${appntName}签名`,
    summary: invitation(),
  })
}
