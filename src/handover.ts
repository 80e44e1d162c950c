import type { NoticeAnswer } from './domain/application/form'
import type { Persons } from './domain/application/persons'
import type { ApplicationRecord } from './domain/application/record'
import type { SavedApplication } from './domain/application/saved'
import type { Client } from './domain/client'
import { sameCode, type Code } from './domain/codes'
import type { ListedCustomer, Visitor } from './domain/customers/listed'
import type { Member } from './domain/customers/member'
import type { SharedItem } from './domain/customers/visits'
import type { Seen } from './domain/messages'
import type { Answers } from './domain/notice/answers'
import type { PhotoKind } from './domain/directCars/photos'
import type { CarPolicy } from './domain/directCars/policy'
import type { Car, CarChange, DirectQuote } from './domain/directCars/quote'
import type { Photographed } from './domain/photos/slot'
import type { Device } from './domain/shie/devices'
import type { ProductType } from './domain/shie/nonCar'
import type { QuoteForm } from './domain/shie/quoteForm'
import type { ChosenInsurer, ChosenPackage, PackageGroup, QuoteRow } from './domain/shie/quotes'
import type { CoverKind, DictionaryRow, InsurerConfig } from './domain/shie/settings'
import type { SentApplications } from './domain/submission/sent'
import type { Product } from './domain/trial/product'
import type { DualNotice } from './insurers/8091/notice/record'
import { toast } from './prompts'
import { storage } from './storage'

/* What pages leave for one another in storage. */

type Place = Pick<typeof storage, 'get' | 'set' | 'read' | 'write' | 'remove'>

const entriesIn = (place: Place) => ({
  record: <T>(key: string) => ({
    key,
    read: () => place.read<T>(key),
    write: (value: T) => place.write(key, value),
    remove: () => place.remove(key),
    /** Reads what counts only once. */
    take() {
      const value = place.read<T>(key)
      place.remove(key)
      return value
    },
  }),

  text: (key: string) => ({
    key,
    read: () => place.get(key),
    write: (value: string) => place.set(key, value),
    remove: () => place.remove(key),
    /** Reads what counts only once. */
    take() {
      const value = place.get(key)
      place.remove(key)
      return value
    },
  }),
})

const { record, text } = entriesIn(storage)

/** A product on its way into an application: from its page, from a saved application, or from a hosted page. */
type SoldProduct = Partial<Product> & { newsName?: string; bannerList?: { imgUrl: string; type: string }[] }

/** A product as the web insure page shows it. */
export interface WebProduct {
  id: string
  url: string
  prodName?: string
  newsName?: string
  shareImageUrl?: string
}

/** A document of the product; one without an address can't be opened. */
export interface Clause {
  clauseName: string
  value?: string
}

