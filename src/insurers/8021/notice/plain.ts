import type { Notice, NoticeCase, Section } from '@/domain/notice/notice'
import { ask, revise, type Question } from '@/domain/notice/question'
import { agentSection } from './agent'
import { incomeQuestion, interview, onlyYes } from './finance'
import { groupsOf } from './groups'
import { plainHealth } from './plainHealth'

const income = incomeQuestion('2-001')
const confirmation = (number: string, more: Partial<Question>) => ask('2-015', number + interview, [], more)
const chosen = { locked: onlyYes }

/** The products whose insured has a choice in the last question, though not in the answer. */
const choosing = ['6d25432950154e5ea94a911cef35808e']

/** Health questions for the insured; the applicant tells the income only. */
export function plainNotice(application: NoticeCase): Notice {
  const { id, persons } = application
  const { insuredIsApplicant } = persons
  const groups = groupsOf(persons.insured)
  const isSupplemented = groups.child || groups.woman
  /** The birth of a child that somebody else insures is always told. */
  const birth = { fixed: groups.child && !insuredIsApplicant }

  const insured: Section = {
    key: 'insured',
    whose: 'insured',
    title: '被保人健康告知',
    name: '被保人健康告知',
    place: () => '被保人健康告知',
    groups,
    questions: [
      income,
      ...revise(plainHealth, { '2-014a': birth }),
      confirmation(isSupplemented ? '14.' : '13.', choosing.includes(id) ? chosen : { fixed: true }),
    ],
  }
  const applicant: Section = {
    key: 'applicant',
    whose: 'applicant',
    title: '投保人健康告知',
    name: '投保人健康告知',
    place: () => '投保人健康告知',
    questions: [income, confirmation('2.', chosen)],
    // Somebody who insures himself answers once.
    ...(insuredIsApplicant && { unasked: true, sameAs: insured }),
  }
  const agent = agentSection(application)

  return {
    sections: [applicant, insured, agent],
    checks: [insured, applicant, agent],
    records: [insured, applicant, agent],
  }
}
