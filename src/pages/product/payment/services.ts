import { prodSarverIP } from '@/config'
import { sameCode } from '@/domain/codes'
import { inFen } from '@/domain/money'
import { $http, formBody, type Envelope, type Result } from '@/http'
import type { Query } from '@/page'
import { openAddress, shareLink, sharePicture } from '@/sharing'
import payPicture from '@/static/img/index/pay.png'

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
export interface PayMode {
  /** The services know it by this. */
  code: string
  name: string
  /** Leads to the payment at the address that the service gives. Ends with whether the agent is still at the page. */
  send: (address: string, bill: Bill) => Promise<boolean>
}

type PayAddress = Promise<Result<Envelope<{ path: string }>> | void>

/** Makes the address at which an application is paid. */
interface PayService {
  modes: PayMode[]
  address: (bill: Bill, payType: string) => PayAddress
  /** It orders a payment of that premium, so it has to be known. */
  asksPremium?: true
}

const openPage = (address: string) => openAddress(address, 1000)

const sendCard = (href: string, { name }: Bill) =>
  shareLink({ href, title: `${name}请您支付`, summary: '请您支付', imageUrl: payPicture })

const wechat: PayMode = { code: '01', name: '微信', send: openPage }
const wechatCode: PayMode = { code: '03', name: '微信二维码', send: sharePicture }
const wechatCard: PayMode = { code: '03', name: '微信支付', send: sendCard }
const alipay: PayMode = { code: '02', name: '支付宝', send: openPage }

const payLink: PayService = {
  modes: [wechat, wechatCode, alipay],
  address: ({ id }, payType) => $http.get(prodSarverIP + '/api/insured/sendPayUrl', { id, payType }),
}

const singleLink: PayService = {
  modes: [wechat],
  address: ({ id }) => $http.get(prodSarverIP + '/api/insured/getPayUrl', { id }),
}

/** The service of one insurer, which answers in its own way. */
const ownService: PayService = {
  modes: [wechatCard, alipay],
  asksPremium: true,
  async address({ id, productId, premium }, payType) {
    const order = { productId, insuredId: id, totalFee: inFen(premium), payType }
    const result = await $http.post<Envelope<string>>(prodSarverIP + '/api/insured/YanZhaoPay', order, formBody)
    if (!result || !sameCode(result.data.code, 200)) return result as Awaited<PayAddress>
    const { Status, CodeUrl: path, ReturnMsg: message } = JSON.parse(result.data.data)
    return { ...result, data: { code: sameCode(Status, 0) ? 200 : Status, message, data: { path } } }
  },
}

/** A group policy, or staff that is added to one. */
const groupService = (path: string): PayService => ({
  modes: [wechat, wechatCode, alipay],
  address: ({ id: tradeNo, premium }, payType) =>
    $http.post(prodSarverIP + '/api/tkGroup/' + path, { tradeNo, premium, payType }, formBody),
})

/** By the route of the page, and what it was opened for. */
export const payServices: Record<string, (query: Query) => PayService> = {
  '/pages/product/payment': ({ prodType }) => (sameCode(prodType, 4) ? ownService : payLink),
  '/pages/product/paymentTP': () => singleLink,
  '/pages/product/paymentTKTX': ({ AOrD }) => groupService(AOrD ? 'batchPay' : 'pay'),
}
