import type { ServedItem } from '../../src/domain/insure/items.ts'
import type { Product } from '../catalogue.ts'
import { idOf } from '../pricing/ids.ts'
import { others, personal } from './fields.ts'

const form = `
  投保人信息 | appnt* Name IdType IdNo IdExpDate Sex Birthday Nationality MaritalStatus Stature Weight JobCode Salary Income IncomeNote Mobile Email? Area Address ZipCode
  被保人信息 | relaToAppnt insuredIsInsure insured* Name IdType IdNo IdExpDate Sex Birthday MaritalStatus Stature Weight JobCode Salary? Mobile Email? Area Address
  保单信息 | delivery dispute arbitration accType accArea accNo
  续保信息 | riskRenew autoPayFlag
  续期缴费信息 | secAccType secAccArea secBankAccNo
  受益人信息 | beneficiary
`

/** What the product's application form asks, in its order. */
export function itemsOf({ id }: Product): ServedItem[] {
  return form
    .trim()
    .split('\n')
    .flatMap((line) => {
      const [moduleName, keys] = line.split('|').map((cell) => cell.trim())
      return readKeys(keys).map(({ label, field, isRequired }) => ({
        id: idOf(id, label),
        moduleName,
        label,
        isRequired,
        ...field,
      }))
    })
}

/** Behind "appnt*" or "insured*" stand the ends of keys of that person. */
function readKeys(keys: string) {
  let person = ''
  return keys.split(' ').flatMap((key) => {
    if (key.endsWith('*')) {
      person = key.slice(0, -1)
      return []
    }
    const name = key.replace('?', '')
    const field = person ? personal[name] : others[name]
    return { label: person + name, field, isRequired: key.endsWith('?') ? 0 : 1 }
  })
}
