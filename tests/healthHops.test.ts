import { beforeEach, describe, expect, test, vi } from 'vitest'
import { addDays, getAge, todayText } from '@/domain/date'
import { unpadded } from '@/domain/productForms/application'
import { submissionFault } from '@/domain/productForms/checks'
import { chooseAt, chosenOption, parametersOf } from '@/domain/trial/choices'
import { parameterType, type PricedProduct, type Product } from '@/domain/trial/product'
import { informUrl, sale } from '@/handover'
import { navigateTo, topPage } from '@/navigator'
import { useFormReturn } from '@/pages/product/formReturn'
import { minePage } from '@/routes'
import type { Demo } from '../demo'
import { people } from '../demo/people'
import { hurry, runPage, sentTo, settled, signIn, startApp } from './app'
import { agree, answerApplicant, answerInsured, openForm, type OwnForm } from './ownForm'

const { openDialog, openBrowser } = vi.hoisted(() => ({ openDialog: vi.fn(), openBrowser: vi.fn() }))
vi.mock('@/frame/dialog', () => ({ openDialog, closeDialog() {} }))
vi.mock('@/platform/systemBrowser', () => ({ openBrowser }))

let demo: Demo
beforeEach(async () => {
  hurry()
  vi.resetAllMocks()
  openDialog.mockResolvedValue(true)
  openBrowser.mockResolvedValue(true)
  demo = startApp()
  await signIn(demo)
})

const told = () => openDialog.mock.calls.map(([{ text }]) => text)

const [, , father, , mother, , , child] = people
const applicant = { 姓名: mother.name, 证件号: mother.idNumber, 手机号码: mother.phone, 电子邮箱: 'mother@example.com' }
const paid = ['提交成功，开始支付。', '支付成功后，请到我的->寿险保单中进行查看。']

const million = 'b7ac38a5b5344d3ebeee4e851df1bc92'
const wards = 'b5752430a97649eea43a1ed51c522a64'

/** The family pays less, and takes a rider whose price depends on the sex. */
function asFamily({ mainRisk, additionalRiskList = [] }: Product) {
  chooseAt(
    parametersOf(mainRisk).find(({ name }) => name === '投保版本')!,
    1,
  )
  additionalRiskList.find(({ riskCode }) => riskCode === 'SDB01')!.insured = 1
}

/** For which sex each was priced. */
const sexes = (priced: Pick<PricedProduct, 'additionalRiskList'>[]) =>
  priced.map(({ additionalRiskList }) => {
    const [parameter] = additionalRiskList.flatMap((rider) => parametersOf(rider, parameterType.insuredSex))
    return chosenOption(parameter)!.name
  })

test('a family is insured after the questionnaire, each at the price of their age, sex and habits', async () => {
  const form = await openForm(million, '&questionnaireId=Q7', asFamily)
  const { application, submission, add } = form
  expect(application.value!.form.facts).toEqual({ 计划: '家庭版' })
  agree(form)
  await answerApplicant(form, applicant)
  add()
  const birth = { 证件类型: '出生证明', 证件号: 'T130', 出生日期: child.birthday, 性别: '女' }
  await answerInsured(form, 1, { 与投保人的关系: '子女', 姓名: child.name, ...birth, '有无吸烟习惯/吸烟史': '有' })
  await submission.submit()

  expect(told()).toEqual(['请确认信息是否正确', ...paid])
  const [{ apiZhonganClientList: clients, ...body }] = sentTo('insured/addPolicy')
  const tomorrow = addDays(todayText(), 1)
  const cover = { cvaliDate: unpadded(tomorrow), endDate: unpadded(addDays(tomorrow, 364)) }
  expect(body).toEqual({ productId: million, ...cover, questionnaireId: 'Q7' })
  const { name, idNumber: idNo, birthday, phone } = mother
  const papers = { name, idType: 'I', idNo, age: getAge(birthday) }
  expect(clients).toMatchObject([
    { clientType: '0', ...papers, phone, email: 'mother@example.com' },
    { clientType: '1', ...papers, birthday, gender: 'F', isInsure: 'Y', isSmok: '0' },
    {
      clientType: '3',
      name: child.name,
      idType: 'B',
      idNo: 'T130',
      birthday: child.birthday,
      gender: 'F',
      isSmok: '1',
    },
  ])
  const priced = clients.slice(1).map(({ apiRateComputeVO }: Record<string, unknown>) => apiRateComputeVO)
  expect(sexes(priced)).toEqual(['女', '女'])
  expect(openBrowser).toHaveBeenCalledWith(expect.stringContaining(`payment?id=${demo.applications[0].id}`))
  expect(topPage.value!.route).toBe(minePage)
})

