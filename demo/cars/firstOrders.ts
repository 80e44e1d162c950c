import { addDays, addYears, todayText } from '../../src/domain/date.ts'
import { takeModel } from '../../src/domain/shie/carModel.ts'
import { emptyQuoteForm, isNewEnergy, type QuoteForm } from '../../src/domain/shie/quoteForm.ts'
import type { Customer } from '../customers/customers.ts'
import type { VehicleRow } from '../customers/vehicles.ts'
import { hoursAgo, newRow, rowsOf, type Store } from '../store.ts'
import { findModels } from './models.ts'
import { licencePhotos } from './photos.ts'
import { dictionary, insurerConfigs } from './settings.ts'

/** What became of the quotes for the customers' first cars, insurer by insurer. The platform doesn't know the other cars. */
const outcomes = [[2, 2, 9], [23, 2], [22], [24], [40, 2], [30], [-1], [49]]

const remarks: Record<number, string> = {
  9: '该车型暂不承保',
  30: '核保未通过：请补充车辆照片',
  49: '承保失败：支付已超时',
}

/** Last days' quotes for cars of the agents' customers. */
export function quoteFirstCars(demo: Store) {
  for (const agent of demo.agents) {
    const cars = rowsOf(demo.vehicles, agent).slice(0, outcomes.length)
    for (const [place, car] of cars.entries()) {
      const owner = demo.customers.find(({ id }) => id === car.customerId)!
      const form = formOf(car, owner)
      const price = Number(form.carInfo.carPrice)
      outcomes[place].forEach((status, index) => {
        const row = newRow(demo, agent)
        const isPriced = status !== 9
        demo.carQuotes.push({
          ...row,
          orderId: `C${row.id}`,
          configId: insurerConfigs[index + (place % 3)].defaultAccountInfo.apiConfigId,
          form,
          status,
          remark: remarks[status] ?? '',
          ciPremium: isPriced ? 855 : 0,
          biPremium: isPriced ? Math.round(price * (1.15 + index * 0.07)) / 100 : 0,
          carShipTax: isPriced && !isNewEnergy(form.carInfo) ? 300 : 0,
          factors: [
            { extKey: 'claimTimes', extName: '出险次数', extValue: String(place % 3) },
            { extKey: 'selfPricingCoef', extName: '自主定价系数', extValue: '0.85' },
            { extKey: 'ncdCoef', extName: '无赔款优待系数', extValue: place % 3 ? '1.0' : '0.7' },
          ],
          priceTime: hoursAgo(place * 19 + 1),
          photos: licencePhotos(form.carInfo.licenseNo, form.ownerInfo.name),
        })
      })
    }
  }
}

function formOf(car: VehicleRow, customer: Customer): QuoteForm {
  const form = emptyQuoteForm()
  const registered = String(car.registerDate).slice(0, 10)
  const begins = String(car.expireDate ?? '').slice(0, 10) || addDays(todayText(), 1)
  Object.assign(form.carInfo, {
    licenseNo: car.plateNo,
    frameNo: car.vin,
    engineNo: car.engineNo,
    firstRegisterDate: registered,
    issueDate: addDays(registered, 3),
    plateTypeCode: '02',
    plateTypeCodeLabel: '小型汽车号牌',
    licenseColorCode: '1',
    licenseColorCodeLabel: '蓝',
    vehicleClassCode: '1',
    vehicleClassCodeLabel: '客车',
    vehicleStyleCode: 'K33',
    vehicleStyleCodeLabel: '轿车',
    usageAttribute: '1',
    usageAttributeLabel: '家用',
  })
  const [model] = findModels(String(car.modelName))
  takeModel(form.carInfo, model, dictionary)
  Object.assign(form.carInfo, { defaultModelName: model.brandName, energyFlag: model.energyFlag })
  const [idCardStartDate, idCardEndDate] = [addYears(registered, -4), addYears(registered, 16)]
  Object.assign(form.ownerInfo, {
    name: customer.customerName,
    idCard: customer.customerCertNum,
    mobile: customer.customerPhone,
    address: customer.customerAddress,
    idCardStartDate,
    idCardEndDate,
  })
  return {
    ...form,
    coverageList: [
      { coverageCode: '10501' },
      { coverageCode: '10001', insuredAmount: String(form.carInfo.carPrice) },
      { coverageCode: '10002', insuredAmount: '2000000' },
      { coverageCode: '10003', insuredAmount: '10000' },
    ],
    ciBeginDate: begins,
    biBeginDate: begins,
  }
}
