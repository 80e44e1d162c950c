/**
 * What the agency sells, insurer by insurer. A product's row gives its id, kind, marks, lowest premium, name,
 * insurable ages with insurance period, and tags. The marks: 新 newest, 热 hottest, 站 sold on the insurer's own site.
 *
 * This is the list only. What a product covers and costs belongs beside it, in a file of its own, by product id.
 */
const insurers: Insurer[] = [
  {
    code: '8021',
    name: '岁禾人寿',
    sort: '个险',
    products: `
      804abbf52a18408d8ea631a0a6552af1 | 重疾 | 热   | 1286.00 | 岁禾康佑一生重大疾病保险 | 出生满28天-60周岁,终身 | 多次赔付,保费豁免,轻症保障
      6d25432950154e5ea94a911cef35808e | 年金 |      | 20000   | 岁禾悦爱一生养老年金保险 | 出生满28天-65周岁,终身 | 养老规划,按月领取
      78242bc9b1964654aa70e42a4b48c928 | 重疾 | 新   | 968     | 岁禾童护未来少儿重大疾病保险 | 出生满28天-17周岁,30年 | 少儿专属,保费豁免
      fd5aca2c08fc42b3a119c8835f003728 | 年金 |      | 10000   | 岁禾丰年两全保险（分红型） | 出生满28天-65周岁,20年 | 分红,满期返还
      d6fcb89b6ee646b6898236072827240d | 寿险 |      | 5000    | 岁禾满堂终身寿险 | 出生满28天-70周岁,终身 | 保额递增,保单贷款
      17c58d896d784275856104c8819955a2 | 寿险 |      | 10000   | 岁禾传世终身寿险（尊享版） | 出生满7天-68周岁,终身 | 财富传承
      fc77767ada744e54b825e678da402baa | 重疾 |      | 1530.50 | 岁禾安康倍护重大疾病保险 | 18-55周岁,至80周岁 | 癌症二次赔付
      eb4bb847c440427cbddf89b2dc030307 | 重疾 |      | 1105    | 岁禾守望重大疾病保险 | 出生满28天-55周岁,终身 | 中症保障
      5f660e14eb2342e88e5c0404ccef60e5 | 重疾 |      | 720     | 岁禾木兰女性特定疾病保险 | 18-50周岁,至70周岁 | 女性专属
      50e7aa236e2b43dd8e31ebbc809d5e5c | 寿险 |      | 326     | 岁禾顶梁柱定期寿险 | 20-55周岁,至60周岁 | 高保额,责任担当
      392ceadf0f814114bcaa3f4dbccd3a96 | 寿险 |      | 3000    | 岁禾双喜两全保险 | 18-60周岁,30年 | 满期返还
      947a92b3cead4fafa8aa8762fd01462e | 年金 |      | 5000    | 岁禾学有成教育年金保险 | 出生满28天-14周岁,至25周岁 | 教育金,大学领取
      d80987a04f2a48a29b6fc729626db278 | 年金 |      | 12000   | 岁禾金穗年金保险 | 出生满28天-60周岁,15年 | 第五年起领
      f862b193334048cd80bac7b06421a100 | 医疗 |      | 268     | 岁禾安心住院医疗保险 | 出生满28天-60周岁,1年 | 住院津贴
      6d49e5eb68c841acb89628d9140d084c | 意外 |      | 199     | 岁禾出行无忧长期意外伤害保险 | 18-60周岁,20年 | 满期返还`,
  },
  {
    code: '8001',
    name: '明岳人寿',
    sort: '个险',
    products: `
      4211dfe9f4064d29926ed97f9def147a | 重疾 |      | 1098    | 明岳如意护身重大疾病保险 | 出生满28天-55周岁,终身 | 保障年限可选,保费豁免
      9a85dd3bd42d4d37a53af7003a301828 | 重疾 |      | 1360    | 明岳长青重大疾病保险 | 出生满28天-60周岁,终身 | 六次赔付
      f8060897da1540c5b84b206f08e01265 | 寿险 |      | 2000    | 明岳稳盈终身寿险 | 出生满28天-70周岁,终身 | 保额递增
      1f79d45a386642a6875eb72dc1bb6dff | 年金 |      | 10000   | 明岳颐养天年养老年金保险 | 18-65周岁,终身 | 养老规划
      38deb4db2b4a4ebda79b84be1fa4ec5f | 医疗 |      | 318     | 明岳家安中端医疗保险 | 出生满28天-60周岁,1年 | 家庭共享,特需医疗
      03454a49ac7642679a1e393a32cd4531 | 意外 |      | 158     | 明岳平步意外伤害保险 | 18-65周岁,1年 | 猝死保障`,
  },
  {
    code: '8004',
    name: '信澜人寿',
    sort: '个险',
    products: `
      b4e5e7e42f854cad8382ffca5f3f2f68 | 重疾 |      | 1420    | 信澜千帆重大疾病保险 | 出生满30天-55周岁,终身 | 中症保障,保费豁免
      bb298bccb9644b6899ad2c886df6ebc3 | 寿险 | 新   | 5000    | 信澜海阔终身寿险 | 出生满30天-70周岁,终身 | 保额递增,隔代投保
      546e00eaaaac4ff79fa845de0b6d39a8 | 重疾 |      | 860     | 信澜小海豚少儿重大疾病保险 | 出生满30天-17周岁,至30周岁 | 少儿专属
      b3cc376050554102a0cd10d2a6e770b1 | 年金 |      | 10000   | 信澜潮生年金保险 | 出生满30天-60周岁,至85周岁 | 快速领取
      4ec6104dfe7c42cd80f9c9d1ec3fc614 | 重疾 |      | 655.40  | 信澜防癌疾病保险 | 出生满30天-70周岁,终身 | 老人可投
      c940131af6404857a998efe639edbc30 | 医疗 |      | 236     | 信澜长流长期医疗保险 | 出生满30天-60周岁,20年 | 保证续保
      0a93e2c608014885a113e72b7fbfcdd9 | 寿险 |      | 298     | 信澜擎天定期寿险 | 18-60周岁,至70周岁 |`,
  },
  {
    code: '8018',
    name: '天穆人寿',
    sort: '个险',
    products: `
      5767c6c36ecd49308d8b67688bb026f8 | 医疗 | 热   | 276     | 天穆健康守护百万医疗保险 | 出生满28天-65周岁,1年 | 老客户优惠,住院垫付
      3d5e5e1bf1364c998d172362623f37e4 | 重疾 |      | 1240    | 天穆星辰重大疾病保险 | 出生满28天-55周岁,终身 | 多次赔付
      de479ae2dcf049b59db8f93ede99b179 | 寿险 |      | 3000    | 天穆鸿图终身寿险 | 出生满28天-65周岁,终身 | 保单贷款
      1f24ec56f8f241f8b1af762d63cf1023 | 年金 |      | 20000   | 天穆暖阳养老年金保险 | 出生满28天-60周岁,终身 | 养老社区,按月领取
      46f1d8702ee14234a349950462ef2692 | 重疾 |      | 990     | 天穆爱无忧特定疾病保险 | 18-60周岁,至75周岁 | 心脑血管
      c63ce5520eab4995bc95072ef30486f9 | 寿险 |      | 412     | 天穆家柱定期寿险 | 18-55周岁,30年 | 高保额
      d15325df1e9346f09a7d03f71539fbbc | 重疾 |      | 1580    | 天穆倍加安心重大疾病保险 | 出生满28天-50周岁,终身 | 前十年加倍
      89a8b41c60f94d1387adbd791d653bd7 | 年金 |      | 8000    | 天穆启航教育年金保险 | 出生满28天-12周岁,至24周岁 | 教育金
      e3da7dcfc97a4fd9b75b0fdd55a8a97c | 意外 |      | 128     | 天穆随行意外伤害保险 | 16-65周岁,1年 | 交通双倍`,
  },
  {
    code: '8005',
    name: '安栎人寿',
    sort: '个险',
    products: `
      d53d6d79f1a54423921de8de535e4c14 | 重疾 |      | 1175    | 安栎常青藤重大疾病保险 | 出生满28天-60周岁,终身 | 保费豁免,绿色通道
      1e61eb1238b44b94a30d67146dab0cf3 | 寿险 |      | 1000    | 安栎年轮终身寿险（万能型） | 出生满28天-65周岁,终身 | 灵活缴费
      84833b361eeb4ed7b5e5fc75e083beae | 意外 |      | 68      | 安栎随心意外伤害保险 | 18-60周岁,1年 | 保额自选`,
  },
  {
    code: '8043',
    name: '桦宁健康',
    sort: '个险',
    products: `
      0c6788b79d574f789eeb0deb51f58b67 | 医疗 | 新   | 365     | 桦宁优选医疗保险（含意外住院津贴、特定药品费用及海外就医服务计划2024版） | 出生满28天-60周岁,1年 | 就医绿通,院外特药,费用垫付,海外就医`,
  },
  {
    code: '8091',
    name: '沐安人寿',
    sort: '个险',
    products: `
      af4b7919000442a3b60e161469a9e6da | 年金 |      | 1000    | 沐安福满年年年金保险 | 出生满30天-65周岁,至88周岁 | 双账户,保单贷款`,
  },
  {
    code: '804703',
    name: '心屿人寿',
    sort: '渠道',
    site: '/2.0/partner/insure?agentCode=${agentCode}',
    products: `
      c2f7bb7a29da475b86d78567506bfc90 | 年金 |      | 5000    | 心屿晴空养老年金保险 | 出生满28天-65周岁,终身 | 养老规划,月交可选
      535d0fe3553148fbad098ad6d7bfa08b | 寿险 |      | 5000    | 心屿守候终身寿险 | 出生满28天-70周岁,终身 | 保额递增
      7c1e09b4a2d84f6c8b35d0e6f1927a48 | 医疗 | 站   | 189     | 心屿家庭共享医疗保险 | 出生满28天-60周岁,1年 | 全家共享免赔额`,
  },
  {
    code: '8046',
    name: '云沐养老',
    sort: '渠道',
    site: '/2.0/partner/insure?channel=norvane',
    products: `
      2f8a5d1c7b904e63a1f4c8d2e0b79635 | 年金 | 站热 | 100     | 云沐零钱养老年金保险 | 18-60周岁,终身 | 百元起投,随时追加`,
  },
  {
    code: '8048',
    name: '长澍人寿',
    sort: '渠道',
    site: '/2.0/partner/insure?agentCode=${agentCode}',
    products: `
      9b3d7e20f5c14a8c96d2b1e84f0a7c53 | 重疾 | 站   | 799     | 长澍青年重大疾病保险 | 18-40周岁,至70周岁 | 线上核保`,
  },
  {
    code: '8016',
    name: '栖山养老',
    sort: '渠道',
    products: `
      8b8323d7ce6342d98288e6cd1194c9ac | 其他 |      |         | 栖山员工福利团体保险 | 16-65周岁,1年 | 一人一方案,批增批减`,
  },
  {
    code: '8049',
    name: '阔原财险',
    sort: '非车',
    products: `
      e4170b9d3c5f4a2e8d61f7a90c2b5836 | 意外 | 热   | 99      | 阔原驾乘人员意外伤害保险 | 18-70周岁,1年 | 私家车,随车保障
      16d9f3a8b7e04c52a94b0e8c5d7f2a61 | 其他 |      | 68      | 阔原安居家庭财产保险 | 18周岁以上,1年 | 水管爆裂,盗抢`,
  },
  {
    code: '8065',
    name: '汀兰财险',
    sort: '非车',
    products: `
      a07c2e5d94b84f13b6d8e1f5093c7a2b | 意外 | 新   | 60      | 汀兰银发意外骨折保险 | 50-85周岁,1年 | 老人可投,骨折津贴`,
  },
  {
    code: '8052',
    name: '禾川在线',
    sort: '非车',
    site: '/2.0/partner/insure?agentCode=${agentCode}',
    products: `
      b7ac38a5b5344d3ebeee4e851df1bc92 | 医疗 | 热   | 156     | 禾川尊护百万医疗保险 | 出生满30天-60周岁,1年 | 家庭版优惠,院外特药
      98bdd85776ac45cd9ccce521b4e9665d | 医疗 |      | 88.50   | 禾川一家人门急诊医疗保险 | 出生满28天-60周岁,1年 | 一单五人
      5ad0c4f7e1b24963b8e57f20d9a6c318 | 其他 | 站   | 29.9    | 禾川退运无忧综合保险 | 18-70周岁,1年 | 即买即保`,
  },
  {
    code: '8055',
    name: '朴川健康',
    sort: '非车',
    products: `
      b5752430a97649eea43a1ed51c522a64 | 医疗 |      | 498     | 朴川乐享全家医疗保险 | 出生满30天-65周岁,1年 | 特需医疗,智能核保`,
  },
  {
    code: '8045',
    name: '槐序养老',
    sort: '渠道',
    products: `
      c8e51f0a6d3b4792be4a9d7f2c10b586 | 医疗 |      | 1260    | 槐序高端医疗保险 | 出生满15天-64周岁,1年 | 直付网络,全球紧急救援`,
  },
  {
    code: '8064',
    name: '屏岚财险',
    sort: '非车',
    site: '/2.0/partner/insure?agentCode=${agentCode}',
    products: `
      d35b8a1e0f7c4629a8c1e4b69f02d7a5 | 意外 |      | 45      | 屏岚轻骑电动车意外伤害保险 | 16-65周岁,1年 | 骑行保障
      4bea58f123f94042babde14de9069286 | 意外 | 站   | 138     | 屏岚百万综合意外伤害保险 | 18-65周岁,1年 | 猝死保障,住院津贴
      b0b63e3941dd4acfb010c7faf099ea63 | 医疗 |      | 78      | 屏岚少儿门诊医疗保险 | 出生满28天-17周岁,1年 | 少儿专属`,
  },
  {
    code: '8069',
    name: '禾楠财险',
    sort: '非车',
    products: `
      12e46080d41c403eac231ca832371bf6 | 意外 |      | 36      | 禾楠周末短途旅行保险 | 出生满28天-80周岁,7天 | 紧急救援
      19196c4de9f348bdaea9fa256c043829 | 医疗 |      | 218     | 禾楠惠享百万医疗保险 | 出生满28天-60周岁,1年 | 有无社保均可
      3e6f9c72b1d04a85978ce0d4a5b3f217 | 其他 |      | 52      | 禾楠邻里第三者责任保险 | 18周岁以上,1年 | 宠物责任`,
  },
  {
    code: '8066',
    name: '凌屿财险',
    sort: '非车',
    products: `
      b7875053d59640b08a6f21cbaecb9c77 | 意外 |      | 100     | 凌屿摩托车驾驶人意外伤害保险 | 18-60周岁,1年 | 含医疗
      6d55359d9f3a46c1bec465c5d8f2778a | 意外 |      | 168     | 凌屿全车驾乘人员意外伤害保险 | 18-70周岁,1年 | 按座投保,新车可投
      adc4f3dd73174177b2ba283de6000a31 | 意外 |      | 100     | 凌屿合家欢意外伤害保险 | 出生满28天-65周岁,1年 | 五人同保六折
      c1a8ed05be9449409edd93727e93df93 | 意外 |      | 100     | 凌屿八方同行意外伤害保险 | 出生满28天-65周岁,1年 | 一单八人`,
  },
  {
    code: '8054',
    name: '景澄健康',
    sort: '非车',
    products: `
      a640229207704a27956391f7025efc16 | 医疗 |      | 388     | 景澄卓越百万医疗保险 | 出生满15天-65周岁,1年 | 智能核保,家庭版优惠
      46eb90d8ce7543ebbffd6fcd6d1b8242 | 重疾 |      | 206     | 景澄一年期重大疾病保险 | 出生满28天-60周岁,1年 | 低价高保`,
  },
  {
    code: '8058',
    name: '闻舟财险',
    sort: '非车',
    products: `
      4eb1331d22c949a099a06a80fbd23de2 | 意外 | 新   | 200     | 闻舟手术意外伤害保险 | 出生满28天-80周岁,单次手术 | 术前投保`,
  },
  {
    code: '8050',
    name: '燕屿财险',
    sort: '非车',
    products: `
      6a1fd0c97be84f25a3d8e04b71c95f62 | 意外 |      | 58      | 燕屿工地人员意外伤害保险 | 18-60周岁,1年 | 含猝死`,
  },
  {
    code: '804601',
    name: '砚贵人寿',
    sort: '渠道',
    products: `
      e90b3c5a17d2468fb6c1f8a4d20e7b93 | 寿险 |      | 268     | 砚贵守护定期寿险 | 18-60周岁,至70周岁 | 免体检额度高`,
  },
]

