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
