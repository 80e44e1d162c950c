import { beforeEach, expect, test, vi } from 'vitest'
import { isVehicleNumber, isVin } from '@/domain/customers/vehicle'
import { newestSeen } from '@/handover'
import { navigateBack, navigateTo, topPage } from '@/navigator'
import { prompts } from '@/prompts'
import { useVehicles } from '@/pages/threeP/customer/carinfo'
import { useVehicleForm } from '@/pages/threeP/customer/carinfoAdd'
import type { Demo } from '../demo'
import { runPage, signIn, startApp } from './app'

vi.mock('@/frame/dialog', () => ({ openDialog: async () => true, closeDialog() {} }))

test.each(['京A12345', '粤B1234学', '沪A12345D', '沪AD12345', '沪ADF2345'])('%s is a plate', (plate) => {
  expect(isVehicleNumber(plate)).toBe(true)
})
test.each(['京a12345', '京AI2345', '京A1234', '京A1234567', '沪A1234DF', '京A1234警5'])('%s is none', (plate) => {
  expect(isVehicleNumber(plate)).toBe(false)
})
test('the number of a vehicle has 17 characters, none of which looks like a digit', () => {
  const numbers = ['LSVAA2180N2123456', 'LSVAA2180N212345', 'LSVAA2180N21234567', 'LSVAA2180O2123456']
  expect(numbers.map(isVin)).toEqual([true, false, false, false])
})

let demo: Demo
beforeEach(async () => {
  demo = startApp()
  await signIn(demo)
  vi.useFakeTimers()
})
const settled = () => vi.advanceTimersByTimeAsync(3000)

async function openVehicles(customerId: string) {
  navigateTo(`/pages/threeP/customer/carinfo?id=${customerId}`)
  const page = runPage(useVehicles)
  await settled()
  return page
}

test('renewals are marked when they begin with another car than those that were seen last', async () => {
  const [first, second] = demo.vehicles.map(({ customerId }) => customerId)
  const marks = []
  for (const customer of [first, first, second, demo.customers[0].id, second]) {
    const { marked } = await openVehicles(customer)
    marks.push(marked.value)
    navigateBack()
  }
  expect(marks).toEqual([false, false, true, false, false])
  expect(newestSeen.renewal.read()).toBe(demo.vehicles[1].id)
})

test('a car that the agent has just added is marked when it comes first', async () => {
  newestSeen.renewal.write(demo.vehicles[0].id)
  const { marked, edit } = await openVehicles(demo.customers[0].id)
  edit()
  const { entry, save } = runPage(useVehicleForm)
  Object.assign(entry, { plateNo: '京A12345', vin: 'LSVAA2180N2123456', modelName: '朗逸', engineNo: 'EA1' })
  Object.assign(entry, { registerDate: '2026-01-31', expireDate: '2027-01-31' })
  save()
  await settled()
  expect(marked.value).toBe(true)
})

test('a car is edited as it was stored, unless it does not come', async () => {
  const [vehicle] = demo.vehicles
  const registerDate = '2026-01-11 09:30:00'
  Object.assign(vehicle, { seatCount: '3', transferIf: 1, registerDate })
  const { vehicles, edit } = await openVehicles(vehicle.customerId)
  demo.answer('/detailVehicle', 'refused', 1)
  edit(vehicles.rows[0])
  const { entry, state, load, save } = runPage(useVehicleForm)
  await settled()
  expect(state.value).toBe('failed')
  load()
  await settled()
  expect([state.value, entry.seatCount, entry.plateNo]).toEqual(['ready', '2', vehicle.plateNo])

  const refused = async (answers: object) => {
    Object.assign(entry, answers)
    await save()
    return prompts.toast
  }
  expect(await refused({})).toBe('请选择过户日期')
  expect(await refused({ transferIf: '0', expireDate: entry.registerDate })).toBe('注册日期不能大于等于到期日期')
  Object.assign(entry, { expireDate: '2039-01-31', engineNo: 'EA 1' })
  save()
  await settled()
  expect(topPage.value!.route).toBe('/pages/threeP/customer/carinfo')
  expect(vehicles.rows).toHaveLength(1)
  expect(vehicles.rows[0]).toMatchObject({
    id: vehicle.id,
    seatCount: '2',
    registerDate,
    transferDate: '',
    expireDate: '2039-01-31 00:00:00',
    engineNo: 'EA1',
  })
})