/** Of one customer's application. */
function saleIn(place: Place) {
  const { record, text } = entriesIn(place)
  return {
    productInfo: record<SoldProduct>('productInfo'),
    productInfo1: record<SoldProduct>('productInfo1'),
    /** Where the health notice is: "1" in the app, "2" on the insurer's site. */
    healthType: text('healthType'),
    /** What the notice on the insurer's site has said. */
    healthTypeWV: record<NoticeAnswer[]>('healthTypeWV'),
    /** The answers to a notice that can be left and opened again, and whose they are. */
    informData: record<{ answers: Answers; persons: Persons }>('informData'),
    /** The application in progress, on its way through the pages behind the form. */
    insureInfoData: record<ApplicationRecord>('insureInfoData'),
    /** The day of its price. */
    pricedOn: text('pricedOn'),
    /** The answers and photos of the notice that applicant and insured fill in side by side. */
    form: record<DualNotice>('form'),
    /** A saved application, to go on with. */
    insuredInfo: record<SavedApplication>('insuredInfo'),
    /** The number that the applicant's SMS code went to, and whether it was confirmed. */
    appntMobile: text('appntMobile'),
    appntMobileCode: text('appntMobileCode'),
    /** Whether the form asked about the renewal. */
    showRiskInfo: text('showRiskInfo'),
    /** What was submitted in this sale, and for whom. */
    sent: record<SentApplications>('sentApplications'),
    /** An application for which the service wants more documents, with what it said. */
    addInsureInfo: record<ApplicationRecord & { message?: string; organCode: Code }>('addInsureInfo'),
    /** The documents that the product wants photographed, by their numbers: "1,2,7". */
    clientData: text('clientData'),
    /** Whom the photos show that the service has, by the id number, under the number of what they show. */
    photographed: record<Photographed>('photographed'),
    /** What customers have to read of the product. */
    riskClauses: record<Clause[]>('riskClauses'),
    /** Where a submitted application is signed, without the agent's token. */
    signUrl: text('signUrl'),
    /** The upload page was opened for an application that is already submitted. */
    ta_GoReturn: text('ta_GoReturn'),

    /** Where applicant and insured sign, one after the other; whose turn it is, 0 or 1; the page that is shown now. */
    appntUrlAX: text('appntUrlAX'),
    insuredUrlAX: text('insuredUrlAX'),
    AXsignType: text('AXsignType'),
    signUrlAX: text('signUrlAX'),
    /** The links by which they sign on their own phones, and whether these were sent. */
    appntShareUrl: text('appntShareUrl'),
    insuredShareUrl: text('insuredShareUrl'),
    appntShearAX: text('appntShearAX'),
    insuredShearAX: text('insuredShearAX'),
    /** Their signatures: each the path of its picture and its text. */
    AXappentStr: text('AXappentStr'),
    AXinsuredStr: text('AXinsuredStr'),
    /** Applications that go out once the insurer's web notice or underwriting has come back; what the latter calls it. */
    FXSunInfo: record<Record<string, unknown>>('FXSunInfo'),
    AXSunInfo: record<Record<string, unknown>>('AXSunInfo'),
    policyUnderwriteNo: text('policyUnderwriteNo'),
    /** An application of a product's own form was sent, and nobody has said yet what became of it. */
    unansweredForm: text('unansweredForm'),
    /** Whether the agent is related to the applicant, "Y" or "N": what the trial of insurer 8004 has asked. */
    xintaiSelfFlag: text('xintaiSelfFlag'),
  }
}

/**
 * Whichever sale is under way, for a moment's look at it. A page that writes, or that waits for anything, takes its own
 * one by `currentSale()`.
 */
export const sale = saleIn(storage)
export type Sale = typeof sale

/** Each sale has a number of its own. */
let underWay = 0

/** The storage as one sale knows it: once another one has begun, it is empty and keeps nothing. */
function placeOf(number: number): Place {
  const isOver = () => number !== underWay
  return {
    get: (key) => (isOver() ? '' : storage.get(key)),
    read: (key) => (isOver() ? undefined : storage.read(key)),
    set: (key, value) => void (isOver() || storage.set(key, value)),
    write: (key, value) => void (isOver() || storage.write(key, value)),
    remove: (key) => void (isOver() || storage.remove(key)),
  }
}

/** The sale in which a page is opened, for the page to keep. Whatever comes late, it reaches no other customer. */
export function currentSale() {
  const number = underWay
  return {
    ...saleIn(placeOf(number)),
    /** A short notice. In the next sale it would seem to be about that customer. */
    toast: (...notice: Parameters<typeof toast>) => void (number === underWay && toast(...notice)),
  }
}

/**
 * Forgets the customer before, and gives the new sale. To be called where the agent begins with another one, before
 * anything is left for the pages that follow; never by these: an insurer's notice opens the form in the middle of a sale.
 */
export function beginSale() {
  underWay++
  Object.values(sale).forEach(({ remove }) => remove())
  return currentSale()
}

/** The sale of a submitted application, for who goes on with it: the one under way if it was submitted there. */
export function saleOf(id: string) {
  const isUnderWay = Object.values(sale.sent.read() ?? {}).some((sent) => sameCode(sent?.id, id))
  return isUnderWay ? currentSale() : beginSale()
}

/** The address for the next web container, and what the one with a share panel shows. */
export const webUrl = text('webUrl')
export const webInfo = record<WebProduct>('webInfo')
/** The address of an insurer's health notice. */
export const informUrl = text('informUrl')

/** What is known of single records, by their ids. */
function noted<Note extends string = 'unclear'>(key: string) {
  function read() {
    const kept = storage.read<Record<string, Note | undefined> | string[]>(key) ?? {}
    // Earlier versions of the app kept only the ids of what was unclear.
    return Array.isArray(kept) ? Object.fromEntries(kept.map((id) => [id, 'unclear' as Note])) : kept
  }
  return {
    key,
    of: (id: Code) => read()[String(id)],
    keep: (id: Code, note?: Note) => storage.write(key, { ...read(), [String(id)]: note }),
  }
}

