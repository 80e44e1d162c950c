/* The application form with somebody in front of it: opens it as a product's page does, and fills in what it shows. */
import { expect, vi } from 'vitest'
import { shallowRef } from 'vue'
import { requestOccupations } from '@/components/occupation/useOccupationPicker'
import { enter } from '@/components/rows/line'
import { useTrialPanel } from '@/components/trial/useTrialPanel'
import { productServer } from '@/config'
import { fieldOf } from '@/domain/application/form'
import type { InsureItem } from '@/domain/application/items'
import { personsOf } from '@/domain/application/persons'
import type { Level } from '@/domain/application/values'
import { todayText } from '@/domain/date'
import { foundOccupations } from '@/domain/occupations'
import type { Region } from '@/domain/regions'
import { applyReply, firstRequest } from '@/domain/trial/exchange'
import { generalForm, handedOver } from '@/domain/trial/handoff'
import type { Product, TrialReply } from '@/domain/trial/product'
import { formBody, http } from '@/http'
import { navigateBack, navigateTo, topPage } from '@/navigator'
import { useInsureInfo } from '@/pages/product/insureInfo'
import { storage } from '@/storage'
import { runPage, settled } from './app'
import { idNumber } from './insureForm'

export const request = async <Data>(path: string, body: Record<string, unknown>, options?: typeof formBody) =>
  (await http.post(productServer + path, body, options))!.data.data as Data

/** Leaves a product as its own page does. */
export async function handOver(productId: string, more: Partial<Product> = {}) {
  const product = await request<Product>('/api/product/productDetailsInit', { productId }, formBody)
  applyReply(product, await request<TrialReply>('/api/product/productComputeChange', firstRequest(product)))
  storage.write('productInfo1', handedOver({ ...product, ...more }).productInfo1)
}

const often = { interval: 2 }

export type FormPage = Awaited<ReturnType<typeof open>>

export async function open(query = '') {
  vi.mocked(fetch).mockClear()
  navigateTo(generalForm + query)
  const panel = shallowRef<ReturnType<typeof useTrialPanel>['operations'] | null>(null)
  const unit = runPage((page) => useInsureInfo(page, panel))
  await vi.waitFor(() => expect(unit.form.insureItemList).not.toEqual([]), often)
  const emit = (event: string, ...values: unknown[]) =>
    (unit.panelEvents as unknown as Record<string, (...values: unknown[]) => void>)[event](...values)
  const trial = useTrialPanel(topPage.value!, { product: unit.form.productInfo, mode: 'customerForm' }, emit)
  panel.value = trial.operations
  await unit.premium.settled()
  const usualBirthday = unit.form.productInfo.birthday
  return { ...unit, usualBirthday, trial, find: (label: string) => fieldOf(unit.form, label)! }
}

const texts: Record<string, string> = {
  Name: '王小明',
  Salary: '20',
  Mobile: '13800138000',
  Address: '中关村大街一号院2单元',
  ZipCode: '100080',
  Stature: '175',
  Weight: '70',
}

/** Insured is a woman of the age that the product's page priced for; who pays for somebody else is grown up. */
function birthdayOf({ form, usualBirthday }: FormPage, label: string) {
  const isPayer = label.startsWith('appnt') && !personsOf(form).insuredIsApplicant
  return isPayer ? '1990-03-07' : usualBirthday!
}

function textFor(page: FormPage, { label }: InsureItem) {
  const subject = label.replace(/^(appnt|insured)/, '')
  if (subject === 'IdNo') return idNumber(birthdayOf(page, label), '女')
  if (/accno$/i.test(label)) return '6222021001116245702'
  return texts[subject] ?? (/mobile$/i.test(label) ? texts.Mobile : texts.Name)
}

const firstOf = ([region]: Region[] = []): Level[] => (region ? [region, ...firstOf(region.apiCityList)] : [])

/** Answers a field by the control that it has on screen. */
async function answer(page: FormPage, item: InsureItem) {
  const line = page.fields.lineOf(item)
  switch (line.kind) {
    case 'choice':
    case 'cards':
      return line.choose(item, 0)
    case 'day': {
      if (item.label.endsWith('Birthday')) return enter(line, item, birthdayOf(page, item.label))
      const { earliest = '' } = line.days(item)
      return enter(line, item, earliest > todayText() ? earliest : todayText())
    }
    case 'place':
      return line.choose(item, firstOf(await line.areas()))
    case 'occupation': {
      const reply = await requestOccupations(line.productId, line.preset?.(item) ?? '内勤')
      return line.choose(item, foundOccupations(reply!.data.data!)[0])
    }
    default:
      return enter(line, item, textFor(page, item))
  }
}

const shownItems = ({ form, shownItems }: FormPage) => form.insureItemList.flatMap(shownItems)

/** Fills in all that must be, from the top down, and what comes into sight by that. Gives the keys of the fields. */
export async function fillIn(page: FormPage) {
  const answered: string[] = []
  const next = () => shownItems(page).find((item) => item.isRequired && !item.isDisable && !item.defValue)
  for (let item = next(); item; item = next()) {
    expect(answered, 'stays empty').not.toContain(item.label)
    answered.push(item.label)
    await answer(page, item)
    await settled()
    expect(item.defValue, item.label).not.toBe('')
  }
  return answered
}

/** Opens all that is to be read, and agrees. */
export function agree({ agreements }: Pick<FormPage, 'agreements'>) {
  const form = topPage.value
  agreements.openClauses()
  for (const agreement of agreements.consent.agreementArr) {
    agreements.openAgreement(agreement)
    if (topPage.value !== form) navigateBack()
  }
  agreements.consent.ifAllOnreadly = true
}
