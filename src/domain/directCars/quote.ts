import type { Code } from '../codes'
import { withoutTime } from '../date'
import type { Amount } from '../money'

/**
 * A car on its way from its look-up to the policy of one insurer. It has the shape in which the car service keeps it, and
 * what the service has told beyond that travels along.
 */
export interface DirectQuote {
  carInfo: Partial<Car>
  carPersonInfo: Persons
  carRiskInfos: Covers
  channelInfo: Channel
  /** 1: last year's policy was found; 3: only the car was. */
  businessStatus?: Code
  /** It comes from the look-up: nothing has been chosen for it yet. */
  isBJ?: boolean
  /** Where the insurer sells, for channel 7 only. */
  id?: string
  /** What the service calls the look-up or the quote that it comes from. */
  fromId?: Code
  /** What the service calls the customer. */
  uuid?: string
  autoAppClient?: CarCustomer
  /** What the service calls this insurer's quote. */
  quoteId?: string
  /** The whole model that was chosen, for channel 7 only. */
  yzVehicle?: CarModel
  /** Last year's policy numbers, as another look-up gives them. */
  UserInfo?: { ForceNo?: string; BizNo?: string }
  policyFileList?: ServedFile[]
  /** The code that the applicant got by SMS, for the insurer's policy. */
  extended?: { message?: string }
  addressInfo?: PolicyAddress
  /** Whoever pays types a code: for channel 5 only. */
  isCode?: boolean
}

export interface Channel {
  channelCode: string
  channelName?: string
  /** What the insurer calls the order. */
  orderId?: string
}

/** Days are texts "yyyy-mm-dd", masses in kilograms. */
export interface Car {
  licenseNo: string
  cityCode: string
  registerDate: string
  moldName: string
  carVin: string
  engineNo: string
  ownerName: string
  ownerIdCard: string
  seatCount: Code
  tonCount: Code
  carLotEquQuality: Code
  runMiles: Code
  vehicleType: Code
  userNature: Code
  /** "52" is the colour of new-energy plates. */
  licenseColor: Code
  fuelType: Code
  licenseType: Code
  certificateType: Code
  certificateNo: string
  carProofDate: string
  /** What the insured is to the car. */
  carInsuredRelation: Code

  /** Of the model that the insurer knows the car by. */
  purchasePrice: Amount
  vehicleExhaust: Amount
  vehicleNo: string
  vehicleHyCode: string
  tonNumber: Amount
  series: string
  vehicleInfo: string

  /** "Y": it changed its owner within a year, on the `transferDate`. */
  chgOwnerFlag: string
  transferDate: string
  /** "1": paid by a loan, and insured for several years. */
  loanVehicleFlag: string
  carCheckStatus: string
  carCheckReason: string
}

/** Owner, `holder` for the insured (被保人) and `insured` for the applicant (投保人): so the service calls them. */
export type PersonPrefix = 'owner' | 'holder' | 'insured'

export interface Person {
  Name: string
  /** "1" for a person, "9" for an organisation. */
  IdType: Code
  IdCard: string
  Phone: string
  Sex: string
  Birthday: string
  Nation: string
  Office: string
  CardStartDate: string
  CardEndDate: string
  Email: string
  /** The address on the id card, or the place of business. */
  Native: string
  PostCode: string
  /** "河北省:130000-石家庄市:130100-长安区:130102" */
  Area: string
  Address: string
  /** Who represents the organisation. */
  Legal: string
}

type Prefixed<Prefix extends PersonPrefix> = { [Field in keyof Person as `${Prefix}${Field}`]?: Person[Field] }

export type Persons = Prefixed<'owner'> &
  Prefixed<'holder'> &
  Prefixed<'insured'> & {
    unitNature?: Code
    unitName?: string
    /** What the applicant is to the insured. */
    relationWithHolder?: Code
    carInsuredRelation?: Code
  }

/** Times are texts "yyyy-mm-dd HH:mm". `Mtpl` is the compulsory cover (交强险), `Motor` the commercial ones (商业险). */
export interface Covers {
  /** Last year's covers, and those of the older cover page. */
  riskList?: LegacyCover[]
  /** How many days last year's policy has left, or a text that says how it stands. */
  policyStatus?: Code
  endTimeMotor?: string
  endTimeMtpl?: string
  motorNo?: string
  mtplNo?: string

