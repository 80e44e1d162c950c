import { takeBack } from '@/components/underwriting/takeBack'
import { productServer } from '@/config'
import { answered, type SavedApplication } from '@/domain/application/saved'
import type { Order } from '@/domain/orders/order'
import { readVerdict, type Verdict } from '@/domain/payment/procedure'
import { namesIn, personsKey } from '@/domain/submission/sent'
import { showChoices } from '@/domain/trial/choices'
import { generalForm } from '@/domain/trial/handoff'
import { beginSale } from '@/handover'
import { formBody, http, type Envelope } from '@/http'
import { isOnTop, navigateTo } from '@/navigator'
import { toast } from '@/prompts'
import { productService } from '@/services'
import { withToken } from '@/session'
import { openWeb } from '@/web'
import type { StepWork } from './tools'
import WithdrawalSheet from './WithdrawalSheet.vue'

/* An application: look at it, go on with it, give it up. */

/** Values go beside the address: names may hold anything. */
export const openPage: StepWork<'open'> = async ({ agrees }, order, { page, question }) => {
  if (question && !(await agrees(question, order))) return
  const [route, query] = page.split('?')
  const values = [...new URLSearchParams(query)].map(([name, value]) => [
    name,
    value.replace(/{(\w+)}/, (_, field: keyof Order) => String(order[field] ?? '')),
  ])
  navigateTo(route, { prodName: order.prodName ?? '', ...Object.fromEntries(values) })
}

export const edit: StepWork<'edit'> = async ({ page }, order, { recall }) => {
  const state = recall ? await takeBack(page, order.id) : 'back'
  if (!state) return
  const asked = { insuredId: order.id }
  const failure = '投保信息提交失败'
  const service = productService(page)
  const reply = await service.post<SavedApplication | undefined>('/api/insured/insuredInfo', asked, failure)
  if (!reply || !isOnTop(page)) return

  const saved = reply.data
  // Without its fields the form would begin anew, and take the place of what is saved.
  if (!saved?.apiInsuredItemList || !saved.apiRateComputeVO) return toast(failure)
  const { mainRisk, additionalRiskList } = saved.apiRateComputeVO
  const product = { mainRisk, additionalRiskList, isShowAmount: saved.isShowAmount, insOrganCodeId: saved.organCode }
  showChoices({ id: saved.productId, ...product })
  const sale = beginSale()
  const application = answered(saved)
  sale.sent.write({ [personsKey(application)]: { id: order.id, state, names: namesIn(application) } })
  sale.clientData.write(order.clientData ?? '')
  sale.healthType.write(String(order.healthType ?? ''))
  sale.productInfo1.write(product)
  sale.insuredInfo.write(saved)
  navigateTo(`${generalForm}?pageType=1`)
}

export const send: StepWork<'send'> = async ({ agrees, change }, order, { path, idName = 'insuredId' }, text) => {
  if (!(await agrees(`是否${text}当前投保单`, order))) return
  const call = http.post<Envelope<Partial<Verdict> | null>>(productServer + path, { [idName]: order.id }, formBody)
  await change(call, (data) => {
    // Some services accept the request, and then say whether it is done.
    if (readVerdict(data) === false) return toast(data?.message || `${text}失败`)
    return data?.message || `${text}成功`
  })
}

export const withdraw: StepWork<'withdraw'> = async ({ agrees, open }, order, step, text) => {
  if (await agrees(`是否${text}当前投保单`, order)) open(WithdrawalSheet, { order, step })
}

export const openInsurersPage: StepWork<'openWeb'> = async ({ agrees, fetchFrom }, order, step) => {
  if (step.question && !(await agrees(step.question, order))) return
  const address = await fetchFrom<string>({ method: 'get', path: step.path }, order)
  if (address) openWeb(step.needsToken ? withToken(address) : address, step.container)
}
