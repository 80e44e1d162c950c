import { beforeEach, expect, test, vi } from 'vitest'
import { enter } from '@/components/rows/line'
import { personsOf } from '@/domain/application/persons'
import { outdatedBy, type ApplicationRecord } from '@/domain/application/record'
import type { SavedApplication } from '@/domain/application/saved'
import { chosenOption, parametersOf } from '@/domain/trial/choices'
import { generalForm } from '@/domain/trial/handoff'
import { parameterType, type TrialReply } from '@/domain/trial/product'
import { navigateBack, topPage } from '@/navigator'
import { storage } from '@/storage'
import { products } from '../demo/sale/catalogue'
import { settled, signIn, startApp, stopAging } from './app'
import { idNumber } from './insureForm'
import { agree, fillIn, handOver, open, request, type FormPage } from './insurePage'
import { chance } from './random'

vi.mock('@/frame/dialog', () => ({ openDialog: async () => true, closeDialog() {} }))

beforeEach(() => {
  stopAging()
  return signIn(startApp())
})

const { random, oneOf } = chance()
const pass = (days: number) => vi.setSystemTime(Date.now() + days * 86_400_000)

const fieldOf = (page: FormPage, label: string) =>
  page.form.insureItemList.flatMap(page.shownItems).find((item) => item.label === label && !item.isDisable)

const birthdays = ['1955-02-28', '1979-01-10', '2009-01-02', '2016-05-04', '2026-11-20']

/** By way of the order list. */
async function reopen({ usualBirthday, form, submission }: FormPage) {
  await submission.save()
  if (!form.insuredId) return
  const saved = await request<SavedApplication>('/api/insured/insuredInfo', { insuredId: form.insuredId })
  storage.write('insuredInfo', saved)
  storage.write('productInfo1', saved.apiRateComputeVO)
  navigateBack()
  return { ...(await open('?pageType=1')), usualBirthday }
}

/** Changes anything, and waits for nothing. Gives the form that was opened in its place, if one was. */
async function change(page: FormPage): Promise<FormPage | void> {
  const { fields, form, trial, recognition, submission } = page
  const whose = oneOf(['appnt', 'insured'] as const)
  const birthday = oneOf(birthdays)
  const number = idNumber(birthday, oneOf(['男', '女'] as const))
  const type = (label: string, text: string) => {
    const item = fieldOf(page, label)
    if (item) enter(fields.lineOf(item), item, text)
  }
  const pick = (label: string) => {
    const item = fieldOf(page, label)
    if (item) fields.pick(item, random(item.optValues.length))
  }
  const acts = [
    () => pick('relaToAppnt'),
    () => pick(whose + 'IdType'),
    () => pick(whose + 'Sex'),
    () => type(whose + 'Birthday', birthday),
    () => type(whose + 'IdNo', number),
    () => type(whose + 'IdNo', number.slice(1)),
    () => {
      recognition.chooseCustomer(whose)
      const clientIdType = oneOf(['0', '1', '4'])
      recognition.customers.close({ clientName: '李小红', clientIdType, clientCard: number, clientBirthday: birthday })
    },
    () => {
      pass(1)
      const rider = oneOf(form.productInfo.additionalRiskList!)
      if (rider) trial.toggle(rider)
    },
    () => submission.next(),
    () => reopen(page),
  ]
  return (await oneOf(acts)()) as FormPage | void
}

/** Says who it is for, and corrects what is refused. */
async function complete(page: FormPage, relation: number) {
  page.fields.pick(fieldOf(page, 'relaToAppnt')!, relation)
  for (const label of ['appntIdType', 'insuredIdType']) {
    const item = fieldOf(page, label)
    if (item) page.fields.pick(item, 0)
  }
  await fillIn(page)
  pass(random(400))
  for (let turn = 0; turn < 6 && topPage.value!.route === generalForm; turn++) {
    agree(page)
    await page.submission.next()
    await fillIn(page)
  }
  expect(topPage.value!.route).not.toBe(generalForm)
}

const forIndividuals = products.filter(({ prodSort }) => prodSort === '2')
const ofEachKind = [
  ...new Map(forIndividuals.map((product) => [product.insOrganCodeId + product.kind, product])).values(),
]

test.each(ofEachKind)('whatever came before, $prodName is sold at the price of its persons', async ({ id }) => {
  await handOver(id)
  let page = await open()
  const relation = page.find('relaToAppnt').selIndex!
  for (let turn = 0; turn < 30; turn++) {
    page = (await change(page)) ?? page
    if (random(2)) await settled()
    if (topPage.value!.route !== generalForm) navigateBack()
  }
  await settled()
  await complete(page, relation)

  const record = storage.read<ApplicationRecord>('insureInfoData')!
  expect(outdatedBy(record, storage.get('pricedOn'))).toBe('')
  const { insured, applicant } = personsOf(record)
  const { mainRisk, additionalRiskList, computeResult } = record.apiRateComputeVO
  const parameters = [mainRisk!, ...additionalRiskList!].flatMap((risk) => parametersOf(risk))
  const sexes = { [parameterType.insuredSex]: insured.sex, [parameterType.applicantSex]: applicant.sex }
  for (const parameter of parameters.filter(({ type }) => Number(type) in sexes))
    expect(chosenOption(parameter)!.name).toBe(sexes[Number(parameter.type)])
  const { birthday } = insured
  const asked = { productId: id, mainRisk, additionalRiskList, birthday, insureBirthday: applicant.birthday }
  const { productRateVO } = await request<TrialReply>('/api/product/productComputeChange', asked)
  expect(productRateVO.computeResult).toBe(computeResult)
})
