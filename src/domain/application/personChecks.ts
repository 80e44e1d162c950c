import { insurerForm } from '@/insurers/forms'
import { fieldOf, type Fault, type InsureForm } from './form'
import { personsOf, type Person, type Persons } from './persons'
import { isIn } from './values'

/** When it holds, the application is refused with the text. The field is what the agent will want to change. */
export type PersonRule = [field: string, holds: (persons: Persons) => unknown, text: string]

const areMarried = ({ relation }: Persons) => isIn(relation, '夫妻', '配偶')
const isSingle = ({ marriage }: Person) => marriage.includes('未婚')

const marriageRules: PersonRule[] = [
  [
    'appntMaritalStatus',
    (persons) => areMarried(persons) && isSingle(persons.applicant),
    '投被保人关系为夫妻或配偶时，投保人“婚姻状况”不能为“未婚”',
  ],
  [
    'insuredMaritalStatus',
    (persons) => areMarried(persons) && isSingle(persons.insured),
    '投被保人关系为夫妻或配偶时，被保人“婚姻状况”不能为“未婚”',
  ],
  [
    'insuredMaritalStatus',
    ({ insured }) => insured.age < 18 && insured.marriage && !isSingle(insured),
    '被保人年龄小于18周岁“婚姻状况”只能选择“未婚”',
  ],
]

/** What can't be true of applicant and insured, or isn't taken by the insurer. */
export function personalFault(form: InsureForm, today: string): Fault | undefined {
  const persons = personsOf(form, today)
  const rules = [...(insurerForm(form.productInfo.insOrganCodeId).personRules ?? []), ...marriageRules]
  const broken = rules.find(([, holds]) => holds(persons))
  if (!broken) return undefined
  const [field, , text] = broken
  return { text, at: fieldOf(form, persons.insuredIsApplicant ? field.replace('insured', 'appnt') : field) }
}
