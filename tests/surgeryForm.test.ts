import { beforeEach, expect, test, vi } from 'vitest'
import { addDays, addYears, todayText } from '@/domain/date'
import { surgeries, surgeryPremium } from '@/domain/surgery'
import { formBody } from '@/http'
import { useCustomerCode } from '@/pages/product/ownForm/useCustomerCode'
import { topPage } from '@/navigator'
import type { Demo } from '../demo'
import { people } from '../demo/people'
import { hurry, notices, settled, signIn, startApp } from './app'
import { idNumber } from './insureForm'
import { request } from './insurePage'
import { agree, answer, answerApplicant, answerInsured, openForm, type OwnForm } from './ownForm'

const { openDialog, openBrowser } = vi.hoisted(() => ({ openDialog: vi.fn(), openBrowser: vi.fn() }))
vi.mock('@/frame/dialog', () => ({ openDialog, closeDialog() {} }))
vi.mock('@/platform/systemBrowser', () => ({ openBrowser }))
vi.mock('@/platform/qr', () => ({ createQrCodeImg: (text: string) => text }))

const product = '4eb1331d22c949a099a06a80fbd23de2'
const [, , patient] = people

let demo: Demo
beforeEach(async () => {
  vi.resetAllMocks()
  openDialog.mockResolvedValue(true)
  openBrowser.mockResolvedValue(true)
  hurry()
  demo = startApp()
  await signIn(demo)
})

const told = () => openDialog.mock.calls.map(([{ text }]) => text)
const newestOrder = async () =>
  (await request<{ list: object[] }>('/api/insured/shoushuQueryAll', {}, formBody)).list[0]

/** Answers what is asked of the operation, the hospital being chosen by itself. */
async function answerOperation({ lines, application }: OwnForm, answers: Record<string, string> = {}) {
  const [{ lines: rows }] = lines.value!.others
  const { others } = application.value!
  const line = (title: string) => rows.find((row) => row.title === title)!
  const region = line('省市县')
  if (region.kind === 'place') region.choose(others, city('石家庄市'))
  await settled()
  const level = line('手术级别')
  if (level.kind === 'steps') level.choose(others, [(await level.tree())![0]])
  await answer(rows, others, { 医疗机构等级: '三级甲等', 医生姓名: '赵明', ...answers })
}
const city = (name: string) => [
  { name: '河北省', code: '130000' },
  { name, code: '130100' },
]

test('a QR code tells the customer’s page of the operation, and the sale is the agent’s', async () => {
  const form = await openForm(product)
  const code = useCustomerCode(topPage.value!, form)
  await code.make()
  await answerOperation(form, { 选择手术类型: '肝脏外科手术', 方案: '方案C' })
  await code.make()
  expect(told()).toEqual(['请填写个人信息的省市县'])

  const address = new URL(code.picture.value)
  expect(address.searchParams.get('channelToken')).toBe(demo.agents[0].shareToken)
  expect(address.href).not.toContain('token=a')
  expect(address.hash).toBe(`#/pages/product/detail?id=${product}`)
  expect(JSON.parse(address.searchParams.get('info')!)).toEqual([
    { itemId: 'house_urban_area_of_china', dataLabel: '河北省:130000-石家庄市:130100' },
    { itemId: 'plc_medical_medical_instituion_name', dataLabel: '河北医科大学第二医院' },
    { itemId: 'plc_medical_department', dataLabel: '肝脏外科手术-603f7a9f8e61de7321ae9153' },
    { itemId: 'plan_code_id', dataLabel: '方案C-60475cf89050417ea1c37145' },
    { itemId: 'plc_medical_level_code', dataLabel: '三级甲等-32000' },
    { itemId: 'plc_medical_operation_evel', dataLabel: '一级手术:32010' },
    { itemId: 'plc_medical_medical_name', dataLabel: '赵明' },
  ])

  const { name, idNumber: no, phone: mobile } = patient
  const body = new URLSearchParams({ name, no, mobile })
  await fetch(address.href.replace('index.html', 'surgery'), { method: 'POST', body })
  expect(await newestOrder()).toMatchObject({ appntName: name, premium: 2100 })
})

test('hospitals are those of the chosen city', async () => {
  const form = await openForm(product)
  await answerOperation(form)
  const { others } = form.application.value!
  const [region, hospital] = form.lines.value!.others[0].lines
  const choose = (name: string) => region.kind === 'place' && region.choose(others, city(name))
  demo.answer('selectHostByCityName', 'slow', 1)
  choose('石家庄市')
  choose('保定市')
  await settled()
  expect(others.plc_medical_medical_instituion_name).toBe('保定市第一中心医院')
  demo.answer('selectHostByCityName', 'refused', 1)
  choose('保定市')
  await settled()
  expect(others.plc_medical_medical_instituion_name).toBe('')
  // A tap asks again.
  if (hospital.kind === 'served') expect(await hospital.names(others)).toContain('保定市第一中心医院')
})

