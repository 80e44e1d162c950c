import { addDays, todayText } from '../../../src/domain/date.ts'
import type { DirectQuote } from '../../../src/domain/directCars/quote.ts'
import type { Agent } from '../../data.ts'
import type { Customer } from '../../customers/customers.ts'
import type { VehicleRow } from '../../customers/vehicles.ts'
import { rowsOf, type Store } from '../../store.ts'
import { foundCar } from './found.ts'
import { quote } from './offers.ts'

/** Who was asked for the customers' first cars. */
const asked = ['3,5,32', '4', '6', '7', '9', '14']

/** How often their road rescue comes, where that isn't as usual. */
const rescues: Record<string, string> = { 6: '2', 9: '10' }

/** A complete request: all three persons are the owner. */
function requestOf(demo: Store, car: VehicleRow, channelCode: string): DirectQuote {
  const found = foundCar(demo, car)
  const owner = demo.customers.find(({ id }) => id === car.customerId)!
  const start = `${addDays(todayText(), 1)} 00:00`
  return {
    ...found,
    carInfo: {
      ...found.carInfo,
      cityCode: '130100',
      registerDate: found.carInfo.registerDate?.slice(0, 10),
      vehicleNo: 'SVW71412KL',
      purchasePrice: 189900,
      vehicleExhaust: '1.395',
      chgOwnerFlag: 'N',
      transferDate: '',
      loanVehicleFlag: '0',
    },
    carPersonInfo: Object.assign({}, ...['owner', 'holder', 'insured'].map((prefix) => personOf(owner, prefix))),
    carRiskInfos: {
      mtplStatus: 1,
      motorStatus: 1,
      startTimeMtpl: start,
      startTimeMotor: start,
      kindList: [
        { kindCode: '051050' },
        { kindCode: '051051', amount: '2000000' },
        { kindCode: '051053', amount: '10000' },
        { kindCode: '051058', amount: '100', quantity: '30' },
        { kindCode: '051064', quantity: rescues[channelCode] ?? '7' },
      ],
      safeList: [],
      pileInfoList: [],
    },
    channelInfo: { channelCode },
  }
}

function personOf(customer: Customer, prefix: string) {
  const { customerName, customerCertNum, customerPhone, customerBirthday, customerAddress } = customer
  const person = {
    Name: customerName,
    IdType: '1',
    IdCard: customerCertNum,
    Phone: customerPhone,
    Sex: '男',
    Birthday: customerBirthday?.slice(0, 10),
    Nation: '汉',
    Office: '石家庄市公安局长安分局',
    PostCode: '050000',
    CardStartDate: '2018-05-12',
    CardEndDate: '2038-05-12',
    Email: `kehu${customer.id}@norvane.example`,
    Native: customerAddress,
    Address: customerAddress,
    Area: '河北省:130000-石家庄市:130100-长安区:130102',
  }
  return Object.fromEntries(Object.entries(person).map(([field, value]) => [prefix + field, value]))
}

/** Which insurer, how the policy stands, and what underwriting has said. */
const issued = `
  3 2 1 | 3 5 1 | 4 2 1 | 4 3 1 | 5 4 1 | 5 6 0 | 6 2 1 | 6 1 2
  7 2 1 | 7 7 2 | 9 2 1 | 9 1 2 | 10 2 1 | 14 2 1 | 14 1 2`
  .trim()
  .split(/\s*[|\n]\s*/)
  .map((policy) => policy.split(' '))

const remarks: Record<string, string> = { 0: '车辆年限超出承保范围', 2: '请补充行驶证照片' }

/** Policies of every insurer, and at every stage. */
function issuePolicies(demo: Store, agent: Agent, cars: VehicleRow[]) {
  issued.forEach(([channelCode, policyState, submitStatus], index) => {
    quote(demo, agent, requestOf(demo, cars[index % cars.length], channelCode))
    const [offer] = demo.directOffers
    Object.assign(offer, { policyState, submitFlag: submitStatus === '2' ? 'Y' : '' })
    Object.assign(offer.record.carRiskInfos, { submitStatus, submitMsg: remarks[submitStatus] ?? '' })
  })
}

/** Last days' direct quotes for cars of the agents' customers, and the policies of others. */
export function offerFirstCars(demo: Store) {
  for (const agent of demo.agents) {
    const cars = rowsOf(demo.vehicles, agent)
    if (!cars.length) continue
    const insurable = cars.filter(({ plateNo }) => !String(plateNo).endsWith('4'))
    issuePolicies(demo, agent, insurable)
    asked.forEach((codes, index) => quote(demo, agent, requestOf(demo, cars[index % cars.length], codes)))
  }
}
