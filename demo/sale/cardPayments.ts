import { Hono } from 'hono'
import { html } from 'hono/html'
import { codeOf, nameOf } from '../../src/domain/application/values.ts'
import { isPaid, premiumOf, reopen, type Application } from './application/saved.ts'
import type { Agent } from '../data.ts'
import { hostedPage } from '../hostedPage.ts'
import { ok, readForm, readJson, refuse, signedIn } from '../http.ts'
import { findProduct, siteOf } from './products.ts'
import { acceptsCode, newCode } from '../smsCodes.ts'
import { findRow, type Store } from '../store.ts'

/** What a gateway remembers of an application. */
export interface Debit {
  /** The card may be debited: the customer has signed or authorized that. */
  allowed?: boolean
  /** How often the premium was taken. More than once is a fault of the app. */
  times?: number
}

/** Without a code: a card of the first bank is signed as it is, one of the second can be debited in batches only. */
const signsWithoutCode = '308'
const onlyInBatches = '403'

const bankOf = ({ answers }: Application) => answers.accType || answers.bank
const phoneOf = ({ answers }: Application) => answers.appntMobile

function take(application: Application, state: 'paid' | 'effective') {
  const { debit } = application
  application.debit = { ...debit, times: (debit?.times ?? 0) + 1 }
  application.state = state
}

const allow = (application: Application) => (application.debit = { ...application.debit, allowed: true })

/** The gateways through which insurers take premiums from bank cards. */
export function cardPayments(demo: Store) {
  const unknown = () => refuse('投保单不存在')
  const wrongCode = () => refuse('验证码错误或已失效')

  const sendCode = (application: Application) => newCode(demo, phoneOf(application))
  const takesCode = (application: Application, code: string) => acceptsCode(demo, phoneOf(application), code)

  /** Does the work with the agent's application of that id. */
  function withRow(agent: Agent, id: string | undefined, work: (application: Application) => Response) {
    const application = findRow(demo.applications, agent, id ?? '')
    return application ? work(application) : unknown()
  }

  const takeAtOnce = (application: Application) => {
    take(application, 'effective')
    return ok(null, '')
  }

  return new Hono<{ Variables: { agent: Agent } }>()
    .get('/BaiNian/queryBankInfo', signedIn(demo), (c) =>
      withRow(c.var.agent, c.req.query('insuredId'), (application) => {
        const { answers, debit, id } = application
        const bank = bankOf(application)
        const toBeSigned = debit?.allowed ? '0' : '1'
        return ok({
          type: codeOf(bank) === onlyInBatches ? '2' : toBeSigned,
          bankName: nameOf(bank),
          bankNo: answers.accNo,
          name: answers.appntName,
          phone: phoneOf(application),
          totalPrem: premiumOf(application),
          applySeq: id,
        })
      }),
    )
    .get('/BaiNian/applySignBank', signedIn(demo), (c) =>
      withRow(c.var.agent, c.req.query('insuredId'), (application) => {
        if (codeOf(bankOf(application)) === signsWithoutCode) return ok({ type: 'Y' })
        sendCode(application)
        return ok({ type: 'N', applySeq: application.id })
      }),
    )
    .post('/BaiNian/sigConfirm', signedIn(demo), async (c) => {
      const { applySeq, codeNo } = await readJson(c)
      return withRow(c.var.agent, applySeq, (application) => {
        const needsCode = codeOf(bankOf(application)) !== signsWithoutCode
        if (needsCode && !takesCode(application, codeNo)) return wrongCode()
        allow(application)
        return ok()
      })
    })
    .get('/BaiNian/payPolicy', signedIn(demo), (c) => withRow(c.var.agent, c.req.query('insuredId'), takeAtOnce))

    .post('/FuDe/getPayToken', signedIn(demo), async (c) =>
      withRow(c.var.agent, (await readForm(c)).insuredId, (application) => {
        const { answers, debit, id } = application
        const bank = bankOf(application)
        return ok({
          rsltCode: debit?.allowed ? 'Y' : 'N',
          token: id,
          bankPhone: phoneOf(application),
          bankCode: codeOf(bank),
          bankName: nameOf(bank),
          accNo: answers.accNo,
          bankAera: answers.accArea,
          channelId: '1',
          sumPerm: premiumOf(application),
        })
      }),
    )
    .post('/FuDe/signedState', signedIn(demo), async (c) => {
      const { token, signedState, verifyCode } = await readJson(c)
      return withRow(c.var.agent, token, (application) => {
        if (signedState === 'signedApply') {
          sendCode(application)
          return ok({ rsltCode: 'Y', protocolReqSn: application.id })
        }
        if (!takesCode(application, verifyCode)) return ok({ rsltCode: 'N', rsltMesg: '验证码错误或已失效' })
        allow(application)
        return ok({ rsltCode: 'Y' })
      })
    })
    .post('/FuDe/payInsured', signedIn(demo), async (c) =>
      withRow(c.var.agent, (await readJson(c)).insuredId, (application) => {
        take(application, 'effective')
        return ok({ type: '0' })
      }),
    )

    .post('/xinTai/payAgain', signedIn(demo), async (c) =>
      withRow(c.var.agent, (await readJson(c)).insureId, takeAtOnce),
    )
    .post('/ChangCheng/payAgain', signedIn(demo), async (c) =>
      withRow(c.var.agent, (await readJson(c)).insureId, takeAtOnce),
    )

    .post('/zhonghua/payMoney', signedIn(demo), async (c) =>
      withRow(c.var.agent, (await readJson(c)).insureId, (application) => {
        take(application, 'paid')
        return ok({ type: 0 })
      }),
    )
    .post('/zhonghua/sendConfirm', signedIn(demo), async (c) =>
      withRow(c.var.agent, (await readForm(c)).insuredId, issue),
    )

    .post('/lian/getPayInfo', signedIn(demo), async (c) =>
      withRow(c.var.agent, (await readJson(c)).insuredId, (application) => {
        const product = findProduct(application.productId)!
        const { productId, apiRateComputeVO, apiInsuredItemList } = reopen(application, product, siteOf(c))
        return ok({ productId, apiRateComputeVO, apiInsuredItemList })
      }),
    )
    .on('POST', ['/lian/onlinePayment', '/lian/offLinePayment'], signedIn(demo), async (c) =>
      withRow(c.var.agent, (await readForm(c)).insureId, (application) => {
        if (!application.debit?.allowed) {
          sendCode(application)
          return ok(null)
        }
        take(application, 'effective')
        return ok(application.id, '')
      }),
    )
    .post('/lian/applyGrantPayment', signedIn(demo), async (c) =>
      withRow(c.var.agent, (await readJson(c)).insuredId, (application) => {
        sendCode(application)
        return ok()
      }),
    )
    .post('/lian/grantPayment', signedIn(demo), async (c) => {
      const { insuredId, confirmCode } = await readForm(c)
      return withRow(c.var.agent, insuredId, (application) => {
        if (!takesCode(application, confirmCode)) return wrongCode()
        allow(application)
        return ok()
      })
    })

    .get('/api/insured/signBank', signedIn(demo), (c) =>
      withRow(c.var.agent, c.req.query('insureId'), ({ id, debit }) =>
        ok(debit?.allowed ? { type: 0 } : { type: 1, message: `${siteOf(c)}/insurer/bank-signing?id=${id}` }),
      ),
    )
    .get('/api/insured/selectAixiBank', signedIn(demo), (c) =>
      withRow(c.var.agent, c.req.query('insureId'), (application) => {
        const { accNo, appntName, appntIdType, appntIdNo } = application.answers
        return ok({
          bankcode: codeOf(bankOf(application)),
          accname: appntName,
          bankaccno: accNo,
          idtype: codeOf(appntIdType),
          idno: appntIdNo,
        })
      }),
    )
    .post('/api/insured/AXpayBank', signedIn(demo), async (c) =>
      withRow(c.var.agent, (await readJson(c)).insureId, (application) => {
        if (!application.debit?.allowed) return ok({ type: '1', message: '银行卡尚未签约' })
        take(application, 'paid')
        return ok({ type: '0' })
      }),
    )
    .post('/api/insured/signPolicy', signedIn(demo), async (c) =>
      withRow(c.var.agent, (await readForm(c)).insureId, issue),
    )
}

