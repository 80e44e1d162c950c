import { html } from 'hono/html'
import { productRules } from '../src/domain/productRules.ts'
import type { Wanted } from './inApp.ts'
import { newApplication } from './sale/application/first.ts'
import { insurerList, products } from './sale/catalogue.ts'
import type { DirectOffer } from './cars/direct/offers.ts'
import { policyOf } from './cars/direct/policies.ts'
import { policyIdOf } from './sale/companies.ts'
import { rowsOf, type Store } from './store.ts'

/** Pages that no page of the app leads to, some of them with the insurer in whose sale they stand. */
export const unlinkedPages: [name: string, page: string, sale?: string][] = [
  ['微名片', '/pages/mine/businessCard'],
  ['常见问题', '/pages/mine/commonProblem'],
  ['关于Norvane', '/pages/mine/aboutMy'],
  ['我的代理人', '/pages/mine/myAgent'],
  ['投保城市', '/pages/mine/InsureAddress'],
  ['加速开发中', '/pages/threeP/expect'],
  ['我的投保单', '/pages/mine/myOrder'],
  ['已出保单', '/pages/mine/alreadyOutPolicy'],
  ['订单列表', '/pages/mine/odersList'],
  ['旧版选择险种', '/pages/index/choicePlanted?icod=1'],
  ['旧版报价详情', '/pages/index/InsuranceCompanyOfferDetails'],
  ['选择保险公司', '/pages/index/insuranceCompany'],
  ['泰康支付', '/pages/index/tkZF'],
  ['车险核保附件', '/pages/mine/upLoadFiles'],
  ['旧版确认关系人', '/pages/index/insurer'],
  ['保单收件地址', '/pages/index/tsCollectAddress'],
  ['录入跟进', '/pages/mine/followUpInput'],
  ['车险跟进记录', '/pages/mine/mineAccurateQuotation?tab=1'],
  ['车险报价示例', '/pages/customer_list/customerHistoryDetails'],
  ['上传图片', '/pages/index/uploadPicture'],
  ['开票', '/pages/mine/billing', '8016'],
  ['编辑投保资料', '/pages/mine/myOrderEdit', '8021'],
  ['手术意外险代填', '/pages/product/4eb1331d22c949a099a06a80fbd23de2?notOnePCode=1', '8058'],
  ['被保人的电子保单', '/pages/mine/myOrderDetail_ZA?insuredStatus=5&channelStatus=5', '8052'],
]

/** Products with an application form of their own. In the app only news lead to them. */
export const productsWithForm = products
  .filter(({ id }) => productRules[id]?.application)
  .map(({ id, prodName }) => [prodName, `/pages/product/detail?id=${id}`] as const)

export const linkTo = (page: string, sale?: string) =>
  `/demo/open?${new URLSearchParams({ page, ...(sale && { sale }) })}`

/** A new sale of the insurer, of the product that the page is made for if it is one of theirs. */
function beginSale(demo: Store, insurer: string, page: string): Wanted['sale'] {
  const sold = products.filter(({ insOrganCodeId }) => insOrganCodeId === insurer)
  const [route] = page.split('?')
  const isMadeFor = ({ id }: { id: string }) => productRules[id]?.application?.page === route
  const product = sold.find(({ id }) => page.includes(id)) ?? sold.find(isMadeFor) ?? sold[0]
  if (!product) return
  const application = newApplication(demo, demo.agents[0], product)
  demo.applications.unshift(application)
  const letter = demo.letters.find((letter) => letter.insurer === insurer)
  return { insuredId: application.id, policyId: policyIdOf(application), noticeNo: letter?.noticeNo ?? '' }
}

/**
 * The app as `npm start` serves it, at the page with this address. `sale` is the insurer in whose sale the page stands,
 * `channel` the one that has quoted the car on a page of cars.
 */
export function openPage(demo: Store, { page = '', sale, channel }: Record<string, string>) {
  const [agent] = demo.agents
  const { agentCode } = agent
  const account = { username: agentCode, password: demo.passwords.get(agentCode)! }
  // Of the policy that the page is for: to be paid, any, or none.
  const state = /tkZF|isDetails/.test(page) ? /2/ : /single_details/.test(page) ? /./ : /^/
  const offers = rowsOf(demo.directOffers, agent).filter(({ policyState = '' }) => state.test(policyState))
  const channelOf = ({ record }: DirectOffer) => record.channelInfo.channelCode
  // Applications are signed among the pages of cars.
  const offer =
    channel || (!sale && /^.pages.(index|mine.upLoadFiles)/.test(page))
      ? offers.find((offer) => !channel || channelOf(offer) === channel)
      : undefined
  const wanted: Wanted = {
    page,
    account,
    sale: sale ? beginSale(demo, sale, page) : undefined,
    offer,
    policy: offer && policyOf(offer),
  }
  const insurers = insurerList.map(({ insOrganCodeId, insOrganName }) => `${insOrganCodeId} ${insOrganName}`)
  const channels = new Set(offers.map(channelOf))
  const obstacle =
    (sale && !wanted.sale && `没有保险公司 ${sale}。有：${insurers.join('、')}`) ||
    (channel && !offer && `保险公司 ${channel} 没有报价。有：${[...channels].join('、')}`)

  return html`<!doctype html>
    <html lang="zh-CN">
      <meta charset="utf-8" />
      <meta name="viewport" content="width=device-width, viewport-fit=cover" />
      <title>Tellivo</title>
      <style>
        body {
          padding: 16px;
          font: 15px/1.7 system-ui;
        }
        iframe {
          position: fixed;
          inset: 0;
          width: 100%;
          height: 100%;
          border: 0;
          background: #fff;
        }
      </style>
      ${obstacle || html`<iframe src="/" data-wanted="${JSON.stringify(wanted)}" title="Tellivo"></iframe>`}
      <script>
        const frame = document.querySelector('iframe')
        /** The app begins anew when its code changes. */
        async function open() {
          const inApp = await frame.contentWindow.eval("import('/demo/inApp.ts')")
          return inApp.openPage(JSON.parse(frame.dataset.wanted))
        }
        const tell = (obstacle) => obstacle && frame.replaceWith(obstacle)
        frame?.addEventListener('load', () => open().then(tell, tell))
      </script>
    </html>`
}
