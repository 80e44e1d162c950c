import { areaList } from '@vant/area-data'

interface Region {
  code: string
  parentCode: string
  name: string
  apiCityList: Region[]
}

const { province_list, city_list, county_list } = areaList

/** The regions of a list whose codes begin as the parent's does: two digits for a province, four for a city. */
function within(parentCode: string, digits: number, list: Record<string, string>, lower: (code: string) => Region[]) {
  return Object.entries(list)
    .filter(([code]) => code.slice(0, digits) === parentCode.slice(0, digits))
    .map(([code, name]) => ({ code, parentCode, name, apiCityList: lower(code) }))
}

const districts = (city: string) => within(city, 4, county_list, () => [])
const cities = (province: string) => within(province, 2, city_list, districts)

/** Every province with its cities, every city with its districts. */
export const regions: Region[] = within('', 0, province_list, cities)

/** Where banks keep accounts: no districts. */
export const bankRegions: Region[] = within('', 0, province_list, (province) =>
  within(province, 2, city_list, () => []),
)
