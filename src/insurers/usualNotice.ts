import type { Notice, NoticeCase } from '@/domain/notice/notice'
import { agentQuestions } from './8005/notice'
import questionSevenNotice from './8018/notice'

/** What the answers are read onto where an insurer has no notice in the app. */
export default function usualNotice(application: NoticeCase): Notice {
  const { sections, ...notice } = questionSevenNotice(application)
  const questions = agentQuestions.map((question) => ({ ...question, inputs: [] }))
  return {
    ...notice,
    sections: sections.map((section) => (section.whose === 'agent' ? { ...section, questions } : section)),
  }
}
