import { saleOf, type Clause } from '@/handover'
import { navigateTo } from '@/navigator'
import { toast } from '@/prompts'
import type { Query } from '@/page'
import NoticeCountSheet from './NoticeCountSheet.vue'
import RecordingSheet from './RecordingSheet.vue'
import { showPolicy, type PolicyReply } from './policy'
import type { StepWork } from './tools'

/* Photos, recordings and policies. */

export const uploadDocuments: StepWork<'uploadDocuments'> = async ({ agrees, ask }, order, { further }) => {
  if (!(await agrees('是否去上传影像', order))) return
  const reply = await ask<Clause[]>({ method: 'get', path: '/api/insured/queryRiskClauses' }, order)
  if (!reply) return
  const query: Query = { insuredId: order.id, pageType: '1', ...further?.(order) }
  const sale = saleOf(order.id)
  sale.riskClauses.write(reply.data ?? [])
  // Whoever has only read the clauses leaves for the tabs, everybody else comes back to the list.
  if (query.organCode) sale.ta_GoReturn.remove()
  else sale.ta_GoReturn.write('true')
  navigateTo('/pages/mine/ta_upLoadFiles', query)
}

export const uploadNotices: StepWork<'uploadNotices'> = ({ open }, order) => open(NoticeCountSheet, { order })

export const record: StepWork<'record'> = async ({ ask, open }, order) => {
  const reply = await ask<string>({ method: 'post', path: '/lian/getQR' }, order)
  if (!reply) return
  if (reply.data) open(RecordingSheet, { picture: `data:image/jpeg;base64,${reply.data.replace(/[\r\n]/g, '')}` })
  else toast('双录二维码暂未生成，请稍后再试')
}

export const openPolicy: StepWork<'openPolicy'> = async ({ ask }, order, { from }) => {
  const reply = typeof from === 'string' ? { data: order[from] } : await ask<PolicyReply>(from, order)
  if (reply) await showPolicy(reply.data)
}
