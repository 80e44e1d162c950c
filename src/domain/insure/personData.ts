import type { NamedCode } from '../codes'
import type { Beneficiary } from './beneficiaries'
import { itemsOf, type InsureForm } from './form'
import type { InsureItem } from './items'
import { choiceValue } from './values'

/** Whose data are filled in. */
export type Person = 'appnt' | 'insured' | { entry: Beneficiary; idTypes: readonly NamedCode[] }

/** A place in the form for one of a person's data. */
interface Place {
  write(text: string): void
  /** Takes the last choice that fits; false when none does. */
  choose(fits: (choice: NamedCode) => boolean): boolean
}

const sexes: NamedCode[] = [
  { name: '男', code: '0' },
  { name: '女', code: '1' },
]

function itemPlace(item: InsureItem): Place {
  const fill = (defValue: string, subValue = defValue, selIndex?: number) =>
    // An id that didn't expire may have hidden it.
    Object.assign(item, { defValue, subValue, selIndex, hOrw: 'show' })
  return {
    write: (text) => fill(text),
    choose(fits) {
      const position = item.optValues.findLastIndex(({ name, label }) => fits({ name, code: label }))
      const option = item.optValues[position]
      if (option) fill(option.name, choiceValue(option), position)
      return Boolean(option)
    },
  }
}

function entryPlace(entry: Beneficiary, field: keyof Beneficiary, choices?: readonly NamedCode[]): Place {
  const fill = (value: string, shown = value) =>
    Object.assign(entry, { [field]: value }, choices && { [field + 'P']: shown })
  return {
    write: (text) => fill(text),
    choose(fits) {
      const choice = choices?.findLast(fits)
      if (choice) fill(choiceValue({ name: choice.name, label: choice.code }), choice.name)
      return Boolean(choice)
    },
  }
}

/** By the ends of the items' keys, in the order in which the form asks for them. */
export function placesOf(form: InsureForm, person: Person): Map<string, Place> {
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
