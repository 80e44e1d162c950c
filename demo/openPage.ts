import { html } from 'hono/html'

/** Pages that no page of the app leads to. */
export const unlinkedPages = [
  ['微名片', '/pages/mine/businessCard'],
  ['朋友圈助手', '/pages/threeP/study/friendHelper'],
  ['客户列表', '/pages/customer_list/index'],
  ['常见问题', '/pages/mine/commonProblem'],
  ['关于Norvane', '/pages/mine/aboutMy'],
  ['我的代理人', '/pages/mine/myAgent'],
  ['投保城市', '/pages/mine/InsureAddress'],
  ['加速开发中', '/pages/threeP/expect'],
  ['我的投保单', '/pages/mine/myOrder'],
  ['已出保单', '/pages/mine/alreadyOutPolicy'],
] as const

export const linkTo = (address: string) => `/demo/open?${new URLSearchParams({ page: address })}`

/** The app as `npm start` serves it, at the page with this address. It waits until the agent is signed in. */
export function openPage(address: string) {
  return html`<!doctype html>
    <html lang="zh-CN">
      <meta charset="utf-8" />
      <meta name="viewport" content="width=device-width, viewport-fit=cover" />
      <title>Tellivo</title>
      <style>
        iframe {
          position: fixed;
          inset: 0;
          width: 100%;
          height: 100%;
          border: 0;
        }
      </style>
      <iframe src="/" data-page="${address}" title="Tellivo"></iframe>
      <script>
        const frame = document.querySelector('iframe')
        const waiting = setInterval(() => {
          const app = frame.contentWindow
          if (!app.document.querySelector('[data-route="/pages/product/index"]')) return
          clearInterval(waiting)
          // By the address that the app itself knows it by: a changed file gets a new one.
          const files = app.performance.getEntriesByType('resource').map(({ name }) => name)
          const navigator = files.find((name) => name.includes('/src/navigator.ts')) ?? '/src/navigator.ts'
          app
            .eval('address => import(address)')(navigator)
            .then(({ navigateTo }) => navigateTo(frame.dataset.page))
        }, 100)
      </script>
    </html>`
}
