/* What applicant and insured are asked, side by side. */

export const statement = [
  '订立保险合同时，本公司就投保人和被保险人的有关情况提出询问，投保人应当如实告知。',
  '投保人故意或者因重大过失未履行如实告知义务，足以影响本公司决定是否同意承保或者提高保险费率的，本公司有权解除保险合同。',
  '投保人故意不履行如实告知义务的，对于保险合同解除前发生的保险事故，本公司不承担给付保险金的责任，并不退还保险费。',
  '投保人因重大过失未履行如实告知义务，对保险事故的发生有严重影响的，对于保险合同解除前发生的保险事故，本公司不承担给付保险金的责任，但退还保险费。',
  '保险合同生效前，如以下告知内容发生变化，请您立即告知您的代理人或致电本公司客户服务热线。',
]

interface Entry {
  label: string
  /** The most characters it takes. */
  length: number
  keyboard?: 'numeric' | 'decimal'
}

/** What an answer is given to. */
export interface Row {
  /** The insurer's, beginning with the version of its questionnaire. The women's heading has none. */
  code: string
  text: string
  entries: Entry[]
}

export interface Question extends Row {
  /** As printed: "10", and "10A" for the first one below it. */
  number: string
  /** Shown below the question once it is answered "是"; their own answer follows from their entries. */
  followUps: Row[]
  /** Offers no choice. */
  isHeading?: boolean
  /** A "是" is to be described. */
  isDescribed?: boolean
  /** Concerns nobody else. */
  only?: 'woman' | 'infant'
}

const years = (label: string): Entry => ({ label, length: 2, keyboard: 'numeric' })

const described = (number: string, code: string, text: string, only?: Question['only']): Question => ({
  number,
  code,
  text,
  entries: [],
  followUps: [],
  isDescribed: true,
  only,
})

const heading = (number: string, code: string, text: string, entries: Entry[] = []): Question => ({
  number,
  code,
  text,
  entries,
  followUps: [],
  isHeading: true,
})

export const quitSmoking: Row = {
  code: 'I01B02',
  text: '您是否已戒烟',
  entries: [years('请告知已戒烟（年）'), { label: '戒烟原因', length: 20 }],
}

export const smoking: Question = {
  number: '1',
  code: 'I01B01',
  text: '1、您现在是否吸烟或曾经吸烟？',
  entries: [years('请告知已吸烟（年）'), years('吸（支/天）')],
  followUps: [quitSmoking],
}

export const drinkKind: Row = {
  code: 'I01B04',
  text: '',
  entries: [
    {
      label: '您饮用的酒类：①啤酒 ②葡萄酒 ③黄酒 ④白酒或洋酒，请填写最常饮用的一种（填写数字1至4）',
      length: 1,
      keyboard: 'numeric',
    },
  ],
}

export const quitDrinking: Row = {
  code: 'I01B05',
  text: '您是否已停止饮酒',
  entries: [years('请告知已停止饮酒（年）'), { label: '停止饮酒的原因', length: 20 }],
}

export const drinking: Question = {
  number: '2',
  code: 'I01B03',
  text: '2、您现在是否饮酒或曾经饮酒？',
  entries: [years('请告知已饮酒（两/周）'), years('饮酒（年）')],
  followUps: [drinkKind, quitDrinking],
}

/** Answered by the groups below it. */
export const illness = heading('10', 'I01B10', '10、您现在是否患有或曾经患有下列疾病：')

export const illnessGroups = [
  described(
    '10A',
    'I01B11',
    'A、神经系统及精神疾病：如脑炎、脑膜炎、癫痫、眩晕症、帕金森病、阿尔茨海默病、重症肌无力、多发性硬化、脊髓疾病、瘫痪、抑郁症、焦虑症、精神分裂症或其他精神障碍？',
  ),
  described(
    '10B',
    'I01B12',
    'B、循环系统疾病：如高血压、冠心病、心绞痛、心肌梗死、心律失常、心肌病、心肌炎、心包炎、心脏瓣膜病、先天性心脏病、风湿性心脏病、脑出血、脑梗死、短暂性脑缺血发作、动脉瘤、动脉硬化或静脉曲张？',
  ),
  described(
    '10C',
    'I01B13',
    'C、呼吸系统疾病：如慢性支气管炎、哮喘、支气管扩张、肺气肿、慢性阻塞性肺疾病、肺结核、肺纤维化、尘肺、胸膜炎或气胸？',
  ),
  described(
    '10D',
    'I01B14',
    'D、消化系统疾病：如消化性溃疡、慢性萎缩性胃炎、胃肠道出血、溃疡性结肠炎、克罗恩病、肝炎或肝炎病毒携带、脂肪肝、肝硬化、胆囊炎、胆结石、胰腺炎或疝气？',
  ),
  described(
    '10E',
    'I01B15',
    'E、泌尿及生殖系统疾病：如肾炎、肾病综合征、肾功能不全、多囊肾、肾积水、泌尿系统结石、血尿、蛋白尿、前列腺疾病、睾丸疾病或性传播疾病？',
  ),
  described(
    '10F',
    'I01B16',
    'F、骨骼、肌肉、结缔组织及皮肤疾病：如椎间盘突出症、强直性脊柱炎、类风湿关节炎、股骨头坏死、痛风、肌肉萎缩、系统性红斑狼疮、硬皮病、银屑病或皮肤溃疡？',
  ),
  described(
    '10G',
    'I01B17',
    'G、内分泌系统及血液系统疾病：如糖尿病、糖耐量异常、甲状腺功能亢进或减退、甲状腺结节、垂体或肾上腺疾病、贫血、白血病、血友病、紫癜或脾功能亢进？',
  ),
  described(
    '10H',
    'I01B18',
    'H、眼、耳、鼻、咽喉疾病：如白内障、青光眼、视网膜病变、视神经病变、1000度以上的高度近视、中耳炎、听力下降、鼻息肉、声带息肉或喉部疾病？',
  ),
  described(
    '10I',
    'I01B19',
    'I、肿瘤、肿块及器官移植：如恶性肿瘤、原位癌、良性肿瘤、息肉、囊肿、性质不明的肿块或结节，或曾接受器官、骨髓或造血干细胞移植？',
  ),
]

