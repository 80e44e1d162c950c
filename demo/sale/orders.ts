import { Hono, type Context } from 'hono'
import { html } from 'hono/html'
import { move, reportOf, withdrawn } from './application/report.ts'
import { numberOf, namesOf, policyNumber, premiumOf, type Application } from './application/saved.ts'
import type { Agent } from '../data.ts'
import { hostedPage } from '../hostedPage.ts'
import { ok, paged, readForm, readJson, refuse, signedIn } from '../http.ts'
import { policyIdOf } from './companies.ts'
import { policyReplies } from './policyViews.ts'
import { priceProduct, productDetail } from './pricing/index.ts'
import { findProduct, siteOf } from './products.ts'
import { hostedPayment, paymentPage } from './signing.ts'
import { acceptsCode, newCode } from '../smsCodes.ts'
import { findRow, rowsOf, type Store } from '../store.ts'

/** The lists of single insurers, by the end of their path. */
const insurerLists: Record<string, string> = {
  'insured/selectProductName': '8018',
  'insured/selectProductNameTaiKang': '8045',
  'insured/huaGuiSelectAll': '804601',
  'insured/selectAXProduct': '804703',
  'insured/selectProductNameYanZhao': '8050',
  'insured/selectProductNameDaDi': '8049',
  'insured/selectProductNameFuDe': '8001',
  'insured/zhongAnqueryAll': '8052',
  'tkGroup/queryList': '8016',
  'insured/anShengqueryAll': '8054',
  'insured/selectXTProduct': '8004',
  'insured/policyList': '8048',
  'insured/selectBNProduct': '8021',
  'insured/fuxingQueryAll': '8055',
  'insured/rhQueryAll': '',
  'insured/tpQueryAll': '',
  'insured/gscQueryAll': '',
  'insured/ygQueryAll': '',
  'insured/xmQueryAll': '8046',
  'insured/selectPAProduct': '8064',
  'insured/selectTPCXProduct': '8065',
  'guoren/queryList': '8066',
  'insured/huiZeQueryAll': '8069',
  'insured/selectCCProduct': '8005',
  'insured/shoushuQueryAll': '8058',
}

const documentOf = (c: Context, name: string) =>
  `${new URL('/norvane/pdf/pdf.html', c.req.url)}?file=${encodeURIComponent(name)}.pdf`

/** An application as the order lists show it. */
function orderRow(application: Application, c: Context) {
  const { id, productId, createTime, further } = application
  const product = findProduct(productId)!
  const { insuredStatus, channelStatus } = reportOf(application)
  const { applicant, insured } = namesOf(application)
  const { clientData, healthType } = productDetail(product, siteOf(c))
  const isIssued = application.state === 'effective'
  return {
    id,
    insuredId: policyIdOf(application),
    productId,
    insCode: product.insOrganCodeId,
    ledgerType: '2',
    policyType: insuredStatus === '5' ? 1 : 0,
    insuredStatus,
    channelStatus,
    prodName: product.prodName,
    insuredCode: application.state === 'draft' ? '' : numberOf(application),
    insuredContNo: isIssued ? policyNumber(application) : '',
    appntName: applicant,
    insuredName: insured === applicant ? '' : insured,
    makeDate: createTime,
    premium: premiumOf(application),
    totalPrem: Math.round(Number(premiumOf(application)) * 100),
    clientData,
    healthType,
    insuredTwomessage: isIssued ? documentOf(c, '电子保单') : '',
    electInsure: documentOf(c, '团体电子保单'),
    insuredThreemessage: paymentPage(c, id),
    ...further,
  }
}

type OrderRow = ReturnType<typeof orderRow> & Record<string, unknown>

/** Not every list calls its columns alike. */
function ownRow(path: string, row: OrderRow) {
  const persons = [
    { name: row.appntName, clientType: '0' },
    { name: row.insuredName || row.appntName, clientType: '1' },
  ]
  if (!path.endsWith('huaGuiSelectAll')) {
    const insuredDetailsList = row.insuredName ? [{ insuredName: row.insuredName }] : []
    const lists = { apiZhonganClientList: persons, prodZhonganClientList: persons, insuredDetailsList }
    return { ...row, ...lists, productName: row.prodName }
  }
  const { id, prodName, insuredCode, insuredContNo, appntName, insuredName, makeDate } = row
  return {
    id,
    productName: prodName,
    contNo: insuredCode,
    policyno: insuredContNo,
    appName: appntName,
    insName: insuredName,
    nowDate: makeDate,
  }
}

