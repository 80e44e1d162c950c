import { beforeEach, describe, expect, test, vi } from 'vitest'
import { isOutdated, type PricedEntry } from '@/components/proposals/pricedEntry'
import type { ProductPicker } from '@/components/proposals/useProductPicker'
import { riskRows, type Entry } from '@/domain/proposals/entries'
import * as family from '@/domain/proposals/familyPlan'
import { comparisonFaults, comparisonRequest, newComparison } from '@/domain/proposals/comparison'
import { newPersonalPlan, personalPlanFaults } from '@/domain/proposals/personalPlan'
import { bornYearsAgo } from '@/domain/proposals/persons'
import { takePrice } from '@/domain/proposals/pricing'
import { bookTitle, type Faults } from '@/domain/proposals/submission'
import type { Product, RiskItem } from '@/domain/trial/product'
import { navigateBack, navigateTo, pressBack, topPage } from '@/navigator'
import { prompts } from '@/prompts'
import { usePersonalPlan } from '@/pages/threeP/prospectus/index'
import { useComparison } from '@/pages/threeP/prospectus/contrast'
import { useFamilyPlan } from '@/pages/threeP/prospectus/indexHome'
import { useHistory } from '@/pages/threeP/prospectus/list'
import type { Demo } from '../demo'
import { runPage, signIn, startApp } from './app'

const { openDialog } = vi.hoisted(() => ({ openDialog: vi.fn() }))
vi.mock('@/frame/dialog', () => ({ openDialog, closeDialog() {} }))

const pages = '/pages/threeP/prospectus'
const viewer = '/pages/product/createdPlan'
const passed = (milliseconds = 0) => vi.advanceTimersByTimeAsync(milliseconds)
const told = () => openDialog.mock.calls.map(([{ text }]) => text)

interface Asked {
  productId: string
  birthday?: string
  insureBirthday?: string
  mainRisk?: RiskItem
  additionalRiskList?: RiskItem[]
}
/** Trials wait until the test answers them; other services are the demo's. */
let trials: { asked: Asked; answer: (reply: object | 'lost') => Promise<unknown> }[]
const asked = () => trials.map((trial) => trial.asked)
let demo: Demo

beforeEach(async () => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  openDialog.mockReset().mockResolvedValue(true)
  trials = []
  demo = startApp()
  await signIn(demo)
  vi.mocked(fetch).mockImplementation((address, init) => {
    if (!String(address).endsWith('productComputeChange')) return demo.fetch(new Request(address, init))
    return new Promise((resolve, reject) => {
      const answer = (reply: object | 'lost') => {
        if (reply === 'lost') reject(new TypeError('offline'))
        else resolve(Response.json(reply))
        return passed()
      }
      trials.push({ asked: JSON.parse(String(init!.body)), answer })
    })
  })
})

const sexes = (type: number) => ({
  id: 's' + type,
  name: '性别',
  type,
  optionList: ['男', '女'].map((name) => ({ id: name, name, checked: 0 })),
})
const waiver = (lengthRiskLog = 'L') =>
  ({ riskName: '豁免', insured: '1', exemptFlag: '1', lengthRiskLog, parameterList: [sexes(5), sexes(6)] }) as RiskItem

function priced(computeResult: number, limits: Partial<Product> = {}, riders: RiskItem[] = []) {
  const mainRisk = { riskName: '金生', countName: '保额', parameterList: [sexes(5)] }
  return { code: 200, data: { productRateVO: { mainRisk, additionalRiskList: riders, computeResult, ...limits } } }
}

interface Editor<Group> {
  picker: ProductPicker & { open: (into: Group) => void }
  entries: { close: (confirmed?: boolean) => unknown }
}

/** Picks a product and answers both its trials; the panel on it is closed again. */
async function add<Group>({ picker, entries }: Editor<Group>, into: Group, id: string, reply = priced(100)) {
  picker.open(into)
  picker.pick({ id, prodName: id })
  await passed()
  await trials.at(-1)!.answer(reply)
  await passed()
  await trials.at(-1)!.answer(reply)
  entries.close()
  await passed(2000)
}

async function openPersonal(query = '') {
  navigateTo(`${pages}/index${query}`)
  const editor = runPage(usePersonalPlan)
  await passed()
  editor.picker.open(editor.plan)
  return editor
}

const premiums = (entries: PricedEntry[]) => entries.map(({ product }) => product.computeResult)

