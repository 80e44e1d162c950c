import { expect, test, vi } from 'vitest'
import { navigateTo } from '@/navigator'
import type { Page } from '@/page'
import { useVehicles } from '@/pages/threeP/customer/carinfo'
import { useFamily } from '@/pages/threeP/customer/homeMember'
import { usePolicies } from '@/pages/threeP/customer/prodInfo'
import { useContacts } from '@/pages/threeP/customer/service-list'
import { useHistory } from '@/pages/threeP/prospectus/list'
import { useFollowUps } from '@/pages/threeP/renewal/followupList'
import type { Demo } from '../demo'
import { runPage, signIn, startApp } from './app'

vi.mock('@/frame/dialog', () => ({ openDialog: async () => true, closeDialog() {} }))

interface Removing {
  list: { state: string; rows: { id?: string }[] }
  remove(row: object): unknown
}

const cars = (page: Page): Removing => {
  const { vehicles: list, remove } = useVehicles(page)
  return { list, remove }
}
const policies = (page: Page): Removing => {
  const { policies: list, remove } = usePolicies(page)
  return { list, remove }
}
const contacts = (page: Page): Removing => {
  const { contacts: list, remove } = useContacts(page)
  return { list, remove }
}
const family = (page: Page): Removing => {
  const { family: list, remove } = useFamily(page)
  return { list, remove }
}
const followUps = (page: Page): Removing => {
  const { followUps: list, remove } = useFollowUps(page)
  return { list, remove }
}
const proposals = (page: Page): Removing => {
  const { books: list, remove } = useHistory(page)
  return { list, remove }
}

test.each<[string, (page: Page) => Removing, (demo: Demo) => string]>([
  ['/deleteVehicle', cars, ({ vehicles }) => `customer/carinfo?id=${vehicles[0].customerId}`],
  ['/policyInfo/delete', policies, ({ policies }) => `customer/prodInfo?id=${policies[0].customerId}`],
  ['/deleteRecord', contacts, ({ contacts }) => `customer/service-list?id=${contacts[0].customerId}`],
  ['/MarketCustomerFamily/delete', family, ({ customers }) => `customer/homeMember?id=${customers[1].id}`],
  ['RenewalFollowup/delete', followUps, ({ followUps }) => `renewal/followupList?id=${followUps[0].renewalid}`],
  ['/deletePlans', proposals, ({ proposals }) => `prospectus/list?type=${proposals[0].type}`],
])('%s takes the row out of the list although its reply is lost', async (path, use, address) => {
  const demo = startApp()
  await signIn(demo)
  navigateTo('/pages/threeP/' + address(demo))
  const { list, remove } = runPage(use)
  await vi.waitFor(() => expect(list.rows).not.toHaveLength(0))
  const last = list.rows.at(-1)!
  demo.answer(path, 'lost', 1)
  await remove(last)
  expect([demo.rules[0].times, list.state]).toEqual([0, 'ready'])
  expect(list.rows.map(({ id }) => id)).not.toContain(last.id)
})
