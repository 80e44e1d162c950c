export type Code = string | number | null | undefined

export interface NamedCode {
  readonly code: string
  readonly name: string
}

/** The services send one code now as a number, now as a text. An empty code is never 0. */
export function sameCode(a: Code, b: Code): boolean {
  return String(a ?? '') === String(b ?? '')
}

/**
 * The row that a record has chosen: the first one where its code is missing or unknown. A number is a code with the same
 * digits: 3 is "3" or "03".
 */
function chosenRow(codes: readonly NamedCode[], code: Code): NamedCode {
  const isMeant = (row: NamedCode) => (typeof code === 'number' ? Number(row.code) === code : row.code === code)
  return codes.find(isMeant) ?? codes[0]
}

export const chosenCode = (codes: readonly NamedCode[], code: Code) => chosenRow(codes, code).code
export const chosenName = (codes: readonly NamedCode[], code: Code) => chosenRow(codes, code).name

/** Rows of a code table, written as "00 本人 | 31 父母", or each in a line of its own. */
export const namedCodes = (text: string): NamedCode[] =>
  text
    .trim()
    .split(/ \| |\n\s*/)
    .map((row) => {
      const [code, name] = row.split(' ')
      return { code, name }
    })

export const noOrYes = namedCodes('0 否 | 1 是')

export function nameOfCode(codes: readonly NamedCode[], code: Code, otherwise = ''): string {
  return codes.find((row) => sameCode(row.code, code))?.name ?? otherwise
}

/** Car insurers, by channel code. */
export const carInsurers = namedCodes(`
  1 太平洋
  2 平安
  3 泰山
  4 人保
  5 泰康
  7 燕赵
  8 国寿财
  9 诚泰
  16 中华联合
  32 大地
  63 阳光
  2048 安盛天平
  4096 安心
  34359738368 众城
`)

/** Id types of the insure forms. */
export const formIdTypes = namedCodes(`
  0 身份证
  1 护照
  4 户口本
  6 港澳居民来往大陆通行证
  F 出生证明
  T 台湾居民来往大陆通行证
  14 港澳居民居住证
  15 台湾居民居住证
`)

/** What the insured is to the applicant. */
export const formRelations = namedCodes(`
  00 本人
  31 父母
  32 子女
  33 配偶
  07 祖父
  08 祖母
  11 外祖父
  12 外祖母
  15 哥哥
  16 姐姐
  17 弟弟
  18 妹妹
`)

/** Id types of car insurance, with codes and wording of their own. */
export const carIdTypes = namedCodes(`
  1 身份证
  2 组织机构代码证
  3 护照
  4 军人证
  5 港澳居民来往内地通行证
  9 营业执照（社会统一信用代码）
  14 港澳身份证
`)

/** Ethnic groups in the order of GB/T 3304, ten a line: 汉 is 01, 基诺 is 56. */
// prettier-ignore
export const ethnicGroups: readonly string[] = [
  '汉', '蒙古', '回', '藏', '维吾尔', '苗', '彝', '壮', '布依', '朝鲜',
  '满', '侗', '瑶', '白', '土家', '哈尼', '哈萨克', '傣', '黎', '傈僳',
  '佤', '畲', '高山', '拉祜', '水', '东乡', '纳西', '景颇', '柯尔克孜', '土',
  '达斡尔', '仫佬', '羌', '布朗', '撒拉', '毛南', '仡佬', '锡伯', '阿昌', '普米',
  '塔吉克', '怒', '乌孜别克', '俄罗斯', '鄂温克', '德昂', '保安', '裕固', '京', '塔塔尔',
  '独龙', '鄂伦春', '赫哲', '门巴', '珞巴', '基诺',
]
