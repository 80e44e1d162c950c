import { beforeEach, describe, expect, test, vi } from 'vitest'
import { productServer } from '@/config'
import type { PolicyFacts } from '@/domain/facts/policy'
import type { Order } from '@/domain/orders/order'
import { totalPremium } from '@/domain/productForms/application'
import { openDialog } from '@/frame/dialog'
import { webUrl } from '@/handover'
import { formBody, http, type Envelope } from '@/http'
import { buttonsOf } from '@/insurers/orders'
import { loadPolicyView, policyViewRoutes } from '@/insurers/views'
import { navigateTo, topPage } from '@/navigator'
import { usePolicyView } from '@/pages/mine/policyView'
import type { Demo } from '../demo'
import { people } from '../demo/people'
import { hurry, runPage, signIn, startApp, stopAging } from './app'
import { agree, answerApplicant, answerInsured, openForm } from './ownForm'

vi.mock('@/frame/dialog', () => ({ openDialog: vi.fn(), closeDialog() {} }))
vi.mock('@/platform/systemBrowser', () => ({ openBrowser: async () => true }))
vi.mock('@/platform/share', () => ({ prepareCard: async () => async () => {} }))

const route = (end: string) => `/pages/mine/myOrderDetail_${end}`

/** What a view makes of a reply: "title: caption=value caption=value" for each card, section and person. */
async function view(end: string, reply: object, query = {}) {
  const { read } = await loadPolicyView(route(end))
  return told(await read(reply, query))
}

function told({ cards, sections = [], total }: PolicyFacts) {
  const groups = [...cards, ...sections].flatMap((group) => [group, ...(group.groups ?? [])])
  const lines = groups.map(({ title, facts }) =>
    [`${title}:`, ...facts.map(({ caption, value }) => `${caption}=${value}`)].join(' '),
  )
  return [...lines, ...(total ? [`${total.title}=${total.amount}`] : [])]
}

const clients = (premiums: number[]) => [
  { clientType: '0', name: '王' },
  ...premiums.map((sumPrem, position) => ({ clientType: position ? '3' : '1', sumPrem })),
]
const forFive = 'adc4f3dd73174177b2ba283de6000a31'
const forEight = 'c1a8ed05be9449409edd93727e93df93'

test.each([
  [forFive, [50, 50, 50, 50, 50], '150.00'],
  [forFive, [100, 100, 100, 100], '280.00'],
  [forEight, [100, 100, 100], '264.00'],
  [forEight, [100, 100, 100, 100, 100, 100], '510.00'],
  ['b7875053d59640b08a6f21cbaecb9c77', [100, 100], '200.00'],
  ['another product', [100, 100], '200.00'],
])('a group pays as much as in its application: %s %j', async (productId, premiums, total) => {
  const lines = await view('GR', { productId, prodZhonganClientList: clients(premiums) })
  expect(lines.at(-1)).toBe(`总保费=${total}`)
})

test('of an insured applicant only what is new is told, and nobody has the answers of somebody else', async () => {
  const jobCode = '一般职业:00,0-机关:0001,0-内勤人员:000101,1'
  const prodZhonganClientList = [
    { clientType: '3', sumPrem: 90, idNo: '2' },
    { clientType: '0', name: '王' },
    { clientType: 1, sumPrem: 88.5, jobCode },
  ]
  expect(await view('GR', { productId: forFive, cvaliDate: '2027-01-02', prodZhonganClientList })).toEqual([
    ': 保险起期=2027-01-02',
    '投保人信息: 姓名=王 身份证号码= 手机号码= 邮箱=',
    '被保人信息:',
    '第1被保人: 与投保人的关系=本人 职业=一般职业-机关-内勤人员 保费=88.5元',
    '第2被保人: 与投保人的关系=配偶 姓名=0 身份证件号=2 职业= 保费=90元',
    '受益人信息: 是否指定受益人=法定',
    '总保费=160.65',
  ])
})

test('persons without an applicant are no application yet', async () => {
  const lines = await view('GR', { productId: forFive, prodZhonganClientList: clients([100]).slice(1) })
  expect(lines[3]).toBe('第1被保人: 与投保人的关系= 姓名= 身份证件号= 职业= 保费=0元')
})

test('a car is told with its seats', async () => {
  const car = { licenseNo: '冀A12345', carVin: 'LSVAA49J132047371', seating: 7, carNew: 'N' }
  const lines = await view('GR', { productId: '6d55359d9f3a46c1bec465c5d8f2778a', ...car })
  expect(lines).toContain('全车驾乘人员意外险: 车牌号=冀A12345 车架号=LSVAA49J132047371 座位数=7 是否新车=否')
})

