import { noticeReader, type AnsweredSection, type AnswerReader } from '@/domain/facts/notice'
import type { NoticeAnswer } from '@/domain/application/form'
import noticeOf from './notice'
import { chosenRisks, riskQuestions } from './risk'

const readNotice = noticeReader(noticeOf)

/** The product that is sold after a questionnaire about investment risk. */
const universalLife = 'fd5aca2c08fc42b3a119c8835f003728'

function riskSection(answers: NoticeAnswer[]): AnsweredSection {
  const chosen = chosenRisks(answers)
  const questions = riskQuestions.map(({ text, choices }, index) => ({
    text,
    options: choices.map((choice, position) => ({ text: choice, isChosen: position === chosen[index] })),
    details: [],
  }))
  return { key: 'risk', title: '投保人问卷调查', questions }
}

export default ((application) => {
  const sections = readNotice(application)
  if (application.productId !== universalLife) return sections
  const ofAgent = sections.filter(({ key }) => key === 'agent')
  const ofCustomers = sections.filter(({ key }) => key !== 'agent')
  return [...ofCustomers, riskSection(application.answers), ...ofAgent]
}) satisfies AnswerReader
