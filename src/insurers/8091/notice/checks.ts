import { isYes, type Respondent } from './answers'
import {
  birth,
  drinking,
  drinkKind,
  furtherQuestions,
  pregnancy,
  quitDrinking,
  quitSmoking,
  smoking,
  type Question,
  type Row,
} from './questions'
import { descriptionsOf } from './record'

/** Why the notice can't go on, and the question that it is about. */
export interface Fault {
  text: string
  at?: Question
}

/** NaN for what isn't a number as a whole. */
const numberIn = (entry: string) => (/^\s*[+-]?(\d+\.?\d*|\.\d+)\s*$/.test(entry) ? Number(entry) : NaN)

const isAtLeastOne = (entry: string) => numberIn(entry) >= 1
/** "1周" is fine as well. */
const beginsWithNumber = (entry: string) => !Number.isNaN(parseFloat(entry)) && !(numberIn(entry) < 1)
const isReason = (entry: string) => !/^([a-z]+|\d+)$/i.test(entry)
const isDrinkKind = (entry: string) => numberIn(entry) >= 1 && numberIn(entry) <= 4

/** An entry by what messages call it, and what it has to be. */
interface Expected {
  subject: string
  isRight: (entry: string) => boolean
  isNeeded?: (respondent: Respondent) => boolean
}

const amount = (subject: string): Expected => ({ subject, isRight: isAtLeastOne })
const reason = (subject: string): Expected => ({ subject, isRight: isReason })

const drunk = ({ answers }: Respondent) => answers[drinking.code].entries.map(numberIn)
const hasEntry = (row: Row) => (respondent: Respondent) => respondent.answers[row.code].entries[0] !== ''

/** Smoking and drinking, row by row: whom it is asked of, and the entries. */
const habits: { question: Question; row: Row; isAsked: (respondent: Respondent) => boolean; entries: Expected[] }[] = [
  {
    question: smoking,
    row: smoking,
    isAsked: (respondent) => isYes(respondent, smoking),
    entries: [amount('吸烟几年'), amount('每天吸烟数量')],
  },
  {
    question: smoking,
    row: quitSmoking,
    isAsked: hasEntry(quitSmoking),
    entries: [amount('戒烟几年'), reason('戒烟原因')],
  },
  {
    question: drinking,
    row: drinking,
    isAsked: (respondent) => isYes(respondent, drinking),
    entries: [amount('每周饮酒几两'), amount('饮酒几年')],
  },
  {
    question: drinking,
    row: drinkKind,
    isAsked: (respondent) => !drunk(respondent).some(Number.isNaN),
    entries: [
      {
        subject: '的饮酒种类',
        isRight: isDrinkKind,
        isNeeded: (respondent) => drunk(respondent).every((amount) => amount > 0),
      },
    ],
  },
  {
    question: drinking,
    row: quitDrinking,
    isAsked: hasEntry(quitDrinking),
    entries: [amount('停止饮酒几年'), reason('戒酒原因')],
  },
]

function entryFault(respondent: Respondent, entry: string, { subject, isRight, isNeeded }: Expected) {
  const { name } = respondent
  if (entry) return isRight(entry) ? undefined : `${name}${subject}输入有误`
  if (!isNeeded || isNeeded(respondent)) return `请告知${name}${subject}`
}

/** The first value that there is. */
function first<Row, Value>(rows: Row[], find: (row: Row, index: number) => Value | undefined): Value | undefined {
  for (const [index, row] of rows.entries()) {
    const value = find(row, index)
    if (value !== undefined) return value
  }
}

/** Of several faults the last one is told. */
function habitFault(respondents: Respondent[]): Fault | undefined {
  const faults = habits.map(({ question, row, isAsked, entries }) => {
    const asked = respondents.filter(isAsked)
    const text = first(entries, (expected, position) =>
      first(asked, (respondent) => entryFault(respondent, respondent.answers[row.code].entries[position], expected)),
    )
    return text && { text, at: question }
  })
  return faults.findLast((fault) => fault) || undefined
}

