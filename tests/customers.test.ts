import { beforeEach, describe, expect, it, test, vi } from 'vitest'
import { missingTypes } from '@/domain/customers/cover'
import { birthdayNote } from '@/domain/customers/listed'
import { profileFault, profileOf } from '@/domain/customers/profile'
import { durationName, visitLength, visitText } from '@/domain/customers/visits'
import { customerToOpen, visitorToOpen } from '@/handover'
import { navigateBack, navigateTo, switchTab, topPage } from '@/navigator'
import { prompts } from '@/prompts'
import { homePage } from '@/routes'
import { useCustomerForm } from '@/pages/threeP/customer/addList'
import { ageColumns, coverColumns, headFigures, useStatistics } from '@/pages/threeP/customer/analysis'
import { useCustomerTab } from '@/pages/threeP/customer/list'
import { useCustomerDetail } from '@/pages/threeP/customer/listInfo'
import { useActivity } from '@/pages/threeP/customer/dynamic'
import { useSharedItem } from '@/pages/threeP/customer/dynamicInfo'
import { useBinding } from '@/pages/threeP/customer/relationPList'
import { useVisitor } from '@/pages/threeP/customer/wxListInfo'
import { useCustomerSearch } from '@/pages/threeP/customer/selectPage'
import { runPage, signIn, startApp } from './app'
import { submittedTo } from './submitted'

const openDialog = vi.hoisted(() => vi.fn())
vi.mock('@/frame/dialog', () => ({ openDialog, closeDialog() {} }))

let demo: ReturnType<typeof startApp>
const route = (name: string) => `/pages/threeP/customer/${name}`
const where = () => topPage.value!.route.split('/').at(-1)

beforeEach(async () => {
  openDialog.mockReset().mockResolvedValue(true)
  demo = startApp()
  await signIn(demo)
})

test.each([
  ['1990-03-05', '2027-03-05', '今天生日'],
  ['1990-03-05 00:00:00', '2027-03-04', '1天后生日'],
  ['1990-01-29', '2026-12-31', '29天后生日'],
  ['1990-01-30', '2026-12-31', ''],
  ['1990-03-04', '2027-03-05', ''],
  ['1992-02-29', '2027-02-28', '1天后生日'],
  ['1992-02-29', '2027-03-01', ''],
  ['null', '2027-03-01', ''],
])('who was born on %s reads on %s: %s', (customerBirthday, today, note) => {
  expect(birthdayNote({ id: '', customerName: '', customerBirthday }, 30, today)).toBe(note)
})

describe('the search', () => {
  async function search(query: string, text: string) {
    navigateTo(route('selectPage') + query)
    const found = runPage(useCustomerSearch)
    const list = found.ofVisitors ? found.visitors : found.customers
    topPage.value!.onSearch.run(text)
    await vi.waitFor(() => expect(list.state).toBe('ready'))
    return found
  }

  it('hands a picked customer to the page below, and opens nothing', async () => {
    navigateTo(route('prodInfoAdd'))
    const takeCustomer = vi.fn()
    topPage.value!.offer({ takeCustomer })
    const { customers, chooseCustomer } = await search('?tabNum=0&topFun=topFun', '王秀兰')
    chooseCustomer(customers.rows[0])
    expect(takeCustomer).toHaveBeenCalledExactlyOnceWith(expect.objectContaining({ customerName: '王秀兰' }))
    expect([where(), customerToOpen.read()]).toEqual(['prodInfoAdd', undefined])
  })

  it('opens a stranger as a visitor, and a bound visitor as the customer who they are', async () => {
    const { visitors, chooseVisitor } = await search('?tabNum=1', '子')
    const bound = visitors.rows.find(({ customerId }) => customerId)!
    const stranger = visitors.rows.find(({ customerId }) => !customerId)!
    chooseVisitor(bound)
    expect([where(), topPage.value!.query.id]).toEqual(['listInfo', bound.customerId])
    navigateBack()
    chooseVisitor(stranger)
    expect([where(), visitorToOpen.read()]).toEqual(['wxListInfo', stranger])
  })
})

