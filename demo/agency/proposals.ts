import { Hono, type Context } from 'hono'
import { ok, paged, readForm, readJson, refuse, signedIn } from '../http.ts'
import { findProduct, siteOf } from '../sale/products.ts'
import { relations, type Proposal, type ProposalBook } from './proposalBook.ts'
import { proposalPage } from './proposalPage.ts'
import { findRow, newRow, rowsOf, timeText, type Store } from '../store.ts'

export function proposals(demo: Store) {
  return new Hono()
    .use(signedIn(demo))

    .post('/getRelations', () => ok(relations))

    .post('/createPlans', async (c) => {
      const book = await readJson<ProposalBook>(c)
      const proposal = { ...newRow(demo, c.var.agent), createTime: timeText(), ...book }
      demo.proposals.unshift(proposal)
      return ok(shareRecord(proposal, c))
    })

    .post('/getHistoryPlans', async (c) => {
      const query = await readForm(c)
      const rows = rowsOf(demo.proposals, c.var.agent).filter(({ type }) => type === query.type)
      return paged(rows.map(historyRow), query)
    })

    .post('/deletePlans', async (c) => {
      const proposal = findRow(demo.proposals, c.var.agent, (await readForm(c)).id)
      if (!proposal) return refuse('计划书不存在')
      demo.proposals = demo.proposals.filter((other) => other !== proposal)
      return ok()
    })

    .post('/getInsuredShare', async (c) => {
      const proposal = findRow(demo.proposals, c.var.agent, (await readForm(c)).id)
      return proposal ? ok(shareRecord(proposal, c)) : refuse('计划书不存在')
    })
}

/** How the book is shown and shared. */
function shareRecord({ id, prospectusName, agentCode, prodInsuranceProspectusUserList: [user] }: Proposal, c: Context) {
  const site = siteOf(c)
  const [{ productId }] = user.prodInsuranceProspectusProductList
  return {
    id,
    path: `${site}/proposal/book?id=${id}`,
    title: prospectusName,
    desc: `您的专属保障方案已经准备好，请查看。代理人工号：${agentCode}`,
    img: `${site}/picture/share/${productId}.svg`,
  }
}

/** The stored products are those that were sent, each beside what the catalogue says of it. */
function historyRow(proposal: Proposal) {
  return {
    ...proposal,
    prodInsuranceProspectusUserList: proposal.prodInsuranceProspectusUserList.map((user) => ({
      ...user,
      prodInsuranceProspectusProductList: user.prodInsuranceProspectusProductList.map((stored) => ({
        productId: stored.productId,
        prospectusDetail: stored.apiRateComputeVO,
        jsonStr: JSON.stringify({
          productName: findProduct(stored.productId)?.prodName,
          bannerImage: `/picture/card/${stored.productId}.svg`,
        }),
      })),
    })),
  }
}

/** The books' own pages. Customers open them without signing in. */
export function proposalBooks(demo: Store) {
  return new Hono().get('/book', (c) => {
    const proposal = demo.proposals.find(({ id }) => id === c.req.query('id'))
    const agent = demo.agents.find(({ agentCode }) => agentCode === proposal?.agentCode)
    return proposal && agent ? c.html(proposalPage(proposal, agent, siteOf(c))) : c.text('计划书不存在', 404)
  })
}
