import { beforeEach, expect, test, vi } from 'vitest'
import { requestOccupations } from '@/components/occupation/useOccupationPicker'
import { namedCodes } from '@/domain/codes'
import { todayText } from '@/domain/date'
import { newApplication } from '@/domain/productForms/application'
import { chooseAt, parametersOf } from '@/domain/trial/choices'
import type { Product } from '@/domain/trial/product'
import type { LinkCard } from '@/platform/share'
import { navigateBack, topPage } from '@/navigator'
import type { ProductForm } from '@/productForms'
import { minePage } from '@/routes'
import type { Demo } from '../demo'
import { people } from '../demo/people'
import { hurry, notices, sentTo, signIn, startApp, stopAging } from './app'
import { agree, answerApplicant, answerInsured, openForm, type OwnForm } from './ownForm'

const { openDialog, openBrowser, sendCard } = vi.hoisted(() => ({
  openDialog: vi.fn(),
  openBrowser: vi.fn(),
  sendCard: vi.fn(),
}))
vi.mock('@/frame/dialog', () => ({ openDialog, closeDialog() {} }))
vi.mock('@/platform/systemBrowser', () => ({ openBrowser }))
vi.mock('@/platform/share', () => ({ prepareCard: async (card: LinkCard) => () => sendCard(card) }))

let demo: Demo
beforeEach(async () => {
  stopAging()
  hurry()
  vi.resetAllMocks()
  openDialog.mockResolvedValue(true)
  openBrowser.mockResolvedValue(true)
  demo = startApp()
  await signIn(demo)
})

const told = () => openDialog.mock.calls.map(([{ text }]) => text)
const premiums = ({ application }: OwnForm) => application.value!.insured.map(({ premium }) => Number(premium))

const [, , son, , , , , , child] = people
const mother = people[0]
const email = 'liu@example.com'
const cover = { cvaliDate: '2027-01-02', endDate: '2028-01-01' }

test('the social security of whoever is insured sets the price of hospital cover', async () => {
  const form = await openForm('19196c4de9f348bdaea9fa256c043829')
  agree(form)
  await answerApplicant(form, { 姓名: son.name, 身份证: son.idNumber, 手机号码: son.phone, 邮箱: email })
  const [usual] = premiums(form)
  await answerApplicant(form, { 有无社保: '无社保' })
  expect(premiums(form)[0]).toBeCloseTo(usual * 1.8)

  await form.submission.submit()
  const payer = { appntName: son.name, appntIdno: son.idNumber, appntPhone: son.phone, appntEmail: email }
  const identified = { insureIdtype: '01', riskJson: expect.stringContaining(`"birthday":"${son.birthday}"`) }
  const self = { insureName: son.name, insureIdno: son.idNumber, insuredPhone: son.phone, insureEmail: email }
  expect(sentTo('new/addPolicy')).toEqual([
    {
      productId: '19196c4de9f348bdaea9fa256c043829',
      ...cover,
      apiInsuredNewAppnt: { ...payer, appntMedicareInd: '0', appntIdtype: '01' },
      apiInsuredNewInsureList: [{ relation: '01', ...self, ...identified }],
    },
  ])
  const [{ id }] = demo.applications
  const [[address]] = openBrowser.mock.calls
  expect(address).toContain(`/2.0/YTPay/index.html?checkNo=${id}&payApplyNo=Z${id}&timeStamp=`)
  expect((await demo.fetch(new Request(address))).headers.get('location')).toContain(`/insurer/payment?id=${id}`)
  expect(topPage.value!.route).toBe(minePage)
})

test('hospital cover begins with the social security that was priced on the product’s page', async () => {
  const without = ({ mainRisk }: Product) =>
    void chooseAt(
      parametersOf(mainRisk).find(({ name }) => name === '社保')!,
      1,
    )
  const { applicant, insured } = (await openForm('19196c4de9f348bdaea9fa256c043829', '', without)).application.value!
  expect([applicant.appntMedicareInd, insured[0].answers.shebao]).toEqual(['无社保', '无社保'])
})

