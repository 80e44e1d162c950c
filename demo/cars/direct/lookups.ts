import { Hono } from 'hono'
import type { DirectQuote } from '../../../src/domain/directCars/quote.ts'
import { ok, readForm, readJson, refuse, signedIn } from '../../http.ts'
import type { Store } from '../../store.ts'
import { readPhoto } from '../readings.ts'
import { channels, cities, dictionary } from './channels.ts'
import { lookUp } from './found.ts'

/** What the car service knows of insurers, cities and cars before there is a quote. */
export function lookups(demo: Store) {
  const guard = signedIn(demo)

  return (
    new Hono()
      // Asked for the insurers of a city, it names them as the older pages know them.
      .get('/channelCity/queryChannel', guard, (c) =>
        ok(
          c.req.query('cityCode')
            ? channels.map(({ channelCode: source, channelName }) => ({ source, sourceId: source, channelName }))
            : channels,
        ),
      )
      .get('/channelCity/queryCity', guard, () => ok(cities))
      .get('/yzChannel/selectSalesInfo', guard, (c) =>
        c.req.query('cityCode') === '520100' ? refuse('该地区暂未开通') : ok(`S${c.req.query('cityCode')}`),
      )

      .post('/quote/getPolicyHistory', guard, async (c) => {
        const { carInfo } = await readJson<DirectQuote>(c)
        return ok(lookUp(demo, c.var.agent, carInfo.licenseNo ?? ''))
      })

      .post('/common/selectDict', guard, async (c) => {
        const { dictType } = await readForm(c)
        return ok(dictType ? dictionary.filter(({ type }) => type === dictType) : dictionary)
      })

      .post('/vehicle/updateVehicle', guard, async (c) => {
        const { licenseNo } = await readJson(c)
        return licenseNo ? ok() : refuse('车牌号码不能为空')
      })

      .get('/AppAgent/getBizContent', guard, (c) => ok(pageOf(c.req.url)))
      .get('/wanjia/getBizContent', guard, (c) => ok(pageOf(c.req.url)))

      .post('/aipOcr/licensePlateRecognition', guard, async (c) => {
        const car = read('3', await readJson(c))
        return car ? ok({ licenseNo: car.licenseNo }) : refuse('未识别到车牌')
      })
      .post('/aipOcr/vehicleLicenseRecognition', guard, async (c) => {
        const body = await readJson(c)
        const car = read('3', body)
        if (!car) return refuse('未识别到行驶证，请重新拍摄')
        const { licenseNo, autoModelName: moldName, ownerName, frameNo: carVin, engineNo, registerDate } = car
        return ok({ licenseNo, moldName, ownerName, carVin, engineNo, registerDate })
      })
      .post('/aipOcr/identityCardRecognition', guard, async (c) => {
        const body = await readJson(c)
        const card = read(body.cardSide === 'back' ? '25' : '24', body)
        if (!card) return refuse('未识别到证件，请重新拍摄')
        if (body.cardSide === 'back') {
          return ok({ Office: card.office, CardStartDate: card.cardStartDate, CardEndDate: card.cardEndDate })
        }
        const { name: Name, idCard: IdCard, sex: Sex, birthday: Birthday, nation: Nation, address: Native } = card
        return ok({ Name, IdCard, Sex, Birthday, Nation, Native })
      })
      .post('/aipOcr/businessLicenseRecognition', guard, async (c) => {
        const licence = read('26', await readJson(c))
        if (!licence) return refuse('未识别到证件，请重新拍摄')
        const {
          orgCompanyName: Name,
          orgCertificateNo: IdCard,
          orgAddress: Native,
          orgJuridicalPerson: Legal,
        } = licence
        return ok({ Name, IdCard, Native, Legal })
      })
  )
}

const read = (kindType: string, { image = '' }: Record<string, string>) =>
  readPhoto({ kindType, image }) as Record<string, string> | undefined

/** A partner's page, on which the customer goes on. */
const pageOf = (address: string) => new URL('/2.0/partner/cars' + new URL(address).search, address).href
