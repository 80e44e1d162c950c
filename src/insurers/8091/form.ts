import type { Beneficiary } from '@/domain/application/beneficiaries'
import type { BeneficiaryRule } from '@/domain/application/beneficiaryChecks'
import type { PersonRule } from '@/domain/application/personChecks'
import { codeOf, isIn } from '@/domain/application/values'
import { getAge } from '@/domain/date'
import type { InsurerForm } from '@/insurers/forms'

const personRules: PersonRule[] = [
  [
    'insuredIdType',
    ({ insured }) => insured.idType.includes('户口本') && insured.age >= 16,
    '被保人年龄大于等于16周岁，证件类型不能选择户口本。',
  ],
  [
    'insuredIdType',
    ({ insured }) => insured.idType.includes('出生证') && insured.age >= 2,
    '被保人年龄大于等于2周岁，证件类型不能选择出生证。',
  ],
]

const isRelated = ({ relaToInsured }: Beneficiary, ...codes: string[]) => isIn(codeOf(relaToInsured), ...codes)

/** Born on the other's birthday or before it. Nobody knows without both. */
const isAsOld = (birthday = '', other = '') => birthday && other && birthday <= other

const beneficiaryRules: BeneficiaryRule[] = [
  [
    ({ idType = '', birthday }, { today }) => idType.includes('户口') && getAge(birthday, today) >= 16,
    '受益人年龄大于等于16周岁，证件类型不能选择户口本。',
  ],
  [
    ({ idType = '', birthday }, { today }) => idType.includes('出生证') && getAge(birthday, today) >= 2,
    '受益人年龄大于等于2周岁，证件类型不能选择出生证。',
  ],
  [
    (entry, { insured }) => isRelated(entry, '03', '04') && isAsOld(insured.birthday, entry.birthday),
    '受益人是被保人的父母时，出生日期应该早于被保人出生日期。',
  ],
  [
    (entry, { insured }) => isRelated(entry, '05', '06') && isAsOld(entry.birthday, insured.birthday),
    '受益人是被保人的子女时，出生日期应该晚于被保人出生日期。',
  ],
]

export default { personRules, beneficiaryRules } satisfies InsurerForm
