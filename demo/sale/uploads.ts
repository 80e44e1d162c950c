import { Hono } from 'hono'
import { html } from 'hono/html'
import { codeOf } from '../../src/domain/application/values.ts'
import { agents } from '../data.ts'
import { hostedPage } from '../hostedPage.ts'
import { ok, readForm, refuse, signedIn } from '../http.ts'
import { siteOf } from './products.ts'
import { qrCode } from '../qrCode.ts'
import { signingPage } from './signing.ts'
import { findRow, type Store } from '../store.ts'

const unknown = () => refuse('投保单不存在')

/** Takes the photos that an application needs, and says whom they are to show. */
export function uploads(demo: Store) {
  return new Hono()
    .post('/client/addPath', signedIn(demo), async (c) => {
      const { files, insuredId, clientDataType, imgInfo } = await c.req.parseBody()
      const application = findRow(demo.applications, c.var.agent, String(insuredId))
      if (!application) return unknown()
      if (!(files instanceof File) || !files.type.startsWith('image/')) return refuse('请上传图片')
      const content = new Uint8Array(await files.arrayBuffer())
      const photo = { content, contentType: files.type, imgInfo: String(imgInfo) }
      application.photos = { ...application.photos, [String(clientDataType)]: photo }
      return ok()
    })

    .post('/insured/insuredToAppnt', signedIn(demo), async (c) => {
      const application = findRow(demo.applications, c.var.agent, (await readForm(c)).insuredId)
      return application ? ok(codeOf(application.answers.relaToAppnt) === '00') : unknown()
    })
}

/** The ways to the signature that insurers have of their own. */
export function signingGateways(demo: Store) {
  return (
    new Hono()
      .post('/BaiNian/getSignHtml', signedIn(demo), async (c) => {
        const application = findRow(demo.applications, c.var.agent, (await readForm(c)).insuredId)
        return application ? ok(signingPage(c, application)) : unknown()
      })

      .get('/BaiNian/getAgentHtml', signedIn(demo), (c) => {
        const { insuredId, insuredCode } = c.req.query()
        return ok(`${siteOf(c)}/insurer/agentReport?${new URLSearchParams({ insuredId, bnSLId: insuredCode })}`)
      })

      .get('/BaiNian/getFreeHtml', signedIn(demo), (c) => {
        const application = findRow(demo.applications, c.var.agent, c.req.query('insuredId') ?? '')
        return application ? ok(signingPage(c, application)) : unknown()
      })

      // The second agent works in Henan.
      .get('/lian/isHeNan', signedIn(demo), (c) => ok(c.var.agent.agentCode === agents[1].agentCode))

      .post('/lian/getQR', signedIn(demo), async (c) => {
        const { insuredId } = await readForm(c)
        const application = findRow(demo.applications, c.var.agent, insuredId)
        if (!application) return unknown()
        // With that code the sale is recorded outside the app, which is all that the insurer still wanted.
        if (application.state === 'draft') application.state = 'submitted'
        return ok(qrCode(`recording:${insuredId}`).toString('base64'))
      })
  )
}

/** The photos that were taken. */
export function photoFiles(demo: Store) {
  return new Hono().get('/:application/:type', (c) => {
    const { application: id, type } = c.req.param()
    const photo = demo.applications.find((application) => application.id === id)?.photos?.[type]
    return photo ? c.body(Buffer.from(photo.content), 200, { 'content-type': photo.contentType }) : c.notFound()
  })
}

/** Where the agent answers for the sale before customers sign. */
export function agentReport() {
  return new Hono().get('/agentReport', (c) => {
    const back = new URLSearchParams({ ...c.req.query(), bnDslSignYN: '1' })
    return c.html(
      hostedPage(
        '销售人员报告',
        html`<section>
          <h1>销售人员报告</h1>
          <p>本人已向客户说明保险责任、责任免除和犹豫期，客户信息均经本人核实。</p>
          <button data-open="/pages/mine/ta_upLoadFiles?${back}">确认签名</button>
        </section>`,
      ),
    )
  })
}
