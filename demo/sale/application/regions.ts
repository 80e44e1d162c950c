import { areaList } from '@vant/area-data'
import { Hono } from 'hono'
import { ok, readJson, signedIn } from '../../http.ts'
import type { Store } from '../../store.ts'

interface Region {
  code: string
  parentCode: string
  name: string
  apiCityList: Region[]
}

const { province_list, city_list, county_list } = areaList
export const country = readTree(province_list, city_list, county_list)
/** Banks name the city of an account, not the district. */
const bankRegions = readTree(province_list, city_list)

/** The regions in which a product is sold; under "3" those of banks. */
export function regions(demo: Store) {
  return new Hono().post('/selectArea', signedIn(demo), async (c) => {
    const { prodId } = await readJson(c)
    return ok(prodId === '3' ? bankRegions : country)
  })
}

/** The provinces, with all that the lists say of them. */
function readTree(...lists: Record<string, string>[]) {
  const found = new Map<string, Region>()
  for (const [code, name] of lists.flatMap((list) => Object.entries(list))) {
    const region: Region = { code, parentCode: parentOf(code), name, apiCityList: [] }
    found.set(code, region)
    found.get(region.parentCode)?.apiCityList.push(region)
  }
  return [...found.values()].filter(({ parentCode }) => !parentCode)
}

/** The digits of a code go in pairs: 130102 is a district of 130100, a city of 130000. */
function parentOf(code: string) {
  if (code.endsWith('0000')) return ''
  return code.endsWith('00') ? code.slice(0, 2) + '0000' : code.slice(0, 4) + '00'
}