describe('a picked product', () => {
  test('is priced as it is usually sold, then for the persons, and opened', async () => {
    const { plan, picker, entries } = await openPersonal()
    const birthday = bornYearsAgo(18)
    picker.pick({ id: 'A' })
    await passed(5000)
    picker.pick({ id: 'B' })
    await passed()
    expect(asked()).toEqual([{ productId: 'A' }])

    await trials[0].answer(priced(100, {}, [waiver()]))
    await passed()
    expect(picker.shown.value).toBe(false)
    const { mainRisk, additionalRiskList, ...persons } = asked()[1]
    expect(persons).toEqual({ productId: 'A', birthday })
    const marks = (risk?: RiskItem) =>
      risk?.parameterList?.map(({ optionList }) => optionList.map(({ checked }) => checked))
    expect([marks(mainRisk), marks(additionalRiskList?.[0])]).toEqual([
      [[1, 0]],
      [
        [1, 0],
        [0, 0],
      ],
    ])
    await trials[1].answer(priced(200))
    expect([entries.panelShown.value, entries.opened.value?.entry.product.id]).toEqual([true, 'A'])
    expect(premiums(plan.entries)).toEqual([200])

    entries.close(true)
    await passed(2000)
    picker.open(plan)
    picker.pick({ id: 'A' })
    expect([prompts.toast, trials.length]).toEqual(['此产品已选择', 2])
  })

  test('that the insured is too old for goes after the second trial, by the limits known before', async () => {
    const { plan, picker, entries } = await openPersonal()
    picker.pick({ id: 'A', prodName: '童护' })
    await passed()
    await trials[0].answer(priced(100, { minBirthday: '2999/01/01 00:00:00' }))
    await passed()
    expect(plan.entries.length).toBe(1)
    await trials[1].answer({ code: 400, message: '年龄不符' })
    expect([plan.entries, entries.panelShown.value, prompts.toast]).toEqual([[], false, ''])
    expect(told()).toEqual(['童护,投保年龄选择有误，请重新选择！'])
  })

  test.each([
    ['refused', async () => trials[0].answer({ code: 400, message: '已下架' }), '已下架', true],
    ['not wanted any more', async () => (pressBack(), trials[0].answer(priced(1))), '', false],
  ])('that is %s stays out', async (_, end, notice, shown) => {
    const { plan, picker } = await openPersonal()
    topPage.value!.layers.push({ height: 1, back: () => (picker.shown.value = false) })
    picker.pick({ id: 'A' })
    await passed()
    await end()
    expect([plan.entries.length, prompts.toast, picker.shown.value]).toEqual([0, notice, shown])
  })

  test.each([
    ['another scheme', 1],
    ['the same one', 0],
  ])('has no part in a list that was opened meanwhile for %s', async (_, next) => {
    navigateTo(`${pages}/contrast`)
    const { comparison, picker } = runPage(useComparison)
    const { schemes } = comparison
    picker.open(schemes[0])
    picker.pick({ id: 'A' })
    await passed()
    picker.shown.value = false
    picker.open(schemes[next])
    picker.pick({ id: 'B' })
    await passed()
    await trials[0].answer(priced(100))
    expect([schemes.flatMap(({ entries }) => entries), picker.shown.value]).toEqual([[], true])
    await trials[1].answer(priced(200))
    expect(schemes[next].entries.map(({ product }) => product.id)).toEqual(['B'])
  })

  test('shapes nothing once its scheme is gone', async () => {
    navigateTo(`${pages}/contrast`)
    const { comparison, picker, entries, addScheme, removeScheme } = runPage(useComparison)
    addScheme()
    const [scheme] = comparison.schemes
    picker.open(scheme)
    picker.pick({ id: 'A' })
    await passed()
    await trials[0].answer(priced(100))
    await passed()
    await removeScheme(scheme)
    await trials[1].answer(priced(100))
    expect([comparison.schemes.length, entries.panelShown.value]).toEqual([2, false])
  })

  test('can come with the page’s address', async () => {
    const { plan } = await openPersonal('?productId=A&prodName=金生&prodSort=2')
    expect(asked()).toEqual([{ productId: 'A' }])
    await trials[0].answer(priced(1))
    expect(plan.entries[0].product).toMatchObject({ id: 'A', prodName: '金生', prodSort: '2' })
    // Before its price for the persons has come, there is nothing to lose.
    pressBack()
    expect(topPage.value?.route).not.toBe(`${pages}/index`)
  })
})

