import { beforeEach, expect, test, vi } from 'vitest'
import { navigateBack, navigateTo, topPage } from '@/navigator'
import type { Page } from '@/page'
import { useCustomersCar } from '@/pages/customer_list/cl_query_information'
import { useCarCustomer } from '@/pages/index/customerData'
import { useClientDetail } from '@/pages/mine/customerDetails'
import { useClientForm } from '@/pages/mine/customerEdit'
import { useCustomerForm } from '@/pages/threeP/customer/addList'
import { useVehicles } from '@/pages/threeP/customer/carinfo'
import { useVehicleForm } from '@/pages/threeP/customer/carinfoAdd'
import { useFamily } from '@/pages/threeP/customer/homeMember'
import { useMemberForm } from '@/pages/threeP/customer/homeMemberAdd'
import { useCustomerDetail } from '@/pages/threeP/customer/listInfo'
import type { Demo } from '../demo'
import { foundCar } from '../demo/cars/direct/found'
import { runPage, signIn, startApp } from './app'
import { chance } from './random'

vi.mock('@/frame/dialog', () => ({ openDialog: async () => true, closeDialog() {} }))

let demo: Demo
beforeEach(async () => {
  demo = startApp()
  await signIn(demo)
  vi.useFakeTimers()
})

const { oneOf } = chance()

/** What can be changed, on the page that shows it and in the form that the page opens. */
interface Kind {
  name: string
  records: () => object[]
  address: () => string
  /** Gives what the agent taps to open the form. */
  usePage: (page: Page) => () => unknown
  useForm: (page: Page) => { entry: object; state: { value: string }; save: () => Promise<unknown> }
  fields: string[]
}

const kinds: Kind[] = [
  {
    name: 'a client',
    records: () => demo.clients,
    address: () => `/pages/mine/customerDetails?id=${demo.clients[0].id}`,
    usePage(page) {
      const { client, edit } = useClientDetail(page)
      return () => (client.isEmpty || client.outdated ? client.retry() : edit(client.rows[0]))
    },
    useForm: useClientForm,
    fields: ['clientAddress', 'clientRemark'],
  },
  {
    name: 'a customer',
    records: () => demo.customers,
    address: () => `/pages/threeP/customer/listInfo?id=${demo.customers[0].id}`,
    usePage(page) {
      const { open } = useCustomerDetail(page)
      return () => open('addList', ['id', 'familyId'])
    },
    useForm(page) {
      const { profile: entry, ...form } = useCustomerForm(page)
      return { entry, ...form }
    },
    fields: ['customerName', 'customerAddress'],
  },
  {
    name: 'a relative',
    records: () => demo.customers,
    address: () => `/pages/threeP/customer/homeMember?id=${demo.customers[0].id}`,
    usePage(page) {
      const { family, edit } = useFamily(page)
      return () => (family.isEmpty || family.outdated ? family.retry() : edit(family.rows[1]))
    },
    useForm: useMemberForm,
    fields: ['customerName', 'customerPhone'],
  },
  {
    name: 'a car',
    records: () => demo.vehicles,
    address: () => `/pages/threeP/customer/carinfo?id=${demo.vehicles[0].customerId}`,
    usePage(page) {
      const { vehicles, edit } = useVehicles(page)
      return () => vehicles.rows[0] && edit(vehicles.rows[0])
    },
    useForm: useVehicleForm,
    fields: ['modelName', 'engineNo'],
  },
  {
    name: 'a car customer',
    records: () => [foundCar(demo, demo.vehicles[0]).autoAppClient!],
    address: () => `/pages/customer_list/cl_query_information?row={"licenseNo":"${demo.vehicles[0].plateNo}"}`,
    usePage(page) {
      const { state, load, editCustomer } = useCustomersCar(page)
      return () => page.overlay.shown || (state.value === 'ready' ? editCustomer() : load())
    },
    useForm(page) {
      const { customer: entry, save } = useCarCustomer(page)
      return { entry, state: { value: 'ready' }, save }
    },
    fields: ['name', 'label'],
  },
]

/** Forms send midnight with some days, and no blanks in some texts. */
const meant = (value: unknown) => String(value ?? '').replace(/ (00:00:00)?/g, '')
const texts = (records: object[]) =>
  records.flatMap((record, place) => Object.entries(record).map(([key, value]) => `${place} ${key}: ${meant(value)}`))

test.each(kinds)('who changes one thing of $name changes nothing else, whatever the page has heard', async (kind) => {
  navigateTo(kind.address())
  const openForm = runPage(kind.usePage)
  const { route } = topPage.value!
  let changes = 0

  for (let turn = 0; turn < 60; turn++) {
    await vi.advanceTimersByTimeAsync(oneOf([0, 100, 4000]))
    demo.rules = []
    await openForm()
    if (topPage.value!.route === route) continue
    const { entry, state, save } = runPage(kind.useForm)
    await vi.advanceTimersByTimeAsync(100)
    const before = texts(kind.records())
    const field = oneOf(kind.fields)
    Object.assign(entry, { [field]: field === 'customerPhone' ? `139${10000000 + turn}` : `字${turn}` })
    for (const path of ['/clientDetail', '/selectFamilyList', '/selectOne', '/queryAllVehicle', '/selectCustomerInfo'])
      demo.answer(path, oneOf(['normal', 'refused', 'slow', 'lost']))
    if (state.value === 'ready') save()
    await vi.advanceTimersByTimeAsync(1500)
    if (topPage.value!.route !== route) navigateBack()

    const changed = texts(kind.records()).filter((text) => !before.includes(text) && !text.endsWith(': '))
    changes += changed.length
    expect(changed.filter((text) => !text.includes(` ${field}: `))).toEqual([])
  }
  expect(changes).toBeGreaterThan(10)
})
