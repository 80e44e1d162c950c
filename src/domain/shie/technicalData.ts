import type { Vehicle } from './quoteForm'

/** What most cars are. A code comes with its name. */
const usual: Partial<Vehicle>[] = [
  { wholeWeight: '0' },
  { vehicleTonnages: '0' },
  { energyType: '0', energyTypeLabel: '燃油' },
  { vehicleClassCode: '1', vehicleClassCodeLabel: '客车' },
  { usageAttribute: '1', usageAttributeLabel: '家用' },
  { vehicleStyleCode: 'K31', vehicleStyleCodeLabel: '小型普通客车' },
  { plateTypeCode: '02', plateTypeCodeLabel: '小型汽车号牌' },
  { licenseColorCode: '1', licenseColorCodeLabel: '蓝' },
]

/** Adds what isn't known of a car. Its name in the compulsory insurance is that of the model. */
export function withTechnicalData(car: Vehicle): Vehicle {
  const isUnknown = (field: string) => String(car[field as keyof Vehicle] ?? '') === ''
  const added = usual.filter((values) => isUnknown(Object.keys(values)[0]))
  return Object.assign({ ...car }, ...added, { drivingLicenseModel: car.autoModelName })
}
