import { randomUUID } from 'node:crypto'

/** The sample data that the services start with. */

export type Agent = (typeof agents)[number]

export const agents = [
  {
    agentCode: '80010268',
    agentName: '林晓雯',
    agentPhone: '13900000268',
    agentIdno: '130102198805129869',
    agentSex: '2',
    agentBirthday: '1988-05-12',
    agentEmail: 'linxiaowen@norvane.example',
    shareToken: randomUUID(),
  },
  {
    agentCode: '80010315',
    agentName: '周建国',
    agentPhone: '13900000315',
    agentIdno: '130102198211039874',
    agentSex: '1',
    agentBirthday: '1982-11-03',
    agentEmail: 'zhoujianguo@norvane.example',
    shareToken: randomUUID(),
  },
]

/** Every agent's password until it is changed. */
export const firstPassword = 'norvane1'

const cities = [
  { cityCode: '130100', cityName: '石家庄市', defaultLicensePrefix: '冀' },
  { cityCode: '130600', cityName: '保定市', defaultLicensePrefix: '冀' },
  { cityCode: '370100', cityName: '济南市', defaultLicensePrefix: '鲁' },
]

const insurers = [
  { companyCode: 9801, companyName: '平安', companyEnName: 'Pingan', companyLogoUrl: logo('平安', '#e8590c') },
  { companyCode: 9802, companyName: '人保', companyEnName: 'Renbao', companyLogoUrl: logo('人保', '#c92a2a') },
  { companyCode: 9803, companyName: '太平洋', companyEnName: 'Taipingyang', companyLogoUrl: logo('太保', '#1864ab') },
  { companyCode: 9804, companyName: '阳光', companyEnName: 'Yangguang', companyLogoUrl: logo('阳光', '#e67700') },
]

export const insurerConfigs = cities.flatMap((city) =>
  insurers.map((insurer) => {
    const accountInfoList = ['直营账号', '合作账号'].map((saleAccountDesc, index) => ({
      apiConfigId: Number(city.cityCode) * 100 + (insurer.companyCode % 10) * 10 + index,
      saleAccountDesc,
    }))
    return { ...insurer, ...city, accountInfoList, defaultAccountInfo: accountInfoList[0], underWritingLimitRules: [] }
  }),
)

export const coverKinds = [...coversOf(0), ...coversOf(1)]

export const dictionary = [
  ...codeList(2, { 1: '身份证', 2: '护照', 24: '营业执照', 30: '社会信用代码证' }),
  ...codeList(4, { 1: '私人', 4: '企业', 8: '机关' }),
  ...codeList(5, { 1: '家用', 2: '非营业', 3: '营业' }),
  ...codeList(6, { 1: '客车', 2: '货车' }),
  ...codeList(8, { 0: '燃油', 1: '纯动力', 3: '插电式混合动力' }),
  ...codeList(9, { 1: '蓝', 2: '黄', d: '渐变绿' }),
  ...codeList(17, { 1: '缴税', 2: '已完税', 4: '免税车', 8: '减税' }),
]

/** The covers for fuel cars (0) or for new-energy cars (1). */
function coversOf(newEnergy: 0 | 1) {
  const cover = (riskCode: string, riskName: string, more: object = {}) => ({
    riskCode,
    riskName,
    type: 2,
    newEnergy,
    ...more,
  })
  const chargingPost = [
    cover('80027', '自用充电桩损失保险', { chargingType: 1 }),
    cover('80028', '自用充电桩责任保险', { chargingType: 2 }),
  ]
  return [
    cover('10000', '交强险', { type: 1 }),
    cover('10001', '机动车损失保险', {
      isMain: true,
      showInput: true,
      childRiskInfoList: [
        cover('80001', '绝对免赔率', choices({ 5: '5%', 10: '10%', 15: '15%', 20: '20%' })),
        cover('80002', '修理期间费用补偿险', { showDay: true, ...choices({ 100: '100元/天', 200: '200元/天' }) }),
        ...(newEnergy ? chargingPost : []),
      ],
    }),
    cover('10002', '第三者责任保险', {
      isMain: true,
      ...choices({ 1000000: '100万', 2000000: '200万', 3000000: '300万' }),
      childRiskInfoList: [
        cover('80003', '医保外医疗费用责任险', { showShare: true, ...choices({ 50000: '5万', 100000: '10万' }) }),
        cover('80004', '法定节假日限额翻倍险', { sameToMain: true }),
      ],
    }),
    cover('10003', '车上人员责任保险（司机）', {
      isMain: true,
      ...choices({ 10000: '1万', 50000: '5万' }),
      childRiskInfoList: [],
    }),
    cover('90001', '道路救援服务', { type: 3, ...choices({ 2: '2次', 5: '5次' }) }),
  ]
}

/** A cover's list of values, none of them chosen yet. */
function choices(labels: Record<number, string>) {
  const itemList = Object.entries(labels).map(([value, label]) => ({ value, label }))
  return { itemList, selectItem: { value: '', label: '' } }
}

function codeList(category: number, labels: Record<string, string>) {
  return Object.entries(labels).map(([value, label]) => ({ category, value, label, type: 1, enable: 1 }))
}

function logo(text: string, colour: string) {
  const picture =
    `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 96 96"><rect width="96" height="96" rx="20" fill="${colour}"/>` +
    `<text x="48" y="60" font-size="34" fill="#fff" text-anchor="middle">${text}</text></svg>`
  return 'data:image/svg+xml,' + encodeURIComponent(picture)
}
