import { Hono } from 'hono'
import { todayText } from '../../src/domain/date.ts'
import { ok, readJson, refuse, signedIn } from '../http.ts'
import { rowsOf, type Store } from '../store.ts'
import { challengeTo, sendCode } from './challenge.ts'
import { findModels } from './models.ts'
import { insurerOf } from './quoted.ts'
import { readPhoto } from './readings.ts'
import { insurerConfigs } from './settings.ts'

/** Whose models are found only after a login. */
const guarded = insurerConfigs
  .filter(({ companyCode }) => companyCode === 9803)
  .flatMap(({ accountInfoList }) => accountInfoList.map(({ apiConfigId }) => String(apiConfigId)))

const inspectors = insurerConfigs.filter(({ cityCode }) => cityCode === '130100').slice(0, 8)

/** One insurer's code for today's inspections; each time that it is asked for, it is another one. */
function inspectionCode({ companyCode, companyName, companyLogoUrl }: (typeof inspectors)[number]) {
  const code = Math.random().toString(36).slice(2, 6).toUpperCase()
  return { companyName, companyLogoUrl, code, supplierId: companyCode }
}

/** What the platform is asked before there is a quote. */
export function lookups(demo: Store) {
  return new Hono()
    .use(signedIn(demo))

    .get('/getLastCityInfo', (c) => {
      const [latest] = rowsOf(demo.carQuotes, c.var.agent)
      if (!latest) return ok()
      const { cityName, cityCode } = insurerOf(latest)
      return ok({ cityName, cityCode })
    })

    .post('/sendCode', (c) => sendCode(demo, c.var.agent))

    .get('/getCarModelInfo', (c) => {
      const { brand, vehicleFrameNo, configId = '', rpaCode } = c.req.query()
      const challenge = guarded.includes(configId) && challengeTo(demo, c.var.agent, rpaCode)
      if (challenge) return challenge
      const models = findModels(brand, vehicleFrameNo)
      return models.length ? ok(models) : refuse('没有查询到车型，请修改品牌型号')
    })

    .get('/queryVehicleInspectionCode', (c) => {
      const { supplierId = '0' } = c.req.query()
      const asked = inspectors.filter(({ companyCode }) => ['0', String(companyCode)].includes(supplierId))
      return ok({ date: todayText(), dtoList: asked.map(inspectionCode) })
    })

    .post('/ocr', async (c) => {
      const reading = readPhoto(await readJson<{ kindType: string; image: string }>(c))
      return reading ? ok(reading) : refuse('未识别到证件，请重新拍摄')
    })
}
