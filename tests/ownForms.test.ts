import { beforeEach, describe, expect, test, vi } from 'vitest'
import { todayText } from '@/domain/date'
import { totalPremium } from '@/domain/productForms/application'
import { othersFilled, othersFormats } from '@/domain/productForms/checks'
import { chooseAt, parametersOf } from '@/domain/trial/choices'
import { parameterType } from '@/domain/trial/product'
import type { LinkCard } from '@/platform/share'
import { systemFault } from '@/http'
import { navigateBack, navigateTo, pressBack, topPage } from '@/navigator'
import { prompts } from '@/prompts'
import { minePage } from '@/routes'
import type { Demo } from '../demo'
import { people } from '../demo/people'
import { hurry, sentTo, settled, signIn, startApp, stopAging } from './app'
import { agree, answer, answerApplicant, answerInsured, openForm } from './ownForm'

const { openDialog, sendCard } = vi.hoisted(() => ({ openDialog: vi.fn(), sendCard: vi.fn() }))
vi.mock('@/frame/dialog', () => ({ openDialog, closeDialog() {} }))
vi.mock('@/platform/share', () => ({ prepareCard: async (card: LinkCard) => () => sendCard(card) }))

let demo: Demo
beforeEach(async () => {
  stopAging()
  hurry()
  vi.resetAllMocks()
  openDialog.mockResolvedValue(true)
  demo = startApp()
  await signIn(demo)
})

const told = () => openDialog.mock.calls.map(([{ text }]) => text)

const father = people[2]
const applicant = { 姓名: father.name, 身份证号码: father.idNumber, 手机号码: father.phone, 邮箱: 'liu@example.com' }

test('a motorcyclist is insured by themselves, and pays by a card', async () => {
  const form = await openForm('b7875053d59640b08a6f21cbaecb9c77')
  agree(form)
  await answerApplicant(form, applicant)
  await form.submission.submit()
  expect(told()).toEqual(['请输入第1个被保人的职业'])
  await answerInsured(form, 0, { 职业: '内勤人员' })
  const { others } = form.application.value!
  Object.assign(others, { licenseNo: '冀A12345', carVin: 'LSVAA49J132047371' })
  await form.submission.submit()
  expect(told().slice(1)).toEqual([
    '请确认信息是否正确',
    '提交成功，开始支付。',
    '支付成功后，请到我的->寿险保单中进行查看。',
  ])
  const [body] = sentTo('guoren/addPolicy')
  const today = todayText().replace(/-0/g, '-')
  expect(body).toMatchObject({ productId: 'b7875053d59640b08a6f21cbaecb9c77', cvaliDate: today })
  expect(JSON.parse(body.insuredOnemessage)).toEqual({ licenseNo: '冀A12345', carVin: 'LSVAA49J132047371' })
  const { name, idNumber: idNo, phone, birthday } = father
  const [payer, insured] = body.apiZhonganClientList
  expect(payer).toEqual({ clientType: '0', name, idNo, phone, email: 'liu@example.com' })
  expect(insured).toMatchObject({ clientType: '1', name, idNo, computeResult: 100, apiRateComputeVO: { birthday } })
  expect(insured.jobCode).toBe('一般职业:00,0-内勤人员:000101,1')
  expect(sendCard.mock.calls).toEqual([[expect.objectContaining({ title: '凌屿摩托车驾驶人意外伤害保险请您支付' })]])
  expect(topPage.value!.route).toBe(minePage)
})

const forEight = 'c1a8ed05be9449409edd93727e93df93'
const grandmother = people[0]
const child = people[7]
const ofGrandmother = { ...applicant, 姓名: grandmother.name, 身份证号码: grandmother.idNumber }

