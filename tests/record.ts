import { chooseOption, fill } from '@/domain/application/edit'
import { emptyForm, itemsOf } from '@/domain/application/form'
import { buildForm, control, isKind, type InsureItem, type ServedItem } from '@/domain/application/items'
import { applicationRecord } from '@/domain/application/record'
import { applyReply, firstRequest } from '@/domain/trial/exchange'
import type { Product, TrialReply } from '@/domain/trial/product'
import { productServer } from '@/config'
import { addYears, todayText } from '@/domain/date'
import { sale } from '@/handover'
import { formBody, http } from '@/http'

const post = async <Data>(path: string, body: Record<string, unknown>, options?: typeof formBody) =>
  (await http.post(productServer + path, body, options))!.data.data as Data

const texts: Record<string, string> = {
  appntName: '王小明',
  appntMobile: '13800138000',
  appntIdNo: '110101199003070011',
}

/** Any answer will do: no rule looks at it. */
function answer(item: InsureItem) {
  if (item.subValue || isKind(item, control.beneficiaries)) return
  if (item.optValues.length) chooseOption(item, 0)
  else if (isKind(item, control.place)) fill(item, '河南省-郑州市', '河南省:41-郑州市:4101')
  else if (isKind(item, control.occupation)) fill(item, '内勤', '一般职业:01,0-内勤:0101,1')
  else if (isKind(item, control.date))
    fill(item, item.label === 'appntBirthday' ? '1990-03-07' : addYears(todayText(), 1))
  else fill(item, texts[item.label] ?? '无')
}

/** Leaves an application for the demo's product as its form does. */
export async function leaveApplication(productId: string) {
  const product = await post<Product>('/api/product/productDetailsInit', { productId }, formBody)
  applyReply(product, await post<TrialReply>('/api/product/productComputeChange', firstRequest(product)))
  const items = await post<ServedItem[]>('/api/insured/selectInsureItem', { productId })
  const form = { ...emptyForm(), productInfo: product }
  form.insureItemList = buildForm(items, { insuredId: '', insurer: product.insOrganCodeId })
  itemsOf(form).forEach(answer)
  sale.productInfo1.write(product)
  sale.healthType.write(String(product.healthType ?? ''))
  sale.insureInfoData.write(applicationRecord(form, product.isShowAmount))
  sale.appntMobile.write(texts.appntMobile)
  return sale.insureInfoData.read()!
}