test('somebody else is insured for hospital costs with answers of their own', async () => {
  const form = await openForm('19196c4de9f348bdaea9fa256c043829')
  agree(form)
  const applicant = { 姓名: son.name, 身份证: son.idNumber, 手机号码: son.phone, 邮箱: email, 有无社保: '无社保' }
  await answerApplicant(form, applicant)
  const about = { 与投保人的关系: '父母', 姓名: mother.name, 身份证件号: mother.idNumber, 邮箱: email }
  await answerInsured(form, 0, about)
  const [usual] = premiums(form)
  await form.submission.submit()
  await answerInsured(form, 0, { 手机号码: '1390000', 有无社保: '无社保' })
  await form.submission.submit()
  expect(told()).toEqual(['请将被保人的手机号码填写', '被保人的手机号码格式不正确'])
  expect(premiums(form)[0]).toBeCloseTo(usual * 1.8)

  await answerInsured(form, 0, { 手机号码: mother.phone })
  await form.submission.submit()
  const [{ apiInsuredNewInsureList }] = sentTo('new/addPolicy')
  expect(apiInsuredNewInsureList).toEqual([
    {
      relation: '50',
      insureName: mother.name,
      insureIdno: mother.idNumber,
      insuredPhone: mother.phone,
      insureEmail: email,
      shebao: '50',
      insureIdtype: '01',
      riskJson: expect.stringContaining(`"birthday":"${mother.birthday}"`),
    },
  ])
  expect(demo.applications[0].answers).toMatchObject({ appntName: son.name, insuredName: mother.name })
})

test('a family is insured for visits to the doctor, each at their own price', async () => {
  const form = await openForm('98bdd85776ac45cd9ccce521b4e9665d')
  agree(form)
  await answerApplicant(form, { 姓名: son.name, 身份证: son.idNumber, 手机号码: son.phone, 邮箱: email })
  const [usual] = premiums(form)
  await answerInsured(form, 0, { 有无社保: '无' })
  expect(premiums(form)[0]).toBeCloseTo(usual * 1.4, 1)
  for (let persons = 1; persons < 6; persons++) form.add()
  expect(form.application.value!.insured).toHaveLength(5)
  for (const { id } of form.application.value!.insured.slice(2)) await form.remove(id)
  await answerInsured(form, 1, { 姓名: child.name, 身份证件号: child.idNumber, 手机号码: son.phone })

  await form.submission.submit()
  const [{ apiZhonganClientList: clients, ...rest }] = sentTo('addMoreInsured')
  expect(rest).toEqual({ productId: '98bdd85776ac45cd9ccce521b4e9665d', ...cover })
  const { name, idNumber: idNo, phone, birthday } = son
  const priced = expect.objectContaining({ mainRisk: expect.anything() })
  const insured = { identity: '1', idType: '01', apiRateComputeVO: priced }
  expect(clients).toEqual([
    { clientType: '0', identity: '0', idType: '01', name, idNo, phone, email, birthday },
    { clientType: '1', ...insured, name, idNo, phone, birthday },
    {
      clientType: '2',
      ...insured,
      name: child.name,
      idNo: child.idNumber,
      phone,
      birthday: child.birthday,
      isInsure: '1',
    },
  ])
  expect(sendCard).toHaveBeenCalledWith(
    expect.objectContaining({ href: expect.stringContaining(`payment?id=${demo.applications[0].id}`) }),
  )
})

test('an accepted application without a link to its payment is paid from the order list', async () => {
  const form = await openForm('98bdd85776ac45cd9ccce521b4e9665d')
  agree(form)
  await answerApplicant(form, { 姓名: son.name, 身份证: son.idNumber, 手机号码: son.phone, 邮箱: email })
  vi.mocked(fetch).mockResolvedValueOnce(Response.json({ code: 200, data: { type: 0, message: null } }))
  await form.submission.submit()
  expect(sendCard).not.toHaveBeenCalled()
  expect(told().at(-1)).toBe('投保单已提交，请到全部投保单列表查看并支付。')
  expect(topPage.value!.route).toBe(minePage)
})