/** The tab, and on it the page of one of its customers. */
async function openCustomerPage(name: string) {
  switchTab(route('list'))
  const tab = runPage(useCustomerTab)
  await vi.waitFor(() => expect(tab.customers.state).toBe('ready'))
  const customer = demo.customers.find(({ customerName }) => customerName === name)!
  navigateTo(`${route('listInfo')}?id=${customer.id}`)
  const detail = runPage(useCustomerDetail)
  await vi.waitFor(() => expect(detail.state.value).toBe('ready'))
  return { tab, detail, customer }
}

describe('the form', () => {
  const requests = (path: string) => vi.mocked(fetch).mock.calls.filter(([address]) => String(address).endsWith(path))

  it('shows an edit on the pages below, and sends it once for two taps', async () => {
    const { tab, detail, customer } = await openCustomerPage('陈志强')
    navigateTo(`${route('addList')}?id=${customer.id}&familyId=${customer.familyId}`)
    const { profile, state, save } = runPage(useCustomerForm)
    await vi.waitFor(() => expect(state.value).toBe('ready'))
    expect(profile).toMatchObject({ customerBirthday: '1979-11-08', customerFamilyIncom: '26' })
    Object.assign(profile, { customerName: '陈 志坚', customerFamilyIncom: '125' })
    save()
    await save()
    await vi.waitFor(() => expect(where()).toBe('listInfo'), 3000)
    expect(requests('/update')).toHaveLength(1)
    expect(customer).toMatchObject({ customerBirthday: '1979-11-08 00:00:00', customerFamilyIncom: 1_250_000 })
    await vi.waitFor(() => expect(detail.customer.value.customerName).toBe('陈志坚'))
    expect(tab.customers.rows.find(({ id }) => id === customer.id)?.customerName).toBe('陈志坚')
  })

  it('can be filled in only once its record has come', async () => {
    const { customer } = await openCustomerPage('陈志强')
    demo.answer('/MarketCustomer/detail', 'refused', 1)
    navigateTo(`${route('addList')}?id=${customer.id}`)
    const { profile, state, load } = runPage(useCustomerForm)
    await vi.waitFor(() => expect(state.value).toBe('failed'))
    vi.mocked(fetch).mockResolvedValueOnce(Response.json({ code: 200, data: null }))
    await load()
    expect(state.value).toBe('failed')
    await load()
    expect([state.value, profile.customerName]).toEqual(['ready', '陈志强'])
  })

  const man = profileOf({
    customerName: '张伟',
    customerCertNum: '110101199003070011',
    customerBirthday: '1990-03-07',
    customerPhone: '13900000000',
  })
  const passport = { ...man, customerCertType: '2', customerCertNum: 'E1' }

  test.each([
    [{}, undefined],
    [{ customerName: '阿依古丽·买买提江2' }, undefined],
    [{ customerName: '一'.repeat(26) }, '姓名长度不能超过25位'],
    [{ customerName: '张伟·' }, '姓名只能由汉字、字母、数字组成'],
    [{ customerName: 'John Smith' }, undefined],
    [{ customerCertType: '1', customerName: '张伟A' }, '姓名只能由汉字、数字组成'],
    [{ customerCertType: '1' }, '身份证号不正确,请检查'],
    [{ customerPhone: '1390000000' }, '手机号格式不正确'],
    [{ customerHeight: '高' }, '身高只能输入数字'],
    [{ customerWeight: '-1' }, '体重不能输入负数'],
    [{ customerFamilyIncom: '2.5' }, '家庭年收入只能输入整数'],
    [{ customerHeight: '29.5' }, '身高范围30~250，请检查'],
    [{ customerHeight: '30', customerWeight: '300' }, undefined],
    [{ customerWeight: '300.5' }, '体重范围15~300，请检查'],
  ])('%o: %s', (entered, fault) => {
    expect(profileFault({ ...passport, ...entered })).toBe(fault)
  })
})