describe('a life policy of 8048', () => {
  test('tells what is insured first, and the applicant as the insured', async () => {
    const risk = [{ riskName: '重疾', insuDueDate: '终身', payDue: '20年', beamt: 300000, prem: '0' }]
    const appnt = [{ name: '王', idKind: '1', sex: 1 }]
    expect(await view('changsheng', { risk, appnt, insured: [], prem: 12.5 })).toEqual([
      '重疾: 保险期间=终身 缴费年期=20年 保额=300000元 保费=0元',
      '投保人信息: 姓名=王 证件类型=其他 证件号= 性别=女 出生日期= 邮编= 详细地址= 移动电话=',
      '被保人信息: 与投保人关系=本人',
      '总保费=12.5',
    ])
  })

  test('has empty rows for an applicant that is missing, but a sex for everybody else', async () => {
    const [applicant, insured] = await view('changsheng', { appnt: [], insured: [{ idKind: 0 }] })
    expect(applicant).toBe('投保人信息: 姓名= 证件类型= 证件号= 性别= 出生日期= 邮编= 详细地址= 移动电话=')
    expect(insured).toBe('被保人信息: 姓名= 证件类型=身份证 证件号= 性别=女 出生日期=')
  })
})

test('beneficiaries of 804601 are told one by one, unless the law names them', async () => {
  const apiHuaguiPolicyBenefList = [{ benefName: '王小', benefIdtype: '0', relationToInsured: '03', bnfLot: '60%' }]
  const insured = { apihuaguiPolicyInsurant: { insRelation: '00', insName: '王' } }
  const named = await view('huagui', { ensure: '105A', chargeYear: '0C', apiHuaguiPolicyBenefList, ...insured })
  expect(named[0]).toContain('份数=份 社保标记= 保险期间=终身 缴费年期=趸交')
  expect(named.slice(2)).toEqual([
    '被保人信息: 与投保人关系=本人',
    '受益人信息:',
    '第1受益人: 姓名=王小 证件类型=身份证 证件号= 性别= 出生日期= 收益比例=60% 与被保人关系=子女 证件有效期=',
    '保费=',
  ])
  const byLaw = await view('huagui', { benefType: 1, apiHuaguiPolicyBenefList })
  expect(byLaw.slice(2)).toEqual([
    '被保人信息: 姓名= 证件类型= 证件号= 性别= 出生日期= 详细地址= 与投保人关系= 移动电话=',
    '保费=',
  ])
})

test('a policy in the books tells its riders, and the persons also without any', async () => {
  const persons = {
    insuredDetailsList: [{ relationToApp: 3, insuredName: '李' }],
    beneficiaryDetailsList: [{ relationToInsured: '01', bnfOrder: 1 }, { bnfOrder: '2' }],
  }
  const riskDetailsList = [
    { riskName: '主', mainFlag: 1 },
    { riskName: '附', mainFlag: 'N', copies: '', prem: 3 },
  ]
  const lines = await view('new', { ...persons, riskDetailsList })
  expect(lines.slice(2)).toEqual([
    '被保人信息:',
    '第1被保人: 投被保人的关系=配偶 姓名=李 生日= 证件号= 手机号=',
    '受益人信息:',
    '第1受益人: 与被保人关系=配偶 姓名= 生日= 证件号码= 手机号= 受益比例= 受益顺序 =第一被保人',
    '第2受益人: 与被保人关系= 姓名= 生日= 证件号码= 手机号= 受益比例= 受益顺序 =第二被保人',
    '产品信息:',
    '附: 保费=3元 保额= 份数=1 缴费期间= 保险期间= 主附险标识 =附险',
  ])
  expect(await view('new', persons)).toEqual(lines.slice(0, -1))
})

test("a partner's policy adds up the first risks of all, and shows those of the first person", async () => {
  const risk = { riskName: '寿险', insureYear: 999, payYear: '0', sumPrem: 100 }
  const apiInsuredNewInsureList = [
    { relation: 0, apiPolicyRiskList: [risk, { riskName: '附加', payYear: '20', sumPrem: 7 }] },
    { relation: '9', insureIdtype: '3', apiPolicyRiskList: [{ riskName: '别的', sumPrem: '50.5' }] },
    {},
  ]
  expect(await view('YT', { cvaliDate: '2027-01-02', endDate: '', apiInsuredNewInsureList })).toEqual([
    ': 保险起期=2027-01-02',
    '寿险: 保险期间=终身 缴费期间=趸交 保费= 保额=',
    '附加: 保险期间= 缴费期间=20 保费= 保额=',
    '投保人信息: 姓名= 证件类型= 证件号码= 手机号码= 邮箱=',
    '被保人信息:',
    ': 与投保人的关系=本人 姓名= 证件类型=身份证 证件号码= 手机号码= 邮箱=',
    ': 与投保人的关系= 姓名= 证件类型=户口本 证件号码= 手机号码= 邮箱=',
    ': 与投保人的关系=本人 姓名= 证件类型=身份证 证件号码= 手机号码= 邮箱=',
    '总保费=150.50',
  ])
})

