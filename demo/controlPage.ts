import { html } from 'hono/html'
import { namesOf, premiumOf, type Application } from './sale/application/saved.ts'
import { messageKinds } from './agency/messages.ts'
import { unpaid } from './cars/payment.ts'
import { answers, ruleFor, type Rule } from './misbehave.ts'
import { linkTo, productsWithForm, unlinkedPages } from './openPage.ts'
import { insurerList } from './sale/catalogue.ts'
import { findProduct } from './sale/products.ts'
import type { Store } from './store.ts'

export const updateKinds = [
  ['package', '资源包'],
  ['installer', '安装包'],
  ['forced', '安装包（强制）'],
] as const

const durations = [
  ['', '一直'],
  ['1', '一次'],
] as const

const insurers = insurerList.map(({ insOrganCodeId, insOrganName }) => [insOrganCodeId, insOrganName] as const)

export function controlPage(demo: Store, services: string[]) {
  return html`<!doctype html>
    <html lang="zh-CN">
      <meta charset="utf-8" />
      <meta name="viewport" content="width=device-width" />
      <title>Tellivo 演示服务</title>
      <style>
        body {
          max-width: 760px;
          margin: 0 auto;
          padding: 24px 16px;
          font:
            15px/1.5 system-ui,
            sans-serif;
          color: #222;
          background: #f6f6f7;
        }
        header {
          position: sticky;
          top: 0;
          display: flex;
          gap: 8px;
          padding: 8px 0;
          background: #f6f6f7;
        }
        [type='search'] {
          flex: 1;
          min-width: 0;
        }
        [hidden] {
          display: none !important;
        }
        h1 {
          margin: 0;
          font-size: 22px;
        }
        h2 {
          margin: 0 0 8px;
          font-size: 16px;
        }
        section {
          margin: 16px 0;
          padding: 16px;
          border-radius: 10px;
          background: #fff;
        }
        table {
          width: 100%;
          border-collapse: collapse;
        }
        td {
          padding: 6px 0;
          border-top: 1px solid #eee;
          overflow-wrap: anywhere;
        }
        td + td:last-child {
          text-align: right;
          white-space: nowrap;
        }
        tr {
          scroll-margin-top: 60px;
        }
        tr:target {
          background: #fdf1f0;
        }
        code {
          user-select: all;
        }
        a {
          display: inline-block;
          padding: 6px 12px 6px 0;
          color: #cc3331;
        }
        form {
          margin: 0;
        }
        select,
        input,
        button {
          padding: 6px 8px;
          border: 1px solid #ccc;
          border-radius: 6px;
          font: inherit;
          background: #fff;
        }
        .changed {
          border-color: #e14745;
          color: #e14745;
        }
      </style>
      <h1>Tellivo 演示服务</h1>
      <header>
        <input type="search" placeholder="筛选服务、页面、投保单" aria-label="筛选" />
        <form action="/demo/reset"><button>全部恢复</button></form>
      </header>

      <section>
        <h2>账号</h2>
        <table>
          ${demo.agents.map(
            ({ agentCode, agentName, agentPhone }) =>
              html` <tr>
                <td>${agentName}<br />${agentPhone}</td>
                <td>账号 ${agentCode}<br />密码 ${demo.passwords.get(agentCode)}</td>
              </tr>`,
          )}
        </table>
      </section>

      <section>
        <h2>未使用的短信验证码</h2>
        <table>
          ${[...demo.codes].map(
            ([phone, code]) =>
              html` <tr>
                <td>${phone}</td>
                <td>${code}</td>
              </tr>`,
          )}
        </table>
        ${demo.codes.size ? '' : '暂无'}
      </section>

      <section>
        <h2>新版本</h2>
        <form action="/demo/release">
          <input
            name="version"
            size="8"
            placeholder="7.0.1"
            value="${demo.release?.version ?? ''}"
            aria-label="版本号"
          />
          <select name="kind" aria-label="更新方式">
            ${options(updateKinds, demo.release?.kind)}
          </select>
          <button>发布</button> 版本号留空：没有更新
        </form>
      </section>

      <section>
        <h2>消息</h2>
        <form action="/demo/message">
          <select name="type" aria-label="消息类型">
            ${options(messageKinds, demo.messages[0]?.messageType)}
          </select>
          <button>发送</button> 最新：${demo.messages[0]?.messageTitle ?? '暂无'}
        </form>
      </section>

      <section>
        <h2>打开页面</h2>
        <form action="/demo/open">
          <input name="page" size="28" placeholder="/pages/product/infoSubmit" required aria-label="页面" />
          <select name="sale" aria-label="保险公司">
            ${options([['', '不在投保中'], ...insurers])}
          </select>
          <button>打开</button>
        </form>
        没有入口的页面：<br />
        ${unlinkedPages.map(([name, ...page]) => html`<a href="${linkTo(...page)}">${name}</a> `)}<br />
        有专用投保单的产品：<br />
        ${productsWithForm.map(([name, page]) => html`<a href="${linkTo(page)}">${name}</a> `)}
      </section>

      <section>
        <h2>投保单</h2>
        <table>
          ${demo.applications.slice(0, 20).map(applicationRow)}
        </table>
        最新20份
      </section>

      <section>
        <h2>待支付的车险</h2>
        <table>
          ${unpaid(demo).map(
            ({ licenseNo, supplierName, totalPremium, page }) =>
              html` <tr>
                <td>${licenseNo}，${supplierName}，${totalPremium}元</td>
                <td><a href="${page}">支付页面</a></td>
              </tr>`,
          )}
        </table>
      </section>

      <section>
        <h2>服务的回答</h2>
        <table>
          ${services.map((path) => serviceRow(path, ruleFor(demo, path)))}
        </table>
      </section>

      <script>
        const filter = document.querySelector('[type=search]')
        const holds = (element) =>
          (element.id || element.textContent).toLowerCase().includes(filter.value.toLowerCase())
        function narrow() {
          sessionStorage.setItem('filter', filter.value)
          document.querySelectorAll('tr, section > a').forEach((element) => (element.hidden = !holds(element)))
          for (const section of document.querySelectorAll('section')) {
            section.hidden = filter.value && !section.querySelector('tr:not([hidden]), section > a:not([hidden])')
          }
        }
        // Each change on this page loads it anew.
        filter.value = sessionStorage.getItem('filter')
        filter.addEventListener('input', narrow)
        narrow()
      </script>
    </html>`
}

