import { Hono, type Context } from 'hono'
import type { ApplicationRecord } from '../../../src/domain/application/record.ts'
import { ok, readForm, readJson, refuse, signedIn } from '../../http.ts'
import { findProduct } from '../products.ts'
import { paymentPage, signingPage } from '../signing.ts'
import { findRow, newRow, timeText, type Store } from '../../store.ts'
import { isPaid, readRecord } from './saved.ts'
import { messageOf, stateAfter, verdictOn } from './verdicts.ts'

/** Not every insurer encodes its addresses. */
const paymentOf = (c: Context, id = '') => `${paymentPage(c, id)}&name=在线 支付`

/** Nobody changes an application any more once its premium is paid. */
export const paid = () => refuse('保费已支付，投保单不能再修改')

/** What becomes of an application that the agent submits. */
export function submissions(demo: Store) {
  return new Hono()
    .post('/api/insured/addInsureInfo', signedIn(demo), async (c) => {
      const record = await readJson<ApplicationRecord>(c)
      const product = findProduct(record.productId)
      if (!product) return refuse('产品已下架')

      const { agent } = c.var
      const changeTime = timeText()
      const earlier = record.id ? findRow(demo.applications, agent, record.id) : undefined
      if (earlier && isPaid(earlier)) return paid()
      const verdict = verdictOn(product, earlier?.verdict)
      const content = {
        ...readRecord(record, product),
        state: stateAfter(verdict),
        verdict: verdict.type,
        changeTime,
      }
      const application = earlier ?? { ...newRow(demo, agent), createTime: changeTime, ...content }
      if (earlier) Object.assign(earlier, content)
      else demo.applications.unshift(application)
      const { id } = application
      return ok({ ...verdict, insureId: id, message: messageOf(verdict, id, paymentOf(c, id)) })
    })

    .post('/api/insured/peopleDeleteInsured', signedIn(demo), async (c) => {
      const application = findRow(demo.applications, c.var.agent, (await readForm(c)).insuredId)
      if (!application) return refuse('投保单不存在')
      if (isPaid(application)) return paid()
      // The agent changes it and submits it again.
      application.state = 'draft'
      return ok()
    })

    .post('/api/insured/export', signedIn(demo), async (c) => {
      const application = findRow(demo.applications, c.var.agent, (await readForm(c)).insuredId)
      return application ? ok(signingPage(c, application)) : refuse('投保单不存在')
    })

    .get('/api/insured/getPayUrl', signedIn(demo), (c) => ok({ path: encodeURI(paymentOf(c, c.req.query('id'))) }))
    .get('/api/insured/getHuaHaiPayUrl', signedIn(demo), (c) =>
      ok({ type: '0', message: paymentOf(c, c.req.query('id')) }),
    )
    .post('/DaDi/PayUrl', signedIn(demo), async (c) =>
      ok({ type: '0', message: paymentOf(c, (await readForm(c)).insuredId) }),
    )

    .get('/aiXin/queryRedis', signedIn(demo), (c) => {
      const { appntIdNo, insuredIdNo } = c.req.query()
      const signature = (idNumber?: string) =>
        idNumber && [`/signature/${idNumber}.png`, `${idNumber};已签名`].map(encodeURIComponent).join(';')
      return ok({ appntShareUrl: signature(appntIdNo), insuredShareUrl: signature(insuredIdNo) })
    })
}