describe('several persons', () => {
  test('are priced one by one, and anew when somebody else takes the place of the applicant', async () => {
    const form = await openForm(forEight)
    const { application, premiums, submission, add } = form
    const sums = () => application.value!.insured.map(({ premium }) => premium)
    await answerApplicant(form, ofGrandmother)
    expect(sums()).toEqual([140])

    await answerInsured(form, 0, { 与投保人的关系: '子女' })
    expect(sums()).toEqual([100])
    await answerInsured(form, 0, { 姓名: child.name, 身份证件号: child.idNumber, 职业: '学生' })
    add()
    await answerInsured(form, 1, { 与投保人的关系: '父母', 姓名: father.name, 职业: '内勤人员' })
    agree(form)
    await submission.submit()
    expect(told()).toEqual(['请将第2个被保人的身份证件号填写'])
    // The field has the keyboard still when "提交" is tapped.
    answerInsured(form, 1, { 身份证件号: grandmother.idNumber })
    await submission.submit()
    expect([sums(), premiums.missed.value]).toEqual([[100, 140], false])
    expect(totalPremium(application.value!)).toBe('216.00')

    const { phone } = father
    const contact = { phone, email: 'liu@example.com' }
    expect(sentTo('guoren/addPolicy')[0].apiZhonganClientList).toMatchObject([
      { clientType: '0', name: grandmother.name },
      { clientType: '2', name: child.name, computeResult: 100, ...contact },
      { clientType: '4', name: father.name, computeResult: 140, ...contact },
    ])
    expect(told().at(-1)).toBe('支付成功后，请到我的->寿险保单中进行查看。')
    expect(demo.applications[0].priced.computeResult).toBe(216)
  })

  test('take their own prices, also when another one is removed while these are on their way', async () => {
    const form = await openForm(forEight)
    const { application, add, remove } = form
    add()
    add()
    const [, second, third] = application.value!.insured
    const number = (position: number, { idNumber }: typeof child) =>
      answerInsured(form, position, { 身份证件号: idNumber })
    const pricing = [number(1, child), number(2, child), number(2, grandmother)]
    await remove(second.id)
    await Promise.all(pricing)
    expect(application.value!.insured.map(({ id, premium }) => [id, premium])).toEqual([
      [0, 100],
      [third.id, 140],
    ])
    expect(told()).toEqual(['是否删除被保人2'])
  })

  test('can only be as many as the product allows', async () => {
    const { application, add } = await openForm('adc4f3dd73174177b2ba283de6000a31')
    const totals = Array.from({ length: 6 }, () => {
      const total = totalPremium(application.value!)
      add()
      return total
    })
    expect(totals).toEqual(['100.00', '180.00', '240.00', '280.00', '300.00', '300.00'])
    expect(prompts.toast).toBe('被保人最多添加5人')
  })
})

/** An application that lacks nothing. */
async function filledIn() {
  const form = await openForm(forEight)
  agree(form)
  await answerApplicant(form, applicant)
  await answerInsured(form, 0, { 职业: '内勤人员' })
  return form
}

test('nobody goes out without the agreements that are still on their way', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {})
  demo.answer('/selectProtocol', 'lost', 2)
  const form = await filledIn()
  form.agreements.consent.ifAllOnreadly = false
  agree(form)
  await form.submission.submit()
  expect([told(), sentTo('guoren/addPolicy')]).toEqual([['请阅读：投保须知'], []])
})

/** A success of the price service that lacks the premium. */
const unpriced: typeof fetch = async (_, init) => {
  const { mainRisk } = JSON.parse(String(init!.body))
  return Response.json({ code: '200', data: { productRateVO: { mainRisk: { ...mainRisk, premium: null } } } })
}

test.each([
  ['was refused', () => demo.answer('productComputeChange', 'refused', 2)],
  ['is missing', () => vi.mocked(fetch).mockImplementationOnce(unpriced).mockImplementationOnce(unpriced)],
])('nobody goes out with a price that %s: it is asked for again', async (_, fail) => {
  const form = await filledIn()
  fail()
  await answerApplicant(form, { 身份证号码: grandmother.idNumber })
  await form.submission.submit()
  expect([sentTo('guoren/addPolicy'), form.premiums.missed.value]).toEqual([[], true])
  await form.submission.submit()
  expect(sentTo('guoren/addPolicy')[0].apiZhonganClientList[1]).toMatchObject({ computeResult: 140 })
})