  /** 1: it is asked for. */
  motorStatus?: Code
  mtplStatus?: Code
  startTimeMotor?: string
  startTimeMtpl?: string
  kindList?: CoverEntry[]
  safeList?: SafetyItem[]
  pileInfoList?: ChargingPile[]
  /** 0: on paper; 1: electronic. */
  policyType?: Code

  /** -1: not quoted; 0: refused; 1: quoted. */
  quoteStatus?: Code
  quoteMsg?: string
  submitStatus?: Code
  submitMsg?: string
  sumPremium?: Amount
  motorPremium?: Amount
  mtplPremium?: Amount
  taxPremium?: Amount
  buJiMianSumPremium?: Amount
  motorRate?: Amount
  mtplRate?: Amount
  totalRate?: Amount
  lastDamMotor?: Amount
  lastDamMtpl?: Amount
  noDamYearMotor?: Amount
  noDamYearMtpl?: Amount
}

/** A chosen kind of cover, with its amount, count or rate. */
export interface CoverEntry {
  kindCode: string
  amount?: Amount
  quantity?: Amount
  deductibleRate?: Amount
  premium?: Amount
}

export interface SafetyItem {
  label: string
  itemCode: string
  value: number
}

export interface ChargingPile {
  chargingPileModel: string
  chargingPileCode: string
  address: string
  chargingPileType: string
  addressType: string
  chargingPileUseYears: string
}

/** A cover as it was before there were kinds: 1 for the car itself, 2 for third parties, up to 11. */
export interface LegacyCover {
  name: string
  type: Code
  amt?: Amount
  /** 1: it was taken. */
  flag?: Code
  /** 1: without a deductible. */
  kindFlag?: Code
  kindAmt?: Amount
  kindPremium?: Amount
  /** "1": domestic. */
  glassType?: Code
  premium?: Amount
  rate?: Amount
}

export interface CarCustomer {
  name?: string
  phone1?: string
  phone2?: string
  type?: Code
  label?: string
}

/** Where the paper policy is sent. */
export interface PolicyAddress {
  name: string
  phone: string
  postCode: string
  /** "河北省:130000-石家庄市:130100-长安区:130102" */
  addrCode: string
  addrInfo: string
}

export interface ServedFile {
  fileType: string
  id?: string
  path?: string
  filePath?: string
}

/** A model as one of the insurers knows it: each tells it in fields of its own. */
export interface CarModel {
  series?: string
  moldName?: string
  brandName?: string
  configModel?: string
  vehicleName?: string
  modelCode?: string
  vehicleCode?: string
  purchasePrice?: Amount
  vehiclePrice?: Amount
  /** In litres. */
  displacement?: Amount
  exhaustScale?: Amount
  /** In millilitres. */
  vehicleDisplacement?: Amount
  fuelType?: Code
  tonNumber?: Amount
  emptyWeight?: Amount
  vehicleHyCode?: string
  vehicleExhaust?: Amount
  vehicleNo?: string
  seat?: Code
  completeKerbMass?: Amount
  toncount?: Code
}

/** A car whose data are changed from the cover page, to which they go back. */
export interface CarChange {
  navSource: 'x'
  car_change: Partial<Car>
  channelInfo: Pick<Channel, 'channelCode'>
}

export const isCarChange = (found: DirectQuote | CarChange): found is CarChange => 'navSource' in found

/** The record with all its parts: the service leaves out those about which it knows nothing. */
export const wholeQuote = (served: Partial<DirectQuote> = {}): DirectQuote => ({
  ...served,
  carInfo: withDay(served.carInfo),
  carPersonInfo: served.carPersonInfo ?? {},
  carRiskInfos: served.carRiskInfos ?? {},
  channelInfo: served.channelInfo ?? { channelCode: '' },
})

const withDay = (car: Partial<Car> = {}) =>
  car.registerDate ? { ...car, registerDate: withoutTime(car.registerDate) } : car

/** What the look-up has found, to be quoted with the chosen insurer. */
export function foundQuote(
  served: Partial<DirectQuote>,
  { cityCode, channelCode, salesCity }: { cityCode: string; channelCode: string; salesCity?: string },
): DirectQuote {
  const { carInfo, ...quote } = wholeQuote(served)
  return {
    ...quote,
    carInfo: { ...carInfo, cityCode },
    channelInfo: { channelCode },
    isBJ: true,
    ...(salesCity && { id: salesCity }),
  }
}