describe('when the persons change', () => {
  test('only the newest price of each product counts, and the book waits for it', async () => {
    const editor = await openPersonal()
    const { plan, submit } = editor
    await add(editor, plan, 'A')
    await add(editor, plan, 'B')
    plan.insured.name = '刘思远'
    trials = []
    plan.insured.sex = '女'
    await passed()
    plan.insured.birthday = '1990-05-01'
    await passed()
    submit()
    expect(asked().map(({ productId, birthday }) => productId + birthday)).toEqual([
      'A' + bornYearsAgo(18),
      'B' + bornYearsAgo(18),
      'A1990-05-01',
      'B1990-05-01',
    ])
    await trials[3].answer(priced(42))
    expect(plan.entries.map(isOutdated)).toEqual([true, false])
    await trials[2].answer(priced(41))
    await trials[0].answer(priced(10))
    expect(premiums(plan.entries)).toEqual([41, 42])
    await vi.waitFor(() => expect(topPage.value!.route).toBe(viewer))
    expect(JSON.parse(decodeURIComponent(topPage.value!.query.obj)).path).toMatch(/\/book\?id=\d+$/)
  })

  test('a book that lay open overnight goes out at the prices of today, with all that was taken', async () => {
    const editor = await openPersonal()
    const { plan, submit } = editor
    await add(editor, plan, 'A', priced(100, {}, [waiver('X')]))
    plan.insured.name = '刘思远'
    vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'Date'], now: Date.now() + 86_400_000 })
    submit()
    await passed()
    expect(trials[2].asked.additionalRiskList![0].insured).toBe('1')
    await trials[2].answer(priced(101))
    await vi.waitFor(() => expect(topPage.value!.route).toBe(viewer))
    expect(demo.proposals[0].premium).toBe('101.00')
  })

  test.each<[string, object | 'lost', string]>([
    ['lost', 'lost', '网络连接失败，请检查网络'],
    ['refused without a word', { code: 400 }, '保费试算失败，请重试'],
  ])('a price that is %s stops the book until one comes', async (_, reply, reason) => {
    const editor = await openPersonal()
    const { plan, submit, entries } = editor
    await add(editor, plan, 'A')
    plan.insured.name = '刘思远'
    plan.insured.sex = '女'
    await passed()
    await trials[2].answer(reply)
    await submit()
    expect([prompts.toast, topPage.value!.route]).toEqual([`第1个产品\n\r${reason}`, `${pages}/index`])

    entries.retry(plan, plan.entries[0])
    await passed()
    await trials[3].answer(priced(5))
    submit()
    await vi.waitFor(() => expect(topPage.value!.route).toBe(viewer))
  })

  test('waivers go with the applicant; the panel may still take those of the insured', async () => {
    const editor = await openPersonal()
    const { plan, entries } = editor
    await add(editor, plan, 'A', priced(100, { minInsureBirthday: '1960-01-01' }, [waiver('X')]))
    const taken = () => trials.at(-1)!.asked.additionalRiskList![0].insured
    expect(taken()).toBe('1')
    plan.hasApplicant = true
    await passed()
    expect([taken(), trials.at(-1)!.asked.insureBirthday]).toEqual(['1', bornYearsAgo(18)])
    plan.applicant.birthday = '1950-01-01'
    await passed()
    expect([taken(), prompts.toast]).toEqual([0, '投保人年龄不符合豁免险投保要求'])

    await trials.at(-1)!.answer(priced(100, {}, [waiver('X')]))
    plan.hasApplicant = false
    await passed()
    expect([taken(), trials.at(-1)!.asked.insureBirthday]).toEqual([0, undefined])
    expect(prompts.toast).toBe('投保人与被投保人是同一人时不能投保豁免')
    await trials.at(-1)!.answer(priced(100, {}, [waiver('X')]))
    entries.open(plan, plan.entries[0])
    entries.shape()
    await passed()
    expect(taken()).toBe('1')
  })
})

test('a product that goes by itself while the agent deletes it takes no other along', async () => {
  const editor = await openPersonal()
  const { plan, entries } = editor
  await add(editor, plan, 'A', priced(100, { minBirthday: '2000-01-01' }))
  await add(editor, plan, 'B')
  plan.insured.birthday = '1990-05-01'
  await passed()
  openDialog.mockImplementationOnce(async () => {
    await trials.at(-1)!.answer(priced(100))
    await trials.at(-2)!.answer(priced(100))
    return true
  })
  await entries.remove(plan, plan.entries[0])
  expect(plan.entries.map(({ product }) => product.id)).toEqual(['B'])
})

