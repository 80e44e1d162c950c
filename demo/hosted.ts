import { Hono } from 'hono'
import { html } from 'hono/html'
import { products } from './sale/catalogue.ts'
import { agentOf, hostedPage } from './hostedPage.ts'
import { people } from './people.ts'
import { surgeryForm, surgeryId } from './sale/surgery.ts'
import type { Store } from './store.ts'

/**
 * The agency's web edition of the catalogue. It knows the agent by `channelToken`, the product from behind the "#".
 * Cars that the app doesn't quote are quoted there as well.
 */
export function hostedCatalogue(demo: Store) {
  return new Hono().get('/index.html', (c) => {
    const plate = c.req.query('licenseNo')
    if (plate) {
      return c.html(
        hostedPage(
          '车险报价',
          html`<section>
            <h1>${plate}</h1>
            <p>请在本页完成报价和投保。</p>
          </section>`,
        ),
      )
    }
    const agent = agentOf(demo, c.req.query('channelToken'))
    return c.html(
      hostedPage(
        '产品详情',
        html`<style>
            /* The address picks the product. */
            .product:not(:target),
            .product:target ~ .unknown {
              display: none;
            }
          </style>
          ${products.map(({ id, prodName, description, price, shareImageUrl }) => {
            const picture = new URL('/2.0' + shareImageUrl, c.req.url).href
            const card = { title: prodName, summary: description, imageUrl: picture }
            return html`<section class="product" id="/pages/product/detail?id=${id}">
              <img src="${picture}" alt="" />
              <h1>${prodName}</h1>
              <p>${description}${price && `，${price}元起`}</p>
              <p>${agent ? `您的代理人：${agent.agentName}` : '链接已失效，请联系您的代理人'}</p>
              ${(id === surgeryId && surgeryForm(c)) || html`<button data-share="${JSON.stringify(card)}">分享给客户</button>`}
            </section>`
          })}
          <section class="unknown">没有找到这个产品</section>`,
      ),
    )
  })
}

/** The page on which customers leave the data of their cars. */
export function vehicleCollection(demo: Store) {
  return new Hono().get('/newIndex.html', (c) => {
    const agent = agentOf(demo, c.req.query('token'))
    return c.html(
      hostedPage(
        '车辆收集',
        html`<section>
          <h1>车辆收集</h1>
          <p>${agent ? `请把车辆资料留给您的代理人${agent.agentName}。` : '链接已失效，请联系您的代理人'}</p>
          <button data-share="${JSON.stringify({ title: '车辆收集', summary: '请填写您的车辆资料' })}">
            分享给客户
          </button>
        </section>`,
      ),
    )
  })
}

/** Shows the document that its address names. */
export function documentViewer() {
  return new Hono().get('/pdf.html', (c) => {
    const name = c.req.query('file')?.split('/').at(-1) ?? '没有指定文件'
    return c.html(
      hostedPage(
        name,
        html`<section>
          <h1>${name.replace('.pdf', '')}</h1>
          <p>本公司是依法设立的保险代理机构，接受保险公司委托，向您介绍并代办本产品。投保前请仔细阅读保险条款。</p>
        </section>`,
      ),
    )
  })
}

/** How ill a customer is, by the last letter of the number under which the graded notice hands over its result. */
const grades = { A: '已治愈，或仅有轻度异常', D: '仍在治疗' }

export const gradeFault = (noticeNo = '') => (noticeNo.endsWith('D') ? '健康告知评级为D，暂不能承保。' : undefined)

/** Where the agent answers for a customer to whom something in the health notice applies. */
export function gradedNotice(demo: Store) {
  return new Hono().get('/index.html', (c) => {
    const agent = demo.tokens.get(c.req.query('token') ?? '')
    const serialNo = `FX${Date.now()}`
    const returnWith = (grade: string) =>
      `/pages/product/FXInfoSubmit?serialNo=${serialNo}&GradedHealthNoticeSerialNo=G${serialNo}${grade}`
    return c.html(
      hostedPage(
        '健康告知分级',
        html`<section>
          <h1>健康告知分级</h1>
          ${
            agent
              ? html`<p>代理人${agent.agentName}，被保险人告知的病症现在如何？</p>
                  ${Object.entries(grades).map(
                    ([grade, name]) => html`<button data-open="${returnWith(grade)}">${name}</button>`,
                  )}`
              : html`<p>登录已失效，请重新打开</p>`
          }
        </section>`,
      ),
    )
  })
}

/** What insurers show on their own sites. */
export function insurerSite() {
  return new Hono()
    .get('/waitTask/index.do', (c) =>
      c.html(
        hostedPage(
          '待办任务',
          html`<h2>待签收回执</h2>
            <a href="../receipt?policyNo=P2024060118">${people[0].name}　康佑一生重大疾病保险</a>
            <a href="../receipt?policyNo=P2024060342">${people[1].name}　丰年两全保险</a>`,
        ),
      ),
    )
    .get('/receipt', (c) =>
      c.html(
        hostedPage(
          '电子保单回执',
          html`<section>
            <h1>电子保单回执</h1>
            <p>保单号：${c.req.query('policyNo')}</p>
            <p>请投保人本人阅读电子合同后签收。</p>
          </section>`,
        ),
      ),
    )
    .get('/document', (c) =>
      c.html(
        hostedPage(
          '撤单通知书.pdf',
          html`<section>
            <h1>承保前撤单通知书</h1>
            <p>根据您的申请，本公司同意撤销投保申请，已交保费将在五个工作日内退回原账户。</p>
          </section>`,
        ),
      ),
    )
    .get('/questionnaire', (c) =>
      c.html(
        hostedPage(
          '健康问卷',
          html`<section>
            <h1>健康问卷</h1>
            <p>根据您的回答，核保通过。</p>
            <button data-open="/pages/product/b7ac38a5b5344d3ebeee4e851df1bc92?questionnaireId=Q20270101">
              继续投保
            </button>
          </section>`,
        ),
      ),
    )
    .get('/cardSigning', (c) =>
      c.html(
        hostedPage(
          '银行卡签约',
          html`<section>
            <h1>银行卡签约</h1>
            <p>签约后，保费将从尾号6230的银行卡扣除。</p>
            <button data-open="/pages/product/payAX?id=${c.req.query('id')}&QY=1">确认签约</button>
          </section>`,
        ),
      ),
    )
}