const states = {
  draft: '未提交',
  underwriting: '核保中',
  submitted: '已提交',
  signed: '已签名',
  paid: '已支付',
  effective: '已生效',
}

function applicationRow(application: Application) {
  const { agentCode, productId, state, debit, changeTime } = application
  const debits = debit?.times ? `，扣款${debit.times}次` : ''
  const { applicant, insured } = namesOf(application)
  return html` <tr>
    <td>
      ${findProduct(productId)?.prodName}，${premiumOf(application)}元<br />
      ${applicant}为${insured === applicant ? '本人' : insured}投保，${states[state]}${debits}，账号
      ${agentCode}，${changeTime}
    </td>
  </tr>`
}

function serviceRow(path: string, { kind = 'normal', times }: Partial<Rule> = {}) {
  return html` <tr id="${path}">
    <td>${path}</td>
    <td>
      <form action="/demo/answer">
        <input type="hidden" name="path" value="${path}" />
        <select
          name="with"
          class="${kind === 'normal' ? '' : 'changed'}"
          aria-label="${path}"
          onchange="this.form.submit()"
        >
          ${options(answers, kind)}
        </select>
        <select name="times" aria-label="${path} 的次数" onchange="this.form.submit()">
          ${options(durations, times === 1 ? '1' : '')}
        </select>
      </form>
    </td>
  </tr>`
}

function options(choices: readonly (readonly [value: string, label: string])[], chosen?: string) {
  return choices.map(
    ([value, label]) => html`<option value="${value}" ${value === chosen ? 'selected' : ''}>${label}</option>`,
  )
}
