import { sectionOf, type InsureForm } from './form'
import type { InsureItem } from './items'
import { choiceValue } from './values'

/** What a change asks of the page. Several are to be done one after the other. */
export type FormStep =
  | [what: 'toast', text: string]
  /** `emptied` loses its value once the dialog is closed. */
  | [what: 'dialog', text: string, emptied?: InsureItem]
  /** The product is to be priced anew, with `rematch` once the occupation has been matched against its classes. */
  | [what: 'recompute', rematch: boolean]
  /** The trial panel is told a choice of social security. */
  | [what: 'socialSecurity', position: number]
  /** The banks for this way to pay are to be asked for. */
  | [what: 'banks', payType: string]

export const fill = (item: InsureItem, shown: string, value = shown) =>
  Object.assign(item, { defValue: shown, subValue: value })

export const empty = (item: InsureItem) => Object.assign(fill(item, ''), { selIndex: undefined })

/** Does nothing where there is no such option. */
export function chooseOption(item: InsureItem, position: number) {
  const option = item.optValues[position]
  if (option) Object.assign(fill(item, option.name, choiceValue(option)), { selIndex: position })
}

/** Without the person: "Birthday" for the applicant's and the insured's. */
export const subjectOf = ({ label }: InsureItem) => label.replace(/^(appnt|insured)/, '')

export const ownItems = (form: InsureForm, { moduleName }: InsureItem) => sectionOf(form, moduleName)?.moduleList ?? []

/** What the form knows about the same person. */
export const beside = (form: InsureForm, item: InsureItem, subject: string) =>
  ownItems(form, item).find(({ label }) => label === 'appnt' + subject || label === 'insured' + subject)
