import type { Code } from '../codes'
import type { Product } from '../trial/product'
import { itemOf, type FormModule, type InsureItem } from './items'

/** An answer of a health notice. */
export interface NoticeAnswer {
  problemNo: string
  /** "0" the insured's, "1" the applicant's, "2" the agent's. */
  problemType: string
  /** "1" yes, "0" no, "2" doesn't apply. */
  problemStatus: Code
  /** Services leave an empty one out. */
  problemText?: string
  serialNumber?: string
}

/** An application in progress: what the rules read and change. */
export interface InsureForm {
  insureItemList: FormModule[]
  /** The product with the state of its last trial. */
  productInfo: Product
  /** The id of the saved application; empty until there is one. */
  insuredId: string
  /** Whether a saved application was opened. */
  reopened: boolean
  /** Stops the sale while it isn't empty. */
  computeTip: string
  /** The day of the last price, and of the birthdays between which the product can be had. */
  pricedOn: string
  /** The last trial priced the product for these ages. */
  istrialSuccess: boolean
  /** The occupation is one that the product accepts; `zyStr` says why not. */
  zyAdopt: boolean
  zyStr: string
  apiHealthNoticeVoList: NoticeAnswer[]
}

export const emptyForm = (): InsureForm => ({
  insureItemList: [],
  productInfo: { id: '' },
  insuredId: '',
  reopened: false,
  computeTip: '',
  pricedOn: '',
  istrialSuccess: false,
  zyAdopt: true,
  zyStr: '',
  apiHealthNoticeVoList: [],
})

/** Why an application doesn't go on. */
export interface Fault {
  text: string
  /** Told by a short notice, not by a dialog to be acknowledged. */
  brief?: boolean
  /** What is to be put right: a field, a beneficiary, or the consent. */
  at?: { id: string | number }
}

export const applicantSection = '投保人信息'
export const insuredSection = '被保人信息'
export const policySection = '保单信息'

export const itemsOf = ({ insureItemList }: InsureForm) => insureItemList.flatMap(({ moduleList }) => moduleList)

export const fieldOf = (form: InsureForm, label: string): InsureItem | undefined => itemOf(itemsOf(form), label)

export const valueOf = (form: InsureForm, label: string) => fieldOf(form, label)?.subValue ?? ''

export const sectionOf = ({ insureItemList }: InsureForm, caption: string) =>
  insureItemList.find(({ moduleName }) => moduleName === caption)
