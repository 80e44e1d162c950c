import { Hono } from 'hono'
import type { Vehicle } from '../../src/domain/customers/vehicle.ts'
import { addDays, addYears, todayText } from '../../src/domain/date.ts'
import type { CarCustomer } from '../../src/domain/directCars/quote.ts'
import type { Customer } from './customers.ts'
import type { Agent } from '../data.ts'
import { ok, readForm, readJson, refuse, signedIn } from '../http.ts'
import { findRow, newRow, rowsOf, type Row, type Store } from '../store.ts'

export type VehicleRow = Row &
  Vehicle & {
    customerId: string
    /** Whom the car service knows for it, once that was edited there. */
    contact?: CarCustomer
  }

const models = ['大众帕萨特 2022款', '比亚迪宋PLUS DM-i', '丰田凯美瑞 2.0E', '吉利星越L', '本田CR-V 240TURBO']

/** Fathers drive the family's car. Its cover ends within the year; of the last ones it isn't known when. */
export function saveFirstVehicles(demo: Store) {
  const isDriver = ({ generation, customerSex }: Customer) => generation === 1 && customerSex === '1'
  for (const agent of demo.agents) {
    demo.vehicles.push(
      ...rowsOf(demo.customers, agent)
        .filter(isDriver)
        .map((driver, index) => ({ ...newRow(demo, agent), customerId: driver.id, ...carOf(driver, index) })),
    )
  }
}

function carOf({ customerCertNum = '', customerBirthday }: Customer, index: number) {
  const today = todayText()
  const registered = addDays(addYears(today, -1 - (index % 6)), 9 + index * 23)
  const plate = { 11: '京', 13: '冀', 37: '鲁', 65: '新' }[customerCertNum.slice(0, 2)] ?? '冀'
  // Owners grow older, plates stay.
  const number = 20000 + (2026 - Number(customerBirthday?.slice(0, 4))) * 731 + index
  return {
    plateNo: `${plate}A${index % 5 === 1 ? `D${number}` : number}`,
    vin: `LSVAA2180N2${100000 + number}`,
    modelName: models[index % models.length],
    engineNo: `EA${number * 3}`,
    seatCount: '5',
    registerDate: `${registered} 00:00:00`,
    vehicleType: '1',
    transferIf: '0',
    transferDate: '',
    expireDate: index < 8 ? `${addDays(today, 9 + index * 23)} 00:00:00` : '',
  }
}

const unknown = () => refuse('车辆不存在')

/** The cars of the customers. */
export function vehicleService(demo: Store) {
  const find = (agent: Agent, id = '') => findRow(demo.vehicles, agent, id)

  return new Hono()
    .use(signedIn(demo))

    .post('/queryAllVehicle', async (c) => {
      const { customerId } = await readForm(c)
      return ok(rowsOf(demo.vehicles, c.var.agent).filter((vehicle) => vehicle.customerId === customerId))
    })

    .get('/detailVehicle', (c) => {
      const vehicle = find(c.var.agent, c.req.query('vehicleId'))
      return vehicle ? ok(vehicle) : unknown()
    })

    .post('/add', async (c) => {
      const record = await readJson<VehicleRow>(c)
      if (!findRow(demo.customers, c.var.agent, record.customerId)) return refuse('客户不存在')
      demo.vehicles.push({ ...record, ...newRow(demo, c.var.agent) })
      return ok()
    })

    .post('/update', async (c) => {
      const record = await readJson<VehicleRow>(c)
      const vehicle = find(c.var.agent, record.id)
      if (!vehicle) return unknown()
      Object.assign(vehicle, record)
      return ok()
    })

    .get('/deleteVehicle', (c) => {
      const vehicle = find(c.var.agent, c.req.query('vehicleId'))
      if (!vehicle) return unknown()
      demo.vehicles.splice(demo.vehicles.indexOf(vehicle), 1)
      return ok()
    })
}
