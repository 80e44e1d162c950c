import { sameCode, type Code } from '../codes'

/** A charging post, as the agent's book of them on the phone keeps it. Codes stand in `…Value`, their names beside them. */
export interface Device {
  chargingName: string
  chargingModel: string
  chargingCode: string
  chargingLocation: string
  chargingLocatype: string
  chargingLocatypeValue: string
  chargingType: string
  chargingTypeValue: string
  chargingDate: string
  chargingDateValue: string
  /** What it is insured for, by the kind of cover. */
  chargingInsureone: string
  chargingInsureoneValue: string
  chargingInsuretwo: string
  chargingInsuretwoValue: string
  checked: boolean
}

export const newDevice = (): Device => ({
  chargingName: '',
  chargingModel: '',
  chargingCode: '',
  chargingLocation: '',
  chargingLocatype: '地面停车场',
  chargingLocatypeValue: '1',
  chargingType: '地面充电桩',
  chargingTypeValue: '1',
  chargingDate: '2年及以内',
  chargingDateValue: '1',
  chargingInsureone: '',
  chargingInsureoneValue: '',
  chargingInsuretwo: '',
  chargingInsuretwoValue: '',
  checked: true,
})

/** Which of a post's amounts a kind of cover (1 or 2) takes. */
export const amountField = (kind: Code) => (sameCode(kind, 1) ? 'chargingInsureone' : 'chargingInsuretwo')

/** The book with those ticked that a cover insures already. */
export function withTicks(book: Device[], insured: Device[]): Device[] {
  const isInsured = (device: Device) =>
    insured.some(
      ({ chargingModel, chargingCode }) =>
        chargingModel === device.chargingModel && chargingCode === device.chargingCode,
    )
  return book.map((device) => ({ ...device, checked: isInsured(device) }))
}
