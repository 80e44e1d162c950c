import type { Person } from '@/domain/application/persons'
import type { Notice, NoticeCase, Section } from '@/domain/notice/notice'
import { revise, type Question } from '@/domain/notice/question'
import { isOn, parametersOf } from '@/domain/trial/choices'
import type { RiskItem } from '@/domain/trial/product'
import { report } from './notice/agent'
import { codedDetails } from './notice/format'
import { health } from './notice/health'

/** The riders' first choice of social security: with it, without it, or nothing that answers the question. */
function socialSecurity(riders: RiskItem[]): Question['given'] {
  const position = riders
    .flatMap((rider) => parametersOf(rider))
    .filter(({ name }) => name === '社保')
    .map(({ optionList }) => optionList.findLastIndex(({ checked }) => isOn(checked)))
    .find((chosen) => chosen >= 0)
  return position === 0 ? '1' : position === 1 ? '0' : ''
}

/** The insured answers, the applicant as well where a premium waiver covers him, and the agent reports on both. */
export default function reportedNotice({ persons, riders, read }: NoticeCase): Notice {
  const { insuredIsApplicant, isWaived } = persons
  const given = socialSecurity(riders)

  const asked = ({ sexCode, ageInDays }: Person, name: string) => {
    const groups = { woman: sexCode === '2' && ageInDays >= 5840, child: ageInDays < 730 }
    return {
      groups,
      questions: revise(health, { '0026': { fixed: groups.child }, '0027': { given } }),
      name,
      place: (_: Question, number: number) => `${name}第${number}个问题的`,
      format: codedDetails,
    }
  }
  const insured: Section = {
    key: 'insured',
    whose: 'insured',
    title: '被保人',
    ...asked(persons.insured, read ? '被保人' : '被保险人'),
  }
  const applicant: Section = {
    key: 'applicant',
    whose: 'applicant',
    title: '投保人',
    ...asked(persons.applicant, '投保人'),
    // Somebody who insures himself answers once, for both.
    unasked: !isWaived || (insuredIsApplicant && !read),
    sameAs: insuredIsApplicant ? insured : undefined,
  }
  const agent: Section = {
    key: 'agent',
    whose: 'agent',
    title: '代理人告知',
    name: '代理人告知',
    questions: report,
    type: '0',
  }

  return {
    sections: [applicant, insured, agent],
    checks: [applicant, insured, agent],
    records: [insured, applicant, agent],
  }
}
