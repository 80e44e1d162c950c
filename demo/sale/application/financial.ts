import { choice, day, format, text, type Asked, type Question } from './questions.ts'

const inTenThousands = (name: string) => text(name + '（万元）', format.whole)

const means: Record<string, Question> = {
  deposits: inTenThousands('存款'),
  securities: inTenThousands('股票、基金与债券'),
  houses: inTenThousands('自住房产'),
  letHouses: inTenThousands('出租房产'),
  company: inTenThousands('持有的公司股权'),
  cars: inTenThousands('车辆'),
  otherAssets: inTenThousands('其他资产'),
  mortgage: inTenThousands('房屋贷款余额'),
  businessLoans: inTenThousands('经营贷款余额'),
  otherDebts: inTenThousands('其他负债'),
  spending: inTenThousands('家庭年支出'),
  guarantees: choice('是否为他人担保', '1 是 | 0 否'),
}

const relative: Record<string, Question> = {
  Name: text('姓名'),
  Relation: choice('与被保人关系', '1 配偶 | 2 父母 | 3 子女 | 9 其他亲属'),
  Birthday: day('出生日期'),
  Job: text('职业'),
  Salary: inTenThousands('年收入'),
  Insured: choice('是否有人身保险', '1 是 | 0 否'),
  Amount: inTenThousands('身故保额'),
  Health: choice('健康状况', '1 良好 | 2 一般 | 3 患病'),
}

const earlierPolicy: Record<string, Question> = {
  Insurer: text('保险公司'),
  Kind: choice('险种', '1 寿险 | 2 重疾险 | 3 年金险 | 4 意外险 | 5 医疗险'),
  Amount: inTenThousands('保额'),
  Premium: text('年交保费（元）', format.whole),
  StartDate: day('生效日'),
  Years: text('交费年数', format.whole),
  State: choice('保单状态', '1 有效 | 2 效力中止 | 3 已满期 | 4 已退保'),
  Claim: choice('是否申请过理赔', '1 是 | 0 否'),
}

/** How insurers learn whether a family can afford a large sum: the longest form there is. */
export const financialInquiry: Record<string, Asked[]> = {
  家庭资产与负债: ask(means),
  家庭成员: repeat(6, 'relative', '成员', relative),
  已有保单: repeat(12, 'policy', '保单', earlierPolicy),
}

function ask(questions: Record<string, Question>, key = '', caption = ''): Asked[] {
  return Object.entries(questions).map(([label, question]) => ({
    ...question,
    label: key + label,
    name: caption + question.name,
    isRequired: 0,
  }))
}

function repeat(times: number, key: string, caption: string, questions: Record<string, Question>) {
  return Array.from({ length: times }, (_, index) => ask(questions, key + (index + 1), `${caption}${index + 1}`)).flat()
}