describe('the trial panel', () => {
  async function shape(reply: object | 'lost') {
    const editor = await openPersonal()
    const { plan, entries } = editor
    await add(editor, plan, 'A')
    entries.open(plan, plan.entries[0])
    plan.entries[0].product.mainRisk!.amount = 7
    entries.shape()
    await passed()
    await trials.at(-1)!.answer(reply)
    return { entries, state: () => [plan.entries[0].product.computeResult, plan.entries[0].tip] }
  }

  test('that is closed leaves what was priced, and takes back what was not unless it was confirmed', async () => {
    const done = await shape(priced(300))
    await done.entries.close()
    expect(done.state()).toEqual([300, ''])

    const refused = await shape({ code: 400, message: '超限' })
    expect(refused.state()).toEqual([100, '超限'])
    await refused.entries.close()
    expect(refused.state()).toEqual([100, ''])

    const confirmed = await shape({ code: 400, message: '超限' })
    await confirmed.entries.close(true)
    expect(confirmed.state()).toEqual([100, '超限'])
  })

  test('that is opened while a price is on its way doesn’t take the one before for it', async () => {
    const editor = await openPersonal()
    const { plan, entries } = editor
    await add(editor, plan, 'A')
    plan.insured.birthday = bornYearsAgo(40)
    await passed()
    entries.open(plan, plan.entries[0])
    await trials.at(-1)!.answer({ code: 400, message: '超限' })
    await entries.close()
    expect(plan.entries[0].tip).toBe('超限')
  })

  test('that is closed before the first price for the persons has failed doesn’t take the usual one for it', async () => {
    const { plan, entries, picker } = await openPersonal()
    picker.pick({ id: 'A' })
    await passed()
    await trials[0].answer(priced(100))
    entries.open(plan, plan.entries[0])
    entries.close()
    await passed()
    await trials[1].answer({ code: 400, message: '超限' })
    expect(plan.entries[0].tip).toBe('超限')
  })
})

describe('a family', () => {
  const relations = ['本人', '配偶', '儿子', '女儿', '父亲', '母亲', '其他', '侄子'].map((relation, id) => ({
    id,
    relation,
  }))
  function household(others: number) {
    const plan = { ...family.newFamilyPlan<Entry>(), relations }
    for (let i = 0; i < others; i++) family.addMember(plan, plan.members[0])
    return plan
  }

  test('tells the sexes by the relations', () => {
    const plan = household(3)
    const [first, spouse, child, own] = plan.members
    expect(plan.members.map(({ sex }) => sex)).toEqual(['男', '女', '女', '女'])
    family.changeRelation(plan, child, relations[2])
    expect(child.sex).toBe('男')
    family.changeRelation(plan, child, relations[6])
    expect([child.sex, family.choosesSex(child), family.choosesSex(spouse)]).toEqual(['男', true, false])
    family.changeApplicant(plan, own, own)
    family.changePerson(plan, first, { sex: '女' })
    expect(plan.members.map(({ sex }) => sex)).toEqual(['女', '男', '男', '女'])
  })

  test('prices anew those for whom a removed member applied, with the first one as applicant', async () => {
    navigateTo(`${pages}/indexHome`)
    const editor = runPage(useFamilyPlan)
    await vi.waitFor(() => expect(editor.plan.relations.length).toBeGreaterThan(0))
    const { plan, member, show, add: addMember, remove } = editor
    await addMember()
    await addMember()
    const [, second, third] = plan.members
    second.birthday = '1980-02-03'
    third.applicant = second.key
    show(third)
    await add(editor, third, 'A')
    expect(trials.at(-1)!.asked).toMatchObject({ birthday: bornYearsAgo(18), insureBirthday: '1980-02-03' })

    await remove(second)
    await passed()
    expect(plan.members).toEqual([member.value, third])
    expect(third.applicant).toBe(member.value.key)
    expect(trials.length).toBe(3)
    expect(trials[2].asked.insureBirthday).toBe(bornYearsAgo(18))
  })

  test('shows the member whose product is shaped, and the one whom a refusal means', async () => {
    navigateTo(`${pages}/indexHome`)
    const editor = runPage(useFamilyPlan)
    await vi.waitFor(() => expect(editor.plan.relations.length).toBeGreaterThan(0))
    const { plan, member, show, add: addMember, picker, entries, submit } = editor
    await addMember()
    const [first, second] = plan.members
    second.name = '王秀兰'
    picker.open(first)
    picker.pick({ id: 'A' })
    await passed()
    await trials[0].answer(priced(100))
    show(second)
    await passed()
    await trials[1].answer(priced(100))
    await passed()
    expect([entries.panelShown.value, member.value]).toEqual([true, first])

    await submit()
    expect([prompts.toast, member.value]).toEqual(['成员2:至少选择一个产品', second])
    await add(editor, second, 'B')
    first.sex = '女'
    await passed()
    await trials.at(-1)!.answer({ code: 400, message: '超限' })
    await trials.at(-2)!.answer({ code: 400, message: '超限' })
    show(second)
    await submit()
    expect([prompts.toast, member.value]).toEqual(['第1个人中第1个产品\n\r超限', first])
  })

  test('sends everybody’s premium, and each with the applicant and the relation', () => {
    const plan = household(1)
    plan.members.forEach((member, index) =>
      member.entries.push({ product: { id: 'A', computeResult: 100.1, computeResult2: index ? '5' : '0' }, tip: '' }),
    )
    const { premium, prodInsuranceProspectusUserList } = family.familyPlanRequest(plan)
    expect(premium).toBe('105.10')
    expect(prodInsuranceProspectusUserList).toMatchObject([
      { relationId: '0', appntName: '18岁', insuredSex: '男' },
      { relationId: 1, appntName: '18岁', insuredSex: '女' },
    ])
  })
})

