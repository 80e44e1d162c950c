import type { NamedCode } from '../codes'
import type { Beneficiary } from './beneficiaries'
import { sexes } from './beneficiaryLists'
import { chooseOption, empty, fill } from './edit'
import { itemsOf, type InsureForm } from './form'
import type { InsureItem } from './items'
import { choiceValue } from './values'

/** Somebody whose data the form asks for. */
export type FormPerson = 'appnt' | 'insured' | { entry: Beneficiary; idTypes: readonly NamedCode[] }

/** A place in the form for one of a person's data. */
interface Place {
  text: string | undefined
  write(text: string): void
  /** Takes the last choice that fits; false when none does. */
  choose(fits: (choice: NamedCode) => boolean): boolean
}

const itemPlace = (item: InsureItem): Place => ({
  text: item.subValue,
  write: (text) => fill(empty(item), text),
  choose(fits) {
    const position = item.optValues.findLastIndex(({ name, label }) => fits({ name, code: label }))
    chooseOption(item, position)
    return position >= 0
  },
})

function entryPlace(entry: Beneficiary, field: keyof Beneficiary, choices: readonly NamedCode[] = []): Place {
  const put = (value: string, shown: string) => Object.assign(entry, { [field]: value, [field + 'P']: shown })
  return {
    text: entry[field] as string | undefined,
    write(text) {
      if (choices.length) put(text, text)
      else Object.assign(entry, { [field]: text })
      if (field === 'idExpDate') entry.showIdExp = true
    },
    choose(fits) {
      const choice = choices.findLast(fits)
      if (choice) put(choiceValue({ name: choice.name, label: choice.code }), choice.name)
      return Boolean(choice)
    },
  }
}

/** By the ends of the items' keys, in the order in which the form asks for them. */
export function placesOf(form: InsureForm, person: FormPerson): Map<string, Place> {
  if (typeof person === 'string') {
    const own = itemsOf(form).filter(({ label }) => label.startsWith(person))
    return new Map(own.map((item) => [item.label.slice(person.length), itemPlace(item)]))
  }
  const { entry, idTypes } = person
  return new Map([
    ['Name', entryPlace(entry, 'name')],
    ['IdType', entryPlace(entry, 'idType', idTypes)],
    ['IdNo', entryPlace(entry, 'idNo')],
    ['IdStartDate', entryPlace(entry, 'idStartDate')],
    ['IdExpDate', entryPlace(entry, 'idExpDate')],
    ['Sex', entryPlace(entry, 'sex', sexes)],
    ['Birthday', entryPlace(entry, 'birthday')],
    ['Address', entryPlace(entry, 'area')],
  ])
}
