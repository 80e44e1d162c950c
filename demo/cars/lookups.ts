import { Hono } from 'hono'
import { ok, signedIn } from '../http.ts'
import { rowsOf, type Store } from '../store.ts'
import { insurerConfigs } from './settings.ts'

/** What the platform is asked before there is a quote. */
export function lookups(demo: Store) {
  return new Hono()
    .use(signedIn(demo))

    .get('/getLastCityInfo', (c) => {
      const [latest] = rowsOf(demo.carQuotes, c.var.agent)
      const city = insurerConfigs.find(({ cityCode }) => cityCode === latest?.form.cityCode)
      return ok(city && { cityName: city.cityName, cityCode: city.cityCode })
    })
}
