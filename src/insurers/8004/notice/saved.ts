import { ask, heading, only } from '@/domain/notice/question'
import { disease, questions } from './questions'

/* Notices that are no longer asked in the app, for the applications that were saved with them. */

/** What the usual notice asks under another number. */
function renumbered(code: string, usualCode: string) {
  const question = questions.find((one) => one.code === usualCode)!
  return { ...question, code, text: question.text.replace(/^\d+/, String(parseInt(code))) }
}

export const shortQuestions = [
  renumbered('01', '06'),
  ask(
    '02',
    '2.您目前或过去是否患有重大疾病或慢性疾病？若“是”，请告知发病时间、疾病名称、诊疗医院及目前状况。',
    disease,
    { repeats: 'kept' },
  ),
  renumbered('03', '07'),
  renumbered('04', '11'),
  renumbered('05', '12'),
  renumbered('06', '13'),
  renumbered('07', '14'),
  renumbered('08', '15'),
  renumbered('09', '16'),
  ...only('woman', [heading('10.女性补充告知：')]),
  renumbered('10A', '08A'),
  renumbered('10B', '08B'),
  renumbered('10C', '08C'),
  ...only('child', [heading('11.两周岁以下儿童补充告知：')]),
  renumbered('11A', '09A'),
  renumbered('11B', '09B'),
  renumbered('12', '10'),
]

export const fourQuestions = [
  ask('01', '1.您投保人身保险时，是否曾被拒保、延期、加费或附加条件承保？'),
  ask('02', '2.您目前或过去是否患有下列疾病？', undefined, {
    lines: ['恶性肿瘤、心脏病、脑卒中、高血压、糖尿病、肝硬化、肾功能不全、精神疾病。'],
  }),
  ask('03', '3.过去一年内，您是否有下列情况？', undefined, {
    lines: ['住院或手术，医学检查结果异常，或被医生建议进一步检查或治疗。'],
  }),
  ...only('woman', [
    ask('04', '4.女性补充告知：您目前是否有下列情况？', undefined, {
      lines: ['怀孕，或患有子宫、卵巢、乳房疾病。'],
    }),
  ]),
]