/** The tiles that lead to the list of an insurer: what wasn't submitted, everything, what waits for its receipt. */
const tiles: Record<string, (row: OrderRow) => boolean> = {
  0: ({ insuredStatus }) => insuredStatus === '0',
  2: ({ insuredStatus }) => ['3', '7'].includes(insuredStatus),
}

const customerPage = (c: Context, step: string, id: string) => `${siteOf(c)}/insurer/${step}?insuredId=${id}`

const includes = (text: string, part = '') => text.includes(part)

/** The lists of orders, and what can be done with an order. */
export function orders(demo: Store) {
  const app = new Hono<{ Variables: { agent: Agent } }>()

  function rowsFor(c: Context, agent: Agent, filter: Record<string, string>) {
    const { insCode, insuredCode, appntName, prodName } = filter
    return rowsOf(demo.applications, agent)
      .map((application): OrderRow => orderRow(application, c))
      .filter(
        (row) =>
          (!insCode || row.insCode === insCode) &&
          includes(row.insuredCode, insuredCode) &&
          includes(row.appntName, appntName) &&
          includes(row.prodName, prodName),
      )
  }

  app.post('/api/page/queryPage', signedIn(demo), async (c) => {
    const query = await readForm(c)
    return paged(rowsFor(c, c.var.agent, query), query)
  })

  for (const [path, insCode] of Object.entries(insurerLists)) {
    app.post(`/api/${path}`, signedIn(demo), async (c) => {
      const { bigStatus, insureStatus, insuredStatus = '', ...query } = await readForm(c)
      const tile = tiles[bigStatus ?? insureStatus ?? insuredStatus]
      const states = bigStatus ? insuredStatus.split(',').filter(Boolean) : []
      const rows = rowsFor(c, c.var.agent, { ...query, insCode })
        .filter((row) => insCode && (!tile || tile(row)))
        .filter((row) => !states.length || states.includes(row.insuredStatus))
      return paged(
        rows.map((row) => ownRow(path, row)),
        query,
      )
    })
  }

  /** A service that does something with one application, whatever it calls its id. */
  function service(method: 'GET' | 'POST', path: string, work: (application: Application, c: Context) => unknown) {
    app.on(method, path, signedIn(demo), async (c) => {
      const isJson = c.req.header('content-type')?.startsWith('application/json')
      const sent = method === 'GET' ? c.req.query() : isJson ? await readJson(c) : await readForm(c)
      const id = sent.insuredId ?? sent.insureId ?? sent.insured ?? sent.id
      const application = findRow(demo.applications, c.var.agent, id)
      if (!application) return refuse('投保单不存在')
      const answer = work(application, c)
      return answer instanceof Response ? answer : ok(answer)
    })
  }

  const remove = (application: Application) => void demo.applications.splice(demo.applications.indexOf(application), 1)
  const withdraw = (application: Application) => move(application, withdrawn)
  const issue = (application: Application) => {
    application.state = 'effective'
    move(application, '5/5')
  }

  service('POST', '/api/insured/deleteInsured', remove)
  service('POST', '/api/insured/deletePolicy', remove)
  service('POST', '/api/insured/cancelInsured', withdraw)
  service('POST', '/api/insured/withdrawal', withdraw)
  service('POST', '/ChangCheng/rescind', withdraw)
  service('POST', '/api/insured/sendCancel', (application) => {
    withdraw(application)
    return { type: '0', message: '' }
  })
  service('GET', '/xinTai/getCheDanHtml', ({ id }, c) => `${siteOf(c)}/insurer/withdrawal/${id}`)
  service('GET', '/BaiNian/getCancelHtml', ({ id }, c) => customerPage(c, 'withdrawal', id))

  for (const [request, reply] of Object.entries(policyReplies)) {
    const [method, path] = request.split(' ')
    service(method as 'GET' | 'POST', path, reply)
  }

  service('GET', '/renShou/payPolicy', ({ id }, c) => paymentPage(c, id))
  service('POST', '/api/insured/createPayOrder', ({ id }, c) => ({ message: paymentPage(c, id) }))
  service('POST', '/api/insured/getPayUrl', ({ id }, c) => ({ type: '0', appntShareUrl: paymentPage(c, id) }))
  service('POST', '/yatai/payUrl', ({ id }, c) => hostedPayment(c, id))
  service('GET', '/aiXin/aiXinPayInfo', ({ id }, c) => paymentPage(c, id))
  service('POST', '/api/insured/paUnderWriting', (application) => {
    issue(application)
    return { message: '承保成功' }
  })
  service('GET', '/api/insured/sendPolicy', issue)

  service('GET', '/api/insured/queryRiskClauses', ({ productId }, c) => {
    const reply = priceProduct(findProduct(productId)!, { productId }, siteOf(c))
    return typeof reply === 'string' ? refuse(reply) : reply.riskClauses
  })

  service('POST', '/api/insured/receiptApplication', (application) => move(application, '3/7'))
  service('POST', '/BaiNian/getReceiptHtml', ({ id, answers }, c) => ({
    htmlPath: customerPage(c, 'policyReceipt', id),
    appntName: answers.appntName,
    appntMobile: answers.appntMobile,
  }))
  service('GET', '/BaiNian/sendMessage', ({ answers }) => void newCode(demo, answers.appntMobile))
  service('GET', '/BaiNian/checkCode', ({ answers }, c) =>
    acceptsCode(demo, answers.appntMobile, c.req.query('code')) ? null : refuse('验证码错误或已失效'),
  )
  service('GET', '/api/insured/baiNianPolicyOrder', () => null)

  service('POST', '/api/insured/zhongAndownLoad', (_, c) => documentOf(c, '电子保单'))
  service('GET', '/api/insured/showElectronicPolicy', (_, c) => ({ message: documentOf(c, '电子保单') }))
  service('GET', '/api/insured/axuploadPolicy', (_, c) => ({ type: '0', message: documentOf(c, '电子保单') }))
  service('POST', '/YanZhao/ElectronicPolicy', (_, c) => ({ type: '0', message: documentOf(c, '电子保单') }))
  service('POST', '/DaDi/getPolicy', (_, c) => documentOf(c, '电子保单'))
  service('POST', '/xinTai/getEPolicy', (_, c) => documentOf(c, '电子保单'))

  return app
}

