import type { Person } from '@/domain/application/persons'
import type { Notice, NoticeCase, Section } from '@/domain/notice/notice'
import { ask } from '@/domain/notice/question'
import { finance } from './notice/finance'
import { health } from './notice/health'

export const agentQuestions = [
  ask('A201', '1.本单业务员是否为投保人或被保险人本人，或其父母、配偶、子女、兄弟姐妹？若“是”，请告知关系。', [
    { label: '关系', options: ['本人', '父母', '子女', '配偶', '其它'] },
    { label: '其他关系', elseHolds: 'nothing' },
  ]),
]

const groupsOf = ({ sexCode, ageInDays }: Person) => ({
  child: ageInDays < 730,
  woman: sexCode === '1' && ageInDays >= 4380,
})

/** The applicant answers all questions only if a premium waiver covers him, and none if he insures himself. */
export default function noticeOf({ persons }: NoticeCase): Notice {
  const { applicant, insured, insuredIsApplicant, isWaived } = persons
  const applicantAnswers = (codes: string[], sameAs: Section) => ({
    asks: isWaived ? undefined : codes,
    ...(insuredIsApplicant && { unasked: true, sameAs }),
  })

  const insuredFinance: Section = {
    key: 'insuredFinance',
    whose: 'insured',
    title: '被保人财务及其它告知项',
    name: '被保人财务告知',
    questions: finance,
    readOpen: true,
  }
  const applicantFinance: Section = {
    key: 'applicantFinance',
    whose: 'applicant',
    title: '投保人财务及其它告知项',
    name: '投保人财务告知',
    questions: finance,
    readOpen: true,
    ...applicantAnswers(['P501', 'P502', 'P503'], insuredFinance),
  }
  const insuredHealth: Section = {
    key: 'insuredHealth',
    whose: 'insured',
    title: '被保人健康告知',
    name: '被保人健康告知',
    questions: health,
    groups: groupsOf(insured),
  }
  const applicantHealth: Section = {
    key: 'applicantHealth',
    whose: 'applicant',
    title: '投保人健康告知',
    name: '投保人健康告知',
    questions: health,
    groups: groupsOf(applicant),
    ...applicantAnswers(['P701'], insuredHealth),
  }
  const agent: Section = {
    key: 'agent',
    whose: 'agent',
    title: '代理人告知',
    name: '代理人告知',
    questions: agentQuestions,
    type: '3',
  }

  return {
    sections: [applicantFinance, applicantHealth, insuredFinance, insuredHealth, agent],
    checks: [insuredFinance, applicantFinance, insuredHealth, applicantHealth, agent],
    records: [insuredHealth, applicantHealth, insuredFinance, applicantFinance, agent],
  }
}
