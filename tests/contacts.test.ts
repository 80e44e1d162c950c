import { beforeEach, expect, test, vi } from 'vitest'
import { communicateTypeName, contactFault, type ContactForm } from '@/domain/customers/contact'
import { newestSeen } from '@/handover'
import { navigateBack, navigateTo, pressBack, topPage } from '@/navigator'
import { useContactForm } from '@/pages/threeP/customer/add-communication'
import { useContacts } from '@/pages/threeP/customer/service-list'
import { prompts } from '@/prompts'
import type { Demo } from '../demo'
import { runPage, signIn, startApp } from './app'

vi.mock('@/frame/dialog', () => ({ openDialog: async () => true, closeDialog() {} }))

test('a contact is named by its types, in the order of the table', () => {
  expect(['3,1', '', undefined, 5].map(communicateTypeName)).toEqual(['保险资讯&风险评估', '', '', '协助投保'])
})

test.each<[Partial<ContactForm>, string | undefined]>([
  [{}, undefined],
  [{ communicateContent: '谈养老，3 月再约。' }, undefined],
  [{ types: [] }, '请选择沟通项目'],
  [{ communicateEndTime: '2027-01-02 09:00:30', types: [] }, '开始时间不能大于等于结束日期'],
  [{ communicateEndTime: '' }, '请选择沟通结束时间'],
  [{ communicateTime: '', communicateEndTime: '' }, '请选择沟通时间'],
])('a plan with %o: %s', (answers, fault) => {
  const plan = { communicateTime: '2027-01-02 09:00', communicateEndTime: '2027-01-02 10:00' }
  expect(contactFault({ ...plan, types: ['1'], communicateContent: '', ...answers }, true)).toBe(fault)
})

let demo: Demo
beforeEach(async () => {
  demo = startApp()
  await signIn(demo)
  vi.useFakeTimers()
})
const settled = () => vi.advanceTimersByTimeAsync(3000)

async function openContacts(customerId: string) {
  navigateTo(`/pages/threeP/customer/service-list?id=${customerId}`)
  const page = runPage(useContacts)
  await settled()
  return page
}

test('plans are marked once when they begin with another than those that were seen last', async () => {
  const [first, second] = demo.contacts.filter(({ communicateEndTime }) => communicateEndTime)
  const { customerId: nobody } = demo.contacts.find(
    ({ customerId }) => ![first, second].some((plan) => plan.customerId === customerId),
  )!
  const marks = []
  for (const customer of [first.customerId, second.customerId, second.customerId, nobody]) {
    marks.push((await openContacts(customer)).marked.value)
    navigateBack()
  }
  expect(marks).toEqual([false, true, false, false])
  expect(newestSeen.plan.read()).toBe(second.id)
})

test('the list shows what was written down, changed and taken out, from its first page on', async () => {
  const [{ customerId }] = demo.contacts
  const { contacts, edit, remove } = await openContacts(customerId)
  await contacts.next()
  expect(contacts.rows).toHaveLength(13)

  edit()
  const added = runPage(useContactForm)
  expect(topPage.value!.bar.title).toBe('添加沟通记录')
  Object.assign(added.entry, { communicateTime: '2027-01-02 09:00' })
  for (const tap of [4, 2, 0, 2]) added.tick(tap)
  added.save()
  added.save()
  await settled()
  expect(contacts.rows.map(({ communicateTime }) => communicateTime)).toHaveLength(10)
  expect(contacts.rows[0]).toMatchObject({ communicateType: '1,5', communicateTime: '2027-01-02 09:00' })

  edit(contacts.rows[0])
  const edited = runPage(useContactForm)
  await settled()
  expect([topPage.value!.bar.title, edited.entry.types]).toEqual(['编辑沟通记录', ['1', '5']])
  edited.entry.communicateContent = '已续保'
  edited.save()
  await settled()
  expect(contacts.rows[0].communicateContent).toBe('已续保')

  remove(contacts.rows[0])
  await settled()
  expect(contacts.rows[0].communicateContent).not.toBe('已续保')
  expect(
    demo.contacts.filter((contact) => contact.customerId === customerId && !contact.communicateEndTime),
  ).toHaveLength(13)

  await contacts.next()
  remove(contacts.rows[12])
  await settled()
  expect(contacts.rows).toHaveLength(10)
})

test('back asks before a note is lost, and only then', async () => {
  const { edit } = await openContacts(demo.contacts[0].customerId)
  const list = topPage.value!.route
  edit()
  runPage(useContactForm)
  pressBack()
  expect(topPage.value!.route).toBe(list)

  edit()
  const form = topPage.value!.route
  runPage(useContactForm).entry.communicateContent = '约周五面谈'
  pressBack()
  expect(topPage.value!.route).toBe(form)
  prompts.questions.shift()!.resolve(true)
  await vi.waitFor(() => expect(topPage.value!.route).toBe(list))
})
