export type Code = string | number | null | undefined

export interface Choice {
  readonly value: string
  readonly label: string
}

export interface NamedCode {
  readonly code: string
  readonly name: string
}

/** The services send one code now as a number, now as a text. An empty code is never 0. */
export function sameCode(a: Code, b: Code): boolean {
  return String(a ?? '') === String(b ?? '')
}

export function labelOf(choices: readonly Choice[], code: Code, otherwise = ''): string {
  return choices.find(({ value }) => sameCode(value, code))?.label ?? otherwise
}

/**
 * The row that a record has chosen: the first one where its code is missing or unknown. A number is a code with the same
 * digits: 3 is "3" or "03".
 */
export function chosenRow(codes: readonly NamedCode[], code: Code): NamedCode {
  const isMeant = (row: NamedCode) => (typeof code === 'number' ? Number(row.code) === code : row.code === code)
  return codes.find(isMeant) ?? codes[0]
}

export const chosenName = (codes: readonly NamedCode[], code: Code) => chosenRow(codes, code).name

/** Rows of a code table, written as "00 本人 | 31 父母". */
export const namedCodes = (text: string): NamedCode[] =>
  text.split(' | ').map((row) => {
    const [code, name] = row.split(' ')
    return { code, name }
  })

export const noOrYes = namedCodes('0 否 | 1 是')

export function nameOfCode(codes: readonly NamedCode[], code: Code, otherwise = ''): string {
  return codes.find((row) => sameCode(row.code, code))?.name ?? otherwise
}

/** Where a picker opens: the position of the stored value in its list, or -1. */
export function onprint(value: Code, list: readonly { readonly value?: Code }[]): number {
  return list.findIndex((row) => sameCode(row.value, value))
}

/** Car insurers, by channel code. */
export const comData: readonly Choice[] = [
  { value: '1', label: '太平洋' },
  { value: '2', label: '平安' },
  { value: '3', label: '泰山' },
  { value: '4', label: '人保' },
  { value: '5', label: '泰康' },
  { value: '7', label: '燕赵' },
  { value: '8', label: '国寿财' },
  { value: '9', label: '诚泰' },
  { value: '16', label: '中华联合' },
  { value: '32', label: '大地' },
  { value: '63', label: '阳光' },
  { value: '2048', label: '安盛天平' },
  { value: '4096', label: '安心' },
  { value: '34359738368', label: '众城' },
]

/** Id types of the insure forms. */
export const idTypeList: readonly NamedCode[] = [
  { code: '0', name: '身份证' },
  { code: '1', name: '护照' },
  { code: '4', name: '户口本' },
  { code: '6', name: '港澳居民来往大陆通行证' },
  { code: 'F', name: '出生证明' },
  { code: 'T', name: '台湾居民来往大陆通行证' },
  { code: '14', name: '港澳居民居住证' },
  { code: '15', name: '台湾居民居住证' },
]

/** What the insured is to the applicant. */
export const relationshipList: readonly NamedCode[] = [
  { code: '00', name: '本人' },
  { code: '31', name: '父母' },
  { code: '32', name: '子女' },
  { code: '33', name: '配偶' },
  { code: '07', name: '祖父' },
  { code: '08', name: '祖母' },
  { code: '11', name: '外祖父' },
  { code: '12', name: '外祖母' },
  { code: '15', name: '哥哥' },
  { code: '16', name: '姐姐' },
  { code: '17', name: '弟弟' },
  { code: '18', name: '妹妹' },
]

/** Id types of car insurance, with codes and wording of their own. */
export const idTypeData: readonly Choice[] = [
  { value: '1', label: '身份证' },
  { value: '2', label: '组织机构代码证' },
  { value: '3', label: '护照' },
  { value: '4', label: '军人证' },
  { value: '5', label: '港澳居民来往内地通行证' },
  { value: '9', label: '营业执照（社会统一信用代码）' },
  { value: '14', label: '港澳身份证' },
]

/** Ethnic groups in the order of GB/T 3304, ten a line: 汉 is 01, 基诺 is 56. */
// prettier-ignore
export const minzuData: readonly string[] = [
  '汉', '蒙古', '回', '藏', '维吾尔', '苗', '彝', '壮', '布依', '朝鲜',
  '满', '侗', '瑶', '白', '土家', '哈尼', '哈萨克', '傣', '黎', '傈僳',
  '佤', '畲', '高山', '拉祜', '水', '东乡', '纳西', '景颇', '柯尔克孜', '土',
  '达斡尔', '仫佬', '羌', '布朗', '撒拉', '毛南', '仡佬', '锡伯', '阿昌', '普米',
  '塔吉克', '怒', '乌孜别克', '俄罗斯', '鄂温克', '德昂', '保安', '裕固', '京', '塔塔尔',
  '独龙', '鄂伦春', '赫哲', '门巴', '珞巴', '基诺',
]
