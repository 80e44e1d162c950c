import { Hono, type Context } from 'hono'
import { sameCode } from '../../src/domain/codes.ts'
import { birthdayIn } from '../../src/domain/idNumber.ts'
import { multiplyMoney, sumMoney, type Amount } from '../../src/domain/money.ts'
import type { PricedProduct } from '../../src/domain/trial/product.ts'
import type { Agent } from '../data.ts'
import { gradeFault } from '../hosted.ts'
import { ok, readJson, refuse, signedIn } from '../http.ts'
import type { Person } from '../people.ts'
import type { Store } from '../store.ts'
import { saveSent, type Application } from './application/saved.ts'
import type { Product } from './catalogue.ts'
import { asSent } from './pricing/reply.ts'
import { companyRecord } from './companies.ts'
import { priceProduct } from './pricing/index.ts'
import type { SentForm } from './policyViews.ts'
import { findProduct, siteOf } from './products.ts'
import { companyAndStaff, payerAndInsured, withPremium, type Company, type OnePerson } from './sentPersons.ts'
import { hostedPayment, paymentPage } from './signing.ts'

/** A person as the forms send them. */
export interface SentClient {
  /** "0" the applicant, "1" or "00" the applicant as an insured person; otherwise a relation. */
  clientType: string
  name: string
  idNo: string
  phone?: string
  email?: string
  birthday?: string
  /** Answers of the general form only. */
  sex?: Person['sex']
  address?: string
  relation?: string
  /** "0": the insurer's underwriting has found them too ill. */
  healthInfoFlag?: string
  /** The premium, and for what. */
  computeResult?: Amount
  apiRateComputeVO?: PricedProduct
}

/** Each form sends a part of this. */
interface Sent extends SentForm, OnePerson, Company {
  productId: string
  /** What an insurer calls the health notice on its own page. */
  questionnaireId?: string
}

/** Where a service differs from the others. */
interface Ways {
  /** Finds the persons in what is sent. */
  read?: (sent: Sent, product: Product, site: string) => SentClient[]
  /** The field with the insurer's word on the application. */
  verdict?: string
}

/** What persons pay together: a part of the sum for one, for two, and so on; the last one holds for more. */
const discounts: Record<string, string[]> = {
  adc4f3dd73174177b2ba283de6000a31: ['1', '0.9', '0.8', '0.7', '0.6'],
  c1a8ed05be9449409edd93727e93df93: ['1', '0.9', '0.88', '1', '0.85'],
  a640229207704a27956391f7025efc16: ['1', '0.95', '0.9'],
  '46eb90d8ce7543ebbffd6fcd6d1b8242': ['1', '0.9', '0.85'],
}

/** Where only the main risk's premium is asked. */
const withoutRiders = ['/api/guoren/addPolicy', '/api/tkGroup/add', '/api/tkGroup/addBatch']

/** Why the insurer doesn't take the persons, or not for these premiums. */
export function refusalOf(c: Context, product: Product, clients: SentClient[]) {
  const isMainOnly = withoutRiders.some((path) => c.req.path.endsWith(path))
  for (const client of clients) {
    const { name, idNo, birthday = birthdayIn(idNo), healthInfoFlag, apiRateComputeVO, computeResult } = client
    if (healthInfoFlag === '0') return `${name}的健康状况不符合承保条件`
    const request = { ...apiRateComputeVO, productId: product.id, birthday }
    const reply = priceProduct(product, request, siteOf(c))
    if (typeof reply === 'string') return `${name}：${reply}`
    const { mainRisk, computeResult: total } = reply.productRateVO
    const premium = isMainOnly ? mainRisk.premium : total
    if (sumMoney([premium]) !== sumMoney([computeResult])) return `${name}的保费有误，应为${premium}元`
  }
}

function save(demo: Store, agent: Agent, product: Product, [applicant, ...insured]: SentClient[]) {
  const [first] = insured
  const factors = discounts[product.id] ?? ['1']
  const factor = factors[Math.min(insured.length, factors.length) - 1]
  const total = multiplyMoney(sumMoney(insured.map(({ computeResult }) => computeResult)), factor)
  return saveSent(demo, agent, {
    productId: product.id,
    answers: {
      appntName: applicant.name,
      appntIdNo: applicant.idNo,
      appntMobile: applicant.phone ?? '',
      relaToAppnt: ['1', '00'].includes(first.clientType) && insured.length === 1 ? '本人:00' : '其他:99',
      insuredName: insured.map(({ name }) => name).join('、'),
    },
    priced: { ...first.apiRateComputeVO, productId: product.id, computeResult: asSent(total) } as Application['priced'],
  })
}

/** Takes the applications of products that have a form of their own. */
export function ownForms(demo: Store) {
  const app = new Hono<{ Variables: { agent: Agent } }>()

  /** `accept` says what the insurer answers to an application that it takes. */
  function take(
    path: string,
    accept: (c: Context, application: Application, sent: Sent) => Record<string, unknown>,
    { read = (sent) => sent.apiZhonganClientList, verdict = 'type' }: Ways = {},
  ) {
    app.post(path, signedIn(demo), async (c) => {
      const sent = await readJson<Sent>(c)
      const product = findProduct(sent.productId)
      if (!product) return refuse('产品已下架')
      const clients = read(sent, product, siteOf(c))
      const insured = clients.filter(({ clientType }) => !sameCode(clientType, 0))
      const message = gradeFault(sent.questionnaireId) ?? refusalOf(c, product, insured)
      if (message) return ok({ [verdict]: 1, message })
      const application = save(demo, c.var.agent, product, clients)
      application.sent = { ...sent, apiZhonganClientList: clients }
      return ok({ [verdict]: 0, ...accept(c, application, sent) })
    })
  }

  take('/api/guoren/addPolicy', (c, { id }) => ({ message: paymentPage(c, id) }))
  take('/api/insured/addPolicy', (_, { id }) => ({ insureId: id }))
  take('/api/insured/insertFuxing', (_, application) => {
    application.further = { ledgerType: '1' }
    return { insureId: application.id }
  })
  take('/api/insured/addAnsheng', (_, { id }) => ({ insureId: id }))

  take('/api/insured/addMoreInsured', (c, { id }) => ({ message: paymentPage(c, id) }), {
    read: ({ apiZhonganClientList }) => apiZhonganClientList.map(withPremium),
  })
  take(
    '/api/new/addPolicy',
    (c, application) => {
      // Stands in the books of the partner who sells it.
      application.further = { ledgerType: '3' }
      return hostedPayment(c, application.id)
    },
    { read: payerAndInsured },
  )
  take(
    '/api/tkGroup/add',
    (_, application, sent) => {
      application.company = companyRecord(sent)
      return { tradeNo: application.id }
    },
    { read: companyAndStaff, verdict: 'status' },
  )

  return app
}
