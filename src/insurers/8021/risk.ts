import type { NoticeAnswer } from '@/domain/application/form'

/* How much investment risk the applicant can take. Asked before a universal-life product is sold. */

export const riskIntroduction = [
  '感谢您选择本公司的万能型保险产品。根据《关于规范人身保险业务经营有关问题的通知》《商业银行代理保险业务管理办法》《保险公司信息披露管理办法》《人身保险新型产品信息披露管理办法》以及《银行保险机构消费者权益保护管理办法》的有关规定，请您填写本问卷，以便了解自身的风险偏好和风险承受能力，选择适合自己的保险产品、保险金额和保险费。',
  '请您就每个问题勾选最符合自身情况的答案。本公司将根据您的回答评估您的投资风险承受能力，并就适合您的产品和服务提出建议。对您的个人资料，本公司将严格保密。',
]

/** The cautious choice comes first, the daring one second. */
const rows = [
  ['1．您的年龄', '不满20周岁或超过50周岁；', '20周岁至50周岁（均含）；'],
  ['2.您的教育程度', '本科以下；', '本科及本科以上；'],
  ['3.您的健康状况', '一般；', '良好；'],
  ['4.您目前的职业状况', '已退休或无固定工作；', '在企事业单位有固定职位，或为私营业主；'],
  ['5.您的收入是否足以支付家庭日常开支', '否；', '是；'],
  ['6.您投资的主要目的', '保证资产安全，并获得固定收益；', '获得长期高收益，可接受资产价值短期波动；'],
  ['7.您有5万元闲置资金，且只有以下两种投资渠道时，您会选择', '存在银行；', '购买股票；'],
  ['8.投资发生亏损时，您的反应', '难以接受，正常生活受到影响；', '平静对待，情绪没有明显波动；'],
  ['9.您的朋友对您的评价', '从不接受或只能慢慢接受新事物；', '经常尝试新事物；'],
  ['10.投资过程中出现以下两种机会时，您会选择', '确定赢取1,000元现金；', '5%的机会赢取100,000元；'],
  [
    '11.您对投资收益和风险的态度',
    '不愿承担任何风险，不接受资产价值下跌；',
    '为获得更高收益，愿意承受较大的负面波动，甚至损失部分本金；',
  ],
  ['12.您购买本保险的主要目的', '获取保障为主；', '获取投资收益为主；'],
]

export const riskQuestions = rows.map(([text, ...choices], index) => ({
  code: `3-${String(index + 1).padStart(3, '0')}`,
  text,
  choices,
}))

/** How the first and the second choice are recorded. */
const answerTexts = ['a#1', 'b#2']

/** From the highest score down. */
const riskTypes = [
  { from: 23, name: '积极型', advice: '风险承受能力优秀，可重点购买万能型险种进行投资' },
  { from: 18, name: '稳健型', advice: '风险承受能力良好，可自由选择购买万能型险种与保障型险种' },
  { from: 15, name: '平稳型', advice: '风险承受能力一般，可合理安排购买万能型险种与保障型险种' },
  { from: 0, name: '保守型', advice: '风险承受能力较低，建议您购买保障型险种' },
]

/** What the chosen positions, one for each question, say of the applicant. */
export function riskResult(chosen: number[]) {
  const score = chosen.reduce((sum, position) => sum + position + 1, 0)
  const { name, advice } = riskTypes.find(({ from }) => score >= from)!
  return {
    /** The product isn't sold to those who can take little risk. */
    isFit: score > 14,
    message: `调查评估结果：您的分数["${score}"]分 ，风险承受能力类型[${name}] ，评估意见[您的${advice}]`,
    summary: [score, name, advice].join('#'),
  }
}

const riskAnswer = (problemNo: string, problemText: string): NoticeAnswer => ({
  problemNo,
  problemStatus: '1',
  problemType: '1',
  problemText,
})

/** The answers of an application with those to this questionnaire, in place of what it said before. */
export function withRiskAnswers(answers: NoticeAnswer[], chosen: number[]): NoticeAnswer[] {
  return [
    ...answers.filter(({ problemNo }) => !problemNo.startsWith('3-')),
    ...riskQuestions.map(({ code }, index) => riskAnswer(code, answerTexts[chosen[index]])),
    riskAnswer('3-000', riskResult(chosen).summary),
  ]
}

/**
 * The positions that were chosen, question by question; -1 where the answers tell of none. A saved application may hold
 * several attempts: the last one counts.
 */
export const chosenRisks = (answers: NoticeAnswer[]) =>
  riskQuestions.map(({ code }) => {
    const answer = answers.findLast(({ problemNo }) => problemNo === code)
    return answerTexts.indexOf(answer?.problemText ?? '')
  })
