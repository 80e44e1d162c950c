import { namedCodes } from '../../src/domain/codes.ts'
import { photoKinds } from '../../src/domain/shie/codes.ts'

/* What the outside car platform tells the app at sign-in. */

const cities = [
  { cityCode: '130100', cityName: '石家庄市', defaultLicensePrefix: '冀' },
  { cityCode: '130600', cityName: '保定市', defaultLicensePrefix: '冀' },
  { cityCode: '370100', cityName: '济南市', defaultLicensePrefix: '鲁' },
]

const insurers = [
  insurer(9801, '平安', 'Pingan', '#e8590c'),
  insurer(9802, '人保', 'Renbao', '#c92a2a'),
  insurer(9803, '太平洋', 'Taipingyang', '#1864ab'),
  insurer(9804, '阳光', 'Yangguang', '#d9480f'),
  insurer(9805, '大地', 'Dadi', '#2b8a3e'),
  insurer(9806, '国寿财', 'Guoshoucai', '#087f5b'),
  insurer(9807, '中华联合', 'Zhonghualianhe', '#a61e4d'),
  insurer(9808, '泰山', 'Taishan', '#364fc7'),
  insurer(9809, '燕赵', 'Yanzhao', '#862e9c'),
  insurer(9810, '诚泰', 'Chengtai', '#0b7285'),
  insurer(9811, '安盛天平', 'Anshengtianping', '#1c7ed6'),
  insurer(9812, '众城', 'Zhongcheng', '#5c940d'),
  insurer(9813, '安心', 'Anxin', '#c2255c'),
  insurer(9814, '华安', 'Huaan', '#495057'),
  insurer(9815, '永安', 'Yongan', '#6741d9'),
  insurer(9816, '天安', 'Tianan', '#b02525'),
  insurer(9817, '紫金', 'Zijin', '#7048e8'),
  insurer(9818, '亚太', 'Yatai', '#1098ad'),
  insurer(9839, '华农', 'Huanong', '#37752b'),
  insurer(9876, '鼎和', 'Dinghe', '#a0522d'),
]

/** All insurers quote in the first city. Each has a usual sales account and another one. */
export const insurerConfigs = cities.flatMap((city, place) =>
  insurers.slice(0, place ? 6 : undefined).map((insurer) => {
    const accountInfoList = ['直营账号', '合作账号'].map((saleAccountDesc, index) => ({
      apiConfigId: Number(city.cityCode) * 1000 + (insurer.companyCode % 100) * 10 + index,
      saleAccountDesc,
    }))
    // Who had an accident three times is refused by one of them.
    const underWritingLimitRules = insurer.companyCode === 9804 ? [{ key: 'claimTimes', value: '3' }] : []
    return { ...insurer, ...city, accountInfoList, defaultAccountInfo: accountInfoList[0], underWritingLimitRules }
  }),
)

export const coverKinds = [...coversOf(0), ...coversOf(1)]

export const dictionary = [
  ...codeList(2, '1 身份证 | 2 护照 | 21 税务登记证 | 24 营业执照 | 25 组织机构代码证 | 30 社会信用代码证 | 99 其他'),
  ...codeList(
    3,
    '02 小型汽车号牌 | 01 大型汽车号牌 | 15 挂车号牌 | 16 教练汽车号牌 | 51 大型新能源汽车 | 52 小型新能源汽车',
  ),
  ...codeList(4, '1 私人 | 4 企业 | 8 机关'),
  ...codeList(5, '1 家用 | 2 非营业 | 3 营业 | 9 特种 | 10 出租租赁'),
  ...codeList(6, '1 客车 | 2 货车 | 10 自卸 | 11 低速'),
  ...codeList(
    7,
    'K31 小型普通客车 | K32 小型越野客车 | K33 轿车 | K39 小型面包车 | K21 中型普通客车 | H31 轻型普通货车',
  ),
  ...codeList(8, '0 燃油 | 1 纯动力 | 2 燃料电池 | 3 插电式混合动力 | 4 其他混合动力'),
  ...codeList(9, '1 蓝 | 2 黄 | 3 黑 | 4 其他 | d 渐变绿 | e 黄绿双拼'),
  ...codeList(11, '03 无需打印 | 01 电子普通发票 | 02 增值税专用发票'),
  ...codeList(12, '02 个体工商户 | 03 企业非法人 | 04 企业法人 | 05 机关法人 | 07 事业法人 | 09 社团法人 | 13 其他'),
  ...photoKinds.flatMap((label, value) => codeList(15, `${value} ${label}`)),
  ...codeList(16, '1 非过户车 | 2 过户车 | 3 过户投保'),
  ...codeList(17, '1 缴税 | 2 已完税 | 4 免税车 | 8 减税'),
  ...codeList(18, 'M1 军队车辆 | M2 警用车辆 | M6 能源减免 | M9 其他减免'),
  ...codeList(19, 'A 按金额减免 | P 按比例减免'),
  ...codeList(21, '1 未验车 | 2 免验车 | 3 已验车'),
  ...codeList(22, '1 按期续保 | 2 新车 | 3 单保交强险 | 7 其他'),
  ...codeList(23, '1 车况良好 | 2 轻微划痕 | 3 有损伤'),
  ...codeList(24, 'H 中介价一 | I 中介价二'),
  ...codeList(25, '1 地面停车场 | 2 地下停车场 | 3 立体停车库'),
  ...codeList(26, '1 地面充电桩 | 2 壁挂充电桩 | 3 其他充电桩'),
  ...codeList(27, '1 2年及以内 | 2 2年以上至4年 | 3 4年以上'),
  ...codeList('taxPaidAreaCode', '130100 石家庄市 | 130600 保定市 | 370100 济南市 | 110000 北京市'),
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
    cover('10501', '交强险', { type: 1 }),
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

function codeList(category: number | string, names: string) {
  return namedCodes(names).map(({ code, name }) => ({ category, value: code, label: name, type: 1, enable: 1 }))
}

function insurer(companyCode: number, companyName: string, companyEnName: string, colour: string) {
  const picture =
    `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 96 96"><rect width="96" height="96" rx="20" fill="${colour}"/>` +
    `<text x="48" y="60" font-size="34" fill="#fff" text-anchor="middle">${companyName.slice(0, 2)}</text></svg>`
  const companyLogoUrl = 'data:image/svg+xml,' + encodeURIComponent(picture)
  return { companyCode, companyName, companyEnName, companyLogoUrl }
}
