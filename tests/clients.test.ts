import { beforeEach, expect, test, vi } from 'vitest'
import { nextTick } from 'vue'
import { navigateTo, topPage } from '@/navigator'
import { useClientBook } from '@/pages/customer_list/index/useClientBook'
import { useClientDetail } from '@/pages/mine/customerDetails'
import { clientFault, useClientForm } from '@/pages/mine/customerEdit'
import { prompts } from '@/prompts'
import { storage } from '@/storage'
import type { Demo } from '../demo'
import { runPage, signIn, startApp } from './app'

let demo: Demo
beforeEach(async () => {
  demo = startApp()
  await signIn(demo)
})

const typed = {
  clientName: '韩立',
  clientIdType: '0',
  clientCard: '11010819910630003x',
  clientBirthday: '1991-06-30',
  clientCardValidity: '1',
  clientGender: '0',
  clientPhone: '13900008888',
  clientAddress: '北京市海淀区学院路35号',
  clientEmail: '',
  clientRemark: '',
}

test.each([
  [{}, undefined],
  [{ clientAddress: '' }, '地址未填写'],
  [{ clientCard: '11010819910630008x', clientBirthday: '' }, '身份证号格式不正确'],
  [{ clientCard: '1101', clientIdType: '1' }, undefined],
  [{ clientPhone: '1,900008888' }, '手机号格式不正确'],
  [{ clientEmail: 'a-b@c.d.com' }, undefined],
  [{ clientEmail: 'a'.repeat(100_000) }, '邮箱格式不正确'],
])('a client with %.60o: %s', (entered, fault) => {
  expect(clientFault({ ...typed, ...entered })).toBe(fault)
})

test('a new client is in the book once, under the first letter, with what the id card says', async () => {
  navigateTo('/pages/customer_list/index')
  const { name, groups, search } = runPage(useClientBook)
  const book = topPage.value
  navigateTo('/pages/mine/customerEdit')
  const { entry, save } = runPage(useClientForm)
  Object.assign(entry, { ...typed, clientBirthday: '', clientGender: '1' })
  await nextTick()
  expect(entry).toMatchObject({ clientBirthday: '1991-06-30', clientGender: '0' })

  await Promise.all([save(), save()])
  expect(topPage.value).toBe(book)
  name.value = '韩'
  await search()
  expect(groups.rows).toMatchObject([{ firstLetter: 'H', apiInsuredClientInfos: [{ clientName: '韩立' }] }])
})

test('the book stays on screen for who comes back to it without a network', async () => {
  navigateTo('/pages/customer_list/index')
  const { groups } = runPage(useClientBook)
  await vi.waitFor(() => expect(groups.state).toBe('ready'))
  demo.answer('/selectClientName', 'lost')
  topPage.value!.show()
  await vi.waitFor(() => expect([groups.state, groups.outdated]).toEqual(['failed', false]))
})

test('an entry goes from its page to the form, and leaves nothing in storage', async () => {
  const [{ id }] = demo.clients
  navigateTo('/pages/mine/customerDetails?id=' + id)
  const { client, edit } = runPage(useClientDetail)
  await vi.waitFor(() => expect(client.rows).toHaveLength(1))
  demo.answer('/clientDetail', 'refused')
  edit(client.rows[0])
  const { entry, state, save } = runPage(useClientForm)
  expect([state.value, entry.clientName, storage.get('customerInfo')]).toEqual(['ready', client.rows[0].clientName, ''])
  entry.clientRemark = '喜欢下午联系'
  const saving = save()
  // Loaded anew it fails, which doesn't hide the success.
  await vi.waitFor(() => expect([client.outdated, client.state]).toEqual([true, 'failed']))
  expect(prompts.toast).toBe('操作成功')
  await saving
  expect(demo.clients[0]).toMatchObject({ id, clientRemark: '喜欢下午联系' })
})

test('a client whom the service knows without birthday and sex has those of the id card', async () => {
  const [client] = demo.clients
  Object.assign(client, { clientBirthday: null, clientGender: null, clientCard: '110108199106300021' })
  navigateTo('/pages/mine/customerDetails?id=' + client.id)
  const { client: shown, edit } = runPage(useClientDetail)
  await vi.waitFor(() => expect(shown.rows).toHaveLength(1))
  edit(shown.rows[0])
  expect(runPage(useClientForm).entry).toMatchObject({ clientBirthday: '1991-06-30', clientGender: '1' })
})
