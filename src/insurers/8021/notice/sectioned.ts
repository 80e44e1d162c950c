import type { Person } from '@/domain/application/persons'
import type { Notice, NoticeCase, Section } from '@/domain/notice/notice'
import { revise, type Question } from '@/domain/notice/question'
import { agentSection } from './agent'
import { finance, taxDeclaration } from './finance'
import { groupsOf } from './groups'
import { health } from './health'

/** What a product has of its own. */
interface Variant {
  /** The interview is a statement without a choice. */
  interviewStands?: boolean
  asksTax?: boolean
  next?: string
}

const variants: Record<string, Variant> = {
  eb4bb847c440427cbddf89b2dc030307: { interviewStands: true },
  '947a92b3cead4fafa8aa8762fd01462e': { asksTax: true },
  fd5aca2c08fc42b3a119c8835f003728: { next: '/pages/inform/fd5aca2c08fc42b3a119c8835f003728FXPG' },
}

/** Financial and health questions for both persons, and in some provinces a few for the agent. */
export function sectionedNotice(application: NoticeCase): Notice {
  const { id, persons } = application
  const { applicant, insured, insuredIsApplicant } = persons
  const { interviewStands, asksTax, next }: Variant = variants[id] ?? {}

  const financial: Question[] = revise(asksTax ? [...finance, taxDeclaration] : finance, {
    '1-011': interviewStands ? { fixed: true, locked: undefined } : undefined,
  })
  /** The birth of a child that somebody else insures is always told. */
  const healthOf = (person: Person) => {
    const groups = groupsOf(person)
    const birthIsTold = groups.child && !insuredIsApplicant
    return { groups, questions: revise(health, { '2-015a': birthIsTold ? { fixed: true } : undefined }) }
  }

  /** Somebody who insures himself answers once. */
  const repeating = (sameAs: Section) => insuredIsApplicant && { unasked: true, sameAs }

  const insuredFinance: Section = {
    key: 'insuredFinance',
    whose: 'insured',
    title: '被保人财务及其它告知项',
    name: '被保人财务告知',
    questions: financial,
    readOpen: true,
  }
  const applicantFinance: Section = {
    key: 'applicantFinance',
    whose: 'applicant',
    title: '投保人财务及其它告知项',
    name: '投保人财务告知',
    questions: financial,
    readOpen: true,
    ...repeating(insuredFinance),
  }
  const insuredHealth: Section = {
    key: 'insuredHealth',
    whose: 'insured',
    title: '被保人健康告知',
    name: '被保人健康告知',
    ...healthOf(insured),
  }
  const applicantHealth: Section = {
    key: 'applicantHealth',
    whose: 'applicant',
    title: '投保人健康告知',
    name: '投保人健康告知',
    ...healthOf(applicant),
    ...repeating(insuredHealth),
  }
  const agent = agentSection(application)

  return {
    sections: [applicantFinance, insuredFinance, applicantHealth, insuredHealth, agent],
    checks: [insuredFinance, applicantFinance, insuredHealth, applicantHealth, agent],
    records: [insuredHealth, applicantHealth, insuredFinance, applicantFinance, agent],
    next,
  }
}