test('the agent can fill in the whole application', async () => {
  const form = await openForm(product, '&notOnePCode=1')
  const { submit } = form.submission
  await answerApplicant(form, { 姓名: patient.name, 证件号: patient.idNumber, 手机号: patient.phone, 地址: '北京' })
  await answerOperation(form, { 选择手术类型: '妇科手术' })
  await submit()
  await answerOperation(form, { 选择手术类型: '骨科手术', 方案: '方案B' })
  await submit()
  agree(form)
  await submit()
  await answerInsured(form, 0, { 邮箱: 'liu@example' })
  await submit()
  await answerInsured(form, 0, { 邮箱: 'liu@example.com' })
  await submit()
  expect(told()).toEqual([
    '此科室只适合女性的被保人',
    '请阅读并同意协议约定!',
    '请填写被保人的邮箱',
    '被保人电子邮箱格式不正确',
    '提交成功，开始支付。',
    '支付成功后，请到全部投保单列表查看。',
  ])

  const [, init] = vi.mocked(fetch).mock.calls.find(([address]) => String(address).endsWith('renshouCheckPolicy'))!
  const { apiInsuredDataList: items } = JSON.parse(String(init!.body))
  expect(items).toHaveLength(8 + 11 + 7 + 1)
  const sent = Object.fromEntries(items.map(({ itemId, dataLabel }: Record<string, string>) => [itemId, dataLabel]))
  expect(sent).toMatchObject({
    applicant_i_gender: '10',
    insured_applicant_relations: '59',
    insured_name: patient.name,
    insured_no_type: '15',
    insured_gender: '18',
    insured_birthdate: patient.birthday,
    insured_age: expect.any(Number),
    price: 600,
  })
  expect(openBrowser).toHaveBeenCalledOnce()
  expect(await newestOrder()).toMatchObject({ appntName: patient.name, premium: 600 })
})

test('overnight the patient can grow too old for the premium that stands there, which is told before it is sent', async () => {
  const form = await openForm(product, '&notOnePCode=1')
  const birthday = addYears(addDays(todayText(), 1), -60)
  const answers = { 姓名: patient.name, 证件号: idNumber(birthday), 手机号: patient.phone, 地址: '北京' }
  await answerApplicant(form, answers)
  await answerOperation(form, { 选择手术类型: '普通外科手术', 方案: '方案B' })
  await answerInsured(form, 0, { 邮箱: 'liu@example.com' })
  agree(form)
  const application = form.application.value!
  application.start = addDays(todayText(), 9)
  const shown = () => [application.applicant.applicant_i_age, application.insured[0].premium]
  expect(shown()).toEqual(['59', 500])
  vi.setSystemTime(Date.now() + 86_400_000)
  openDialog.mockResolvedValueOnce(false)
  await form.submission.submit()
  expect(openDialog.mock.calls.map(([{ about }]) => about)).toEqual([`投保人${patient.name}\n保费760.00元`])
  expect(shown()).toEqual(['60', 760])
})

test('an age that the plan excludes is told once, not with every further answer', async () => {
  const form = await openForm(product)
  await answerOperation(form, { 选择手术类型: '普通外科手术', 方案: '方案B' })
  await answerApplicant(form, { 证件号: idNumber('1940-01-01') })
  await answerApplicant(form, { 姓名: people[0].name })
  expect(notices).toEqual(['当前年龄不可投保此方案'])
})

test.each([
  ['普通外科手术', '方案B', 0, 500],
  ['普通外科手术', '方案B', 59, 500],
  ['普通外科手术', '方案B', 60, 760],
  ['普通外科手术', '方案B', 71, '当前年龄不可投保此方案'],
  ['介入诊疗手术方案2', '方案B', 71, '当前年龄不可投保此方案'],
  ['介入诊疗手术方案2', '方案C', 70, '当前年龄不可投保此方案'],
  ['介入诊疗手术方案2', '方案C', 71, 5000],
  ['妇科手术', '方案A', 71, '此科室只适合女性的被保人'],
])('%s, %s at the age of %i: %s', (name, planName, age, expected) => {
  const surgery = surgeries.find((surgery) => surgery.name === name)!
  const plan = surgery.plans.find((plan) => plan.name === planName)!
  const birthday = addDays(addYears(todayText(), -age), -1)
  const { premium, fault } = surgeryPremium(surgery, plan, { birthday, gender: '男' })
  expect(fault ?? premium).toBe(expected)
})
