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
