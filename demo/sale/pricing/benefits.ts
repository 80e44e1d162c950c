import type { Protection } from './tariff.ts'

/** What the risks of a kind pay. */
export const benefits = {
  illness: [
    { title: '重大疾病保险金', pays: 1, text: '等待期后初次确诊合同约定的120种重大疾病之一，按基本保险金额给付。' },
    {
      title: '中症疾病保险金',
      pays: 0.6,
      text: '初次确诊合同约定的25种中症疾病之一，按基本保险金额的60%给付，最多两次。',
    },
    {
      title: '轻症疾病保险金',
      pays: 0.3,
      text: '初次确诊合同约定的50种轻症疾病之一，按基本保险金额的30%给付，最多四次。',
    },
    { title: '身故保险金', pays: 1 },
  ],
  life: [{ title: '身故或全残保险金', pays: 1, text: '保险期间内身故或全残，按基本保险金额给付，保险责任终止。' }],
  estate: [
    {
      title: '身故或全残保险金',
      pays: '有效保额',
      text: '取已交保费的约定比例、现金价值和有效保额三者中的较大者给付。',
    },
    { title: '保单贷款', pays: '现金价值的80%', text: '急用资金时可申请保单贷款，每次期限不超过六个月。' },
  ],
  pension: [
    { title: '生存年金', pays: '每年领取', text: '自约定的领取日起，每年按基本保险金额给付，直至保险期间届满。' },
    { title: '身故保险金', pays: '不低于已交保费', text: '开始领取前身故，给付已交保费与现金价值中的较大者。' },
  ],
  maturity: [
    { title: '满期保险金', pays: '已交保费的150%', text: '保险期间届满时仍生存，按已交保费的150%给付，合同终止。' },
    { title: '身故保险金', pays: '已交保费的160%' },
  ],
  hospital: [
    {
      title: '一般医疗保险金',
      pays: 1,
      text: '二级及以上公立医院普通部的住院、特殊门诊和门诊手术费用，年免赔额1万元。',
    },
    { title: '重大疾病医疗保险金', pays: 1, text: '确诊合同约定的重大疾病后，医疗费用无免赔额。' },
    { title: '住院费用垫付', pays: '服务' },
  ],
  accident: [
    { title: '意外身故保险金', pays: 1, text: '因意外伤害事故身故，按保险金额给付。' },
    { title: '意外伤残保险金', pays: '按伤残等级', text: '按伤残评定标准的一至十级，给付保险金额的100%至10%。' },
  ],
  liability: [{ title: '每份累计赔偿限额', pays: '10万元', text: '需要更高的限额时可投保多份，每次事故免赔额200元。' }],
} satisfies Record<string, Protection[]>
