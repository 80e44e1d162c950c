import { beforeEach, describe, expect, it, test, vi } from 'vitest'
import { enter } from '@/components/rows/line'
import { useGroupPolicy } from '@/components/staff/useGroupPolicy'
import { applicantFacts, staffFacts } from '@/domain/groupPolicy'
import { notes } from '@/handover'
import { navigateBack, navigateTo, pressBack, topPage } from '@/navigator'
import { useStaffAddition } from '@/pages/mine/myOrderDetail_TK_AD'
import { lines, useStaffReplacement } from '@/pages/mine/myOrderDetail_TK_M'
import type { Page } from '@/page'
import { prompts } from '@/prompts'
import { signOut } from '@/session'
import type { Demo } from '../demo'
import { people } from '../demo/people'
import { policyIdOf } from '../demo/sale/companies'
import { runPage, sentTo, settled, signIn, startApp } from './app'
import { answer } from './ownForm'

const { openDialog } = vi.hoisted(() => ({ openDialog: vi.fn() }))
vi.mock('@/frame/dialog', () => ({ openDialog, closeDialog() {} }))

const orders = '/pages/mine/myOrdersNew'
const pageOf = (name: string) => `/pages/mine/myOrderDetail_TK${name}`

let demo: Demo
let policy: Demo['applications'][number]
beforeEach(async () => {
  vi.resetAllMocks()
  openDialog.mockResolvedValue(true)
  demo = startApp()
  await signIn(demo)
  policy = demo.applications.find(({ company, state }) => company && state === 'submitted')!
  navigateTo(orders)
})

const told = () => openDialog.mock.calls.map(([{ text }]) => text)

async function open<Unit>(name: string, use: (page: Page) => Unit) {
  navigateTo(`${pageOf(name)}?id=${policyIdOf(policy)}`)
  const unit = runPage(use)
  await settled()
  return unit
}

const [first, second, third, fourth, fifth, worker, other] = people

/** Somebody has joined while a page was open, which doesn't know of them. */
const joinElsewhere = ({ idNumber }: typeof fourth) =>
  policy.company!.insuredList.push({ contactCerNo: idNumber, planName: '百万医疗方案' })

test('shows who applied and who is insured, with a filler for what isn’t told', () => {
  const values = (facts: { value: string }[]) => facts.map(({ value }) => value)
  expect(values(applicantFacts({ applicant: { name: '万顺物流', phone: '' } }))).toEqual([
    '万顺物流',
    '0',
    '0',
    '0',
    '0',
  ])
  const occupation = '一般职业:00,-物流:0401,-快递员:040103,4'
  expect(values(staffFacts({ contactName: '张伟', occupation, premium: 50.5 }))).toEqual([
    '0',
    '张伟',
    '0',
    '一般职业-物流-快递员',
    '50.5元',
  ])
})

test('a policy that doesn’t come can be loaded again, one that has come stays, and none is asked for without its id', async () => {
  demo.answer('/queryInfo', 'refused', 1)
  const group = await open('', useGroupPolicy)
  expect([group.policy.value, group.state.value]).toEqual([undefined, 'failed'])
  await group.load()
  expect(group.policy.value!.insuredList).toHaveLength(3)
  demo.answer('/queryInfo', 'refused', 1)
  await group.load()
  expect([group.policy.value!.insuredList!.length, group.state.value]).toEqual([3, 'failed'])

  vi.mocked(fetch).mockClear()
  navigateTo(pageOf('_M'))
  expect(runPage(useStaffReplacement).group.lost).toContain('没有指定保单')
  expect(fetch).not.toHaveBeenCalled()
})

type Addition = ReturnType<typeof useStaffAddition>

async function join(unit: Addition, answers: Record<string, string>) {
  unit.add()
  await settled()
  await answer(unit.lines.value, unit.joining.value.at(-1)!.answers, answers)
}
const about = ({ name, idNumber }: typeof worker) => ({ 姓名: name, 身份证件号: idNumber, 职业: '厨师' })

