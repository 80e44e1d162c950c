import { syncUser } from '@/components/shie/platform'
import { requestAddress } from '@/components/signing'
import { carServer, productServer } from '@/config'
import { emptyForm, valueOf } from '@/domain/application/form'
import { passInsurer } from '@/domain/application/insurerStep'
import { buildForm } from '@/domain/application/items'
import { applicationRecord, handOver } from '@/domain/application/record'
import type { SavedApplication } from '@/domain/application/saved'
import { sameCode } from '@/domain/codes'
import type { CarPolicy } from '@/domain/directCars/policy'
import { priceQuery } from '@/domain/directCars/requests'
import { inFen } from '@/domain/money'
import { premiumOf } from '@/domain/payment/premium'
import { productRule } from '@/domain/productRules'
import type { Commission, QuotedOrder } from '@/domain/shie/commission'
import type { QuoteRow } from '@/domain/shie/quotes'
import { applyReply, firstRequest } from '@/domain/trial/exchange'
import { handedOver } from '@/domain/trial/handoff'
import type { Product, TrialReply } from '@/domain/trial/product'
import { beginSale, carQuote, directQuote, informUrl, receiptUrl, webInfo, webUrl } from '@/handover'
import { formBody, http, type Envelope } from '@/http'
import { insurerOfPage } from '@/insurers/payments'
import { navigateTo, switchTab, topPage } from '@/navigator'
import { pages } from '@/pages'
import { signIn } from '@/pages/login/login'
import { homePage, isTab, loginPage } from '@/routes'
import { productService } from '@/services'
import { withToken } from '@/session'
import { storage } from '@/storage'
import type { DirectOffer } from './cars/direct/offers'

/* Runs in the app that /demo/open shows. */

export interface Wanted {
  /** The address of the page. */
  page: string
  account: { username: string; password: string }
  /** The sale in which it stands: a submitted application, its policy, and a letter of its insurer. */
  sale?: { insuredId: string; policyId: string; noticeNo: string }
  /** What an insurer has quoted for a car. */
  offer?: DirectOffer
  /** What has become of it. */
  policy?: CarPolicy
}

/** Opens a page with all that it is to find. Gives why it can't be opened. */
export async function openPage({ page, account, sale: wanted, offer, policy }: Wanted) {
  const [route, search] = page.split('?')
  if (!pages[route]) return `没有页面 ${route}`
  await enter(account)
  if (isTab(route)) return switchTab(route)
  if (offer) return navigateTo(page, leaveDirectOffer(offer, policy!, route))
  if (!wanted) return navigateTo(page, route.startsWith('/pages/shie/') ? await leaveCarOrder() : undefined)

  const { insuredId, policyId, noticeNo } = wanted
  const application = await post<SavedApplication>('/api/insured/insuredInfo', { insuredId })
  const obstacle = obstacleTo(route, application)
  if (obstacle) return obstacle
  await leaveSale(application)
  const given = new URLSearchParams(search)
  const values = Object.entries({ ...idsFor(route, application, policyId), noticeNo }).filter(
    ([name]) => !given.has(name),
  )
  navigateTo(page, Object.fromEntries(values))
}

async function until(isSo: () => boolean) {
  while (!isSo()) await new Promise((resolve) => setTimeout(resolve, 50))
}

async function enter(account: Wanted['account']) {
  await until(() => topPage.value !== undefined)
  // An app that remembers the agent signs them in by itself.
  const agent = storage.get('token') === '' && (await signIn(topPage.value!, { ...account, ch: 'car' }))
  if (agent) {
    syncUser(agent.agentCode)
    switchTab(homePage)
  }
  await until(() => topPage.value?.route !== loginPage)
}

const post = async <Data>(path: string, body: Record<string, unknown>, options?: typeof formBody) =>
  (await http.post(productServer + path, body, options))!.data.data as Data

/** The product that a page is made for. */
const productOf = (route: string) => /[0-9a-f]{32}/.exec(route)?.[0]

function obstacleTo(route: string, { productId, organCode }: SavedApplication) {
  const insurer = insurerOfPage(route)
  if (insurer && !sameCode(insurer, organCode)) return `${route} 只用于保险公司 ${insurer}`
  const product = productOf(route)
  if (product && product !== productId) return `保险公司 ${organCode} 没有产品 ${product}`
}

