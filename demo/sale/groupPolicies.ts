import { Hono, type Context } from 'hono'
import { html } from 'hono/html'
import type { StaffEntry } from '../../src/domain/groupPolicy.ts'
import { sumMoney } from '../../src/domain/money.ts'
import type { Agent } from '../data.ts'
import { hostedPage } from '../hostedPage.ts'
import { ok, readForm, readJson, refuse, signedIn } from '../http.ts'
import type { Store } from '../store.ts'
import type { Application } from './application/saved.ts'
import { findPolicy, policyIdOf, type CompanyRecord } from './companies.ts'
import { refusalOf } from './ownForms.ts'
import { findProduct } from './products.ts'
import { asClients, type Staff } from './sentPersons.ts'

interface Change {
  insuredId: string
  insuredList: Staff[]
}

/** Shows the staff of companies, and lets it change. */
export function groupPolicies(demo: Store) {
  const app = new Hono<{ Variables: { agent: Agent } }>().use('/api/tkGroup/*', signedIn(demo))
  const unknown = () => refuse('保单不存在')

  app.post('/api/tkGroup/queryInfo', async (c) => {
    const policy = findPolicy(demo, c.var.agent, (await readForm(c)).insuredId)
    return policy?.company ? ok(policy.company) : unknown()
  })

  app.post('/api/tkGroup/addBatch', async (c) => {
    const { insuredId, insuredList } = await readJson<Change>(c)
    const policy = findPolicy(demo, c.var.agent, insuredId)
    if (!policy?.company) return unknown()
    const message = priceFault(c, policy, insuredList)
    if (message) return ok({ resultCode: 1, message })

    const { company } = policy
    const joining: Staff[] = []
    const refused: Staff[] = []
    for (const person of insuredList) {
      const lists = isInsured(company, person) ? [refused] : [joining, company.insuredList]
      lists.forEach((list) => list.push(person))
    }
    nameStaff(policy)
    const premium = sumMoney(joining.map((person) => person.premium))
    company.due = sumMoney([company.due, premium])
    return ok({
      resultCode: 0,
      succMsg: joining.map(({ contactName }) => `${contactName}；`).join(''),
      errMsg: refused.map(({ contactName, contactCerNo }) => `${contactName}（${contactCerNo}）已在保；`).join(''),
      endorPremium: Number(premium) || '',
    })
  })

  app.post('/api/tkGroup/replace', async (c) => {
    const { insuredId, insuredList } = await readJson<Change>(c)
    const policy = findPolicy(demo, c.var.agent, insuredId)
    if (!policy?.company) return unknown()
    const { company } = policy
    const leaving = insuredList.filter(({ batchFlag }) => batchFlag === 'D')
    const joining = insuredList.filter(({ batchFlag }) => batchFlag === 'A')
    const insured = joining.find((person) => isInsured(company, person))
    if (insured) return refuse(`${insured.contactName}已在保`)
    const numbers = company.insuredList.map(({ contactCerNo }) => contactCerNo)
    const places = leaving.map(({ contactCerNo }) => numbers.indexOf(contactCerNo))
    if (places.includes(-1)) return refuse('人员信息已变更，请重新进入')
    places.forEach((place, index) => (company.insuredList[place] = joining[index]))
    nameStaff(policy)
    return ok(leaving.map((person, index) => `${person.contactName}已换为${joining[index].contactName}`).join('；'))
  })

  return app
}

/** Where a company pays for staff that has joined: the usual address, with the id of its policy. */
export const additionPayment = (demo: Store) =>
  new Hono().on(['GET', 'POST'], '/payment', async (c, next) => {
    const policy = demo.applications.find((application) => policyIdOf(application) === c.req.query('id'))
    if (!policy?.company) return next()
    const { applicant, due } = policy.company
    if (c.req.method === 'POST') policy.company.due = undefined
    return c.html(
      hostedPage(
        '在线支付',
        html`<form method="post">
          <section>
            <h1>在线支付</h1>
            <p>${findProduct(policy.productId)?.prodName}，${applicant?.name}增加被保人</p>
            ${
              Number(policy.company.due)
                ? html`<p>保费${due}元</p>
                    <button>确认支付</button>`
                : html`<p>支付成功。</p>`
            }
          </section>
        </form>`,
      ),
    )
  })

/** The order lists name everybody. */
function nameStaff({ answers, company }: Application) {
  answers.insuredName = company!.insuredList.map(({ contactName }) => contactName).join('、')
}

const isInsured = ({ insuredList }: CompanyRecord, { contactCerNo }: StaffEntry) =>
  insuredList.some((person) => person.contactCerNo === contactCerNo)

function priceFault(c: Context, { productId }: Application, staff: Staff[]) {
  const product = findProduct(productId)!
  return refusalOf(c, product, asClients(staff, product))
}
