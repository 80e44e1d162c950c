import { html } from 'hono/html'
import { getAge } from '../../src/domain/date.ts'
import { sumMoney, type Amount } from '../../src/domain/money.ts'
import type { Product, RiskItem } from '../../src/domain/trial/product.ts'
import type { Agent } from '../data.ts'
import { hostedPage } from '../hostedPage.ts'
import { priceProduct } from '../sale/pricing/index.ts'
import { findProduct } from '../sale/products.ts'
import { relations, type Proposal, type ProposalUser } from './proposalBook.ts'

type Stored = ProposalUser['prodInsuranceProspectusProductList'][number]

/** A proposal book as the customer reads it: for whom, what it costs year by year, and what it pays. */
export function proposalPage(proposal: Proposal, agent: Agent, site: string) {
  const { type, prospectusName, createTime, prodInsuranceProspectusUserList: users } = proposal
  const stored = users.flatMap((user) => user.prodInsuranceProspectusProductList)
  return hostedPage(
    prospectusName,
    html`${style}
      <header>
        <small>保险计划书</small>
        <h1>${prospectusName}</h1>
        ${
          type === '3'
            ? html`<p>${users.length}套方案对比</p>`
            : html`<p>
                首年总保费
                <strong>${money(sumMoney(stored.map(({ apiRateComputeVO }) => premiumOf(apiRateComputeVO))))}</strong>
                元
              </p>`
        }
        <footer>${agent.agentName}　${agent.agentPhone}<br />${createTime.slice(0, 10)}</footer>
      </header>
      ${type === '3' ? comparison(users) : ''} ${users.map((user, index) => section(proposal, user, index, site))}
      <p class="note">本计划书仅供参考，保障责任、责任免除和现金价值以保险合同为准。</p>`,
  )
}

function section({ type, createTime }: Proposal, user: ProposalUser, index: number, site: string) {
  const age = getAge(user.insuredBirthday, createTime.slice(0, 10))
  const relation = relations.find(({ id }) => String(id) === String(user.relationId))?.relation
  const name = type === '3' ? `方案${index + 1}` : user.insuredName
  const products = user.prodInsuranceProspectusProductList
  return html`<section>
    <h2>${name} <small>${[relation, user.insuredSex, `${age}岁`].filter(Boolean).join(' · ')}</small></h2>
    ${user.appntName && user.appntName !== user.insuredName ? html`<p class="caption">投保人：${user.appntName}</p>` : ''}
    ${products.map((product) => productPart(product, user, site))}
    <h3>各年保费</h3>
    ${table(['保单年度', '年交保费（元）'], premiumsByYear(products))}
  </section>`
}

function productPart({ productId, apiRateComputeVO: priced }: Stored, user: ProposalUser, site: string) {
  const product = findProduct(productId)
  const request = { ...priced, productId, birthday: user.insuredBirthday, insureBirthday: user.appntBirthday }
  const reply = product && priceProduct(product, request, site)
  const protections = (typeof reply === 'object' && reply.riskProtections) || []
  return html`<h3>${product?.prodName}</h3>
    ${table(['险种', '保费（元）', '保额/份数'], riskRows(priced))}
    <dl>
      ${protections.map(
        ({ title, shortTitle }) =>
          html`<dt>${title}</dt>
            <dd>${shortTitle}</dd>`,
      )}
    </dl>`
}

/** The service gives the cover where it was asked for a premium. */
const entersPremium = ({ countName }: RiskItem) => countName?.includes('保费')

const premiumOf = ({ computeResult2, computeResult }: Product) => computeResult2 ?? computeResult

function riskRows({ mainRisk, additionalRiskList = [] }: Product) {
  const taken = [mainRisk!, ...additionalRiskList.filter(({ insured }) => String(insured) === '1')]
  return taken.map((risk) => {
    const [premium, cover] = entersPremium(risk) ? [risk.amount, risk.premium] : [risk.premium, risk.amount]
    return [risk.riskName, money(premium), String(risk.amountType) === '3' ? `${cover}份` : money(cover)]
  })
}

/** How many years a product is paid for; one unless its payment period says otherwise. */
function yearsOf({ mainRisk }: Product) {
  const period = mainRisk?.parameterList?.find(({ name }) => name === '交费期间')
  const chosen = period?.optionList.find(({ checked }) => String(checked) === '1')
  return Number(chosen?.name.match(/^\d+/)?.[0] ?? 1)
}

/** Years with the same premium stand in one row. */
function premiumsByYear(products: Stored[]) {
  const ends = [...new Set(products.map(({ apiRateComputeVO }) => yearsOf(apiRateComputeVO)))].sort((a, b) => a - b)
  return ends.map((end, index) => {
    const start = (ends[index - 1] ?? 0) + 1
    const paid = products.filter(({ apiRateComputeVO }) => yearsOf(apiRateComputeVO) >= end)
    const premium = sumMoney(paid.map(({ apiRateComputeVO }) => premiumOf(apiRateComputeVO)))
    return [start === end ? `第${end}年` : `第${start}至${end}年`, money(premium)]
  })
}

const comparison = (users: ProposalUser[]) =>
  html`<section>
    <h2>方案对比</h2>
    ${table(
      ['方案', '首年保费（元）'],
      users.map(({ prodInsuranceProspectusProductList: products }, index) => [
        `方案${index + 1}　${findProduct(products[0].productId)?.prodName}`,
        money(sumMoney(products.map(({ apiRateComputeVO }) => premiumOf(apiRateComputeVO)))),
      ]),
    )}
  </section>`

const table = (heads: string[], rows: string[][]) =>
  html`<table>
    <tr>
      ${heads.map((head) => html`<th>${head}</th>`)}
    </tr>
    ${rows.map(
      (cells) =>
        html`<tr>
          ${cells.map((cell) => html`<td>${cell}</td>`)}
        </tr>`,
    )}
  </table>`

/** Whole amounts without decimals, others with two. */
function money(amount: Amount) {
  const yuan = Number(amount ?? 0)
  return yuan.toLocaleString('zh-CN', { minimumFractionDigits: Number.isInteger(yuan) ? 0 : 2 })
}

const style = html`<style>
  header {
    margin: -16px -16px 16px;
    padding: 40px 24px 24px;
    color: #fff;
    background: linear-gradient(135deg, #e4605a, #b92f3a);
  }
  header h1 {
    margin: 4px 0 20px;
    font-size: 26px;
    color: inherit;
  }
  header strong {
    font-size: 24px;
  }
  header footer {
    margin-top: 20px;
    font-size: 13px;
  }
  h2 small,
  .caption,
  .note {
    font-size: 13px;
    font-weight: 400;
    color: #6b7079;
  }
  h3 {
    margin: 20px 0 8px;
    font-size: 15px;
    color: #23262b;
  }
  table {
    width: 100%;
    border-collapse: collapse;
    font-size: 13px;
  }
  th {
    font-weight: 400;
    color: #6b7079;
    background: #f7f7f8;
  }
  th,
  td {
    padding: 8px;
    border-bottom: 1px solid #ececef;
    text-align: right;
    white-space: nowrap;
  }
  th:first-child,
  td:first-child {
    width: 100%;
    text-align: left;
    white-space: normal;
  }
  dl {
    display: grid;
    grid-template-columns: 1fr auto;
    gap: 6px 16px;
    margin: 12px 8px;
    font-size: 13px;
  }
  dd {
    margin: 0;
    text-align: right;
    color: #cc3331;
  }
</style>`
