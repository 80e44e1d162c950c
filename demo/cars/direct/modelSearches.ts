import { Hono } from 'hono'
import type { CarModel as PlatformModel } from '../../../src/domain/shie/carModel.ts'
import { newRow, type Store } from '../../store.ts'
import { ok, paged, readForm, readJson, signedIn } from '../../http.ts'
import { findModels } from '../models.ts'

const brand = (moldName = '') => moldName.replace(/牌/, ' ')

/** By the model's code in the licence, by its brand, or else by the car's number. */
function search(moldName = '', carVin = '') {
  const [name, code = ''] = brand(moldName).split(' ')
  const found = [code, name].filter(Boolean).map((word) => findModels(word))
  return found.find((models) => models.length) ?? findModels('', carVin)
}

const common = (model: PlatformModel) => ({
  series: model.parentVehName,
  moldName: model.brandName,
  modelCode: model.typeCode,
  purchasePrice: model.carPrice,
  displacement: model.exhaustCapability,
})

/** Each insurer tells its models in a way of its own. */
export function modelSearches(demo: Store) {
  const guard = signedIn(demo)
  return new Hono()
    .post('/quote/getNewVehicleInfo', guard, async (c) => {
      const { carInfo } = await readJson<{ carInfo: { moldName?: string; carVin?: string } }>(c)
      const list = search(carInfo.moldName, carInfo.carVin).map(common)
      const carInfoList = list.map(({ displacement, modelCode, ...model }) => ({
        ...model,
        vehicleExhaust: displacement,
        vehicleNo: modelCode,
      }))
      return ok({ businessStatus: 1, list, carInfoList, fromId: newRow(demo, c.var.agent).id })
    })
    .get('/yzChannel/selectVehicleList', guard, (c) =>
      ok(search(c.req.query('brandName'), c.req.query('vin')).map(common)),
    )
    .get('/bohaiChannel/selectVehicleList', guard, (c) =>
      ok(
        search(c.req.query('modelName')).map((model) => ({
          ...common(model),
          fuelType: 'A',
          tonNumber: 0,
          emptyWeight: model.fullWeight,
          vehicleHyCode: `HY${model.typeCode}`,
        })),
      ),
    )
    .post('/chengtai/queryCarInfo', guard, async (c) => {
      const { brandName, page, size } = await readForm(c)
      // Each with all its variants, more than a page has.
      const variants = [
        '',
        '天窗版',
        '运动版',
        '智行版',
        '纪念版',
        '出行版',
        '豪华版',
        '舒适版',
        '尊享版',
        '都市版',
        '越野版',
      ]
      const found = search(brandName).flatMap((model) => variants.map((variant) => ({ ...model, variant })))
      const models = found.map((model) => ({
        configModel: `${model.brandName} ${model.variant}`.trim(),
        modelCode: model.typeCode,
        vehiclePrice: model.carPrice,
        vehicleDisplacement: Number(model.exhaustCapability) * 1000,
      }))
      const { data } = await paged(models, { page, size }).json()
      return ok({ vehicleList: JSON.stringify(data.list), maxPageNum: Math.ceil(models.length / Number(size)) })
    })
    .post('/zhufeng/queryCarModels', guard, async (c) => {
      const { vehicleName } = await readForm(c)
      const carList = search(vehicleName).map((model) => ({
        ...common(model),
        vehicleCode: `ZF${model.typeCode}`,
        seat: model.seats,
        completeKerbMass: Number(model.fullWeight) / 1000,
        toncount: '0',
      }))
      return ok({ carList })
    })
}