test('whoever has no premium from the product’s page is priced when the form opens, or joins it', async () => {
  const form = await openForm(forEight, '', (product) => (product.computeResult = undefined))
  form.add()
  await settled()
  expect(form.application.value!.insured.map(({ premium }) => premium)).toEqual([100, 100])
})

test.each(['lost', '500', 'http500'] as const)('an application whose reply is %s is looked for first', async (kind) => {
  const unit = await openForm('98bdd85776ac45cd9ccce521b4e9665d')
  const { submission } = unit
  agree(unit)
  const { 身份证号码: number, ...others } = applicant
  await answerApplicant(unit, { ...others, 身份证: number })
  const form = topPage.value
  demo.answer('addMoreInsured', kind, 1)
  await submission.submit()
  expect(told().at(-1)).toContain('可能已经提交')
  openDialog.mockResolvedValueOnce(false)
  await submission.submit()
  expect([topPage.value!.route, sentTo('addMoreInsured')]).toEqual(['/pages/mine/myOrdersNew', [expect.anything()]])
  // It isn't there: nothing has to be typed again.
  navigateBack()
  expect(topPage.value).toBe(form)
  await submission.submit()
  expect([topPage.value!.route, sentTo('addMoreInsured').length]).toEqual([minePage, 2])
})

test('a premium that is paid each month is told as such', async () => {
  const unit = await openForm('98bdd85776ac45cd9ccce521b4e9665d', '', ({ mainRisk }) => {
    const frequency = parametersOf(mainRisk, parameterType.paymentFrequency)[0]
    chooseAt(frequency, 1)
  })
  agree(unit)
  const { 身份证号码: number, ...others } = applicant
  await answerApplicant(unit, { ...others, 身份证: number })
  await unit.submission.submit()
  const { computeResult } = demo.applications[0].priced
  expect(openDialog.mock.calls[0][0].about).toBe(`投保人${father.name}\n保费${computeResult}元/月`)
})

test('without the reply that leads to the payment, the application goes out again', async () => {
  const { submission } = await filledIn()
  demo.answer('guoren/addPolicy', 'lost', 1)
  await submission.submit()
  vi.mocked(fetch).mockResolvedValueOnce(Response.json({ code: 200, data: { type: 0, message: null } }))
  await submission.submit()
  await submission.submit()
  const [unpayable, confirmed] = [expect.stringContaining('无法支付'), '请确认信息是否正确']
  expect(told().slice(0, 5)).toEqual([confirmed, unpayable, confirmed, unpayable, confirmed])
  expect([sendCard.mock.calls.length, topPage.value!.route]).toEqual([1, minePage])
})

test('what has changed since it was accepted goes out again only if the agent says so, with its sum read', async () => {
  const form = await filledIn()
  sendCard.mockImplementationOnce(() => navigateTo('/pages/mine/utils'))
  await form.submission.submit()
  navigateBack()
  answerApplicant(form, { 身份证号码: grandmother.idNumber })
  openDialog.mockResolvedValueOnce(false)
  await form.submission.submit()
  const question = { text: expect.stringContaining('已提交过'), about: `投保人${father.name}\n保费140.00元` }
  expect(openDialog.mock.lastCall).toEqual([expect.objectContaining(question)])
  expect(sentTo('guoren/addPolicy')).toHaveLength(1)
})

