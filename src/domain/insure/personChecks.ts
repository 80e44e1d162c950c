import { getAge } from '../age'
import { valueOf, type InsureForm } from './form'
import { isIn } from './items'

/** What the rules ask of applicant and insured; empty where the form doesn't. */
interface Person {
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
type Rule = [holds: (persons: Persons) => unknown, text: string]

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

const between = (age: number, from: number, to: number) => age >= from && age <= to
const needsIdCard = ({ idType, age }: Person) => idType && !idType.includes('身份证') && age >= 16
const lacksJob = ({ job }: Person, ...jobs: string[]) => job && !isIn(job, ...jobs)
const retiresEarly = ({ job, sex, age }: Person, ofSex: string, limit: number) =>
  job.includes('8000002') && sex.includes(ofSex) && age <= limit

const pupil = '一般学生'
const infant = '学龄前儿童'

const rulesByInsurer: Record<string, Rule[]> = {
  8004: [
    [({ applicant }) => needsIdCard(applicant), '投保人年龄大于等于16周岁且国籍为中国，证件类型只能选择：身份证。'],
    [({ insured }) => needsIdCard(insured), '被保人年龄大于等于16周岁且国籍为中国，证件类型只能选择：身份证。'],
    [
      ({ insured }) => between(insured.age, 8, 16) && lacksJob(insured, pupil),
      '被保险人8-16周岁，只能选择“一般学生”；',
    ],
    [
      ({ insured }) => between(insured.age, 0, 3) && lacksJob(insured, infant),
      '被保险人0-3周岁，职业只能选择“学龄前儿童”；',
    ],
    [
      ({ insured }) => between(insured.age, 4, 7) && lacksJob(insured, infant, pupil),
      ' 被保险人4-7周岁，职业只能选择“学龄前儿童”和“一般学生”中一个；',
    ],
    [({ insured }) => insured.age > 7 && insured.job.includes(infant), '被保险人大于7周岁，不能选择“学龄前儿童”；'],
    [({ applicant }) => retiresEarly(applicant, '男', 55), '投保人男性55周岁以下不能选择“退休后未从业人员”'],
    [({ applicant }) => retiresEarly(applicant, '女', 45), '投保人女性45周岁以下不能选择“退休后未从业人员”'],
    [({ insured }) => retiresEarly(insured, '男', 55), '被保人男性55周岁以下不能选择“退休后未从业人员”'],
    [({ insured }) => retiresEarly(insured, '女', 45), '被保人女性45周岁以下不能选择“退休后未从业人员”'],
  ],
  8091: [
    [
      ({ insured }) => insured.idType.includes('户口本') && insured.age >= 16,
      '被保人年龄大于等于16周岁，证件类型不能选择户口本。',
    ],
    [
      ({ insured }) => insured.idType.includes('出生证') && insured.age >= 2,
      '被保人年龄大于等于2周岁，证件类型不能选择出生证。',
    ],
  ],
}

const areMarried = ({ relation }: Persons) => isIn(relation, '夫妻', '配偶')
const isSingle = ({ marriage }: Person) => marriage.includes('未婚')

const marriageRules: Rule[] = [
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
  const rules = [...(rulesByInsurer[String(form.productInfo.insOrganCodeId)] ?? []), ...marriageRules]
  return rules.find(([holds]) => holds(persons))?.[1]
}
