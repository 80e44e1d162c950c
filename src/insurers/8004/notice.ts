import type { Person } from '@/domain/application/persons'
import { joined } from '@/domain/notice/format'
import type { Notice, NoticeCase, Section } from '@/domain/notice/notice'
import { questions } from './notice/questions'
import { fourQuestions, shortQuestions } from './notice/saved'

const short = [
  'e8699a6c098848f4a5b3dbfd0085a042',
  'b84a6295e48b4587b37ece267491b895',
  '1e68a67d8d0a4b959cff3a5a2910f374',
]
/** Without a premium waiver. */
const four = 'd769c79952444296bccdbeebbded74c4'

/** What is asked, or was when the application was saved. */
function questionsOf({ id, persons, read }: NoticeCase) {
  if (!read?.saved) return questions
  if (short.includes(id)) return shortQuestions
  return id === four && !persons.isWaived ? fourQuestions : questions
}

/** The insured answers, and the applicant where a premium waiver covers him. */
export default function repeatingNotice(application: NoticeCase): Notice {
  const { persons, read } = application
  const format = joined('#', '*')
  const asked = questionsOf(application)
  const groupsOf = ({ sexCode, ageInDays }: Person) => ({
    // Read a day earlier than asked.
    woman: sexCode === '1' && ageInDays >= (read ? 4380 : 4381),
    child: ageInDays < 730,
    // Also whose age isn't known.
    minor: !(ageInDays >= 6570),
  })

  const applicant: Section = {
    key: 'applicant',
    whose: 'applicant',
    title: '投保险人',
    name: '投保人',
    questions: asked,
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
    name: read ? '被保人' : '被保险人',
    questions: asked,
    groups: groupsOf(persons.insured),
    place: ({ code }) => `被保险人问题序号${code}的`,
    entryPlace: ({ code }, number) => `被保人问题序号${code}新增第${number}项中的`,
    format,
  }

  return { sections: [applicant, insured], checks: [applicant, insured], records: [insured, applicant] }
}
