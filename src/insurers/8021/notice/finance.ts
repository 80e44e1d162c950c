import { income } from '@/domain/notice/income'
import { ask } from '@/domain/notice/question'

/** The first question in all notices of this insurer. */
export const incomeQuestion = (code: string) =>
  ask(
    code,
    '1．您每年固定的税后收入是多少万元？其主要来源是什么？',
    [
      { label: '年收入（万元）', rule: income, hint: '收入必须为大于等于0的数字', keyboard: 'decimal' },
      { label: '主要收入来源', options: ['工薪', '私营', '证券投资', '银行利息', '房屋租赁', '其它'] },
    ],
    { fixed: true },
  )

const licences = [
  ...['A1大型客车', 'A2牵引车', 'A3城市公交车', 'B1中型客车', 'B2大型货车'],
  ...['C1小型汽车', 'C2小型自动挡汽车', 'C3低速载货汽车', 'C4三轮汽车'],
]

/** What the agent confirms of the customer. Not a question: some products give no choice of an answer. */
export const interview =
  '业务员已亲自面见客户，查验了客户的身份证件原件，说明了投保须知及各项内容，并就告知事项逐项询问客户，客户均已如实告知。'

export const onlyYes = '本条告知只能选“是”'

const place = '居住的国家或地区'
const months = { label: '居住时间(月)', keyboard: 'decimal' } as const

/** Financial and other matters. The printed tenth question has the code 1-011. */
export const finance = [
  incomeQuestion('1-001'),
  ask('1-002a', '2、A. 您是否持有摩托车以外的机动车驾驶执照？若“是”，请告知驾照类型。', [
    { label: '驾照类型', options: licences },
  ]),
  ask('1-002b', 'B. 您是否有摩托车驾照？', []),
  ask('1-002c', 'C．您是否曾因违反交通规则而发生交通事故？若“是”，请告知次数、时间及违规情形。'),
  ask(
    '1-003',
    '3．您目前的工作是否接触危险物品，或涉及户外作业、重体力劳动、高空作业、潜水或水下作业、隧道或地下作业，或属于其他危险职业？',
  ),
  ask(
    '1-004',
    '4．您是否参加赛车、赛马、搏击、攀岩、潜水、滑雪、蹦极、飞行、探险、特技表演等高风险运动或活动？若“是”，请告知项目及每年的次数。',
  ),
  ask('1-005a', '5、A. 过去两年内，您是否曾连续三个月以上居住在户籍地或常住地以外的国家或地区？', [place, months]),
  ask('1-005b', '5、B. 您是否计划在一年内出国？', [place, '目的', months]),
  ask('1-006', '6．您是否持有或正在申请其他保险公司的人身保险？若“是”，请告知险种、保险金额、承保公司及投保时间。'),
  ask('1-007', '7．您向其他保险公司投保人身保险时，是否曾被拒保、延期、附加条件或加费承保，或被变更承保内容？'),
  ask('1-008', '8．您是否曾向保险公司申请过理赔？若“是”，请告知理赔原因及结果。'),
  ask('1-009', '9．您与本投保单上的业务员是否有亲属关系？'),
  ask('1-011', '10.' + interview, [], { locked: onlyYes }),
]

/** For one product only. */
export const taxDeclaration = ask('1-012', '11．您的年收入是否需要申报12万个人所得税', [])