test('who would leave what only this page can pay is told so, before and after it is accepted', async () => {
  const form = await filledIn()
  sendCard.mockImplementationOnce(() => navigateTo('/pages/mine/utils'))
  await form.submission.submit()
  navigateBack()
  // Also with something else in the form than what is to be paid.
  await answerApplicant(form, { 手机号码: grandmother.phone })
  openDialog.mockResolvedValueOnce(false)
  pressBack()
  const unpaid = '投保单已提交，还没有支付。离开后，这份投保单无法支付。'
  await vi.waitFor(() => expect(told().at(-1)).toBe(unpaid))

  const another = await filledIn()
  const page = topPage.value
  let accept!: (reply: Response) => void
  vi.mocked(fetch).mockReturnValueOnce(new Promise((resolve) => (accept = resolve)))
  const submitting = another.submission.submit()
  await vi.waitFor(() => expect(sentTo('guoren/addPolicy')).toHaveLength(1))
  pressBack()
  await vi.waitFor(() => expect(topPage.value).not.toBe(page))
  accept(Response.json({ code: 200, data: { type: 0, message: 'https://pay.example' } }))
  await submitting
  expect([told().at(-1), prompts.toast]).toEqual([expect.stringContaining('无法支付'), '投保单已提交，还没有支付'])
})

test('the card that leads to the payment can be sent again', async () => {
  const { submission } = await filledIn()
  const answers = [true, true, false, true]
  openDialog.mockImplementation(async () => answers.shift())
  await submission.submit()
  expect([sendCard.mock.calls.length, topPage.value!.route]).toEqual([2, minePage])
})

test('no cover begins before the day on which it is applied for', async () => {
  const { submission } = await filledIn()
  const passNight = () => vi.setSystemTime(Date.now() + 86_400_000)
  const moved = () => `保险起期已过，现改为${todayText()}`
  passNight()
  await submission.submit()
  expect(told()).toEqual([moved()])
  // The last question, too, can lie open overnight.
  openDialog.mockImplementationOnce(async () => (passNight(), true))
  await submission.submit()
  expect([told().at(-1), sentTo('guoren/addPolicy')]).toEqual([moved(), []])
  await submission.submit()
  expect(sentTo('guoren/addPolicy')[0].cvaliDate).toBe(todayText().replace(/-0/g, '-'))
})

test('what the insurer refuses can be put right and submitted again', async () => {
  const form = await filledIn()
  form.application.value!.insured[0].premium = 1
  await form.submission.submit()
  expect(told().at(-1)).toContain('保费有误')
  vi.mocked(fetch).mockResolvedValueOnce(Response.json({ code: 300 }))
  await form.submission.submit()
  expect(prompts.toast).toBe(systemFault)
  await answerApplicant(form, { 身份证号码: child.idNumber })
  await answerApplicant(form, { 身份证号码: father.idNumber })
  await form.submission.submit()
  expect(topPage.value!.route).toBe(minePage)
})

test.each([
  ['冀A12挂挂', 'LSVAA49J132047371', '车牌号格式不正确'],
  ['冀A1234挂', 'LSVAA49J132047371', undefined],
  ['冀AO2345', 'LSVAA49J132047371', '车牌号格式不正确'],
  ['冀A12345D', 'LSVAA49J132047371', undefined],
  ['冀AD12345', 'LSVAA49J132047371', undefined],
  ['冀A123456', 'LSVAA49J132047371', '车牌号格式不正确'],
  ['', 'LSVAA49J132047371', undefined],
  ['', 'LSVAA49J13204737', '车架号格式不正确'],
  ['', 'LSVAA49J13204737O', '车架号格式不正确'],
])('a car with the plate %j and the frame number %s: %s', async (licenseNo, carVin, fault) => {
  const { application } = await openForm('6d55359d9f3a46c1bec465c5d8f2778a')
  Object.assign(application.value!.others, { licenseNo, carVin })
  expect(othersFormats(application.value!)?.text).toBe(fault)
})

test('an old car has a plate, and as many seats as were paid for', async () => {
  const { application, lines } = await openForm('6d55359d9f3a46c1bec465c5d8f2778a')
  const [{ lines: rows }] = lines.value!.others
  const { others } = application.value!
  await answer(rows, others, { 车架号: 'LSVAA49J132047371', 是否新车: '否' })
  expect(othersFilled(application.value!)).toEqual({ text: '请填写全车驾乘人员意外险的车牌号', at: 'others.licenseNo' })
  expect(others.seating).toBe('5')
})
