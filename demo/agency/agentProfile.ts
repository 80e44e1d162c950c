import { Hono } from 'hono'
import { html } from 'hono/html'
import type { Agent } from '../data.ts'
import { agentOf, hostedPage } from '../hostedPage.ts'
import { ok, readForm, refuse, signedIn } from '../http.ts'
import { siteOf } from '../sale/products.ts'
import { findRow, newRow, rowsOf, type Row, type Store } from '../store.ts'

/** A picture on an agent's homepage: the WeChat QR code (1), a certificate (2), the head (3). */
export interface AgentPicture extends Row {
  type: string
  content: Uint8Array
  contentType: string
}

const pathOf = ({ id }: AgentPicture) => `/agentPicture/${id}`

function profileOf(demo: Store, agent: Agent) {
  const pictures = rowsOf(demo.agentPictures, agent)
  const newest = (type: string) => pictures.findLast((picture) => picture.type === type)
  const [head, code] = [newest('3'), newest('1')]
  return {
    ...agent,
    agentLevel: agent === demo.agents[0] ? '部经理' : '高级业务主任',
    headImgUrl: head && pathOf(head),
    qrcodePath: code && pathOf(code),
    appAgentImgs: pictures
      .filter(({ type }) => type === '2')
      .map((picture) => ({ id: picture.id, imgPath: pathOf(picture), imgName: '' })),
  }
}

/** How agents present themselves to their customers. */
export function agentProfile(demo: Store) {
  return new Hono()
    .use(signedIn(demo))
    .post('/getAgent', (c) => ok(profileOf(demo, c.var.agent)))

    .post('/updateAgent', async (c) => {
      const { agentName, agentPhone, agentEmail } = await readForm(c)
      Object.assign(c.var.agent, { agentName, agentPhone, agentEmail })
      return ok()
    })

    .post('/uploadAgentImg', async (c) => {
      const { files, type } = await c.req.parseBody()
      if (!(files instanceof File) || !files.type.startsWith('image/')) return refuse('请上传图片')
      const content = new Uint8Array(await files.arrayBuffer())
      const row = newRow(demo, c.var.agent)
      demo.agentPictures.push({ ...row, type: String(type), content, contentType: files.type })
      return ok()
    })

    .post('/deleteAgentImg', async (c) => {
      const picture = findRow(demo.agentPictures, c.var.agent, (await readForm(c)).id)
      if (!picture) return refuse('图片不存在')
      demo.agentPictures = demo.agentPictures.filter((other) => other !== picture)
      return ok()
    })

    .post('/getInsuredShare', (c) =>
      ok({
        path: siteOf(c) + '/agentHome',
        title: `${c.var.agent.agentName}的微主页`,
        desc: '您身边的保险顾问，有问题随时找我。',
        img: '',
      }),
    )
}

export function agentPictures(demo: Store) {
  return new Hono().get('/:id', (c) => {
    const picture = demo.agentPictures.find(({ id }) => id === c.req.param('id'))
    return picture ? c.body(Buffer.from(picture.content), 200, { 'content-type': picture.contentType }) : c.notFound()
  })
}

/** The homepage that customers see. It knows the agent by the token in its address. */
export function agentHomepage(demo: Store) {
  return new Hono().get('/', (c) => {
    const agent = agentOf(demo, c.req.query('token'))
    if (!agent) return c.html(hostedPage('微主页', html`<section>链接已失效，请联系您的代理人</section>`))
    const { agentName, agentLevel, agentPhone, appAgentImgs } = profileOf(demo, agent)
    return c.html(
      hostedPage(
        `${agentName}的微主页`,
        html`<section>
            <h1>${agentName}</h1>
            <p>${agentLevel}，电话${agentPhone}</p>
          </section>
          ${appAgentImgs.map(({ imgPath }) => html`<section><img src="${siteOf(c) + imgPath}" alt="证书" /></section>`)}`,
      ),
    )
  })
}
