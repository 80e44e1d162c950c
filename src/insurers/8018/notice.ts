import type { Person } from '@/domain/application/persons'
import type { Answers } from '@/domain/notice/answers'
import type { Notice, NoticeCase, Section } from '@/domain/notice/notice'
import { revise, type Question } from '@/domain/notice/question'
import { format } from './notice/format'
import { agentQuestions, illnesses, questions } from './notice/questions'

/** The insured answers, and the applicant where a premium waiver covers him. */
export default function questionSevenNotice({ persons, read }: NoticeCase): Notice {
  const { isWaived, insuredIsApplicant } = persons
  const askedOf = ({ sexCode, ageInDays }: Person) => {
    const child = ageInDays <= 1095
    return {
      groups: { child, woman: sexCode === '1' && !child },
      questions: revise(read ? questions.filter((question) => question !== illnesses) : questions, {
        // Of a small child, height and weight at birth are always told.
        '16.1': child ? { fixed: true } : undefined,
      }),
    }
  }

  const insured: Section = {
    key: 'insured',
    whose: 'insured',
    title: '被保险人',
    name: '被保险人',
    place: ({ code }) => `被保险人问题序号${code}的`,
    entryPlace: () => '被保人健康告知第7项的',
    format,
    ...askedOf(persons.insured),
  }
  const applicant: Section = {
    key: 'applicant',
    whose: 'applicant',
    title: '投保人',
    name: '投保人',
    place: ({ code }) => `投保人问题序号${code}的`,
    entryPlace: () => '投保人健康告知第7项的',
    format,
    ...askedOf(persons.applicant),
    // Somebody who insures himself answers once, for both.
    unasked: !isWaived || (insuredIsApplicant && !read),
    unaskedStatus: isWaived ? undefined : '2',
    sameAs: insuredIsApplicant ? insured : undefined,
  }
  const agent: Section = {
    key: 'agent',
    whose: 'agent',
    title: '代理人',
    name: '代理人',
    questions: agentQuestions,
  }

  return {
    sections: [applicant, insured, agent],
    checks: [applicant, insured],
    checksEntriesLast: true,
    records: [agent, applicant, insured],
    restores: true,
    objection: policyLimit,
  }
}

/** The insurer takes three policies with other companies, those of applicant and insured together. */
function policyLimit({ code }: Question, { applicant, insured }: Answers) {
  if (code !== '7') return
  // The same person has one answer.
  const answers = [...new Set([applicant[code], insured[code]])]
  const affirmed = answers.filter(({ status }) => status === '1')
  const added = answers.flatMap(({ entries }) => entries)
  if (affirmed.length + added.length >= 3) return '健康告知第七项，投保人和被保人相加最多增加三条'
}
