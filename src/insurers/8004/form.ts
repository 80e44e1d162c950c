import type { InsurerStep } from '@/domain/application/insurerStep'
import type { OccupationRule } from '@/domain/application/occupation'
import type { PersonRule } from '@/domain/application/personChecks'
import type { Person } from '@/domain/application/persons'
import type { ApplicationRecord } from '@/domain/application/record'
import { isIn } from '@/domain/application/values'
import { sameCode, type Code } from '@/domain/codes'
import { parametersOf } from '@/domain/trial/choices'
import { isTaken } from '@/domain/trial/panel'
import type { ParameterOption, RiskItem, RiskParameter } from '@/domain/trial/product'
import type { InsurerForm } from '@/insurers/forms'

const infant = { code: '2099908', name: '学龄前儿童' }
const pupil = { code: '2099907', name: '一般学生' }
const retired = { code: '8000002', name: '退休后未从业人员' }

const occupationRules: OccupationRule[] = [
  ({ person, job, sex, age }) =>
    job === retired.code && sex === '男' && age <= 55 && `${person}男性55周岁以下不能选择“${retired.name}”`,
  ({ person, job, sex, age }) =>
    job === retired.code && sex === '女' && age <= 45 && `${person}女性45周岁以下不能选择“${retired.name}”`,
  ({ person, job }) => person === '投保人' && job === infant.code && '投保人不允许选择学龄前儿童',
  ({ person, job, age }) =>
    person === '被保人' &&
    age >= 4 &&
    age <= 7 &&
    !isIn(job, infant.code, pupil.code) &&
    '被保险人4-7周岁，职业只能选择“学龄前儿童”和“一般学生”中一个',
  ({ person, job, age }) =>
    person === '被保人' && age > 7 && job === infant.code && '被保险人大于7周岁，不能选择“学龄前儿童”；',
]

const between = (age: number, from: number, to: number) => age >= from && age <= to
const needsIdCard = ({ idType, age }: Person) => idType && !idType.includes('身份证') && age >= 16
const lacksJob = ({ job }: Person, ...jobs: string[]) => job && !isIn(job, ...jobs)
const retiresEarly = ({ job, sex, age }: Person, ofSex: string, limit: number) =>
  job.includes(retired.code) && sex === ofSex && age <= limit

const personRules: PersonRule[] = [
  [
    'appntIdType',
    ({ applicant }) => needsIdCard(applicant),
    '投保人年龄大于等于16周岁且国籍为中国，证件类型只能选择：身份证。',
  ],
  [
    'insuredIdType',
    ({ insured }) => needsIdCard(insured),
    '被保人年龄大于等于16周岁且国籍为中国，证件类型只能选择：身份证。',
  ],
  [
    'insuredJobCode',
    ({ insured }) => between(insured.age, 8, 16) && lacksJob(insured, pupil.name),
    '被保险人8-16周岁，只能选择“一般学生”；',
  ],
  [
    'insuredJobCode',
    ({ insured }) => between(insured.age, 0, 3) && lacksJob(insured, infant.name),
    '被保险人0-3周岁，职业只能选择“学龄前儿童”；',
  ],
  [
    'insuredJobCode',
    ({ insured }) => between(insured.age, 4, 7) && lacksJob(insured, infant.name, pupil.name),
    ' 被保险人4-7周岁，职业只能选择“学龄前儿童”和“一般学生”中一个；',
  ],
  [
    'insuredJobCode',
    ({ insured }) => insured.age > 7 && insured.job.includes(infant.name),
    '被保险人大于7周岁，不能选择“学龄前儿童”；',
  ],
  [
    'appntJobCode',
    ({ applicant }) => retiresEarly(applicant, '男', 55),
    '投保人男性55周岁以下不能选择“退休后未从业人员”',
  ],
  [
    'appntJobCode',
    ({ applicant }) => retiresEarly(applicant, '女', 45),
    '投保人女性45周岁以下不能选择“退休后未从业人员”',
  ],
  [
    'insuredJobCode',
    ({ insured }) => retiresEarly(insured, '男', 55),
    '被保人男性55周岁以下不能选择“退休后未从业人员”',
  ],
  [
    'insuredJobCode',
    ({ insured }) => retiresEarly(insured, '女', 45),
    '被保人女性45周岁以下不能选择“退休后未从业人员”',
  ],
]

const chosenAt = ({ optionList, selectIndex = 0 }: RiskParameter) => optionList[selectIndex]
const shortName = ({ name, nameContent }: ParameterOption) => nameContent ?? name.split('-')[1] ?? name

function riskDetail({ riskCode, riskName, amount, premium, ...risk }: RiskItem, mainRiskCode: string) {
  const parameters = parametersOf({ riskCode, riskName, ...risk }).filter(chosenAt)
  const payPeriod = parameters.find(({ name }) => name === '缴费期间')
  return {
    riskCode,
    mainRiskCode,
    riskName,
    amount,
    prem: premium,
    payEndYear: payPeriod ? shortName(chosenAt(payPeriod)).replace('年', '') : '',
    optionsMap: Object.fromEntries(parameters.map(chosenAt).map(({ id, name }) => [id, name])),
  }
}

function onlineTrialRequest({ productId, apiInsuredDataList1, apiRateComputeVO }: ApplicationRecord) {
  const { mainRisk, additionalRiskList = [] } = apiRateComputeVO
  const risks = [mainRisk!, ...additionalRiskList.filter(isTaken)]
  return {
    apiInsuredDataList: apiInsuredDataList1,
    riskDetailList: risks.map((risk) => riskDetail(risk, mainRisk!.riskCode)),
    productId,
  }
}

interface OnlineTrial {
  /** 1: passed. */
  Flag: Code
  /** Why not. */
  Desc: string
  Msg?: { DRAgentRelated: string; DRAgentRelatedQuestion: string }
}

/** The insurer tries the application, and may have a question for the agent. */
const onlineTrial: InsurerStep = async (record, next, { sale, post, ask, tell }) => {
  sale.xintaiSelfFlag.remove()
  const refuse = (reason: string) => tell(`在线试算失败，暂时无法投保!${reason}`)
  const body = onlineTrialRequest(record)
  const reply = await post<OnlineTrial | undefined>('/xinTai/onlineTryCompute', body, '在线试算报错', refuse)
  if (!reply) return

  const { Flag, Desc, Msg } = reply.data ?? {}
  if (!sameCode(Flag, 1)) return Desc ? tell(Desc) : refuse('')
  if (Msg?.DRAgentRelated === 'Y') {
    const isRelated = await ask({ title: '信息', text: Msg.DRAgentRelatedQuestion, buttons: ['否', '是'] })
    sale.xintaiSelfFlag.write(isRelated ? 'Y' : 'N')
  }
  return next
}

export default { occupationRules, personRules, step: onlineTrial } satisfies InsurerForm
