import { ask, type InputRule } from '@/domain/notice/question'

/** One of some choices, or in the agent's own words. */
const oneOf = (label: string, options: string[]) => [
  { label, options: [...options, '其他'] },
  { label: `其他${label}`, elseHolds: 'name' as const },
]

const wholeNumber: InputRule = {
  remark({ text, section, label }) {
    if (!/^\d*$/.test(text)) return { text: `${section}中:${label}只能输入整数`, dialog: true, refused: true }
  },
}
const estimated = ['被保险人收入', '投保人收入', '被保险人财产', '投保人财产']

/** What the agent reports of the customers. */
export const report = [
  ask('D1', '1.本人与投保人关系：', oneOf('关系', ['家属', '亲戚', '朋友']), { fixed: true }),
  ask('D2', '2.投保经过：', oneOf('投保经过', ['他人介绍', '陌生拜访', '投保人主动投保']), { fixed: true }),
  ask('D3', '3.本人认识投保人多久：', oneOf('认识时间', ['1月内', '1-6月内', '6月-2年', '2年以上']), { fixed: true }),
  ask('D4', '4.据本人观察，被保险人是否有患病或残疾的迹象，或正在接受治疗？'),
  ask('D5', '5.据本人了解，被保险人是否吸烟、饮酒或服用成瘾性药物？'),
  ask('D6', '6.被保险人是否有兼职，或从事特殊职业？'),
  ask('D7', '7.被保险人是否参加危险性运动，或有危险性爱好？'),
  ask('D8', '8.是否存在其他风险因素？'),
  ask('D9', '9.是否指定了被保险人直系亲属以外的受益人？若“是”，请说明原因。'),
  ask(
    'D10',
    '10.请估计被保险人和投保人的月收入及财产（元）：',
    estimated.map((label) => ({ label, keyboard: 'numeric', rule: wholeNumber })),
    { fixed: true },
  ),
]