/** Leaves the newest car order as the list does, and gives what the pages that share its quote find beside their address. */
async function leaveCarOrder() {
  const get = async <T>(path: string) => (await http.get<Envelope<T>>(`${carServer}/shie/api/${path}`))!.data.data!
  const [row] = (await get<{ list: QuoteRow[] }>('orderList?pageIndex=1&pageSize=1&all=true')).list
  if (!row) return
  carQuote.row.write(row)
  const order = await get<QuotedOrder>(`orderDetail/${row.orderId}`)
  const rates = { ciPremium: 4, biPremium: 20, carshipTax: '', fcPremium: '' }
  const commission: Commission = { order, rates, reward: '' }
  return { insureList: JSON.stringify(order), setcostList: JSON.stringify(commission) }
}

/** Leaves a car that was quoted as each page finds it, and gives what their addresses hold. */
function leaveDirectOffer({ id, transId, record }: DirectOffer, carPolicy: CarPolicy, route: string) {
  const { found, toCover, covered, toSpread, offer, policy } = directQuote
  for (const key of [found, toCover, covered, toSpread, offer]) key.write(record)
  policy.write(carPolicy)
  const { orderId = '' } = record.channelInfo
  const data = route === '/pages/index/insurer' ? record : priceQuery(record, transId)
  // One page shows all that was offered for the car.
  const quoteId = route === '/pages/mine/mineAccurateQuotation' ? transId : id
  return { id, policyId: id, quoteId, orderId, data: JSON.stringify(data) }
}

/** What the addresses of a sale's pages hold. */
function idsFor(route: string, application: SavedApplication, policyId: string) {
  const { id, productId, organCode } = application
  const isOwnForm = productRule(productId).application?.page === route
  const isOfProduct = route === '/pages/product/detail' || isOwnForm || productOf(route)
  return {
    id: isOfProduct ? productId : policyId,
    insuredId: id,
    insureId: id,
    // Where documents are photographed it says that only the consent is missing.
    ...(route !== '/pages/mine/ta_upLoadFiles' && { organCode: String(organCode) }),
    totalPrem: inFen(premiumOf(application)) ?? '',
    ...(route === '/pages/product/paymentTKTX' && { premiums: premiumOf(application) }),
  }
}

/** Leaves what the pages from the product to the receipt leave for one another. */
async function leaveSale(saved: SavedApplication) {
  const { id, productId, organCode: insurer = '' } = saved
  const product = await post<Product>('/api/product/productDetailsInit', { productId }, formBody)
  applyReply(product, await post<TrialReply>('/api/product/productComputeChange', firstRequest(product)))
  const insureItemList = buildForm(saved.apiInsuredItemList, { insuredId: '', insurer })
  const form = { ...emptyForm(), productInfo: product, insureItemList }
  const record = applicationRecord(form, product.isShowAmount)

  const sale = beginSale()
  const { productInfo, productInfo1 } = handedOver(product)
  sale.productInfo.write(productInfo)
  sale.productInfo1.write(productInfo1)
  sale.healthType.write(String(product.healthType ?? ''))
  sale.insuredInfo.write(saved)
  handOver(form, record, sale)
  sale.appntMobile.write(valueOf(form, 'appntMobile'))
  sale.addInsureInfo.write({ ...record, id, organCode: insurer })
  await passInsurer(insurer, record, '', {
    ...productService(topPage.value!),
    sale,
    ask: async () => false,
    tell: async () => {},
    toast: () => {},
  })

  const [clause] = product.riskClauses ?? []
  webUrl.write(clause?.value ?? '')
  webInfo.write({ id: productId, url: clause?.value ?? '', prodName: product.prodName })
  informUrl.write(product.outerLink ?? '')
  sale.signUrlAX.write(sale.appntUrlAX.read())
  sale.signUrl.write((await requestAddress(id)).data ?? '')
  receiptUrl.write(withToken(await post<string>('/api/insured/receipt', { insuredId: id }, formBody)))
}