describe('a book', () => {
  test.each([
    ['刘思远', undefined, '刘思远的个人保障计划'],
    ['', undefined, '45岁的个人保障计划'],
    ['阿依古丽·买买提', undefined, '45岁的个人保障计划'],
    ['阿依古丽买买提江阿卜', undefined, '45岁的个人保障计划'],
    ['刘思远', '给女儿的', '给女儿的'],
    ['刘思远', '', ''],
  ])('for "%s" that the agent calls %o has the title "%s"', (name, title, shown) => {
    expect(bookTitle({ title }, { name, birthday: bornYearsAgo(45), sex: '男' }, '个人')).toBe(shown)
  })

  test('for a family is called by the age of the first member, until that one has a name', () => {
    const plan = family.newFamilyPlan()
    const [first] = plan.members
    family.changePerson(plan, first, { birthday: bornYearsAgo(45) })
    expect([first.name, family.familyPlanTitle(plan)]).toEqual(['45岁', '45岁的家庭保障计划'])
    family.changePerson(plan, first, { name: '刘思远' })
    family.changePerson(plan, first, { birthday: bornYearsAgo(46) })
    expect(family.familyPlanTitle(plan)).toBe('刘思远的家庭保障计划')
  })
})

describe('what is missing', () => {
  const first = (faults: Faults) => faults.find(Boolean)
  const entry = (tip = ''): Entry => ({ product: { id: 'A' }, tip })
  const insured = (name: string) => ({ name, birthday: '2000-01-01', sex: '男' as const })
  const personal = { ...newPersonalPlan(), insured: insured('王秀兰'), entries: [entry('太老')] }

  test.each([
    [{ title: '' }, '请输入计划书名称'],
    [{ title: '一'.repeat(17) }, '计划书名称长度不能大于16位'],
    [{ title: 'a b' }, '计划书名称只能由汉字、大小英文、下划线、：组成'],
    [{ entries: [] }, '至少选择一个产品'],
    [{ insured: insured('') }, '请输入被保人姓名'],
    [{ insured: insured('阿依古丽·买买提江') }, '第1个产品\n\r太老'],
    [{ insured: insured('阿'.repeat(26)) }, '被保人姓名长度不能超过25位'],
    [{ insured: insured('Lee') }, '被保人姓名只能由汉字、数字组成'],
    [{ hasApplicant: true }, '请输入投保人姓名'],
    [{ title: 'Az_09:：一二三四五六七八九' }, '第1个产品\n\r太老'],
  ])('in a personal plan with %o is told', (change, fault) => {
    expect(first(personalPlanFaults({ ...personal, ...change }))).toBe(fault)
  })

  test('in a family or a comparison is told with its place', () => {
    const plan = family.newFamilyPlan<Entry>()
    plan.members.push({ ...plan.members[0], key: 2, name: '' })
    expect(first(family.familyPlanFaults(plan))).toBe('成员1:至少选择一个产品')
    plan.members[0].entries = [entry()]
    expect(first(family.familyPlanFaults(plan))).toBe('请输入成员2的被保人姓名')
    Object.assign(plan.members[1], { name: '一', entries: [entry(), entry('太老')] })
    expect(first(family.familyPlanFaults(plan))).toBe('第2个人中第2个产品\n\r太老')

    const comparison = newComparison<Entry>()
    comparison.schemes[0].entries.push(entry())
    expect(first(comparisonFaults(comparison))).toBe('方案2最少选择一个产品')
    expect(comparisonRequest(comparison)).toMatchObject({ type: '3', premium: '' })
  })
})

