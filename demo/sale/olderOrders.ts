import { Hono } from 'hono'
import { numberOf, namesOf, premiumOf } from './application/saved.ts'
import { itemsOf } from './application/items.ts'
import { ok, readForm, readJson, refuse, signedIn } from '../http.ts'
import { findProduct } from './products.ts'
import { findRow, rowsOf, type Store } from '../store.ts'

const states: Record<string, string> = {
  draft: '0',
  underwriting: '1',
  submitted: '1',
  signed: '1',
  paid: '2',
  effective: '3',
}

/** What the first version of the app's order pages asks. */
export function olderOrders(demo: Store) {
  return new Hono()
    .post('/api/insured/selectProductName', signedIn(demo), async (c, next) => {
      const { page, size, agentCode, insuredStatus } = await readForm(c)
      // The later lists don't name the agent.
      if (!agentCode) return next()
      const found = rowsOf(demo.applications, c.var.agent).filter(({ state }) => states[state] === insuredStatus)
      const list = found.slice((Number(page) - 1) * Number(size), Number(page) * Number(size)).map((application) => {
        const { applicant, insured } = namesOf(application)
        return {
          id: application.id,
          prodName: findProduct(application.productId)!.prodName,
          makeDate: application.createTime,
          insuredCode: application.state === 'draft' ? '' : numberOf(application),
          insuredStatus: states[application.state],
          apiInsuredDataList: [
            { label: 'appntName', dataLabel: applicant },
            { label: 'insuredName', dataLabel: insured },
          ],
        }
      })
      return ok({ list, lastPage: Math.ceil(found.length / Number(size)) })
    })

    .post('/api/insured/selectData', signedIn(demo), async (c) => {
      const application = findRow(demo.applications, c.var.agent, (await readForm(c)).id)
      if (!application) return refuse('投保单不存在')
      const { id, productId, priced, answers } = application
      return ok({
        id,
        productId,
        apiRateComputeVO: { ...priced, computeResult: premiumOf(application) },
        apiInsuredDataList: itemsOf(findProduct(productId)!).map((item) => ({
          dataLabel: answers[item.label],
          isRequired: item.isRequired,
          points: item.points,
          apiInsuredItem: item,
        })),
      })
    })

    .post('/api/tkGroup/applyInvoice', signedIn(demo), async (c) => {
      const { amount } = await readJson(c)
      return ok(Number(amount) > 0 ? { status: '0', message: '' } : { status: '1', message: '发票金额有误' })
    })
}
