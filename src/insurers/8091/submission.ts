import type { InsurerSubmission } from '@/insurers/submissions'
import { answerParts, type DualAnswer, type DualNotice } from './notice/record'

/** `problemType` is 0 for the applicant, 1 for the insured. */
const answersOf = (written: string[], problemType: number) =>
  written.map(answerParts).map(({ version, code, said }): DualAnswer => {
    return { problemType, problemNo: version, serialNumber: code, problemText: said }
  })

const remark = (serialNumber: number, text = ''): DualAnswer => ({
  problemType: -1,
  problemNo: 0,
  serialNumber,
  problemText: text,
})

function noticeAnswers(notice?: DualNotice) {
  if (!notice) return []
  const { insuremessage, insuredmessage, castbytextarea, toutextarea, beitextarea } = notice
  const applicant = answersOf(insuremessage, 0)
  if (!insuredmessage?.length) return [...applicant, remark(0, castbytextarea)]
  return [...applicant, ...answersOf(insuredmessage, 1), remark(1, toutextarea), remark(2, beitextarea)]
}

export default {
  answers: ({ form }) => noticeAnswers(form.read()),
} satisfies InsurerSubmission<DualAnswer>
