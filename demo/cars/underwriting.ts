import { Hono } from 'hono'
import { ok, readJson, refuse, signedIn } from '../http.ts'
import { findRow, type Store } from '../store.ts'
import { insurerOf, type CarQuote } from './quoted.ts'

const clause = (clauseCode: string, clauseTitle: string, insType = '商业险', autoFlag = 0) => ({
  clauseCode,
  clauseTitle,
  insType,
  autoFlag,
  clauseContent: clauseTitle,
  clauseType: '可选特约',
})

const clauses = [
  clause('TY001', '本保单发生保险事故时，被保险人应在48小时内向保险人报案', '商业险', 1),
  clause('TY002', '本车为家庭自用车，从事营业运输期间发生的事故，保险人不承担赔偿责任', '商业险', 1),
  clause('TY003', '本保单第一受益人为贷款银行'),
  clause('TY004', '车辆加装设备不在承保范围内'),
  clause('TY005', '本保单免费提供非事故道路救援服务', '交强险'),
]

/** Wants to see the car's licence. */
const careful = 9805
const licence = '3'

/** An underwriter has to read what the agent has written. */
const isKnown = ({ clauseCode }: { clauseCode: string }) => clauses.some((clause) => clause.clauseCode === clauseCode)

function verdictOn(quote: CarQuote, chosen: { clauseCode: string }[]) {
  const isLicenceThere = quote.photos[licence]?.some(Boolean)
  if (insurerOf(quote).companyCode === careful && !isLicenceThere) {
    return { status: 30, remark: '核保未通过：请补充行驶证正本照片' }
  }
  if (!chosen.every(isKnown)) return { status: 22, remark: '自定义特约需人工核保，请稍后在订单中查看结果' }
  return { status: 23, remark: '核保通过，请尽快支付' }
}

/** What brings a quote to payment. */
export function underwriting(demo: Store) {
  return new Hono()
    .use(signedIn(demo))

    .post('/special', () => ok(clauses))

    .post('/submitUnderWrite', async (c) => {
      const { priceItemId, insSpecialClause } = await readJson<{
        priceItemId: string
        insSpecialClause: { clauseCode: string }[]
      }>(c)
      const quote = findRow(demo.carQuotes, c.var.agent, priceItemId)
      if (!quote) return refuse('报价不存在')
      if (![2, 30].includes(quote.status)) return refuse('订单已提交核保，请在订单列表中查看')
      Object.assign(quote, verdictOn(quote, insSpecialClause))
      return ok({ message: quote.remark, checkState: quote.status })
    })
}