/** Weeks that are missing are told before weeks that are wrong. */
function pregnancyFault(respondents: Respondent[]): Fault | undefined {
  const asked = respondents
    .filter((respondent) => isYes(respondent, pregnancy))
    .map(({ name, answers }) => ({ name, weeks: answers[pregnancy.code].entries[0] }))
  const missing = asked.find(({ weeks }) => !weeks)
  if (missing) return { text: `请告知${missing.name}怀孕几周`, at: pregnancy }
  const wrong = asked.find(({ weeks }) => !beginsWithNumber(weeks))
  return wrong && { text: `${wrong.name}怀孕几周输入有误`, at: pregnancy }
}

/** Height and weight: what is told when one is missing, when it is wrong, and what is right. */
type BirthRule = [missing: string, wrong: string, isRight: (entry: string) => boolean][]

const birthBesideYes: BirthRule = [
  ['请告被保人出生时的身高', '被保人出生时的身高输入有误', beginsWithNumber],
  ['请告知被保人出生时的体重', '被保人出生时的体重输入有误', beginsWithNumber],
]
const birthWithoutYes: BirthRule = [
  ['被保人出生时身高不能为空', '被保人出生时身高输入有误', isAtLeastOne],
  ['被保人出生时体重不能为空', '被保人出生时体重输入有误', (entry) => numberIn(entry) > 0],
]

function birthFault(respondents: Respondent[], rule: BirthRule): Fault | undefined {
  const insured = respondents.find(({ tellsBirth }) => tellsBirth)
  if (!insured) return
  const { entries } = insured.answers[birth.code]
  const text = first(rule, ([missing, wrong, isRight], position) => {
    if (!entries[position]) return missing
    if (!isRight(entries[position])) return wrong
  })
  return text ? { text, at: birth } : undefined
}

function descriptionFault(respondents: Respondent[]): Fault | undefined {
  return first(
    furtherQuestions.filter(({ isDescribed }) => isDescribed),
    (question) => {
      const silent = respondents.find(({ answers }) => {
        const { isYes, description } = answers[question.code]
        return isYes && !description
      })
      if (!silent) return
      const [, number, letter] = /(\d+)(.*)/.exec(question.number)!
      const whose = silent.isAlone ? '投/被保人' : silent.name
      return { text: `${whose}第${number}项${letter && letter + '选项'}不能为空`, at: question }
    },
  )
}

/** The first of questions 3 to 15 that somebody has answered "是". */
const firstYes = (respondents: Respondent[]) =>
  furtherQuestions.find((question) => respondents.some((respondent) => isYes(respondent, question)))

/** What stands against "部分为 “是”". */
function someFault(respondents: Respondent[], photos: string[]): Fault | undefined {
  if (!firstYes(respondents)) return { text: '请勾选3-15项中为 “是” 的选项，并补充说明相关情况' }
  return (
    pregnancyFault(respondents) ??
    birthFault(respondents, birthBesideYes) ??
    descriptionFault(respondents) ??
    (photos.length ? undefined : { text: '请上传图片' })
  )
}

/** What stands against "全部为 “否”". */
function noneFault(respondents: Respondent[], photos: string[]): Fault | undefined {
  const at = firstYes(respondents)
  if (at) return { text: '3-15项中有为 “是”的选项，请选择部分为 “是”', at }
  return (
    birthFault(respondents, birthWithoutYes) ??
    (photos.length ? { text: '您上传了补充资料，请选择部分为 “是”' } : undefined)
  )
}

/** Why the notice can't be closed with "部分为 “是”" (`some`), or with "全部为 “否”" (`none`). */
export function closingFault(kind: 'some' | 'none', respondents: Respondent[], photos: string[]): Fault | undefined {
  if (respondents.map(descriptionsOf).join('').length > 500) return { text: '输入字数超过500字' }
  return habitFault(respondents) ?? (kind === 'some' ? someFault : noneFault)(respondents, photos)
}