export const pregnancy: Question = {
  number: '14A',
  code: 'I01B24',
  text: 'A、您现在是否怀孕？',
  entries: [years('怀孕几周？如有产前体检报告请提供')],
  followUps: [],
  only: 'woman',
}

export const birth = heading('15', 'I01B27', '15、儿童补充公告（年龄≤2周岁时填写）：', [
  { label: '出生时身高（厘米）', length: 3, keyboard: 'decimal' },
  { label: '出生时体重（公斤）', length: 4, keyboard: 'decimal' },
])

/** Questions 3 to 15, which the two buttons at the end speak of. */
export const furtherQuestions = [
  described(
    '3',
    'I01A09',
    '3、您是否已拥有其他保险公司的人身保险，或正在向其他保险公司申请人身保险？如“是”，请说明保险公司、险种及保险金额。',
  ),
  described(
    '4',
    'I01A10',
    '4、您向其他保险公司投保人身保险时，是否曾被拒保、延期承保、附加条件承保或加费承保，或曾向其他保险公司申请理赔？如“是”，请说明时间及原因。',
  ),
  described(
    '5',
    'I01A11',
    '5、您是否参加或计划参加危险性运动或活动，如潜水、跳伞、滑翔、攀岩、登山、探险、赛车、赛马、搏击或特技表演等？如“是”，请说明项目名称及每年参加的次数。',
  ),
  described('6', 'I01B06', '6、您现在或过去一年内，是否接受过门诊检查、药物治疗、手术或其他治疗？'),
  described(
    '7',
    'I01B07',
    '7、过去三年内，您的医学检查结果是否有异常，如健康体检、血液、尿液、心电图、X线、超声、CT、核磁共振、内窥镜或病理检查？',
  ),
  described('8', 'I01B08', '8、过去五年内，您是否曾住院检查或治疗？'),
  described(
    '9',
    'I01B09',
    '9、您现在或过去三年内，是否有下列症状：反复头痛或头晕、晕厥、抽搐、胸痛、胸闷、心悸、呼吸困难、持续咳嗽、咯血、吞咽困难、反复腹痛、呕血、便血、黄疸、血尿、浮肿、持续发热、淋巴结肿大、不明原因的出血或体重明显下降？',
  ),
  illness,
  ...illnessGroups,
  described('11', 'I01B20', '11、您是否曾使用毒品，或曾滥用、依赖镇静剂、兴奋剂、麻醉剂等药物？'),
  described('12', 'I01B21', '12、您是否有智力障碍，失明、失聪或失语，肢体或器官缺失、畸形或功能障碍，或其他身体残疾？'),
  described(
    '13',
    'I01B23',
    '13、您的父母、子女、兄弟姐妹中，是否有人现在或曾经患有恶性肿瘤、心脏病、脑中风、高血压、糖尿病、多囊肾、肝硬化、血友病、精神疾病或其他遗传性疾病？',
  ),
  heading('14', '', '14、女性补充告知（年龄≥10周岁时填写）：'),
  pregnancy,
  described(
    '14B',
    'I01B25',
    'B、您是否曾有妊娠或分娩并发症，如异位妊娠、葡萄胎、妊娠期高血压、妊娠期糖尿病、先兆子痫或产后大出血？',
    'woman',
  ),
  described(
    '14C',
    'I01B26',
    'C、您现在是否患有或曾经患有子宫、卵巢、输卵管、宫颈或乳腺疾病，如子宫肌瘤、卵巢囊肿、子宫内膜异位症、宫颈涂片异常、乳腺结节或异常阴道出血？',
    'woman',
  ),
  birth,
  described('15B', 'I01B28', 'B、出生时是否有早产、难产、产伤或窒息？', 'infant'),
  described('15C', 'I01B29', 'C、是否有先天性畸形、发育迟缓、惊厥、脑性瘫痪，或先天性、遗传性疾病？', 'infant'),
]

/** In the order in which they are shown and recorded. */
export const questions = [smoking, drinking, ...furtherQuestions]
