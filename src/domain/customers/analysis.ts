import { sameCode, type Code } from '../codes'

/* The family security analysis: who needs cover, and what cover they have already. */

/** The kinds of cover: where a person keeps the amount, and whether there is any. */
export const covers = [
  { name: '重疾', amount: 'illnessAmount', flag: 'isIllness' },
  { name: '意外', amount: 'accidentAmount', flag: 'isAccident' },
  { name: '医疗', amount: 'medicalAmount', flag: 'isMedical' },
  { name: '寿险', amount: 'lifeInsuranceAmount', flag: 'isLifeInsurance' },
] as const

type Cover = (typeof covers)[number]

/** Somebody of the family. What else the service tells of them goes back to it unchanged. */
export interface Insured extends Partial<Record<Cover['amount'] | Cover['flag'], Code>> {
  relationName: string
  relation?: Code
  insuredAge?: Code
  /** A year, in yuan where the service has it, in 万 while it is asked. */
  income?: Code
}

/** Relatives of one kind: a spouse or parent who counts while ticked, or any number of children. */
export interface Relatives {
  name: string
  ticked?: boolean
  people: Insured[]
}

export interface Questionnaire {
  customerName: string
  /** The family's debt in 万. */
  liabilities: string
  myInfo: Insured
  homes: Relatives[]
}

/** An analysis as the service keeps it. */
export interface Analysis {
  id: string
  customerId: string
  customerName?: string
  /** In yuan. */
  liabilities: string
  analysisList: Insured[]
  createTime: string
  planId?: string
}

const newcomer = (relationName: string, insuredAge: Code = '0'): Insured => ({
  relationName,
  insuredAge,
  income: '0',
  ...Object.fromEntries(
    covers.flatMap(({ amount, flag }) => [
      [amount, ''],
      [flag, ''],
    ]),
  ),
})

const newHomes = (): Relatives[] => [
  ...['配偶', '父亲', '母亲'].map((name) => ({ name, ticked: false, people: [newcomer(name)] })),
  ...['儿子', '女儿'].map((name) => ({ name, people: [] })),
]

export const newQuestionnaire = (customerName = ''): Questionnaire => ({
  customerName,
  liabilities: '0',
  myInfo: newcomer('本人'),
  homes: newHomes(),
})

export const isSingle = ({ ticked }: Relatives) => ticked !== undefined

/** Whom the analysis is about beside the customer, with the names under which they are asked for. */
export const counted = (homes: Relatives[]) =>
  homes
    .filter(({ ticked }) => ticked !== false)
    .flatMap((home) =>
      home.people.map((person, index) => ({ title: isSingle(home) ? home.name : home.name + (index + 1), person })),
    )

const ageOf = ({ insuredAge }: Insured) => Number(insuredAge) || 0

/** Lays what the service knows of the family into the questionnaire. */
export function placeFamily(questionnaire: Questionnaire, family: Insured[]) {
  const { homes } = questionnaire
  for (const known of family) {
    const person: Insured = { ...known, income: (Number(known.income) || 0) / 10000 }
    covers.forEach(({ amount }) => (person[amount] ||= 0))
    if (person.relationName === '本人') {
      questionnaire.myInfo = person
      continue
    }
    const isSpouse = sameCode(person.relation, 3)
    const home = homes.find(({ name }) => name === person.relationName || (name === '配偶' && isSpouse))
    if (!home) continue
    home.people = isSingle(home) ? [person] : [...home.people, person]
    if (isSingle(home)) home.ticked = true
  }

  const own = ageOf(questionnaire.myInfo)
  const usual: Record<string, number> = { 配偶: own, 父亲: Math.min(100, own + 20), 母亲: Math.min(100, own + 20) }
  for (const { name, people } of homes.filter(isSingle)) {
    if (!ageOf(people[0])) people[0].insuredAge = usual[name]
  }
}

/** Takes up a saved analysis again. */
export function reopen(questionnaire: Questionnaire, { customerName = '', liabilities, analysisList }: Analysis) {
  const debt = Number(liabilities)
  questionnaire.customerName = customerName
  questionnaire.liabilities = debt > 10000 ? String(debt / 10000) : '0'
  questionnaire.homes = newHomes()
  placeFamily(questionnaire, analysisList)
}

/** The eldest stay; who comes anew is 20 years younger than the customer. */
export function countChildren({ myInfo }: Questionnaire, home: Relatives, count: number) {
  const age = Math.max(0, ageOf(myInfo) - 20)
  while (home.people.length < count) home.people.push(newcomer(home.name, age))
  home.people.length = count
}

const inYuan = (figure: Code) => String(Math.round(Number(figure) * 10000) || 0)

function written(person: Insured): Insured {
  const flags = covers.map(({ amount, flag }) => [flag, Number(person[amount]) ? '1' : '0'])
  return { ...person, income: inYuan(person.income), ...Object.fromEntries(flags) }
}

/** What the service gets. A relative without an amount has none, which the form shows from then on. */
export function analysisOf({ customerName, liabilities, myInfo, homes }: Questionnaire) {
  const relatives = counted(homes).map(({ person }) => person)
  for (const person of relatives) covers.forEach(({ amount }) => (person[amount] ||= '0'))
  return {
    customerName,
    liabilities: Number(liabilities) ? inYuan(liabilities) : '00000',
    analysisList: [{ ...myInfo, relationName: '本人' }, ...relatives].map(written),
  }
}
