import { ask as unnumbered, heading, only, type DetailInput, type Question } from '@/domain/notice/question'
import { isNumber } from '@/domain/notice/income'

/** Here the code is the printed number. */
const ask = (code: string, text: string, inputs?: (string | DetailInput)[], more?: Partial<Question>) =>
  unnumbered(code, `${code}.${text}`, inputs, more)

const amount = (label: string, unit: string, more: Partial<DetailInput> = {}): DetailInput => ({
  label,
  unit,
  keyboard: 'decimal',
  rule: {
    refusal: ({ text, place }) => (isNumber(text) ? undefined : `${place}${label}只能输入数字`),
  },
  ...more,
})

/** A policy with another company, and what was claimed from it. */
const policy: DetailInput[] = [
  { label: '承保公司' },
  { label: '身故保额（万元）', keyboard: 'decimal' },
  { label: '承保日期', isDate: true },
  { label: '保单状态', options: ['生效', '失效', '终止', '待生效'], keeps: 'number', start: '1' },
  { label: '理赔经历' },
]

/** Stands over 10.1 to 10.13 where they are answered, not where the answers are read again. */
export const illnesses = heading(
  '10.您是否患有或曾经患有下列疾病，或因下列疾病接受过检查或治疗？若“是”，请告知疾病名称、就诊时间、就诊医院、治疗经过及目前状况。',
)

/** What applicant and insured are asked. */
export const questions = [
  ask('1', '您是否吸烟或曾经吸烟？若“是”，请告知吸烟年数及每天平均吸烟支数；如已戒烟，请一并告知戒烟年数。', [
    amount('吸烟年数', '年'),
    amount('每天平均多少支', '支'),
    amount('戒烟年数', '年', { optional: true, hint: '未戒烟可不填' }),
  ]),
  ask('2', '您是否饮用白酒或曾经饮用白酒？若“是”，请告知饮酒年数及平均每天的饮用量。', [
    amount('已饮酒年数', '年'),
    amount('平均每天饮白酒两', '两'),
  ]),
  ask(
    '3',
    '您向本公司或其他保险公司投保人身保险或申请保单复效时，是否曾被拒保、延期、加费或附加限制条件？若“是”，请告知保险公司、时间及原因。',
  ),
  ask(
    '4',
    '您是否参加或计划参加危险性的运动、竞赛或嗜好活动，如赛车、赛马、潜水、跳伞、滑翔、攀岩、蹦极、拳击、武术比赛、特技表演？',
  ),
  ask('5', '您的工作是否需要接触危险物品，或涉及高空、水下、隧道或地下作业？'),
  ask(
    '6',
    '您是否曾在国外连续居住超过五个月，或计划出国？若“是”，请告知前往的国家或地区、事由、出入境时间及停留期限。',
  ),
  ask(
    '7',
    '您是否持有其他保险公司的人寿保险，或正在向其他保险公司投保人寿保险？若“是”，请逐份告知保单情况及理赔经历。',
    policy,
    { repeats: 'dropped', entryTitle: '理赔经历' },
  ),
  ask(
    '8',
    '您的人身保险投保申请或复效申请，是否曾被任何一家保险公司（包括本公司）拒绝、推迟承保、提高保险费，或限制保险金额及保险责任？',
  ),
  ask(
    '9',
    '您的父母、子女、兄弟姐妹中，是否有人患有癌症、心脏病、脑卒中、高血压、糖尿病、肾病、精神疾病或遗传性疾病，或在60周岁前因疾病身故？若“是”，请告知与您的关系、疾病名称及发病或身故年龄。',
  ),
  illnesses,
  ask('10.1', '眼部及耳部疾病，如白内障、青光眼、视网膜病变、高度近视（800度以上）、中耳炎、听力障碍？'),
  ask('10.2', '精神及神经系统疾病，如抑郁症、精神分裂症、癫痫、脑卒中、帕金森病、重症肌无力、瘫痪？'),
  ask('10.3', '高血压及心脏疾病，如冠心病、心绞痛、心肌梗死、心律失常、心脏瓣膜病、先天性心脏病、心肌病？'),
  ask('10.4', '慢性肺部疾病，如慢性支气管炎、支气管哮喘、支气管扩张、肺气肿、肺结核、尘肺？'),
  ask(
    '10.5',
    '消化系统及肝脏疾病，如消化性溃疡、溃疡性结肠炎、胰腺炎、胆石症、肝炎或肝炎病毒携带、肝硬化，或慢性酒精中毒？',
  ),
  ask('10.6', '肾脏及泌尿系统疾病，如肾炎、肾病综合征、肾功能不全、多囊肾、肾积水、泌尿系结石、血尿、蛋白尿？'),
  ask('10.7', '糖尿病、痛风，或甲状腺、垂体、肾上腺疾病？'),
  ask('10.8', '风湿热、风湿性关节炎、类风湿关节炎、系统性红斑狼疮或椎间盘突出症？'),
  ask('10.9', '其他风湿性疾病或脊柱疾病，如强直性脊柱炎、皮肌炎、硬皮病、盘状红斑狼疮、颈椎或腰椎间盘脱出？'),
  ask('10.10', '癌症、肿瘤、囊肿、息肉或疝气？'),
  ask('10.11', '皮肤病或职业病？'),
  ask('10.12', '身体残疾、肢体缺失、先天性疾病或畸形，或智力障碍？'),
  ask('10.13', '狂犬病、脑膜炎、脑炎、炭疽、钩端螺旋体病或性传播疾病？'),
  ask(
    '11',
    '过去五年内，您的体格检查、化验、心电图、X光、超声波、CT、核磁共振、内窥镜、病理等检查结果是否有异常，或您目前是否正在接受或计划接受检查？',
  ),
  ask('12', '除上述各项外，您是否患有或曾经患有其他疾病，或曾接受手术或住院治疗？'),
  ask('13', '您或您的配偶是否曾接受艾滋病病毒（HIV）检测？若“是”，请告知检测时间、原因及结果。'),
  ask('14', '您是否使用或曾经使用成瘾性药物、麻醉品或毒品，或曾接受戒毒治疗？'),
  ...only('woman', [
    heading('15.女性（包括女童）请回答下列问题：'),
    ask('15.1', '您目前是否怀孕？若“是”，请告知怀孕月数。'),
    ask('15.2', '您是否患有或曾经患有子宫、卵巢、输卵管、乳房等妇科疾病，或有阴道异常出血？'),
    ask('15.3', '您是否曾被建议重复进行宫颈涂片或乳房检查？'),
  ]),
  ...only('child', [
    heading('16.婴幼儿（0至3周岁，含3周岁）请回答下列问题：'),
    ask('16.1', '请告知出生时的身高及体重。', [
      { label: '身高（厘米）', keyboard: 'decimal' },
      { label: '体重（公斤）', keyboard: 'decimal' },
    ]),
    ask('16.2', '出生时是否有早产、难产或窒息？'),
    ask('16.3', '出生时是否使用过产钳或其他助产器械？'),
  ]),
]

export const agentQuestions = [
  unnumbered('D01', '是否为保险销售人员或其直系血亲、配偶及其他直系姻亲购买其所在公司的一年期以上人身保险产品？', [], {
    advice: '河南、山东地区投保注意：投保人、被保险人或受益人为上述机构保险销售从业人员或其直系亲属需执行双录',
  }),
]