/** They outlast the sign-in, and all tabs of a browser share them: else premiums would be taken twice. */
export const notes = {
  /** What became of the premiums that were asked for, by application. An unclear one may have been taken. */
  debits: noted<'unclear' | 'taken'>('openDebits'),
  /** The policies of companies whose staff may have changed, though no reply has said so. */
  staffChanges: noted('openStaffChanges'),
  /** The quotes of one insurer whose policy may be there. */
  issued: noted('issuedQuotes'),
  /**
   * Whether the agent is related to the applicant of an application to insurer 8004, "Y" or "N": its documents depend on
   * that, also long after the sale.
   */
  selfFlags: noted<string>('xintaiSelfFlags'),
}

/** Where the customer confirms that the policy has come. */
export const receiptUrl = text('rrUrl')

/** The family member whose form opens. */
export const memberToOpen = record<Member>('qvm-khTheInfo')

/** The customer whose page opens, as the list showed them, and the WeChat visitor whose page does. */
export const customerToOpen = record<ListedCustomer>('qvm-listInfo')
export const visitorToOpen = record<Visitor>('qvm-wxListInfo')
/** What the agent had shared, whose visitors are shown. */
export const itemToOpen = record<SharedItem>('dynamicInfos')

/** With what the lists of expiring cars and of plans began when they were seen last. */
export const newestSeen = { renewal: text('three-carinfo-xb'), plan: text('three-carinfo-gt') }
/** The newest message that the agent has seen: of all, and of each kind. */
export const seenMessages = { newest: text('msgtipId'), ofKinds: record<Seen>('msgtipIds') }
/** The client whose form opens, value by value. */
export const clientToOpen = record<{ key: keyof Client; value?: Code }[]>('customerInfo')

/** What the car platform told at sign-in. */
export const carSettings = {
  /** Where its web pages are. */
  address: text('shieUrl'),
  insurers: record<InsurerConfig[]>('shieConfig'),
  covers: record<CoverKind[]>('shieRiskConfig'),
  dictionary: record<DictionaryRow[]>('shieDicList'),
}

/** The agent's sign-in at the car platform. */
export const carToken = text('shieToken')

/** The car quote in progress, on its way through the platform's pages. */
export const carQuote = {
  form: record<QuoteForm>('shieform'),
  /** The form of persons and vehicle, while a photo is read for it. */
  parkedForm: record<QuoteForm>('temporaryshieform'),
  packages: record<PackageGroup[]>('shieCombo'),
  chosenPackages: record<ChosenPackage[]>('shieCopyquote'),
  insurers: record<ChosenInsurer[]>('shieCurrentInsureList'),
  /** What can be bought from an insurer besides, with the copies that are. */
  nonCar: record<ProductType[]>('shieNoCarProductList'),
  /** The quote or order that the agent works on. */
  row: record<QuoteRow>('shieOrderitem'),
}

/** Where the agent quoted last, the last plates, and the book of charging posts. */
export interface QuotedCity {
  cityName: string
  cityCode: string
  privinceAlias?: string
}
export const lastCity = record<QuotedCity>('shieLastCityInfo')
export const lastPlates = record<string[]>('histroyLicenseNo')
export const chargingPosts = record<{ value: Device[] }>('deviceData')

/** A quote that is asked of one insurer directly, on its way through its pages. Each begins with `beginDirectQuote`. */
export const directQuote = {
  /** What the look-up has found, or a car whose data the agent changes. */
  found: record<DirectQuote | CarChange>('getPolicyHistoryInfo'),
  /** That car as it was changed. */
  changedCar: record<Partial<Car>>('car_change'),
  /** To choose covers for. */
  toCover: record<DirectQuote>('carOfferInfo'),
  /** With its covers, to name the persons for. */
  covered: record<DirectQuote>('carInfoqvm'),
  /** To choose several insurers for. */
  toSpread: record<DirectQuote>('carInfo'),
  /** The offer that is confirmed, underwritten or paid. */
  offer: record<DirectQuote>('insurerInfo'),
  /** The quote that was to be underwritten last: it may be. */
  underwritten: text('underwrittenQuote'),
  /** A policy that is paid. */
  policy: record<CarPolicy>('singleData'),
  /** Where the customer pays. */
  payAddress: text('zfSrcs'),
  /** The photos of a policy, to add to. */
  photos: record<PhotoKind[]>('carPhotos'),
}

/** Forgets the car before. */
export const beginDirectQuote = () => Object.values(directQuote).forEach(({ remove }) => remove())
