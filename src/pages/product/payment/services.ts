import { sendPayCard } from '@/components/saleEnd'
import { sameCode } from '@/domain/codes'
import type { GroupPolicy } from '@/domain/groupPolicy'
import { inFen, sumMoney } from '@/domain/money'
import { parseBody, type Envelope } from '@/http'
import { toast } from '@/prompts'
import type { Page, Query } from '@/page'
import type { productService } from '@/services'
import { openAddress, sharePicture } from '@/sharing'

type ProductService = ReturnType<typeof productService>

/** What is to be paid, as far as the page knows it. */
export interface Bill {
  id: string
  /** The product's name. */
  name: string
  productId: string
  /** In yuan. */
  premium: string
}

/** A way to pay. */
interface PayMode {
  /** The services know it by this. */
  code: string
  name: string
  /** Leads to the payment at the address that the service gives. Ends with whether the agent is still at the page. */
  send: (page: Page, address: string, bill: Bill) => Promise<boolean>
}

/** Makes the address at which an application is paid. */
interface PayService {
  modes: PayMode[]
  /** Finds what is to be paid, where no saved application tells it. */
  findPremium?: (service: ProductService, id: string) => Promise<string>
  /** Gives nothing where there is none, which the agent has been told. */
  findAddress: (service: ProductService, bill: Bill, payType: string) => Promise<string | undefined>
}

const openPage = (_: Page, address: string) => openAddress(address, 1000)

const wechat: PayMode = { code: '01', name: '微信', send: openPage }
const wechatCode: PayMode = { code: '03', name: '微信二维码', send: sharePicture }
const wechatCard: PayMode = {
  code: '03',
  name: '微信支付',
  send: (page, address, { name }) => sendPayCard(page, address, name),
}
const alipay: PayMode = { code: '02', name: '支付宝', send: openPage }

function given(address: string | undefined, fault?: string) {
  if (!address) toast(fault || '没有取到支付地址，请稍后再试')
  return address
}

async function pathIn(call: Promise<Envelope<{ path?: string } | undefined> | undefined>) {
  const reply = await call
  return reply && given(reply.data?.path)
}

const payLink: PayService = {
  modes: [wechat, wechatCode, alipay],
  findAddress: (service, { id }, payType) => pathIn(service.get('/api/insured/sendPayUrl', { id, payType })),
}

const singleLink: PayService = {
  modes: [wechat],
  findAddress: (service, { id }) => pathIn(service.get('/api/insured/getPayUrl', { id })),
}

/** The service of one insurer, which answers in its own way. */
const ownService: PayService = {
  modes: [wechatCard, alipay],
  async findAddress(service, { id, productId, premium }, payType) {
    const order = { productId, insuredId: id, totalFee: inFen(premium), payType }
    const reply = await service.form<string>('/api/insured/YanZhaoPay', order)
    if (!reply) return
    const { Status, CodeUrl, ReturnMsg } = parseBody(reply.data ?? '{}')
    return given(sameCode(Status, 0) ? CodeUrl : '', ReturnMsg)
  },
}

/** A group policy, or staff that is added to one. */
const groupService = (path: string): PayService => ({
  modes: [wechat, wechatCode, alipay],
  findAddress: (service, { id: tradeNo, premium }, payType) =>
    pathIn(service.form('/api/tkGroup/' + path, { tradeNo, premium, payType })),
})

async function staffPremium(service: ProductService, insuredId: string) {
  const reply = await service.form<GroupPolicy>('/api/tkGroup/queryInfo', { insuredId })
  const premiums = (reply?.data?.insuredList ?? []).map(({ premium }) => premium)
  return premiums.every(Boolean) ? sumMoney(premiums) : ''
}

/** By the route of the page, and what it was opened for. */
export const payServices: Record<string, (query: Query) => PayService> = {
  '/pages/product/payment': ({ prodType }) => (sameCode(prodType, 4) ? ownService : payLink),
  '/pages/product/paymentTP': () => singleLink,
  '/pages/product/paymentTKTX': ({ AOrD }) =>
    AOrD ? groupService('batchPay') : { ...groupService('pay'), findPremium: staffPremium },
}