describe('staff that joins', () => {
  it('is counted on from the staff that is insured, and has to be complete', async () => {
    const unit = await open('_AD', useStaffAddition)
    await unit.submit()
    await join(unit, {})
    await unit.submit()
    await answer(unit.lines.value, unit.joining.value[0].answers, { 姓名: '张伟', 身份证件号: '130602' })
    await unit.submit()
    await unit.remove(unit.joining.value[0].id)
    expect(told()).toEqual([
      '请最少新增一位员工!',
      '请将第4个被保人的姓名填写',
      '第4个被保人的身份证件号格式不正确',
      '是否删除被保人4',
    ])
    expect(sentTo('addBatch')).toEqual([])
  })

  it('is sent with the totals of all, and then paid for', async () => {
    const unit = await open('_AD', useStaffAddition)
    await join(unit, about(worker))
    await join(unit, { 方案: '百万医疗方案', ...about(other) })
    await unit.submit()

    const id = policyIdOf(policy)
    const [{ insuredList, ...body }] = sentTo('addBatch')
    const { startDate } = policy.company!
    const productId = policy.productId
    expect(body).toEqual({ batchFlag: 'A', productId, insuredId: id, amount: 500000, premium: 800, startDate })
    const [plain, better] = insuredList
    expect(plain).not.toHaveProperty('planCode')
    expect(plain).toMatchObject({ contactName: worker.name, birthday: worker.birthday, planName: '意外基础方案' })
    expect(better).toMatchObject({ contactCerNo: other.idNumber, planCode: 3, premium: 400, sex: '1', type: '3' })
    expect(told().at(-1)).toBe('提交成功人员:张伟；张伟；提交失败人员:暂无；是否支付？(以实际支付金额为准。)')
    const query = { id, type: '1', premiums: '500', AOrD: 'true' }
    expect(topPage.value).toMatchObject({ route: '/pages/product/paymentTKTX', query })

    const payment = `http://demo.test/2.0/insurer/payment?id=${id}`
    const pay = (method: string) => fetch(payment, { method }).then((reply) => reply.text())
    expect(await pay('GET')).toContain('保费500.00元')
    expect(await pay('POST')).toContain('支付成功')
  })

  it('isn’t sent again, unless it was refused', async () => {
    const unit = await open('_AD', useStaffAddition)
    joinElsewhere(fourth)
    await join(unit, about(worker))
    // Of two people with one name only the number tells who is meant.
    await join(unit, { ...about(fourth), 姓名: worker.name })
    await unit.submit()
    expect(told().at(-1)).toContain(`提交失败人员:张伟（${fourth.idNumber}）已在保；`)
    expect(unit.joining.value.map(unit.isDone)).toEqual([true, false])
    const isFixed = ({ answers }: (typeof unit.joining.value)[0]) =>
      unit.lines.value.every((line) => line.isFixed!(answers))
    expect(unit.joining.value.map(isFixed)).toEqual([true, false])
    navigateBack()

    await answer(unit.lines.value, unit.joining.value[1].answers, about(other))
    await unit.submit()
    expect(sentTo('addBatch')[1].insuredList).toMatchObject([{ contactCerNo: other.idNumber }])
    navigateBack()
    const payments = () => told().filter((text) => text === '是否支付？(以实际支付金额为准。)')
    await unit.submit()
    expect([sentTo('addBatch').length, payments().length]).toEqual([2, 1])
    navigateBack()

    // Who is refused costs nothing, and takes nothing off the bill.
    await join(unit, about(fifth))
    openDialog.mockImplementationOnce(async () => (joinElsewhere(fifth), true))
    await unit.submit()
    await unit.remove(unit.joining.value.at(-1)!.id)
    await unit.submit()
    expect([sentTo('addBatch').length, payments().length]).toEqual([3, 2])
    // Neither batch was paid.
    expect(topPage.value!.query.premiums).toBe('200.00')
    navigateBack()
    openDialog.mockResolvedValue(false)
    pressBack()
    await settled()
    expect([told().at(-1), topPage.value!.route]).toEqual([expect.stringContaining('保费未支付'), pageOf('_AD')])
  })

  it('is insured once only, whoever was on the staff, has joined from here or stands here twice', async () => {
    policy.company!.insuredList[1].contactCerNo = '11010519491231002x'
    const unit = await open('_AD', useStaffAddition)
    await join(unit, about(worker))
    await unit.submit()
    navigateBack()
    await join(unit, about(other))
    await join(unit, {})
    const repeats = []
    for (const idNumber of ['11010519491231002X', '110105491231002', worker.idNumber, other.idNumber]) {
      await answer(unit.lines.value, unit.joining.value[2].answers, about({ ...worker, idNumber }))
      await unit.submit()
      repeats.push(told().at(-1))
    }
    expect(repeats).toEqual(Array(4).fill('第6个被保人的身份证件号与其他被保人重复'))
    expect(sentTo('addBatch')).toHaveLength(1)
  })

  it.each([
    ['明', true],
    // Only the policy knows who of the two has joined.
    ['', false],
  ])('isn’t sent again where somebody was refused who has their name, and “%s” behind it', async (more, isKnown) => {
    const unit = await open('_AD', useStaffAddition)
    await join(unit, about(worker))
    await join(unit, { ...about(other), 姓名: worker.name + more })
    const data = {
      resultCode: 0,
      succMsg: `${worker.name}；`,
      errMsg: `${worker.name}${more}职业不符；`,
      endorPremium: 100,
    }
    vi.mocked(fetch).mockImplementationOnce(async () => (joinElsewhere(worker), Response.json({ code: 200, data })))
    await unit.submit()
    navigateBack()
    expect(unit.joining.value.map(unit.isDone)).toEqual([isKnown, false])
    await unit.submit()
    const sent = sentTo('addBatch').flatMap(({ insuredList }) => insuredList)
    expect(sent.filter(({ contactCerNo }) => contactCerNo === worker.idNumber)).toHaveLength(1)
  })

  it('is open when it was refused, whatever numbers the refusal holds', async () => {
    const unit = await open('_AD', useStaffAddition)
    await join(unit, about(worker))
    const data = { resultCode: 0, errMsg: `保单202701010000123：${worker.name}职业不符；` }
    vi.mocked(fetch).mockResolvedValueOnce(new Response(JSON.stringify({ code: 200, data })))
    await unit.submit()
    expect(unit.joining.value.map(unit.isDone)).toEqual([false])
  })

  it('waits for its price and for the plans', async () => {
    demo.answer('/productComputeChange', 'refused', 1)
    const unit = await open('_AD', useStaffAddition)
    expect([unit.application.value, unit.plans.missed.value]).toEqual([undefined, true])
    unit.plans.repeat()
    await settled()
    await join(unit, { 姓名: worker.name, 身份证件号: worker.idNumber })
    demo.answer('/productComputeChange', 'refused', 2)
    await answer(unit.lines.value, unit.joining.value[0].answers, { 职业: '厨师' })
    await unit.submit()
    expect(sentTo('addBatch')).toEqual([])
    await unit.submit()
    expect(sentTo('addBatch')).toHaveLength(1)
  })

  it('is looked for in the policy after a lost reply, and paid for where it has joined', async () => {
    const unit = await open('_AD', useStaffAddition)
    await join(unit, about(worker))
    demo.answer('/addBatch', 'http500', 1)
    await unit.submit()
    expect(told().at(-1)).toContain('人员可能已经变更')
    openDialog.mockResolvedValueOnce(false)
    pressBack()
    await vi.waitFor(() => expect(told().at(-1)).toContain('可能已经在保，保费还未支付'))
    openDialog.mockResolvedValueOnce(false)
    await unit.submit()
    expect(topPage.value).toMatchObject({ route: pageOf(''), query: { id: policyIdOf(policy) } })
    navigateBack()

    // Who was insured before it came was refused.
    await join(unit, { ...about(fourth), 姓名: '王芳' })
    openDialog.mockImplementationOnce(async () => (joinElsewhere(fourth), true))
    demo.answer('/addBatch', 'lost', 1)
    await unit.submit()
    expect(told().at(-1)).toBe(
      `提交成功人员:${worker.name}（${worker.idNumber}）；提交失败人员:王芳（${fourth.idNumber}）；是否支付？(以实际支付金额为准。)`,
    )
    expect(unit.joining.value.map(unit.isDone)).toEqual([true, false])
    expect(topPage.value).toMatchObject({ route: '/pages/product/paymentTKTX', query: { premiums: '100.00' } })
    expect(sentTo('addBatch')).toHaveLength(2)
    navigateBack()

    // By now it is known what became of the last one.
    openDialog.mockClear()
    await answer(unit.lines.value, unit.joining.value[1].answers, about(other))
    await unit.submit()
    expect(told()[0]).toBe('请确认信息是否正确')
  })

  it('has joined as it was sent, whatever was changed after the lost reply', async () => {
    const unit = await open('_AD', useStaffAddition)
    await join(unit, about(worker))
    demo.answer('/addBatch', 'lost', 1)
    demo.answer('/queryInfo', 'refused', 3)
    await unit.submit()
    await answer(unit.lines.value, unit.joining.value[0].answers, { 方案: '百万医疗方案', 职业: '厨师' })
    // The agent looks first: nothing goes out.
    openDialog.mockResolvedValueOnce(false)
    await unit.submit()
    navigateBack()
    await unit.submit()
    expect(told().at(-1)).toContain(`提交成功人员:${worker.name}`)
    expect(unit.joining.value[0].answers).toMatchObject({ planCode: '意外基础方案' })
    expect(topPage.value).toMatchObject({ route: '/pages/product/paymentTKTX', query: { premiums: '100.00' } })
    expect(sentTo('addBatch')).toHaveLength(1)
  })
})

