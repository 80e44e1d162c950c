import { insurerForm } from '@/insurers/forms'
import { getAge } from '../age'
import { valueOf, type InsureForm } from './form'
import { isIn } from './values'

/** What the rules ask of applicant and insured; empty where the form doesn't. */
export interface Person {
  idType: string
  job: string
  sex: string
  marriage: string
  age: number
}

interface Persons {
  applicant: Person
  insured: Person
  relation: string
}

/** When it holds, the application is refused with the text. */
export type PersonRule = [holds: (persons: Persons) => unknown, text: string]

function personOf(form: InsureForm, person: 'appnt' | 'insured', today: string): Person {
  const birthday = valueOf(form, person + 'Birthday')
  return {
    idType: valueOf(form, person + 'IdType'),
    job: valueOf(form, person + 'JobCode'),
    sex: valueOf(form, person + 'Sex'),
    marriage: valueOf(form, person + 'MaritalStatus'),
    // Unknown, it is neither below nor above any limit.
    age: birthday ? getAge(birthday, today) : NaN,
  }
}

const areMarried = ({ relation }: Persons) => isIn(relation, '夫妻', '配偶')
const isSingle = ({ marriage }: Person) => marriage.includes('未婚')

const marriageRules: PersonRule[] = [
  [
    (persons) => areMarried(persons) && isSingle(persons.applicant),
    '投被保人关系为夫妻或配偶时，投保人“婚姻状况”不能为“未婚”',
  ],
  [
    (persons) => areMarried(persons) && isSingle(persons.insured),
    '投被保人关系为夫妻或配偶时，被保人“婚姻状况”不能为“未婚”',
  ],
  [
    ({ insured, relation }) => !relation.includes('00') && insured.age < 18 && insured.marriage && !isSingle(insured),
    '被保人年龄小于18周岁“婚姻状况”只能选择“未婚”',
  ],
]

/** What can't be true of applicant and insured, or isn't taken by the insurer. */
export function personalFault(form: InsureForm, today: string) {
  const persons = {
    applicant: personOf(form, 'appnt', today),
    insured: personOf(form, 'insured', today),
    relation: valueOf(form, 'relaToAppnt'),
  }
  const rules = [...(insurerForm(form.productInfo.insOrganCodeId).personRules ?? []), ...marriageRules]
  return rules.find(([holds]) => holds(persons))?.[1]
}
