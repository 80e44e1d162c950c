import { addDays, addYears, getAge, todayText } from '../date'

export type Sex = '男' | '女'
export const sexes: Sex[] = ['男', '女']
export const otherSex = (sex: Sex): Sex => (sex === '男' ? '女' : '男')

export interface Person {
  name: string
  birthday: string
  sex: Sex
}

export const ages = Array.from({ length: 101 }, (_, age) => age)

/** The birthday of somebody who turns that old today; on a 29 February it is the 28th in years without one. */
export function bornYearsAgo(age: number, today = todayText()) {
  const birthday = addYears(today, -age)
  return birthday.endsWith(today.slice(5)) ? birthday : addDays(birthday, -1)
}

/** Whom a plan begins with. */
export const newPerson = (): Person => ({ name: '', birthday: bornYearsAgo(18), sex: '男' })

/** What stands for a name that isn't known. */
export const calledByAge = ({ birthday }: Pick<Person, 'birthday'>) => `${getAge(birthday)}岁`