describe("a customer's page", () => {
  it('shows the customer before the family, and what a member lacks', async () => {
    const { detail } = await openCustomerPage('林芳')
    expect(detail.members.value.map(({ customerFamilyRole }) => customerFamilyRole)).toEqual(
      expect.arrayContaining(['本人', '丈夫', '女儿', '儿子']),
    )
    expect(detail.members.value[0].customerName).toBe('林芳')
    detail.tab.value = 1
    await vi.waitFor(() => expect(detail.suggestions.rows).not.toHaveLength(0))
    const body = vi.mocked(fetch).mock.lastCall![1]!.body as string
    expect(new URLSearchParams(body).get('productTypeArry')).toBe('2,4')
  })

  it('counts what the agency sold as soon as it is paid', async () => {
    const isCovered = async () => {
      const { detail } = await openCustomerPage('王秀兰')
      return detail.customer.value.insureList!.map(({ isInsured }) => isInsured)
    }
    demo.applications = []
    const application = submittedTo(demo, '8021')
    expect(await isCovered()).toEqual([0, 0, 1, 1])
    application.state = 'paid'
    expect(await isCovered()).toEqual([1, 0, 1, 1])
  })

  it('takes who is deleted out of the tab, also where another way has led there', async () => {
    switchTab(route('list'))
    const { customers } = runPage(useCustomerTab)
    await vi.waitFor(() => expect(customers.state).toBe('ready'))
    const [{ id }] = customers.rows
    switchTab(homePage)
    navigateTo(`${route('listInfo')}?id=${id}`)
    await runPage(useCustomerDetail).remove()
    await vi.waitFor(() => expect(customers.rows.map((customer) => customer.id)).not.toContain(id))
  })

  it('takes who is deleted out of a long tab for who comes back, also where they could not be loaded anew', async () => {
    switchTab(route('list'))
    const { customers } = runPage(useCustomerTab)
    await vi.waitFor(() => expect(customers.state).toBe('ready'))
    await customers.next()
    const [{ id }] = customers.rows
    navigateTo(`${route('listInfo')}?id=${id}`)
    demo.answer('/MarketCustomer/queryAll', 'lost', 1)
    await runPage(useCustomerDetail).remove()
    await vi.waitFor(() => expect(customers.state).toBe('failed'))
    await customers.comeBack()
    expect(customers.rows.map((customer) => customer.id)).not.toContain(id)
  })

  it('says why the family is missing, and loads it when asked again', async () => {
    const { detail } = await openCustomerPage('林芳')
    demo.answer('/selectFamilyAnalyse', 'refused', 1)
    await detail.reload()
    expect([detail.state.value, prompts.toast]).toEqual(['failed', '服务拒绝了这次请求'])
    await detail.reload()
    expect(detail.state.value).toBe('ready')
  })

  test('who has every kind of cover is offered all of them', () => {
    const cover = (insureType: string, sumPrem: string | number) => ({ insureType, sumPrem })
    const member = { id: '', customerName: '' }
    expect(missingTypes({ ...member, insureList: [cover('1', 0), cover('2', 5), cover('3', '')] })).toEqual(['1', '3'])
    expect(missingTypes({ ...member, insureList: [cover('1', 5)] })).toEqual(['1', '2', '3', '4'])
  })
})

test('the statistics name their columns by what each count means there', () => {
  const list = [{ key: '0-17岁', key1: 1, key2: 2 }]
  expect([ageColumns({ list }), coverColumns({ list })]).toMatchObject([
    { series: [{ name: '被保人', values: [1] }, { name: '投保人' }] },
    { series: [{ name: '有保障', values: [2] }, { name: '无保障' }] },
  ])
  expect(headFigures({ toyearSumPrem: 100_000, sumPrem: 100_001 }).slice(2)).toEqual([
    { caption: '总首年保费(元)', value: '100000' },
    { caption: '总保费(万元)', value: '10.00' },
  ])
})

