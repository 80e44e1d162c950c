import { Hono } from 'hono'
import { ok, readForm, refuse, signedIn } from '../http.ts'
import { findRow, newRow, type Row, type Store } from '../store.ts'

/** What an agent has told the agency about the app. */
export interface Feedback extends Row {
  type: string
  problemDirections: string
  /** How many pictures came with it. */
  pictures: number
}

export function feedbackService(demo: Store) {
  return new Hono()
    .use(signedIn(demo))

    .post('/insertFeedBack', async (c) => {
      const { type, problemDirections } = await readForm(c)
      if (!problemDirections) return refuse('反馈内容不能为空')
      const row = { ...newRow(demo, c.var.agent), type, problemDirections, pictures: 0 }
      demo.feedback.push(row)
      return ok(row.id)
    })

    .post('/insertImage', async (c) => {
      const { file, feedBackId } = await c.req.parseBody()
      const feedback = findRow(demo.feedback, c.var.agent, String(feedBackId))
      if (!feedback) return refuse('反馈不存在')
      if (!(file instanceof File) || !file.type.startsWith('image/')) return refuse('图片无法识别')
      feedback.pictures++
      return ok()
    })
}
