import { daysBetween, getAge, todayText } from '../date'
import { isOther } from '../identity'
import { coversApplicant, takenWaivers } from '../trial/riders'
import { itemsOf, type InsureForm } from './form'
import type { InsureItem } from './items'
import type { ApplicationRecord } from './record'
import { codeOf, nameOf, pathNames } from './values'

/* Applicant and insured, as an application tells of them: one that is being filled in, or one that is stored. */

export interface StoredApplication {
  apiRateComputeVO: Pick<ApplicationRecord['apiRateComputeVO'], 'additionalRiskList'>
  apiInsuredDataList1: Pick<InsureItem, 'label' | 'subValue'>[]
}
export type Application = InsureForm | StoredApplication

/** What isn't known, or not asked, is empty. */
export interface Person {
  name: string
  /** With their codes, as they were chosen: "身份证:0". */
  idType: string
  idNumber: string
  job: string
  marriage: string
  /** "男" or "女". */
  sex: string
  /** As the insurer codes it. */
  sexCode: string
  birthday: string
  /** In whole years. Unknown, it is neither below nor above any limit. */
  age: number
  /** In days, counting that of the birth and today. */
  ageInDays: number
  /** By names, from the province down: "河南省-郑州市". */
  region: string
}

export interface Persons {
  applicant: Person
  /** The very same person where the applicant is insured. */
  insured: Person
  insuredIsApplicant: boolean
  /** What the insured is to the applicant: "子女:32". */
  relation: string
  /** A premium waiver is taken. */
  isWaived: boolean
}

const isSaved = (application: Application): application is StoredApplication => 'apiInsuredDataList1' in application

type Answers = StoredApplication['apiInsuredDataList1']

const answersIn = (application: Application): Answers =>
  isSaved(application) ? application.apiInsuredDataList1 : itemsOf(application)

const answerOf = (answers: Answers, key: string) => answers.find(({ label }) => label === key)?.subValue ?? ''

function personOf(answers: Answers, whose: 'appnt' | 'insured', today: string): Person {
  const answer = (subject: string) => answerOf(answers, whose + subject)
  const birthday = answer('Birthday')
  return {
    name: answer('Name'),
    idType: answer('IdType'),
    idNumber: answer('IdNo'),
    job: answer('JobCode'),
    marriage: answer('MaritalStatus'),
    sex: nameOf(answer('Sex')),
    sexCode: codeOf(answer('Sex')),
    birthday,
    age: birthday ? getAge(birthday, today) : NaN,
    ageInDays: daysBetween(today, birthday),
    region: pathNames(answer('Area')),
  }
}

/** By what persons are told apart. */
export type Someone = Pick<Person, 'name' | 'idNumber' | 'birthday'>

/** Twins share the birthday, namesakes the name. */
export const isSame = (one: Someone, other: Someone) =>
  one.birthday === other.birthday && !isOther(one, other, ['idNumber', 'name'])

/** Unless the relation says otherwise. */
const isSamePerson = (relation: string) => ['', '00'].includes(codeOf(relation))

export const insuredIsApplicant = (application: Application) =>
  isSamePerson(answerOf(answersIn(application), 'relaToAppnt'))

/** The form goes by the applicant's waiver; what follows it, by any that was taken. */
export const isWaived = (application: Application) =>
  isSaved(application)
    ? takenWaivers(application.apiRateComputeVO ?? {}).length > 0
    : takenWaivers(application.productInfo).some(coversApplicant)

export function personsOf(application: Application, today = todayText()): Persons {
  const answers = answersIn(application)
  const applicant = personOf(answers, 'appnt', today)
  const relation = answerOf(answers, 'relaToAppnt')
  const isSame = isSamePerson(relation)
  return {
    applicant,
    insured: isSame ? applicant : personOf(answers, 'insured', today),
    insuredIsApplicant: isSame,
    relation,
    isWaived: isWaived(application),
  }
}
