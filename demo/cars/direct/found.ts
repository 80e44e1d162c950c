import { todayText } from '../../../src/domain/date.ts'
import type { DirectQuote, LegacyCover } from '../../../src/domain/directCars/quote.ts'
import type { Agent } from '../../data.ts'
import type { VehicleRow } from '../../customers/vehicles.ts'
import { rowsOf, type Store } from '../../store.ts'
import { channels } from './channels.ts'

/** Brand and code in the licence, by how the model's name begins; what the car is like. */
const licences: Record<string, { moldName: string; weight: string; fuelType?: string }> = {
  大众: { moldName: '大众牌SVW71412KL', weight: '1515' },
  比亚迪: { moldName: '比亚迪牌BYD6470MT6', weight: '1830', fuelType: 'O' },
  丰田: { moldName: '丰田牌GTM7200GW', weight: '1555' },
  吉利: { moldName: '吉利牌JL6472K03', weight: '1790' },
  本田: { moldName: '本田牌DHW6463R7A', weight: '1614' },
}

const lastCovers: LegacyCover[] = [
  { name: '车辆损失险', type: '1', amt: '138600', flag: 1, kindFlag: 1 },
  { name: '第三者责任险', type: '2', amt: '1000000', flag: 1, kindFlag: 1 },
  { name: '司机座位险', type: '3', amt: '10000', flag: 1, kindFlag: 0 },
  { name: '全车盗抢', type: '5', amt: '0', flag: 0, kindFlag: 0 },
  { name: '玻璃单独破碎险', type: '7', amt: '1', flag: 1, kindFlag: 0, glassType: '1' },
]

/** A customer's car, as the car service has it: with last year's policy while it is known when that ends. */
export function foundCar(demo: Store, car: VehicleRow): DirectQuote {
  const owner = demo.customers.find(({ id }) => id === car.customerId)
  const brand = Object.keys(licences).find((brand) => String(car.modelName).startsWith(brand))
  const { moldName, weight, fuelType = 'A' } = licences[brand ?? ''] ?? { moldName: car.modelName, weight: '1500' }
  const licenseNo = String(car.plateNo)
  const isNewEnergy = licenseNo.length === 8
  const ends = car.expireDate ? String(car.expireDate).slice(0, 10) : ''
  const daysLeft = (Date.parse(ends) - Date.parse(todayText())) / 86_400_000
  return {
    fromId: car.id,
    uuid: car.id,
    businessStatus: ends ? 1 : 3,
    carInfo: {
      licenseNo,
      moldName,
      registerDate: String(car.registerDate ?? ''),
      carVin: String(car.vin),
      engineNo: String(car.engineNo),
      ownerName: owner?.customerName,
      ownerIdCard: owner?.customerCertNum,
      seatCount: '5',
      tonCount: '0',
      carLotEquQuality: weight,
      vehicleType: 'A01',
      userNature: '211',
      licenseColor: isNewEnergy ? '52' : '01',
      licenseType: isNewEnergy ? '52' : '02',
      fuelType,
    },
    carPersonInfo: { ownerName: owner?.customerName },
    carRiskInfos: ends
      ? {
          policyStatus: daysLeft,
          endTimeMtpl: `${ends} 15:00:00`,
          endTimeMotor: `${ends} 00:00:00`,
          mtplNo: `PDZA${car.id}`,
          motorNo: `PDAA${car.id}`,
          riskList: lastCovers,
        }
      : {},
    channelInfo: channels[Number(car.id) % 3],
    autoAppClient: car.contact ?? {
      name: owner?.customerName,
      phone1: owner?.customerPhone,
      phone2: '',
      type: '3',
      label: '',
    },
  }
}

/** What is known of a plate: nothing but that, where no customer has the car. */
export function lookUp(demo: Store, agent: Agent, licenseNo: string): Partial<DirectQuote> {
  const car = rowsOf(demo.vehicles, agent).find(({ plateNo }) => plateNo === licenseNo)
  return car ? foundCar(demo, car) : { businessStatus: 2, carInfo: { licenseNo } }
}