describe('of 8054', () => {
  const plan = { id: '45c26bac7f5c46afbba692d9e62885aa', optionList: [{ id: 'for families', checked: 1 }] }
  const riskJson = JSON.stringify({ mainRisk: { parameterList: [plan] } })

  test.each([
    [undefined, [100, 120], '209.00'],
    [undefined, [100, 100, 100, 100], '360.00'],
    ['46eb90d8ce7543ebbffd6fcd6d1b8242', [100, 100], '180.00'],
  ])('product %s costs %j together %s', async (productId, premiums, total) => {
    const lines = await view('AS', { productId, apiZhonganClientList: clients(premiums) })
    expect(lines.at(-1)).toBe(`总保费=${total}`)
  })

  test('the persons of a family are numbered', async () => {
    const family = [{ clientType: '0' }, { clientType: '5', riskJson }, { clientType: '2', isInsure: 0, idType: '01' }]
    expect(await view('AS', { cvaliDate: '2027-1-2', apiZhonganClientList: family })).toEqual([
      '投保人信息: 姓名=0 证件类型= 证件号=0 手机号码=0 电子邮箱=0',
      '被保人信息:',
      '第1被保人: 与投保人的关系=其他 姓名=0 证件类型= 证件号=0 有无社保= 保费=0元',
      '第2被保人: 与投保人的关系=配偶 姓名=0 证件类型=身份证 证件号=0 有无社保=无 保费=0元',
      '其他: 生效日期=2027-1-2 保险止期=',
      '总保费=0.00',
    ])
    expect((await view('AS', { apiZhonganClientList: clients([88.5]) }))[2]).toBe(
      ': 与投保人的关系=本人 有无社保= 保费=88.5元',
    )
  })
})

test('a birth certificate tells neither birthday nor sex, so the view of 8052 does', async () => {
  const child = { clientType: '3', name: '小', idNo: '1', birthday: '2021-08-19', gender: 'F', age: 5, isSmok: '0' }
  const persons = (idType: string) => ({ apiZhonganClientList: [{ clientType: '0' }, { ...child, idType }] })
  const [header, applicant, , born] = await view('ZA', persons('B'))
  expect(header).toBe('众安尊享e生2020版: 计划=个人版 保障期限=1年 生效日期= 保险止期=')
  expect(applicant).toContain('证件类型=身份证')
  expect(born).toContain(
    '证件类型=出生证明 证件号=1 出生日期=2021-08-19 性别=女 年龄=5 有无社保= 有无吸烟习惯/吸烟史=无',
  )
  expect((await view('ZA', persons('I')))[3]).toContain('证件类型=身份证 证件号=1 年龄=5')
})

describe('an operation of 8058', () => {
  const items = (values: Record<string, string>) => ({
    apiInsuredDataList: Object.entries(values).map(([itemId, dataLabel]) => ({ itemId, dataLabel })),
  })

  test.each([
    ['59', '与投保人关系=本人 邮箱= 国籍='],
    ['61', '与投保人关系=配偶 姓名=李 证件类型= 证件号= 出生日期= 年龄= 性别= 手机号= 地址= 邮箱= 国籍='],
    ['1', '与投保人关系= 邮箱= 国籍='],
  ])('is told with its patient: relation %s', async (relation, facts) => {
    const lines = await view('FC', items({ insured_applicant_relations: relation, insured_name: '李' }))
    expect(lines).toContain(`: ${facts}`)
    expect(lines.at(-1)).toBe('保费=')
  })

  test('is told without the codes, and unknown kinds not at all', async () => {
    const operation = {
      house_urban_area_of_china: '河北省:13-石家庄市:1301-长安区:130102',
      plc_medical_medical_instituion_name: '北-京医院',
      plc_medical_department: '骨科手术-603f66f8f19bf21566f2a3304',
      plan_code_id: '方案A-603c913b0efe914c935217699',
      plc_medical_operation_evel: '三级手术:32030-常规手术:32031',
    }
    const [, , , , known] = await view('FC', items(operation))
    expect(known).toBe(
      '保险信息: 省市县=河北省-石家庄市-长安区 选择医院=北-京医院 选择手术类型=骨科手术 方案=方案A 医疗机构等级= ' +
        '手术级别=三级手术-常规手术 医生姓名=',
    )
    const unknown = await view('FC', items({ ...operation, plc_medical_department: '骨科手术-1' }))
    expect(unknown[4]).toContain('选择手术类型= 方案=方案A')
  })
})

