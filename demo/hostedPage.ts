import { html } from 'hono/html'
import type { Store } from './store.ts'

/** Whom a page for customers names: the agent who shows it in the app, or who has shared it and may be signed out. */
export const agentOf = (demo: Store, token = '') =>
  demo.tokens.get(token) ?? demo.agents.find(({ shareToken }) => shareToken === token)

/**
 * A web page that knows it may be shown inside the app: it tells the app where it is, and what its buttons ask for.
 * `data-share` holds the title and summary under which the page is to be shared, `data-open` a page of the app.
 */
export function hostedPage(title: string, content: unknown) {
  return html`<!doctype html>
    <html lang="zh-CN">
      <meta charset="utf-8" />
      <meta name="viewport" content="width=device-width" />
      <title>${title}</title>
      <style>
        body {
          margin: 0;
          padding: 16px;
          font:
            15px/1.7 system-ui,
            sans-serif;
          color: #444;
          background: #f5f5f5;
          overflow-wrap: anywhere;
        }
        h1,
        h2 {
          margin: 0 0 8px;
          font-size: 20px;
          line-height: 1.4;
          color: #23262b;
        }
        h2 {
          font-size: 16px;
        }
        section,
        a {
          display: block;
          margin-bottom: 12px;
          padding: 16px;
          border-radius: 12px;
          background: #fff;
        }
        p {
          margin: 0 0 8px;
        }
        img {
          width: 100%;
          border-radius: 8px;
        }
        a {
          color: inherit;
          text-decoration: none;
        }
        a::after {
          content: '›';
          float: right;
          color: #8a8f99;
        }
        button {
          width: 100%;
          height: 48px;
          margin-top: 8px;
          border: 0;
          border-radius: 24px;
          font: inherit;
          color: #fff;
          background: #e14745;
        }
        button:active {
          filter: brightness(0.92);
        }
      </style>
      ${content}
      <script>
        function tell(message) {
          const event = { data: [message] }
          if (window.mobileApp) mobileApp.postMessage({ detail: event })
          else parent.postMessage(event, '*')
        }
        function report() {
          tell({ type: 'showing', href: location.href, title: document.title })
        }
        report()
        addEventListener('hashchange', report)
        addEventListener('click', ({ target }) => {
          const { share, open } = target.dataset
          if (share) tell({ type: 'shareWeiXin', href: location.href, ...JSON.parse(share) })
          if (open) tell({ type: 'navigateTo', url: open })
        })
      </script>
    </html>`
}