describe('WeChat visitors', () => {
  it('are customers once bound, on every page below', async () => {
    switchTab(route('list'))
    const { visitors, chooseTab } = runPage(useCustomerTab)
    await chooseTab(1)
    const stranger = visitors.rows.findLast(({ customerId }) => !customerId)!
    visitorToOpen.write(stranger)
    navigateTo(route('wxListInfo'))
    const { visitor, bind } = runPage(useVisitor)
    bind()
    const binding = runPage(useBinding)
    await vi.waitFor(() => expect(binding.customers.rows).not.toHaveLength(0))
    expect(vi.mocked(fetch).mock.lastCall![0]).not.toContain('weixinNickname')
    const customer = binding.customers.rows[2]
    await binding.bind(customer)
    expect(openDialog.mock.calls[0][0]).toMatchObject({ about: customer.customerName })
    expect([where(), topPage.value!.query.id]).toEqual(['listInfo', customer.id])
    expect(visitor.customerId).toBe(customer.id)
    expect(visitors.rows.find(({ id }) => id === stranger.id)!.customerId).toBe(customer.id)
    expect(demo.visitors.find(({ id }) => id === stranger.id)!.customerId).toBe(customer.id)
  })

  it('are customers in the tab, too, once bound from what they looked at', async () => {
    switchTab(route('list'))
    const { visitors, chooseTab } = runPage(useCustomerTab)
    await chooseTab(1)
    const { id } = visitors.rows.find(({ customerId }) => !customerId)!
    const isStranger = (row: { id: string }) => String(row.id) === id
    // Services send ids as numbers, too.
    visitors.change(isStranger, { id: Number(id) as never })
    switchTab(homePage)
    navigateTo(route('relationPList'), { id })
    const { customers, bind } = runPage(useBinding)
    await vi.waitFor(() => expect(customers.rows).not.toHaveLength(0))
    await bind(customers.rows[0])
    expect(visitors.rows.find(isStranger)!.customerId).toBe(customers.rows[0].id)
  })

  it('are strangers again once their customer is deleted', async () => {
    switchTab(route('list'))
    const { visitors, chooseTab } = runPage(useCustomerTab)
    await chooseTab(1)
    const bound = visitors.rows.find(({ customerId }) => customerId)!
    // Somebody else's page was left before it was drawn.
    customerToOpen.write({ id: 'another', customerName: '王秀兰' })
    navigateTo(`${route('listInfo')}?id=${bound.customerId}`)
    const { customer, remove } = runPage(useCustomerDetail)
    expect(customer.value).toEqual({})
    await remove()
    await vi.waitFor(() => expect(visitors.rows.find(({ id }) => id === bound.id)!.customerId).toBe(''))
  })

  it('stand with their own visits under what was shared, and are asked for again at each return', async () => {
    navigateTo(route('dynamic'))
    const { items, open } = runPage(useActivity)
    await vi.waitFor(() => expect(items.state).toBe('ready'))
    open(items.rows[0])
    const { visitors, visits } = runPage(useSharedItem)
    await vi.waitFor(() => expect(visits.state).toBe('ready'))
    const stranger = visitors.value.find(({ customerId }) => !customerId)!
    expect(stranger.visits.every(({ customerWxId }) => customerWxId === stranger.customerWxId)).toBe(true)
    demo.visitors.find(({ id }) => id === stranger.customerWxId)!.customerId = 'bound meanwhile'
    navigateTo(route('listInfo'))
    navigateBack()
    await vi.waitFor(() => expect(visitors.value.map(({ customerId }) => customerId)).toContain('bound meanwhile'))
  })

  test.each([
    ['', '0秒'],
    [60, '60秒'],
    ['61', '1分1秒'],
    [12.7, '12秒'],
    [3600, '60分0秒'],
    [3661, '1小时1分1秒'],
    [7200, '2小时0秒'],
  ])('%s seconds are %s', (seconds, words) => expect(durationName(seconds)).toBe(words))

  test.each([
    ['1', '访问了甲', '访问时长9秒'],
    [5, '访问了我的名片', ''],
    ['6', '分享了甲', ''],
    [7, '访问了甲', '访问时长9秒'],
  ])('a visit of kind %s reads %s %s', (trendType, text, length) => {
    const visit = { createTime: '', trendType, flagName: '甲', duration: 9 }
    expect([visitText(visit), visitLength(visit)]).toEqual([text, length])
  })
})

test('statistics that didn’t come are asked for again, all at once', async () => {
  demo.answer('/selectCustomerStatistics', 'refused', 1)
  demo.answer('/selectCustomerSexDistribution', 'refused', 1)
  navigateTo(route('analysis'))
  const { totals, people, retry } = runPage(useStatistics)
  await vi.waitFor(() => expect([totals.state, people.state]).toEqual(['failed', 'failed']))
  retry()
  await vi.waitFor(() => expect([totals.state, people.state]).toEqual(['ready', 'ready']))
})
