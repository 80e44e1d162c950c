import type { Person } from '@/domain/application/persons'
import type { Notice, NoticeCase, Section } from '@/domain/notice/notice'
import { isTaken } from '@/domain/trial/panel'
import { applicantQuestions, insuredQuestions, riderQuestions } from './notice/questions'

/** Whoever takes one of these riders is asked other questions. */
const inquiringRiders = ['e32bb9e22ecb44d49c3b52b6389c2749', 'ff838c69cb8b48ff80bf7882fdf7d0e8']

export default function riderNotice({ persons, riders, read }: NoticeCase): Notice {
  const groupsOf = ({ sex, ageInDays }: Person) => ({
    // Read a day earlier than asked.
    woman: sex === '女' && ageInDays >= (read ? 5840 : 5841),
    child: ageInDays < 730,
  })
  const hasInquiringRider = riders.some((rider) => isTaken(rider) && inquiringRiders.includes(rider.riskId))
  const applicant: Section = {
    key: 'applicant',
    whose: 'applicant',
    title: '投保人',
    name: '投保人',
    questions: applicantQuestions,
    groups: groupsOf(persons.applicant),
    place: ({ code }) => `投保人问题序号${code}的`,
    unasked: !persons.isWaived,
    unaskedStatus: 2,
  }
  const insured: Section = {
    key: 'insured',
    whose: 'insured',
    title: '被保险人',
    name: '被保险人',
    questions: hasInquiringRider ? riderQuestions : insuredQuestions,
    // Where they are read again, all that the riders ask is there.
    groups: hasInquiringRider && read ? { woman: true, child: true } : groupsOf(persons.insured),
    place: ({ code }) => `被保险人问题序号${code}的`,
    // Of the riders' questions, those that concern nobody are recorded as "否".
    unaskedStatus: hasInquiringRider ? undefined : 2,
  }

  return { sections: [applicant, insured], checks: [applicant, insured], records: [insured, applicant] }
}
