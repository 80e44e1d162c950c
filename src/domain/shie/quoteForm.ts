import { sameCode, type Code } from '../codes'
import type { Device } from './devices'

/**
 * The car quote in progress. Its pages complete it one after the other, and every field goes to the platform, also those
 * that only an earlier order has brought.
 */
export interface QuoteForm {
  /** The applicant is the owner, the insured the applicant: the platform reads the flags, the records stay as they are. */
  sameToCarOwner: boolean
  sameToApplicant: boolean
  carInfo: Vehicle
  ownerInfo: Owner
  applicantInfo: Party
  insuredInfo: Party

  coverageList?: CoverItem[]
  chargingPostList?: ChargingPost[]
  /** Where the compulsory cover (`ci`) and the commercial ones (`bi`) begin. */
  ciBeginDate?: string | null
  biBeginDate?: string | null
  ciDateAtOnce?: boolean
  biDateAtOnce?: boolean
  /** An insurer may begin at the end of last year's policy instead. */
  allowAutoChangeInsuranceDate?: boolean
  carTaxInfo?: CarTax
  actualValueMin?: number
  actualValueMax?: number
  actualValue?: number
  /** Where the car is insured. */
  cityCode?: string
}

/** A coded field has a twin named like it with "Label" behind, which holds the code's name. */
export interface Vehicle {
  licenseNo: string
  /** The plate that gave way to "新车". */
  tempLicenseNo: string
  frameNo: string
  engineNo: string
  firstRegisterDate: string
  firstRegisterDateStr?: string
  issueDate: string
  ownershipAttribute: Code
  ownershipAttributeLabel: string
  /** "1": the car hasn't changed its owner. */
  isTrans: Code
  isTransLabel: string
  transDate: string

  autoModelName: string
  defaultModelCode: string
  defaultModelName: string
  carPrice: Code
  purchasePriceTax?: Code
  exhaustCapability?: Code
  wholeWeight?: Code
  vehicleTonnages?: Code
  power?: Code
  seats?: Code
  energyType?: Code
  energyTypeLabel?: string
  energyFlag?: Code
  vehicleClassCode?: Code
  vehicleClassCodeLabel?: string
  usageAttribute?: Code
  usageAttributeLabel?: string
  vehicleStyleCode?: Code
  vehicleStyleCodeLabel?: string
  drivingLicenseModel?: string
  plateTypeCode?: Code
  plateTypeCodeLabel?: string
  licenseColorCode?: Code
  licenseColorCodeLabel?: string
  maketDate?: string
}

export interface Owner {
  name: string
  idType: Code
  idTypeLabel: string
  idCard: string
  idCardStartDate: string
  idCardEndDate: string
  mobile: string
  email: string
  address: string
}

/** Applicant or insured. An organisation has a contact. */
export interface Party extends Owner {
  organizationType: Code
  organizationTypeLabel: string
  linkManName: string
  phoneExchange: string
  linkManCertificateTypeCode: Code
  linkManCertificateTypeCodeLabel: string
  linkManCertificateNo: string
}

export interface CoverItem {
  coverageCode: string
  insuredAmount?: Code
  deductionRate?: Code
  subsidiary?: number
  unitAmount?: Code
  sharedAmount?: boolean
  chargingPostCoverageExtList?: { chargingPostCode: string; insuredAmount: Code }[]
}

export interface ChargingPost {
  chargingPostAddress: Device['chargingLocation']
  chargingPostAddressType: Device['chargingLocatypeValue']
  chargingPostCode: Device['chargingCode']
  chargingPostKind: Device['chargingTypeValue']
  chargingPostType: Device['chargingModel']
  chargingPostYearLimit: Device['chargingDateValue']
  subjectName: Device['chargingName']
}

export interface CarTax {
  vvTaxState: Code
  vvTaxStateLabel: string
  taxDep: string
  taxDepCode: string
  taxNo: string
  taxDocumentDate: string
  taxPaidAreaCode: Code
  taxPaidAreaCodeLabel: string
  relifReason: Code
  relifReasonLabel: string
  baseTaxation: Code
  baseTaxationLabel: string
  taxRelief: string
  freeRate: string
  reductionText: string
}

/** What stands in the plate's place while a new car has none. */
export const newCarPlate = '新车'

const emptyOwner = (): Owner => ({
  name: '',
  idType: '1',
  idTypeLabel: '身份证',
  idCard: '',
  idCardStartDate: '',
  idCardEndDate: '',
  mobile: '',
  email: '',
  address: '',
})

/** Who answers for an organisation. */
const noContact = {
  organizationType: '',
  organizationTypeLabel: '',
  linkManName: '',
  phoneExchange: '',
  linkManCertificateTypeCode: '',
  linkManCertificateTypeCodeLabel: '',
  linkManCertificateNo: '',
}
export const contactFields = Object.keys(noContact)

export const emptyParty = (): Party => ({ ...emptyOwner(), ...noContact })

export const emptyQuoteForm = (): QuoteForm => ({
  sameToCarOwner: true,
  sameToApplicant: true,
  carInfo: {
    carPrice: '',
    tempLicenseNo: '',
    defaultModelCode: '',
    defaultModelName: '',
    licenseNo: '',
    frameNo: '',
    engineNo: '',
    firstRegisterDate: '',
    issueDate: '',
    ownershipAttribute: '1',
    ownershipAttributeLabel: '私人',
    autoModelName: '',
    isTrans: '1',
    isTransLabel: '非过户车',
    transDate: '',
  },
  ownerInfo: emptyOwner(),
  applicantInfo: emptyParty(),
  insuredInfo: emptyParty(),
})

export const isNewEnergy = ({ energyType }: Pick<Vehicle, 'energyType'>) =>
  !['0', '10', '11'].some((code) => sameCode(code, energyType))

/** Whom the pages name beside the plate. */
export const applicantOf = ({ applicantInfo, ownerInfo }: QuoteForm) => applicantInfo.name || ownerInfo.name
