import { ask, only, type DetailInput } from '@/domain/notice/question'

const number = (label: string, title: string, unit: string): DetailInput => ({
  label,
  title,
  unit,
  keyboard: 'numeric',
})

const smoked = [number('每天_支', '每天吸烟', '支'), number('已吸烟_年', '吸烟年数', '年')]
const drunk = ['红酒', '白酒', '啤酒'].flatMap((drink) => [
  number(`${drink}：饮酒量_（毫升/天）`, `${drink}饮酒量`, '毫升/天'),
  number('饮酒_年；', `${drink}饮酒年数`, '年'),
])

/* The two lists for the insured ask much the same under other numbers. */

const smoking = '您是否吸烟或曾经吸烟？若“是”，请告知每天吸烟的支数及吸烟年数。'
const drinking = '您是否饮酒或曾经饮酒？若“是”，请告知各类酒每天的饮用量及饮酒年数，未饮用的种类请填“0”。'
const history = '您投保人身保险时是否曾被拒保、延期、加费或附加条件承保，或曾获得人身保险的理赔'
const symptoms =
  '您目前或过去一年内，是否有下列症状：反复头痛、眩晕、晕厥、胸痛、胸闷、心悸、呼吸困难、咯血、呕血、便血、血尿、黄疸、持续发热、不明原因的体重下降（5公斤以上）、不明原因的肿块或淋巴结肿大、视力或听力明显下降？'
const sports =
  '您是否参加或计划参加潜水、跳伞、滑翔、攀岩、探险、搏击、赛车、赛马、滑雪、蹦极、特技表演等高风险运动或比赛？'
const abroad = '您是否每年在境外居住六个月以上，或计划前往发生战争、武装冲突、恐怖活动或严重疫情的国家和地区？'

const drugs = 'B．曾使用毒品、麻醉品或其他成瘾性、有害物质，或曾接受戒毒治疗；'
const findings = 'D．过去两年内，血液、尿液、心电图、X光、超声波、CT、核磁共振、内窥镜、病理活检等检查的结果有异常'

const diseases = '您目前或过去是否患有下列疾病，或有下列残疾？'
const diseaseGroups = [
  'A．心脏及血管疾病：如高血压、冠心病、心肌梗死、心律失常、心肌病、心脏瓣膜病、先天性心脏病、动脉瘤；',
  'B．脑、神经系统及精神疾病：如脑出血、脑梗死、癫痫、帕金森病、阿尔茨海默病、重症肌无力、多发性硬化、抑郁症、精神分裂症；',
  'C．呼吸系统疾病：如慢性支气管炎、哮喘、支气管扩张、肺气肿、肺结核、肺纤维化、尘肺；',
  'D．消化系统疾病：如消化性溃疡、肝炎或肝炎病毒携带、肝硬化、胆石症、胰腺炎、溃疡性结肠炎、克罗恩病；',
  'E．泌尿及生殖系统疾病：如肾炎、肾病综合征、肾功能不全、多囊肾、肾积水、泌尿系结石、前列腺疾病；',
  'F．内分泌及代谢疾病：如糖尿病、痛风、甲状腺疾病、垂体或肾上腺疾病；',
  'G．血液系统疾病：如再生障碍性贫血、白血病、淋巴瘤、血友病、紫癜、血小板减少；',
  'H．骨骼、关节及结缔组织疾病：如类风湿关节炎、强直性脊柱炎、椎间盘突出、股骨头坏死、系统性红斑狼疮；',
  'I．眼、耳、鼻及咽喉疾病：如白内障、青光眼、视网膜病变、高度近视（800度以上）、中耳炎、梅尼埃病；',
  'J．肿瘤：如良性或恶性肿瘤、原位癌、息肉、囊肿、结节或不明性质的肿块；',
  'K．传染病及性传播疾病：如艾滋病或感染艾滋病病毒、梅毒；',
  'L．先天性或遗传性疾病、智力障碍、身体畸形或残疾，或视力、听力、语言、肢体功能的障碍或丧失。',
]

const atBirth = ['早产、难产、产伤或窒息，出生时体重低于2.5公斤，或有发育迟缓、惊厥、脑瘫、畸形、先天性或遗传性疾病。']
const ofWomen = [
  'A．目前怀孕（请说明怀孕周数及有无妊娠并发症）；',
  'B．患有或曾患有子宫、卵巢、输卵管或乳房疾病，或有阴道异常出血、乳房肿块、乳头溢液等症状。',
]

/** Asked of both persons. */
const common = [
  ask('GZ07', `1、${history}（小额医疗险理赔除外）？`),
  ask('GZ08', '2、您是否有下列情况？', undefined, {
    lines: [
      'A．曾连续住院十天以上；',
      drugs,
      'C．曾被医生建议手术、治疗或定期复查，而尚未进行或尚未结束；',
      `${findings}；`,
      'E．在其他保险公司的重大疾病保险金额累计超过50万元。',
    ],
  }),
  ask('GZ09', `3、${symptoms}`),
  ask('GZ10', `4、${diseases}`, undefined, { lines: diseaseGroups }),
  ask('GZ14', `5、${sports}`),
]

export const applicantQuestions = [
  ...common,
  ...only('woman', [ask('GZ11', '6、十六周岁以上女性补充告知：您是否有下列情况？', undefined, { lines: ofWomen })]),
]

export const insuredQuestions = [
  ask('GZ05', smoking, smoked),
  ask('GZ06', drinking, drunk),
  ...common,
  ask('GZ15', `6、${abroad}`),
  ...only('child', [ask('GZ13', '零至两周岁儿童补充告知：是否有下列情况？', undefined, { lines: atBirth })]),
  ...only('woman', [ask('GZ11', '十六周岁以上女性补充告知：您是否有下列情况？', undefined, { lines: ofWomen })]),
]

/** For an insured who takes one of the inquiring riders. The last four don't stand in their printed order. */
export const riderQuestions = [
  ask('YLX001', `1、${smoking}`, smoked),
  ask('YLX002', `2、${drinking}`, drunk),
  ask('YLX003', `3、${history}？`),
  ask('YLX004', '4、您是否有下列情况？', undefined, {
    lines: [
      'A．过去两年内，曾住院治疗或接受手术；',
      drugs,
      'C．曾被医生建议治疗或进一步检查，而尚未进行或尚未结束；',
      `${findings}。`,
    ],
  }),
  ask('YLX005', `5、${symptoms}`),
  ask('YLX006', `6、${diseases}`, undefined, { lines: diseaseGroups }),
  ask('YLX009', `9、${sports}`),
  ask('YLX010', `10、${abroad}`),
  ...only('woman', [ask('YLX007', '7、十六周岁以上女性补充告知：您是否有下列情况？', undefined, { lines: ofWomen })]),
  ...only('child', [ask('YLX008', '8、零至两周岁儿童补充告知：是否有下列情况？', undefined, { lines: atBirth })]),
]