test('a person born N years ago today has that birthday, or the 28th where a year has no 29 February', () => {
  expect(bornYearsAgo(18, '2028-02-29')).toBe('2010-02-28')
  expect(bornYearsAgo(20, '2028-02-29')).toBe('2008-02-29')
  expect(bornYearsAgo(0, '2027-03-01')).toBe('2027-03-01')
})

test('a risk for which the agent enters the premium shows it as such, a rider the cover that it names', () => {
  const parameterList = [{ id: '1', name: '保额', type: 0, optionList: [{ id: '1', name: '5000元', checked: 1 }] }]
  const rider = { riskName: 'B', insured: 1, premium: 9, amount: 0, parameterList } as unknown as RiskItem
  const mainRisk = { riskName: 'A', countName: '年交保费', premium: 500, amount: 10 } as RiskItem
  const shares = { ...rider, riskName: 'C', amount: 2, amountType: '3' }
  expect(riskRows({ mainRisk, additionalRiskList: [rider, shares, { ...rider, insured: 0 }] })).toEqual([
    { name: 'A', premium: '10元', amount: '500元' },
    { name: 'B', premium: '9元', amount: '5000元' },
    { name: 'C', premium: '9元', amount: '2份' },
  ])

  const product: Product = { id: 'A' }
  takePrice(product, { mainRisk, additionalRiskList: [rider, shares] })
  expect(product.additionalRiskList!.map(({ amountBE }) => amountBE)).toEqual(['5000', undefined])
})

test('the history opens and deletes what was made, each type in its own list', async () => {
  navigateTo(`${pages}/contrast`)
  const editor = runPage(useComparison)
  for (const [index, scheme] of editor.comparison.schemes.entries()) {
    await add(editor, scheme, 'A' + index)
  }
  editor.submit()
  await vi.waitFor(() => expect(topPage.value!.route).toBe(viewer))
  const made = topPage.value!.query.obj
  navigateBack()

  async function history(address: string) {
    navigateTo(`${pages}/${address}`)
    const unit = runPage(useHistory)
    await vi.waitFor(() => expect(unit.books.state).toBe('ready'))
    return unit
  }
  const plans = (await history('list?type=1')).books.rows
  expect(plans.map(({ prospectusName }) => prospectusName)).toEqual(['岁禾康佑一生重大疾病保险计划书'])
  const { books, open, remove } = await history('listC')
  open(books.rows[0].id)
  await vi.waitFor(() => expect([topPage.value!.route, topPage.value!.query.obj]).toEqual([viewer, made]))
  navigateBack()
  vi.mocked(fetch).mockResolvedValueOnce(Response.json({ code: 200, data: null }))
  await open(books.rows[0].id)
  expect([topPage.value!.route, prompts.toast]).toEqual([`${pages}/listC`, '系统异常，请联系管理员。'])
  await remove(books.rows[0])
  expect(books.rows).toEqual([])
})

test('a book whose reply was lost is looked up before it is sent again', async () => {
  const editor = await openPersonal()
  await add(editor, editor.plan, 'A')
  editor.plan.insured.name = '刘思远'
  const before = demo.proposals.length
  demo.answer('/createPlans', 'lost', 1)
  await editor.submit()
  openDialog.mockResolvedValueOnce(false)
  await editor.submit()
  expect([demo.proposals.length - before, topPage.value!.route]).toEqual([1, `${pages}/list`])
})

test('back asks before a book is lost, until it has been sent', async () => {
  const editor = await openPersonal()
  const { route } = topPage.value!
  await add(editor, editor.plan, 'A')
  editor.plan.insured.name = '刘思远'
  pressBack()
  expect([topPage.value!.route, prompts.questions.length]).toEqual([route, 1])
  prompts.questions.shift()!.resolve(false)

  await editor.submit()
  navigateBack()
  pressBack()
  expect(topPage.value?.route).not.toBe(route)
})
