import type { Package } from './quotes'
import { addYears } from '../date'

/** Some packages with damage cover are for younger cars only. Nobody knows the age of a car without a registration date. */
export const takesCar = (
  { includeCarDamage, limitCarAge }: Package,
  firstRegisterDate: string | undefined,
  today: string,
) => !includeCarDamage || !Number(limitCarAge) || (firstRegisterDate ?? '') >= addYears(today, -Number(limitCarAge))