interface Insurer {
  code: string
  name: string
  sort: keyof typeof sorts
  /** Where the insurer sells on its own; the app puts the agent's code in. */
  site?: string
  products: string
}

export type Kind = keyof typeof kinds
export type Product = (typeof products)[number]

// The codes that the app's filters send.
const kinds = { 重疾: '1', 意外: '2', 医疗: '3', 年金: '4', 寿险: '7', 其他: '8' }
const marked = { 新: 'X', 热: 'R' }
const sorts = { 非车: '1', 个险: '2', 渠道: '3' }

export const insurerList = insurers.map(({ code, name }) => ({ insOrganCodeId: code, insOrganName: name }))

export const products = insurers.flatMap((insurer) =>
  insurer.products
    .trim()
    .split('\n')
    .map((row) => readProduct(row, insurer)),
)

function readProduct(row: string, { code, sort, site }: Insurer) {
  const [id, kind, marks, price, prodName, description, prodTag] = row.split('|').map((cell) => cell.trim())
  return {
    id,
    kind: kind as Kind,
    modeTypes: [
      kinds[kind as Kind],
      ...Object.entries(marked).flatMap(([mark, code]) => (marks.includes(mark) ? code : [])),
    ],
    insOrganCodeId: code,
    prodSort: sorts[sort],
    prodName,
    prodTag,
    description,
    // The services send whole amounts as numbers and others as texts.
    price: price.includes('.') ? price : Number(price) || undefined,
    prodLink: marks.includes('站') ? `${site}&product=${id}` : undefined,
    bannerThumbnailUrl: `/picture/card/${id}.svg`,
    shareImageUrl: `/picture/share/${id}.svg`,
  }
}