/** What customers agree to on an insurer's page, and what that makes of their order. */
const consents = {
  policyReceipt: { title: '电子保单回执', text: '已收到电子保单，并阅读全部内容', codes: '5/5' },
  withdrawal: { title: '承保前撤件', text: '申请在承保前撤回投保单', codes: withdrawn },
}

export function consentPages(demo: Store) {
  const app = new Hono()
  for (const [path, { title, text, codes }] of Object.entries(consents)) {
    app.on(['GET', 'POST'], [`/${path}`, `/${path}/:id`], (c) => {
      const id = c.req.param('id') ?? c.req.query('insuredId')
      const application = demo.applications.find((row) => row.id === id)
      if (!application) return c.notFound()
      const isDone = c.req.method === 'POST'
      if (isDone) move(application, codes)
      return c.html(
        hostedPage(
          title,
          html`<form method="post">
            <section>
              <h1>${title}</h1>
              <p>${findProduct(application.productId)?.prodName}</p>
              <p>${namesOf(application).applicant}${text}。</p>
              ${isDone ? html`<p>已确认。</p>` : html`<button>确认签名</button>`}
            </section>
          </form>`,
        ),
      )
    })
  }
  return app
}

/** The agency's own pages, from which customers go on to an insurer. */
export function agencyPages() {
  const page = (title: string, id: string | undefined) =>
    hostedPage(
      title,
      html`<section>
        <h1>${title}</h1>
        <p>投保单${id}</p>
      </section>`,
    )
  return new Hono()
    .get('/YTPay/index.html', (c) => {
      const { checkNo, payUrl = '' } = c.req.query()
      return payUrl.startsWith(siteOf(c)) ? c.redirect(payUrl) : c.html(page('保费支付', checkNo))
    })
    .get('/ASPay/index.html', (c) => c.redirect(paymentPage(c, c.req.query('insureId'))))
    .get('/bnReturn/index.html', (c) => c.html(page('电子保单回执', c.req.query('insuredId'))))
}
