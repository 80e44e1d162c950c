import { Hono } from 'hono'
import { todayText } from '../../../src/domain/date.ts'
import type { CustomersCar } from '../../../src/domain/directCars/customers.ts'
import type { CarCustomer, ServedFile } from '../../../src/domain/directCars/quote.ts'
import type { VehicleRow } from '../../customers/vehicles.ts'
import type { Agent } from '../../data.ts'
import { ok, paged, readJson, refuse, signedIn } from '../../http.ts'
import { rowsOf, type Store } from '../../store.ts'
import { foundCar } from './found.ts'

/** What underwriters were shown. */
const files: ServedFile[] = [
  { fileType: 'VehicleCopy', id: '1', path: '/html/2.0/picture/cover/car-1.svg' },
  { fileType: 'IDCardCopy', id: '2', path: '/html/2.0/picture/cover/shield-2.svg' },
  { fileType: 'prpolcarimg', id: '3', path: '/html/2.0/picture/cover/car-2.svg' },
  { fileType: 'prpolcarimg', id: '4', path: '/html/2.0/picture/cover/car-3.svg' },
]

const endOf = ({ expireDate }: VehicleRow) => String(expireDate ?? '').slice(0, 10)

function rowOf(demo: Store, { agentName }: Agent, car: VehicleRow): CustomersCar {
  const { carInfo, carRiskInfos } = foundCar(demo, car)
  const { licenseNo = '', moldName, ownerName } = carInfo
  const policyStatus = carRiskInfos.policyStatus ?? '已脱保'
  return { licenseNo, policyStatus, moldName, ownerName, updateTime: `${todayText()} 09:30:00`, agentName }
}

/** The car service's own record of the agent's customers: those whose cars are in the agent's book. */
export function customers(demo: Store) {
  const guard = signedIn(demo)
  return new Hono()
    .post('/car/selectCustomerList', guard, async (c) => {
      const { startDate, endDate, page, limit } = await readJson(c)
      const { agent } = c.var
      const cars = rowsOf(demo.vehicles, agent)
        .filter((car) => !startDate || (startDate <= endOf(car) && endOf(car) <= endDate))
        .sort((a, b) => (endOf(a) || '9').localeCompare(endOf(b) || '9'))
      return paged(
        cars.map((car) => rowOf(demo, agent, car)),
        { page, size: limit },
      )
    })

    .get('/car/selectCustomerInfo', guard, (c) => {
      const car = rowsOf(demo.vehicles, c.var.agent).find(({ plateNo }) => plateNo === c.req.query('licenseNo'))
      return car ? ok({ ...foundCar(demo, car), policyFileList: files }) : refuse('没有查询到客户')
    })

    .post('/client/updateClient', guard, async (c) => {
      const { carId, ...contact } = await readJson<CarCustomer & { carId?: string }>(c)
      const car = rowsOf(demo.vehicles, c.var.agent).find(({ id }) => id === carId)
      if (!car) return refuse('没有查询到客户')
      car.contact = contact
      return ok()
    })
}
