import type { Person } from '@/domain/application/persons'
import { joined } from '@/domain/notice/format'
import type { Notice, NoticeCase, Section } from '@/domain/notice/notice'
import { questions } from './notice/questions'

const groupsOf = ({ sexCode, ageInDays }: Person) => ({
  woman: sexCode === '1' && ageInDays > 4380,
  child: ageInDays < 730,
  // Also whose age isn't known.
  minor: !(ageInDays >= 6570),
})

/** The insured answers, and the applicant where a premium waiver covers him. */
export default function repeatingNotice({ persons }: NoticeCase): Notice {
  const format = joined('#', '*')
  const applicant: Section = {
    key: 'applicant',
    whose: 'applicant',
    title: '投保险人',
    name: '投保人',
    questions,
    groups: groupsOf(persons.applicant),
    place: ({ code }) => `投保人问题序号${code}的`,
    entryPlace: ({ code }, number) => `投保人问题序号${code}新增第${number}项中的`,
    format,
    ...(!persons.isWaived && { unasked: true, unaskedStatus: '2' }),
  }
  const insured: Section = {
    key: 'insured',
    whose: 'insured',
    title: '被保险人',
    name: '被保险人',
    questions,
    groups: groupsOf(persons.insured),
    place: ({ code }) => `被保险人问题序号${code}的`,
    entryPlace: ({ code }, number) => `被保人问题序号${code}新增第${number}项中的`,
    format,
  }

  return { sections: [applicant, insured], checks: [applicant, insured], records: [insured, applicant] }
}
