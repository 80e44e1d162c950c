import { isApplicant, isAskedOf, type FormApplication, type Insured } from './application'
import { isAsked, isMissing, isWrongNumber, type Answers, type Field } from './fields'

/** Why an application isn't submitted, and the row that is to be put right. */
export interface Fault {
  text: string
  at?: string
}

/** One of the things that "提交" looks at; each form has its own order of them. */
export type Check = (application: FormApplication) => Fault | undefined

/** Names a row: the section or the person, and the key of its field. */
export const rowAt = (section: string | number, key: string) => `${section}.${key}`

type Judge = (field: Field, answers: Answers) => string | undefined

/** The first fault in the fields that are asked. */
export function walk(
  section: string | number,
  fields: Field[],
  answers: Answers,
  judge: Judge,
  isShown = isAsked,
): Fault | undefined {
  for (const field of fields.filter((field) => isShown(field, answers))) {
    const text = judge(field, answers)
    if (text) return { text, at: rowAt(section, field.key) }
  }
}

/** An empty text has any format. */
const hasFormat = (field: Field, answers: Answers) =>
  !answers[field.key] || !('format' in field) || (field.format?.test(answers[field.key]) ?? true)

const misfitOf = (field: Field, answers: Answers) =>
  'misfit' in field && answers[field.key] ? field.misfit?.(answers[field.key]) : undefined

/** Everything is answered, and the id number right where the form wants it so. */
export const applicantFilled: Check = ({ form, applicant }) =>
  walk('applicant', form.applicant, applicant, (field, answers) => {
    if (isMissing(field, answers)) return `请填写投保人的${field.title}`
    if (isWrongNumber(field, answers)) return field.fault
  })

/** The applicant's texts have their formats. They are looked at in the order of the keys, or of the form. */
export const applicantFormats =
  (...keys: string[]): Check =>
  ({ form, applicant }) => {
    const fields = keys.length ? keys.map((key) => form.applicant.find((field) => field.key === key)!) : form.applicant
    return walk('applicant', fields, applicant, formatFault)
  }

export const formatFault: Judge = (field, answers) =>
  hasFormat(field, answers) && !misfitOf(field, answers) ? undefined : field.fault

/** What is wrong with an answer about the person with this number, if the applicant isn't insured themselves. */
function personFault(field: Field, answers: Answers, whose: string) {
  if (isMissing(field, answers)) return `请将${whose}的${field.title}填写`
  if (isWrongNumber(field, answers) || !hasFormat(field, answers)) return `${whose}的${field.title}格式不正确`
  const misfit = misfitOf(field, answers)
  return misfit && `${whose}的${field.title}${misfit}`
}

/** Everything about the insured persons is there and right, one after the other. */
export const insuredFilled: Check = (application) => {
  const { form, insured, insuredBefore = 0 } = application
  for (const [position, person] of insured.entries()) {
    const whose = form.onlyPerson ?? `第${insuredBefore + position + 1}个被保人`
    const judge: Judge = (field, answers) =>
      (isApplicant(form, answers) && form.applicantFault?.(field, answers, whose)) || personFault(field, answers, whose)
    const isShown = (field: Field, answers: Answers) => isAskedOf(form, answers, field)
    const fault = walk(person.id, form.insured, person.answers, judge, isShown)
    if (fault) return fault
  }
}

/** What is missing in a section of the form's own. */
export const sectionFault = (title: string, fields: Field[], answers: Answers) =>
  walk('others', fields, answers, (field) => (isMissing(field, answers) ? `请填写${title}的${field.title}` : undefined))

/** The form's own sections are filled in. */
export const othersFilled: Check = ({ form, others }) => {
  for (const { title, fields } of form.others ?? []) {
    const fault = sectionFault(title, fields, others)
    if (fault) return fault
  }
}

/** The texts in the form's own sections have their formats. */
export const othersFormats: Check = ({ form, others }) =>
  walk(
    'others',
    (form.others ?? []).flatMap(({ fields }) => fields),
    others,
    formatFault,
  )

/** Nobody is insured twice, and an insured applicant doesn't stand a second time among the persons. */
export const personsDiffer: Check = ({ form, applicant, insured }) => {
  const numberKey = (fields: Field[]) => fields.find(({ kind }) => kind === 'idNumber')!.key
  const numberOf = ({ answers }: Insured) => answers[numberKey(form.insured)]
  const others = insured.filter(({ answers }) => !isApplicant(form, answers)).map(numberOf)
  const numbers = [applicant[numberKey(form.applicant)], ...others]
  return new Set(numbers).size < numbers.length ? { text: '被保人有身份证重复请检查' } : undefined
}

/** The first fault there is, in the order of the form. */
export function submissionFault(application: FormApplication) {
  for (const check of application.form.checks) {
    const fault = check(application)
    if (fault) return fault
  }
}
