import { Hono } from 'hono'
import { unknownCustomer } from './customers.ts'
import { ok, refuse, signedIn } from '../http.ts'
import { findRow, newRow, rowsOf, type Row, type Store } from '../store.ts'

/** A photo of one of a customer's papers. */
export interface CustomerFile extends Row {
  customerId: string
  /** "1" and "2" the sides of the identity card, "3" and "4" those of the vehicle licence, "9" anything else. */
  fileType: string
  content: Uint8Array
  contentType: string
}

export function customerFileService(demo: Store) {
  return new Hono()
    .use(signedIn(demo))

    .get('/queryAll', (c) => {
      const files = rowsOf(demo.customerFiles, c.var.agent)
      const own = files.filter(({ customerId }) => customerId === c.req.query('customerId'))
      return ok(own.map(({ id, fileType }) => ({ id, fileType, filePath: `customerFile/${id}` })))
    })

    .post('/upload', async (c) => {
      const { file, customerId, fileType } = await c.req.parseBody()
      if (!findRow(demo.customers, c.var.agent, String(customerId))) return unknownCustomer()
      if (!(file instanceof File) || !file.type.startsWith('image/')) return refuse('请上传图片')
      const content = new Uint8Array(await file.arrayBuffer())
      const row = { ...newRow(demo, c.var.agent), content, contentType: file.type }
      demo.customerFiles.push({ ...row, customerId: String(customerId), fileType: String(fileType) })
      return ok(row.id)
    })

    .get('/delete', (c) => {
      const file = findRow(demo.customerFiles, c.var.agent, c.req.query('id') ?? '')
      if (!file) return refuse('照片不存在')
      demo.customerFiles.splice(demo.customerFiles.indexOf(file), 1)
      return ok()
    })
}

export function customerPictures(demo: Store) {
  return new Hono().get('/:id', (c) => {
    const file = demo.customerFiles.find(({ id }) => id === c.req.param('id'))
    return file ? c.body(Buffer.from(file.content), 200, { 'content-type': file.contentType }) : c.notFound()
  })
}