describe('in the app', () => {
  let demo: Demo
  beforeEach(async () => {
    stopAging()
    hurry()
    vi.mocked(openDialog).mockResolvedValue(true)
    demo = startApp()
    await signIn(demo)
  })

  async function open(address: string) {
    navigateTo(address)
    const unit = runPage(usePolicyView)
    await vi.waitFor(() => expect(unit.state.value).not.toBe('loading'), { interval: 2 })
    return unit
  }

  test.each([{ code: 500 }, { code: 200, data: null }])(
    'a policy that did not come can be asked for again: %j',
    async (body) => {
      vi.mocked(fetch).mockResolvedValueOnce(Response.json(body))
      const order = demo.applications.find(({ productId }) => productId === 'b7875053d59640b08a6f21cbaecb9c77')!
      const { data: policy, state, load } = await open(`${route('GR')}?id=${order.id}`)
      expect(state.value).toBe('failed')
      await load()
      expect(state.value).toBe('ready')
      expect(told(policy.value!)[1]).toContain(order.answers.appntName)
    },
  )

  test('the orders of every insurer lead to a view that knows the applicant', async () => {
    const reply = await http.post<Envelope<{ list: Order[] }>>(
      `${productServer}/api/page/queryPage`,
      { page: 1, size: 1000 },
      formBody,
    )
    const seen = new Set<string>()
    for (const order of reply!.data.data!.list) {
      const button = buttonsOf(order).find(([text]) => text === '查看')
      if (!button) expect.fail(`insurers/${order.insCode}/orders.ts has no button "查看"`)
      const [, , step] = button
      const address = 'page' in step ? step.page!.replace('{id}', order.id) : ''
      const [route] = address.split('?')
      if (seen.has(route) || !policyViewRoutes.includes(route)) continue
      seen.add(route)
      const { data: policy } = await open(address)
      expect(told(policy.value!).join(), route).toContain(order.appntName)
    }
    // No order leads to the view with electronic policies.
    expect([...seen].sort()).toEqual(policyViewRoutes.filter((page) => page !== route('ZA')).sort())
  })

  test('everybody who is insured with 8052 has an electronic policy, once it is in force', async () => {
    const { id } = demo.applications.find(({ productId }) => productId === 'b7ac38a5b5344d3ebeee4e851df1bc92')!
    const documentsAt = async (codes: string) => {
      const unit = await open(`${route('ZA')}?id=${id}&${codes}`)
      const persons = unit.data.value!.cards.flatMap(({ groups = [] }) => groups)
      return { ...unit, documents: persons.flatMap(({ document }) => document ?? []) }
    }
    expect((await documentsAt('insuredStatus=5&channelStatus=4')).documents).toEqual([])
    const { documents, openDocument } = await documentsAt('insuredStatus=5&channelStatus=5')
    await openDocument(documents[0])
    expect([topPage.value!.route, webUrl.read()]).toEqual(['/pages/product/webTo', expect.stringContaining('.pdf')])
  })

  const mobile = { 手机号码: '13900001000' }
  test.each([
    ['GR', forFive, '身份证号码', '身份证件号', { 职业: '教师' }],
    ['AS', '46eb90d8ce7543ebbffd6fcd6d1b8242', '证件号', '证件号', { 职业: '教师' }],
    ['ZA', 'b7ac38a5b5344d3ebeee4e851df1bc92', '证件号', '证件号', {}],
    ['new', '98bdd85776ac45cd9ccce521b4e9665d', '身份证', '身份证件号', mobile],
    ['YT', '19196c4de9f348bdaea9fa256c043829', '身份证', '身份证件号', { ...mobile, 邮箱: 'wang@example.com' }],
  ])(
    'what a form has sent comes back to %s with the same meaning',
    async (end, productId, payerId, insuredId, more) => {
      const [{ name, idNumber }, , father] = people
      const form = await openForm(productId)
      agree(form)
      const isEmail = (title: string) => title.endsWith('邮箱')
      const email = form.lines.value!.applicant.find((line) => isEmail(line.title))!.title
      const payer = {
        姓名: father.name,
        [payerId]: father.idNumber,
        手机号码: father.phone,
        [email]: 'liu@example.com',
      }
      await answerApplicant(form, payer)
      await answerInsured(form, 0, { 与投保人的关系: '父母', 姓名: name, [insuredId]: idNumber, ...more })
      const total = totalPremium(form.application.value!)
      await form.submission.submit()
      const { data: policy } = await open(`${route(end)}?id=${demo.applications[0].id}`)
      const lines = told(policy.value!)
      const applicant = lines.find((line) => line.startsWith('投保人信息'))!
      const insured = lines.find((line) => line.includes('关系='))!
      for (const text of Object.values(payer)) expect(applicant).toContain(text)
      for (const text of ['父母', name, idNumber]) expect(insured).toContain(text)
      expect(lines.join()).toContain(`总保费=${total}`)
    },
  )
})