test('an accepted application that lacks what its payment needs opens no page', async () => {
  const form = await openForm('19196c4de9f348bdaea9fa256c043829')
  agree(form)
  await answerApplicant(form, { 姓名: son.name, 身份证: son.idNumber, 手机号码: son.phone, 邮箱: email })
  vi.mocked(fetch).mockResolvedValueOnce(Response.json({ code: 200, data: { type: 0, insuredUrl: null } }))
  await form.submission.submit()
  expect(openBrowser).not.toHaveBeenCalled()
  expect(notices.at(-1)).toBe('没有收到支付地址，请到全部投保单列表支付')
})

const company = {
  企业名称: '石家庄万顺物流有限公司',
  统一社会信用代码: '91130102MA07ABCDEX',
  手机号码: son.phone,
  联系人姓名: son.name,
  联系人身份证件号: son.idNumber,
  办公电话: '0311-82345678-12',
  地址信息: '石家庄市长安区中山东路118号',
  邮政编码: '050000',
}

test('a company insures its staff, each with a plan and an occupation', async () => {
  const form = await openForm('8b8323d7ce6342d98288e6cd1194c9ac')
  agree(form)
  expect(sentTo('productComputeChange')).toEqual([{ productId: '8b8323d7ce6342d98288e6cd1194c9ac', birthday: '' }])
  await answerApplicant(form, company)
  const staff = { 姓名: son.name, 身份证件号: son.idNumber, 职业: '厨师' }
  await answerInsured(form, 0, staff)
  form.add()
  await answerInsured(form, 1, staff)
  await form.submission.submit()
  await answerInsured(form, 1, { 姓名: mother.name, 身份证件号: mother.idNumber })
  await answerInsured(form, 1, { 方案: '百万医疗方案' })
  expect(form.application.value!.insured[1].answers.occupation).toBe('')
  await form.submission.submit()
  await answerInsured(form, 1, { 职业: '会计师' })
  form.application.value!.others.email = email
  await form.submission.submit()
  expect(told()).toEqual([
    '第2个被保人的身份证件号与其他被保人重复',
    '请将第2个被保人的职业填写',
    '请确认信息是否正确',
    '提交成功，开始支付。',
  ])

  const [body] = sentTo('tkGroup/add')
  const startDate = cover.cvaliDate.replace(/-0/g, '-')
  expect(body).toMatchObject({ productId: '8b8323d7ce6342d98288e6cd1194c9ac', amount: 200000, premium: 500, startDate })
  expect(body.applicant).toMatchObject({ name: company.企业名称, email, type: '2', certiType: '4' })
  const [first, second] = body.insuredList
  expect(first).not.toHaveProperty('planCode')
  expect(first).toMatchObject({ planName: '意外基础方案', premium: 100, birthday: son.birthday, sex: '1', type: '3' })
  expect(second).toMatchObject({ planCode: 3, planName: '百万医疗方案', premium: 400, amount: 100000, sex: '2' })
  const [{ id }] = demo.applications
  const payment = { route: '/pages/product/paymentTKTX', query: { id, type: '1', premiums: '500.00' } }
  expect(topPage.value).toMatchObject(payment)
  // Back from the payment, the same application goes on to it, whatever was tried meanwhile: it isn't made a second time.
  navigateBack()
  await answerInsured(form, 1, { 方案: '意外基础方案', 职业: '厨师' })
  demo.answer('productComputeChange', 'refused')
  await answerInsured(form, 1, { 方案: '百万医疗方案', 职业: '会计师' })
  await form.submission.submit()
  expect(topPage.value).toMatchObject(payment)
  expect(sentTo('tkGroup/add')).toHaveLength(1)
})