/** Only what is paid becomes effective; once it is, asking again changes nothing. */
function issue(application: Application) {
  if (!isPaid(application)) return ok({ type: '1', message: '保费尚未支付' })
  application.state = 'effective'
  return ok({ type: '0' })
}

/** The bank's page on which customers of insurer 804703 sign their card for debits. */
export function bankSigning(demo: Store) {
  return new Hono().get('/bank-signing', (c) => {
    const { id = '', done } = c.req.query()
    const application = demo.applications.find((row) => row.id === id)
    if (!application) return c.notFound()
    if (done) allow(application)
    return c.html(
      hostedPage(
        '银行卡签约',
        html`<section>
          <h1>银行卡签约</h1>
          <p>${application.answers.appntName}，${nameOf(bankOf(application))} ${application.answers.accNo}</p>
          ${
            done
              ? html`<p>签约成功。</p>
                  <button data-open="/pages/product/payAX?id=${id}&QY=1">返回支付</button>`
              : html`<a href="?id=${id}&done=1">同意签约</a>`
          }
        </section>`,
      ),
    )
  })
}

const routes: Record<string, string> = {
  '8021': 'payBN?insureId=',
  '8001': 'payFD?id=',
  '8004': 'payXT?id=',
  '8005': 'payXT?id=',
  '8043': 'payZH?insureId=',
  '8091': 'payLA?from=1&id=',
  '804703': 'payAX?id=',
}

/** Where the app takes the premium of an application from a card, if it does. */
export function cardPaymentPage({ id, productId }: Application) {
  const route = routes[findProduct(productId)!.insOrganCodeId]
  return route && `/pages/product/${route}${id}`
}
