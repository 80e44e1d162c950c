import { Hono } from 'hono'
import { ok, refuse, signedIn } from '../http.ts'
import type { Store } from '../store.ts'

/** Takes the photos of medical records, which nobody looks at here. */
export function casePhotos(demo: Store) {
  return new Hono().post('/uploadCase', signedIn(demo), async (c) => {
    const { files, clientDataType, insuredId } = await c.req.parseBody()
    if (!insuredId) return refuse('缺少投保单')
    const isPicture = files instanceof File && files.type.startsWith('image/')
    return isPicture && Number(clientDataType) > 1000 ? ok() : refuse('图片无法识别')
  })
}