describe('staff that is replaced', () => {
  const change = ({ places }: ReturnType<typeof useStaffReplacement>, position: number, answers: object) => {
    for (const [title, text] of Object.entries(answers)) {
      enter(
        lines.find((line) => line.title === title)!,
        places.value[position],
        text,
      )
    }
  }

  it('leaves its plan to somebody of another age and sex', async () => {
    const [leaves, stays] = policy.company!.insuredList
    Object.assign(leaves, { certificate: null })
    // Nobody can put that right here.
    Object.assign(stays, { occupation: '' })
    const unit = await open('_M', useStaffReplacement)
    change(unit, 0, { 姓名: worker.name, 身份证件号: worker.idNumber })
    change(unit, 2, { 身份证件号: other.idNumber })
    await unit.submit()

    const [{ insuredList, ...body }] = sentTo('replace')
    const { productId } = policy
    const { startDate } = policy.company!
    expect(body).toEqual({ productId, insuredId: policyIdOf(policy), amount: 300000, premium: 300, startDate })
    const joins = { contactName: worker.name, contactCerNo: worker.idNumber, birthday: worker.birthday, sex: '1' }
    expect(insuredList).toEqual([
      { ...leaves, batchFlag: 'D' },
      { ...leaves, ...joins, batchFlag: 'A' },
      expect.objectContaining({ contactCerNo: third.idNumber, batchFlag: 'D' }),
      expect.objectContaining({ contactName: third.name, contactCerNo: other.idNumber, batchFlag: 'A' }),
    ])
    expect(told().at(-1)).toBe(`${first.name}已换为${worker.name}；${third.name}已换为${third.name}`)
    expect(topPage.value!.route).toBe(orders)
    expect(policy.company!.insuredList[1]).toEqual(stays)
  })

  it('needs another id number, and everybody complete as far as the policy was', async () => {
    const [nameless, numberless, jobless] = policy.company!.insuredList
    Object.assign(nameless, { contactName: '', planName: null })
    Object.assign(numberless, { contactCerNo: null })
    Object.assign(jobless, { occupation: '' })
    const unit = await open('_M', useStaffReplacement)
    change(unit, 1, { 姓名: '' })
    await unit.submit()
    change(unit, 0, { 身份证件号: worker.idNumber })
    await unit.submit()
    change(unit, 0, { 身份证件号: first.idNumber.toLowerCase() })
    change(unit, 2, { 身份证件号: '130602' })
    await unit.submit()
    change(unit, 1, { 姓名: second.name })
    await unit.submit()
    change(unit, 2, { 身份证件号: worker.idNumber })
    await unit.submit()
    expect(told()).toEqual([
      '请最少修改一位员工的身份证号!',
      '请将第1个被保人的姓名填写',
      '请将第2个被保人的姓名填写',
      '第3个被保人的身份证件号格式不正确',
      '请将第3个被保人的职业填写',
    ])
  })

  it('can swap places, but nobody gets two', async () => {
    policy.company!.insuredList[1].contactCerNo = '11010519491231002x'
    const unit = await open('_M', useStaffReplacement)
    change(unit, 0, { 身份证件号: '11010519491231002X' })
    await unit.submit()
    change(unit, 1, { 身份证件号: worker.idNumber })
    change(unit, 2, { 身份证件号: worker.idNumber })
    await unit.submit()
    expect(told()).toEqual([1, 3].map((place) => `第${place}个被保人的身份证件号与其他被保人重复`))
    expect(sentTo('replace')).toEqual([])

    change(unit, 1, { 身份证件号: first.idNumber })
    change(unit, 2, { 身份证件号: third.idNumber })
    await unit.submit()
    expect(sentTo('replace')[0].insuredList).toHaveLength(4)
  })

  it('is looked for in the policy after a lost reply', async () => {
    const unit = await open('_M', useStaffReplacement)
    change(unit, 0, { 身份证件号: worker.idNumber })
    demo.answer('/replace', 'http500', 1)
    await unit.submit()
    expect(told().at(-1)).toContain('人员可能已经变更')
    demo.answer('/replace', 'lost', 1)
    await unit.submit()
    expect([told().at(-1), topPage.value!.route]).toEqual(['人员已变更', orders])
  })

  it('lets back ask a single question while it is submitted, though it was typed as well', async () => {
    const unit = await open('_M', useStaffReplacement)
    change(unit, 0, { 身份证件号: worker.idNumber })
    demo.answer('/replace', 'silent', 1)
    unit.submit()
    await vi.waitFor(() => expect(sentTo('/replace')).toHaveLength(1))
    pressBack()
    expect(prompts.questions.map(({ question }) => question.text)).toEqual([expect.stringContaining('正在提交')])
  })

  it('stays as it was typed when the insurer refuses, who changes nobody then', async () => {
    const unit = await open('_M', useStaffReplacement)
    joinElsewhere(fourth)
    change(unit, 0, { 身份证件号: fourth.idNumber })
    await unit.submit()
    expect(prompts.toast).toContain('已在保')
    expect(unit.places.value[0].contactCerNo).toBe(fourth.idNumber)
    expect(topPage.value!.route).toBe(pageOf('_M'))

    // The second has left meanwhile.
    const staff = policy.company!.insuredList
    staff.splice(1, 1)
    change(unit, 0, { 身份证件号: worker.idNumber })
    change(unit, 1, { 身份证件号: other.idNumber })
    await unit.submit()
    expect([prompts.toast, staff[0].contactCerNo]).toEqual([expect.stringContaining('已变更'), first.idNumber])
  })
})

test('a change whose reply the app didn’t live to see is looked for before the next one, in that policy only', async () => {
  notes.staffChanges.keep('another policy', 'unclear')
  const broken = await open('_AD', useStaffAddition)
  await join(broken, about(worker))
  demo.answer('/addBatch', 'silent', 1)
  broken.submit()
  await vi.waitFor(() => expect(sentTo('addBatch')).toHaveLength(1))
  signOut()
  await signIn(demo)
  navigateTo(orders)
  vi.mocked(fetch).mockClear()
  openDialog.mockClear()

  const unit = await open('_AD', useStaffAddition)
  await join(unit, about(worker))
  openDialog.mockResolvedValueOnce(false)
  await unit.submit()
  expect([told(), topPage.value!.route]).toEqual([[expect.stringContaining('请先查看保单中的人员')], pageOf('')])
  expect(sentTo('addBatch')).toEqual([])

  navigateBack()
  await unit.submit()
  expect(sentTo('addBatch')).toHaveLength(1)
  openDialog.mockClear()
  await open('_M', useStaffReplacement)
  expect([told(), notes.staffChanges.of('another policy')]).toEqual([[], 'unclear'])
})
