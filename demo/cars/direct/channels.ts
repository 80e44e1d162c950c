import { namedCodes } from '../../../src/domain/codes.ts'

/** The insurers to whom cars are offered directly. The last one takes no offers: it only quotes. */
export const channels = namedCodes(`
  3 泰山
  4 人保
  5 泰康
  6 渤海
  7 燕赵
  9 诚泰
  14 珠峰
  10 华海
  11 众安
  12 万家
  32 大地
`).map(({ code: channelCode, name: channelName }) => ({ channelCode, channelName }))

export const cities = [
  { cityCode: '130100', cityName: '石家庄市', province: '冀' },
  { cityCode: '110100', cityName: '北京市', province: '京' },
  { cityCode: '370100', cityName: '济南市', province: '鲁' },
  { cityCode: '520100', cityName: '贵阳市', province: '黔' },
]

/** By the type of the dictionary. Some are asked for by insurer, others by their type. */
export const dictionary = [
  ...rows(
    '0036',
    'A01 六座以下客车 | A02 六座至十座客车 | A03 十座至二十座客车 | H01 二吨以下货车 | H02 二吨至五吨货车',
  ),
  ...rows('9002', 'A01 六座以下客车 | A02 六座至十座客车 | H01 二吨以下货车'),
  ...rows('0035', '211 家庭自用 | 212 非营业企业 | 213 非营业机关 | 111 出租租赁'),
  ...rows('9001', '8A 家庭自用 | 8B 非营业企业 | 8C 非营业机关'),
  ...rows('0037', '01 蓝色 | 02 黄色 | 03 白色 | 04 黑色 | 52 新能源渐变绿'),
  ...rows('0038', 'A 汽油 | B 柴油 | C 纯电动 | O 混合动力'),
  ...rows('9006', '1 所有 | 2 使用 | 3 管理'),
  ...rows('9004', '1 机关团体 | 2 事业单位 | 3 国有企业 | 4 民营企业 | 5 外资企业'),
  ...rows('9005', '1 本人 | 2 配偶 | 3 父母 | 4 子女 | 5 雇佣 | 7 其他'),
]

function rows(type: string, codes: string) {
  return namedCodes(codes).map(({ code: value, name }) => ({ type, value, name }))
}
