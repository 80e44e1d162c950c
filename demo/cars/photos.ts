import { Hono } from 'hono'
import type { StoredImage } from '../../src/domain/shie/photos.ts'
import { photoKinds } from '../../src/domain/shie/codes.ts'
import type { Agent } from '../data.ts'
import { ok, readJson, refuse, signedIn } from '../http.ts'
import { rowsOf, type Store } from '../store.ts'
import type { CarQuote } from './quoted.ts'

interface Change {
  kindType: string
  status: '1' | '2' | '3'
  imgId: string
  imgBase64?: string
}

/** A photo's id is its kind with its place among those of its kind: one that is taken away leaves the place empty. */
function change({ photos }: CarQuote, { kindType, status, imgId, imgBase64 }: Change) {
  const photo = imgBase64 ? `data:image/jpeg;base64,${imgBase64}` : ''
  const ofKind = (photos[kindType] ??= [])
  if (status === '1') ofKind.push(photo)
  else ofKind[Number(imgId.split('-')[1])] = photo
}

const imagesOf = ({ photos }: CarQuote) =>
  Object.entries(photos).flatMap(([kindType, ofKind]) =>
    ofKind.flatMap((imgUrl, place): StoredImage[] =>
      imgUrl ? [{ kindType, kindTypeDesc: photoKinds[Number(kindType)], imgUrl, imgId: `${kindType}-${place}` }] : [],
    ),
  )

/** Both pages of a car's licence. */
export const licencePhotos = (plate: string, owner: string) => ({
  3: [paper('机动车行驶证', plate, owner)],
  4: [paper('机动车行驶证副页', plate, '检验有效期至2028年')],
})

function paper(...lines: string[]) {
  const texts = lines.map(
    (line, row) => `<text x="24" y="${48 + row * 40}" font-size="${row ? 20 : 26}">${line}</text>`,
  )
  const picture =
    '<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 320 202"><rect width="320" height="202" fill="#e8eef7"/>' +
    `<rect x="236" y="120" width="60" height="60" fill="none" stroke="#c92a2a" stroke-width="4"/>${texts.join('')}</svg>`
  return 'data:image/svg+xml,' + encodeURIComponent(picture)
}

/** The photos of car orders. */
export function carPhotos(demo: Store) {
  const find = (agent: Agent, order: string) => rowsOf(demo.carQuotes, agent).find(({ orderId }) => orderId === order)

  return new Hono()
    .use(signedIn(demo))

    .get('/getImgs/:order', (c) => {
      const quote = find(c.var.agent, c.req.param('order'))
      return quote ? ok(imagesOf(quote)) : refuse('订单不存在')
    })

    .post('/uploadImgs', async (c) => {
      const { orderId, data } = await readJson<{ orderId: string; data: Change[] }>(c)
      const quote = find(c.var.agent, orderId)
      if (!quote) return refuse('订单不存在')
      data.forEach((entry) => change(quote, entry))
      return ok(1)
    })
}