test('nobody else goes out unasked with what the questionnaire before the form has said of the last customer', async () => {
  const form = await openForm(million, '&questionnaireId=Q7')
  agree(form)
  await answerApplicant(form, applicant)
  const submit = async () => {
    openDialog.mockClear()
    demo.answer('insured/addPolicy', 'refused', 1)
    await form.submission.submit()
    return told()
  }
  const usual = ['请确认信息是否正确']
  expect([await submit(), await submit()]).toEqual([usual, usual])
  await answerApplicant(form, { 姓名: father.name, 证件号: father.idNumber })
  openDialog.mockResolvedValueOnce(true).mockResolvedValueOnce(false)
  expect(await submit()).toEqual([...usual, expect.stringContaining('如果换了人')])
  expect(sentTo('insured/addPolicy')).toHaveLength(2)
})

test('a family goes out unasked that has lost one of those of whom its questionnaire speaks', async () => {
  const form = await openForm(million, '&questionnaireId=Q7', asFamily)
  agree(form)
  await answerApplicant(form, applicant)
  const birth = { 证件类型: '出生证明', 出生日期: child.birthday, 性别: '女' }
  for (const place of [1, 2]) {
    form.add()
    await answerInsured(form, place, {
      与投保人的关系: '子女',
      姓名: people[place].name,
      ...birth,
      证件号: `T13${place}`,
    })
  }
  demo.answer('insured/addPolicy', 'refused', 1)
  await form.submission.submit()
  await form.remove(1)
  openDialog.mockClear()
  await form.submission.submit()
  expect(told()).toEqual(['请确认信息是否正确', ...paid])
})

test('a family to which somebody is added before it has gone out does so unasked', async () => {
  const form = await openForm(million, '&questionnaireId=Q7', asFamily)
  agree(form)
  await answerApplicant(form, applicant)
  openDialog.mockResolvedValueOnce(false)
  await form.submission.submit()
  form.add()
  await answerInsured(form, 1, { 与投保人的关系: '子女', 姓名: child.name, 证件号: child.idNumber })
  openDialog.mockClear()
  await form.submission.submit()
  expect(told()).toEqual(['请确认信息是否正确', ...paid])
})

test('who shows another paper than an id card is priced by the sex that is chosen', async () => {
  const form = await openForm(million, '', asFamily)
  const [person] = form.application.value!.insured
  await answerInsured(form, 0, { 与投保人的关系: '子女', 证件号: child.idNumber })
  expect(sexes([person.priced!])).toEqual(['女'])
  await answerInsured(form, 0, { 证件类型: '户口本' })
  expect([person.answers.gender, ...sexes([person.priced!])]).toEqual(['男', '男'])
})

test('a child without an id card is known by the birthday, whatever stands in the number', async () => {
  const form = await openForm(million)
  const { answers } = form.application.value!.insured[0]
  const price = () => form.application.value!.insured[0].priced!.birthday
  await answerApplicant(form, applicant)
  await answerInsured(form, 0, { 与投保人的关系: '子女', 姓名: child.name, 证件号: child.idNumber })
  expect([price(), answers.age]).toEqual([child.birthday, String(getAge(child.birthday))])
  await answerInsured(form, 0, { 证件类型: '户口本' })
  expect(answers).toMatchObject({ idNo: '', birthday: child.birthday })
  await answerInsured(form, 0, { 证件号: father.idNumber, 出生日期: '2020-02-29' })
  expect([price(), answers.age]).toEqual(['2020-02-29', String(getAge('2020-02-29'))])
})

