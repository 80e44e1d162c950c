import { html } from 'hono/html'

/** A plain web page for a phone, for what the agency and its partners show outside the app. */
export function webPage(title: string, paragraphs: string[]) {
  return html`<!doctype html>
    <html lang="zh-CN">
      <meta charset="utf-8" />
      <meta name="viewport" content="width=device-width" />
      <title>${title}</title>
      <style>
        body {
          margin: 0;
          padding: 28px 20px;
          font:
            16px/1.8 system-ui,
            sans-serif;
          color: #444;
          overflow-wrap: anywhere;
        }
        h1 {
          margin: 0 0 16px;
          font-size: 22px;
          line-height: 1.4;
          color: #222;
        }
      </style>
      <h1>${title}</h1>
      ${paragraphs.map((text) => html`<p>${text}</p>`)}
    </html>`
}
