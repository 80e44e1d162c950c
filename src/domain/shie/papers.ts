import type { Code } from '../codes'
import { neededSlots, type PhotoSlot } from '../photos/slot'
import { nameOfUsage, nameOfVehicleStyle } from './codes'
import type { Party, Vehicle } from './quoteForm'
import type { Recognized } from './recognized'

/** What was read from photos, with what the form has no place for. */
export interface Papers extends Required<Recognized> {
  carInfo: Partial<Vehicle> & { ownerName?: string; ownerAddress?: string }
  ownerInfo: Partial<Party> & { birthday?: string; sex?: string; nation?: string; office?: string }
}

/** The photos tell all that is shown: the form knows itself what stays of the car and the person that it has. */
export const noPapers = (): Papers => ({ carInfo: {}, ownerInfo: {}, conformity: {} })

/** What is photographed, by where it belongs. */
export function photosFor(type: string): Record<keyof Papers, PhotoSlot[]> {
  return {
    carInfo: ['0', '1'].includes(type) ? neededSlots('3 行驶证正本', '4 行驶证副本') : [],
    ownerInfo: type === '1' ? [] : neededSlots('24 人像面照片', '25 国徽面照片'),
    conformity: type === '1' ? [] : neededSlots('26 营业执照'),
  }
}

type Reading = Partial<Record<string, Code>>
const fields =
  (...names: string[]) =>
  (reading: Reading) =>
    Object.fromEntries(names.map((name) => [name, reading[name]]))

/** What the platform reads from a photo, and where it belongs. */
const readers: Record<string, [keyof Papers, (reading: Reading) => Reading]> = {
  3: [
    'carInfo',
    ({ registerDate, usageAttribute, vehicleStyleCode, ...reading }) => ({
      ...fields('licenseNo', 'frameNo', 'engineNo', 'issueDate', 'ownerName', 'ownerAddress', 'autoModelName')(reading),
      firstRegisterDate: registerDate,
      usageAttribute,
      usageAttributeLabel: nameOfUsage(usageAttribute),
      vehicleStyleCode,
      vehicleStyleCodeLabel: nameOfVehicleStyle(vehicleStyleCode),
      // Chosen below the photo before, which may have shown another car.
      ...fields('ownershipAttribute', 'ownershipAttributeLabel', 'vehicleClassCode', 'vehicleClassCodeLabel')({}),
    }),
  ],
  4: ['carInfo', fields('vehicleTonnages', 'wholeWeight', 'seats')],
  24: ['ownerInfo', fields('name', 'idCard', 'birthday', 'sex', 'nation', 'address')],
  25: [
    'ownerInfo',
    ({ office, cardStartDate, cardEndDate }) => ({
      office,
      idCardStartDate: cardStartDate,
      idCardEndDate: cardEndDate,
    }),
  ],
  26: ['conformity', fields('orgCompanyName', 'orgCertificateNo', 'orgAddress', 'orgJuridicalPerson')],
}

/** Enters what was read from a photo. Nothing read empties the same entries. */
export function enterReading(papers: Papers, photo: string, reading: Reading = {}) {
  const [part, read] = readers[photo]
  const entries = Object.entries(read(reading)).map(([name, value]) => [name, value ?? ''])
  Object.assign(papers[part], Object.fromEntries(entries))
}