/** What the form would refuse now. */
const fault = ({ application }: OwnForm) => submissionFault(application.value!)?.text

const home = { 所在地: '河北省', 详细地址: '中山东路118号' }
const body = { '身高(厘米)': '165', '体重(公斤)': '52' }

/** An application that lacks nothing. */
async function forWards() {
  const form = await openForm(wards)
  agree(form)
  await answerApplicant(form, { ...applicant, ...home, 证件是否长期: '是' })
  await answerInsured(form, 0, { ...body, 职业: '内勤人员' })
  return form
}

test.each([
  [{ '身高(厘米)': '' }, '请输入第1个被保人的身高(厘米)'],
  [{ '身高(厘米)': '170cm' }, '第1个被保人的身高(厘米)只能输入数字'],
  [{ '身高(厘米)': '281' }, '第1个被保人的身高(厘米)范围是30~280'],
  [{ '体重(公斤)': '19.9' }, '第1个被保人的体重(公斤)范围是20~180'],
  [{ '身高(厘米)': '30', '体重(公斤)': ' 180 ' }, undefined],
])('an insured applicant with %j: %s', async (answers, text) => {
  const form = await forWards()
  await answerInsured(form, 0, answers)
  expect(fault(form)).toBe(text)
})

test('the paper of another person may end unknown only if it is an id card', async () => {
  const form = await forWards()
  const daughter = { 与投保人的关系: '子女', 姓名: child.name, 证件号: child.idNumber }
  await answerInsured(form, 0, { ...daughter, 手机号码: '1390000', ...home })
  expect(fault(form)).toBe('第1个被保人的手机号码格式不正确')
  await answerInsured(form, 0, { 手机号码: child.phone, '身高(厘米)': '1m2' })
  expect(fault(form)).toBe('第1个被保人的身高(厘米)格式不正确')
  await answerInsured(form, 0, body)
  expect(fault(form)).toBeUndefined()
  await answerInsured(form, 0, { 证件类型: '户口本', 证件号: child.idNumber })
  expect(fault(form)).toBe('请将第1个被保人的证件结束日期填写')
  await answerApplicant(form, { 证件是否长期: '否' })
  expect(fault(form)).toBe('请填写投保人的证件结束日期')
})

test('the social security is advised against where its card may not be taken', async () => {
  const choose = (product: Product) =>
    chooseAt(
      parametersOf(product.mainRisk).find(({ name }) => name === '就诊范围')!,
      2,
    )
  const form = await openForm(wards, '', choose)
  await answerInsured(form, 0, { 有无社保: '无' })
  await answerInsured(form, 0, { 有无社保: '有' })
  expect(told()).toEqual([expect.stringContaining('报销比例为60%')])
})

