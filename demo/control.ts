/*
 * Any service can be made to misbehave:
 * - in a test: demo.answer('/AgentLogin/login', 'refused'), with a third argument for only so many requests;
 * - in a browser: the page /demo;
 * - from anywhere: /demo/answer?path=/AgentLogin/login&with=refused&times=1
 * The path is the end of the request's path. The answers: normal, 401 and 500 (codes of the envelope),
 * http500 (the HTTP status), refused (with a message), empty (a success that says nothing), slow (after 3 seconds),
 * silent (never), lost (the work is done, but the connection breaks before the reply).
 *
 * /demo/release?version=7.0.1&kind=package offers an update (or kind=installer, kind=forced; without a version: none).
 * /demo/message?type=2 sends the agents a message (types: see messages.ts).
 * /demo/open?page=/pages/mine/team opens the app at that page, and with &sale=8021 inside a sale of that insurer.
 * /demo/reset brings everything back to the start.
 */
import { Hono } from 'hono'
import type { Demo } from './index.ts'
import { controlPage, updateKinds } from './controlPage.ts'
import { messageKinds, sendMessage } from './agency/messages.ts'
import { answers, type Answer } from './misbehave.ts'
import { openPage } from './openPage.ts'
import type { Release } from './agency/version.ts'

export function control(demo: Demo, services: () => string[]) {
  return new Hono()
    .get('/', (c) => c.html(controlPage(demo, services())))

    .get('/answer', (c) => {
      const { path, with: kind, times } = c.req.query()
      if (!path || !answers.some(([name]) => name === kind)) {
        return c.text(`path=… and with=${answers.map(([name]) => name).join('|')} are needed`, 400)
      }
      demo.answer(path, kind as Answer, times ? Number(times) : undefined)
      return c.redirect('/demo#' + path)
    })

    .get('/release', (c) => {
      const { version, kind = 'package' } = c.req.query()
      if (!updateKinds.some(([name]) => name === kind)) {
        return c.text(`kind=${updateKinds.map(([name]) => name).join('|')} is needed`, 400)
      }
      demo.release = version ? { version, kind: kind as Release['kind'] } : undefined
      return c.redirect('/demo')
    })

    .get('/message', (c) => {
      const { type = '1' } = c.req.query()
      if (!messageKinds.some(([code]) => code === type)) return c.text('type=1 to 5 is needed', 400)
      sendMessage(demo, type)
      return c.redirect('/demo')
    })

    .get('/open', (c) => c.html(openPage(demo, c.req.query())))

    .get('/reset', (c) => {
      demo.reset()
      return c.redirect('/demo')
    })
}
