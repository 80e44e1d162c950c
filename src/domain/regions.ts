/** A province, a city or a district. */
export interface Region {
  name: string
  code: string
  /** What it is divided into; empty at a district. */
  apiCityList?: Region[]
}