describe('the graded notice', () => {
  /** "有/部分有" */
  async function concerned(form: OwnForm) {
    const submitting = form.submission.submit()
    await vi.waitFor(() => expect(form.submission.notice.shown.value).toBe(true))
    form.submission.notice.close('concern')
    await submitting
  }

  /** The insurer's page is done. */
  async function comeBack(grade = 'A') {
    navigateTo(`/pages/product/FXInfoSubmit?serialNo=7&GradedHealthNoticeSerialNo=G7${grade}`)
    const unit = runPage(useFormReturn)
    await settled()
    return unit
  }

  test('takes one person only', async () => {
    const form = await forWards()
    form.add()
    await answerInsured(form, 1, { 姓名: child.name, 证件号: child.idNumber, 手机号码: child.phone, ...home, ...body })
    await answerInsured(form, 1, { 职业: '学生' })
    await concerned(form)
    expect([told(), sale.FXSunInfo.read()]).toEqual([['健康告知中存在是，家庭单不允许投保。'], undefined])
  })

  test('lets the application go on that has waited for it', async () => {
    await concerned(await forWards())
    const waiting = sale.FXSunInfo.read()!
    expect([topPage.value!.route, informUrl.read()]).toEqual([
      '/pages/inform/informWV',
      expect.stringContaining('/2.0/FXInform/index.html?token=a token'),
    ])
    await comeBack()
    await vi.waitFor(() => expect(topPage.value!.route).toBe(minePage))
    expect(sentTo('insertFuxing')).toEqual([{ ...waiting, serialNo: '7', questionnaireId: 'G7A' }])
    expect(told()).toEqual(paid)
    const { name, idNumber: idNo, birthday } = mother
    const [payer, self] = waiting.apiZhonganClientList as object[]
    expect(payer).toMatchObject({ clientType: '0', province: '河北省:130000', provinceP: '河北省:130000', gender: '1' })
    expect(self).toMatchObject({ clientType: '00', name, idNo, birthday, validate: '9999-12-31', isInsure: 'Y' })

    const { rest } = await comeBack()
    expect([rest.value!.text, sentTo('insertFuxing')]).toEqual(['没有待提交的投保信息', [expect.anything()]])
  })

  test('isn’t opened for what is submitted already, unless the agent wants it submitted once more', async () => {
    const form = await forWards()
    demo.answer('getPayUrl', 'refused', 1)
    const submitting = form.submission.submit()
    await vi.waitFor(() => expect(form.submission.notice.shown.value).toBe(true))
    form.submission.notice.close('none')
    await submitting
    await answerApplicant(form, { 手机号码: father.phone })
    openDialog.mockResolvedValueOnce(false)
    await concerned(form)
    expect(told().at(-1)).toContain('已提交过')
    expect(topPage.value!.route).toBe(`/pages/product/${wards}`)
  })

  test('that was left open overnight sends nothing that begins on a day gone by', async () => {
    await concerned(await forWards())
    vi.setSystemTime(Date.now() + 86_400_000)
    const { rest } = await comeBack()
    expect([rest.value!.text, sentTo('insertFuxing')]).toEqual(['生效日期已过，请重新提交', []])
    rest.value!.offer.run()
    expect(topPage.value!.route).toBe(`/pages/product/${wards}`)
  })

  test('leads back to itself when the insurer refuses, with the application kept', async () => {
    await concerned(await forWards())
    await comeBack('D')
    expect(told()).toEqual([expect.stringContaining('暂不能承保')])
    expect(topPage.value!.route).toBe('/pages/inform/informWV')
    await comeBack()
    await vi.waitFor(() => expect(topPage.value!.route).toBe(minePage))
  })

  test('leads to the payment again if that has failed', async () => {
    await concerned(await forWards())
    demo.answer('getPayUrl', 'refused', 1)
    const { rest } = await comeBack()
    await vi.waitFor(() => expect(rest.value?.offer.text).toBe('去支付'))
    expect(rest.value!.text).toMatch(/保费[1-9]\d*\.\d\d元/)
    await rest.value!.offer.run()
    expect([openBrowser.mock.calls.length, sentTo('insertFuxing').length]).toEqual([1, 1])
    expect(topPage.value!.route).toBe(minePage)
  })

  test('sends the application again after a lost reply: without it nobody can pay', async () => {
    await concerned(await forWards())
    demo.answer('insertFuxing', 'lost', 1)
    const { rest } = await comeBack()
    await vi.waitFor(() => expect(rest.value?.text).toContain('无法支付'))
    await rest.value!.offer.run()
    expect([topPage.value!.route, sentTo('insertFuxing').length]).toEqual([minePage, 2])
    expect(told()).toEqual(paid)
  })
})
