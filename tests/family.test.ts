import { beforeEach, describe, expect, test, vi } from 'vitest'
import { nextTick } from 'vue'
import { navigateBack, navigateTo, reLaunch, topPage } from '@/navigator'
import { prompts } from '@/prompts'
import { useFamily } from '@/pages/threeP/customer/homeMember'
import { useMemberForm } from '@/pages/threeP/customer/homeMemberAdd'
import type { Demo } from '../demo'
import { familyOf, type Customer } from '../demo/customers/customers'
import { idNumberOf } from '../demo/people'
import { runPage, signIn, startApp } from './app'

/** Gives the answers to the questions. */
const openDialog = vi.hoisted(() => vi.fn())
vi.mock('@/frame/dialog', () => ({ openDialog, closeDialog() {} }))
const asked = () => openDialog.mock.calls.map(([{ text }]) => text)

let demo: Demo
let father: Customer
const detail = { reload: vi.fn() }
const customers = { reload: vi.fn() }

beforeEach(async () => {
  demo = startApp()
  await signIn(demo)
  father = demo.customers.find(({ customerName }) => customerName === '陈志强')!
  vi.useFakeTimers()
  vi.clearAllMocks()
})

/** Long enough for every reply and every notice. */
const settled = () => vi.advanceTimersByTimeAsync(5000)
const requests = (path: string) => vi.mocked(fetch).mock.calls.filter(([address]) => String(address).includes(path))
const names = () => familyOf(demo, demo.agents[0], father).map(({ customerName }) => customerName)

const page = '/pages/threeP/customer/'

/** On the road from the customers tab. */
async function openFamily() {
  reLaunch(page + 'list')
  topPage.value!.offer(customers)
  navigateTo(page + 'listInfo')
  topPage.value!.offer(detail)
  navigateTo(`${page}homeMember?id=${father.id}&familyId=${father.familyId}`)
  const family = runPage(useFamily)
  await settled()
  vi.clearAllMocks()
  return family
}

describe('the members of a family', () => {
  const baby = { customerName: '陈 小满', customerCertNum: idNumberOf('130104', '2024-02-29', '男', 0) }

  async function addMember() {
    const family = await openFamily()
    topPage.value!.onBarButton.run(0, 'text')
    const form = runPage(useMemberForm)
    return { family, ...form }
  }

  test.each([
    [{}, '请填写姓名'],
    [{ customerName: '陈小满' }, '请填写证件号'],
    [{ ...baby, customerCertNum: '130104202402290010' }, '身份证号不正确,请检查'],
    [baby, '请选择关系'],
    [{ ...baby, relation: '2', customerName: '陈Man' }, '姓名只能由汉字、数字组成'],
    [{ ...baby, relation: '2', customerPhone: '1390000123' }, '手机号格式不正确'],
  ])('%o is refused: %s', async (answers, refusal) => {
    const { entry, save } = await addMember()
    Object.assign(entry, answers)
    await nextTick()
    await save()
    expect([prompts.toast, requests('Family/add')]).toEqual([refusal, []])
  })

  test('grow by one, however often 保存 is tapped, and the pages below hear of it', async () => {
    const before = names()
    const { family, entry, save } = await addMember()
    Object.assign(entry, baby, { relation: '2' })
    await nextTick()
    expect([entry.customerSex, entry.customerBirthday]).toEqual(['1', '2024-02-29'])
    save()
    save()
    await settled()
    expect(names()).toEqual([...before, '陈小满'])
    expect(topPage.value!.route).toBe(page + 'homeMember')
    expect(family.family.rows.at(-1)).toMatchObject({ customerFamilyRole: '儿子', customerBirthday: '2024-02-29' })
    expect([detail.reload, customers.reload].map((reload) => reload.mock.calls.length)).toEqual([1, 1])
  })

  test('are not doubled when a reply is lost: the agent is sent to look first', async () => {
    const before = names()
    const { family, entry, save } = await addMember()
    Object.assign(entry, baby, { relation: '2' })
    await nextTick()
    demo.answer('Family/add', 'lost', 1)
    save()
    await settled()
    expect(family.family.rows).toHaveLength(before.length + 1)
    openDialog.mockResolvedValueOnce(false)
    save()
    await settled()
    expect(names()).toEqual([...before, '陈小满'])
    expect(topPage.value!.route).toBe(page + 'homeMember')
  })

  test('change in place; what a reply brings after the agent has gone back is shown as well', async () => {
    const { family, edit } = await openFamily()
    edit(family.rows[1])
    const { entry, save } = runPage(useMemberForm)
    expect(entry).toMatchObject({ customerName: '李桂芬', relation: '4' })
    entry.customerPhone = '13900005555'
    demo.answer('Family/update', 'slow', 1)
    save()
    navigateBack()
    await settled()
    expect(family.rows[1].customerPhone).toBe('13900005555')
    expect(topPage.value!.route).toBe(page + 'homeMember')
  })

  test('can be taken out', async () => {
    const { family, remove } = await openFamily()
    const [, grandmother] = family.rows
    openDialog.mockResolvedValueOnce(true)
    remove(grandmother)
    await settled()
    expect(asked()).toEqual(['是否删除此成员？'])
    expect(names()).not.toContain(grandmother.customerName)
    expect(family.rows).toHaveLength(names().length)
    expect([detail.reload, customers.reload].map((reload) => reload.mock.calls.length)).toEqual([1, 1])
  })

  test('are merged with whoever has the same id', async () => {
    const { family, merge } = await openFamily()
    const [, grandmother] = family.rows
    merge(grandmother)
    await settled()
    expect(requests('mergeCustomer')).toEqual([])
    const double = { ...demo.customers.find(({ id }) => id === grandmother.id)!, id: '1', familyId: 'F1' }
    demo.customers.push(double)
    openDialog.mockResolvedValueOnce(true)
    merge(grandmother)
    const line = `\r\n李桂芬:${grandmother.customerCertNum}`
    await settled()
    expect(asked()).toEqual([`检测到有如下的客户与此成员客户证件号相同，确定合并吗？${line}${line}`])
    expect(requests('mergeCustomer')[0][0]).toMatch(`?id=${father.id}`)
    expect(demo.customers).not.toContain(double)
    expect(customers.reload).toHaveBeenCalledOnce()
  })
})