test('says what is wrong with a company in the order of its checks', async () => {
  const form = await openForm('8b8323d7ce6342d98288e6cd1194c9ac')
  agree(form)
  const wrong = {
    统一社会信用代码: '91130102',
    联系人身份证件号: '110108',
    手机号码: '1390',
    // Long enough to keep a careless pattern busy for minutes.
    办公电话: `0311-${'2'.repeat(300)}x`,
  }
  await answerApplicant(form, { ...company, ...wrong, 邮政编码: '0500' })
  await answerInsured(form, 0, { 姓名: son.name, 身份证件号: son.idNumber, 职业: '会计师' })
  const { applicant, others } = form.application.value!
  const steps = [
    () => (others.email = 'liu'),
    () => (applicant.certiNo = company.统一社会信用代码),
    () => (applicant.contactCerNo = son.idNumber),
    () => (applicant.phone = son.phone),
    () => (applicant.officePhoneNumber = company.办公电话),
    () => (applicant.postCode = company.邮政编码),
  ]
  await form.submission.submit()
  for (const mend of steps) {
    mend()
    await form.submission.submit()
  }
  expect(told()).toEqual([
    '请填写电子邮箱',
    '投保人社会统一信用码不正确',
    '联系人身份证件号不正确',
    '投保人手机号格式不正确',
    '投保人办公电话格式不正确',
    '投保人邮政编码格式不正确',
    '电子邮箱格式不正确',
  ])
})

test('a company’s form opens, too, when its product comes without plans', async () => {
  const without = ({ mainRisk }: Product) => void (mainRisk!.parameterList = undefined)
  const { application } = await openForm('8b8323d7ce6342d98288e6cd1194c9ac', '', without)
  expect(application.value!.insured[0].answers.planCode).toBe('')
})

test('a company’s staff are priced once they are known, where the service has no premium before', async () => {
  const answer = vi.mocked(fetch).getMockImplementation()!
  vi.mocked(fetch).mockImplementation(async (address, init) => {
    const reply = await answer(address, init)
    if (!String(address).endsWith('productComputeChange') || JSON.parse(String(init!.body)).birthday) return reply
    const { code, data } = await reply.json()
    data.productRateVO.mainRisk.premium = null
    return Response.json({ code, data })
  })
  const form = await openForm('8b8323d7ce6342d98288e6cd1194c9ac')
  expect(form.premiums.missed.value).toBe(true)
  await answerInsured(form, 0, { 身份证件号: son.idNumber })
  expect([premiums(form), form.premiums.missed.value]).toEqual([[100], false])
})

test('some plans are for the occupations of the safest classes', async () => {
  const form = await openForm('8b8323d7ce6342d98288e6cd1194c9ac')
  const { first } = form.lines.value!
  const occupation = first.find(({ title }) => title === '职业')!
  const classes = () =>
    occupation.kind === 'occupation' && occupation.classes!(form.application.value!.insured[0].answers)
  expect(classes()).toBe('1,2,3,4')
  await answerInsured(form, 0, { 方案: '高端医疗方案' })
  expect(classes()).toBe('1,2')
  const found = async (level: string) =>
    JSON.stringify((await requestOccupations('8b8323d7ce6342d98288e6cd1194c9ac', '工程管理', level))!.data.data)
  expect(await found('1,2')).not.toContain('监理工程师')
  expect(await found('1,2,3,4')).toContain('监理工程师')
})

test('what was chosen on the product’s page is answered already', () => {
  const socialSecurity = { id: 'S', optionList: [{ checked: 0 }, { checked: 1 }] }
  const product = { id: '', mainRisk: { parameterList: [socialSecurity] } } as unknown as Product
  const options = namedCodes('1 有 | 0 无')
  const form = {
    cover: { from: [1] },
    applicant: [],
    insured: [{ title: '有无社保', key: 'isInsure', kind: 'choice', options }],
    parameters: { S: 'isInsure' },
  } as unknown as ProductForm
  expect(newApplication(form, { product, query: {}, today: todayText() }).insured[0].answers.isInsure).toBe('无')
})
