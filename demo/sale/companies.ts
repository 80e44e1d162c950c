import type { GroupPolicy, StaffEntry } from '../../src/domain/groupPolicy.ts'
import { sumMoney } from '../../src/domain/money.ts'
import type { Agent } from '../data.ts'
import { people } from '../people.ts'
import { rowsOf, timeText, type Store } from '../store.ts'
import type { Application } from './application/saved.ts'
import type { Company } from './sentPersons.ts'

/** What the insurer of companies keeps of an application. */
export interface CompanyRecord extends GroupPolicy {
  insuredList: StaffEntry[]
  /** What is still to be paid for staff that joined later. */
  due?: string
}

/** The insurer numbers its policies by itself. */
export const policyIdOf = ({ id, company }: Application) => (company ? `TK${id}` : id)

export const findPolicy = (demo: Store, agent: Agent, policyId: string) =>
  rowsOf(demo.applications, agent).find((application) => policyIdOf(application) === policyId)

const padded = (date: string) => date.replace(/-(?=\d(-|$))/g, '-0')

export const companyRecord = ({ applicant, startDate, insuredList }: Company): CompanyRecord => ({
  applicant,
  startDate: padded(startDate),
  insuredList,
})

/** A company with three on its staff, each with the plan that is priced. */
export function firstCompany(priced: Application['priced']) {
  const { amount, premium, parameterList } = priced.mainRisk!
  const [{ id: planId, name: planName }] = parameterList!.find(({ name }) => name === '方案')!.optionList
  const insuredList = people.slice(0, 3).map(({ name, idNumber, birthday, sex }) => ({
    productId: priced.productId,
    contactName: name,
    contactCerNo: idNumber,
    occupation: '一般职业:00,-机关、团体、企事业单位:0001,-内勤人员:0001001,1',
    type: '3',
    contactCerType: '01',
    amount,
    premium,
    birthday,
    sex: sex === '男' ? '1' : '2',
    planName,
    planId,
  }))
  const { name: contactName, idNumber: contactCerNo, phone } = people[2]
  const applicant = {
    name: '石家庄万顺物流有限公司',
    certiNo: '91130102MA07ABCDEX',
    phone,
    contactName,
    contactCerNo,
    email: 'office@example.com',
  }
  return {
    answers: {
      appntName: applicant.name,
      appntIdNo: applicant.certiNo,
      appntMobile: phone,
      relaToAppnt: '其他:99',
      insuredName: insuredList.map((staff) => staff.contactName).join('、'),
    },
    priced: { ...priced, computeResult: sumMoney(insuredList.map((staff) => staff.premium)) },
    company: { applicant, startDate: timeText().slice(0, 10), insuredList } satisfies CompanyRecord,
  }
}
