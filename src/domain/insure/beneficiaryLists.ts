import { idTypeList, relationshipList, type Code, type NamedCode } from '../codes'

/* What can be said of a beneficiary. Some insurers have lists of their own. */

/** Written as "00 同投保人 | 07 配偶". */
const list = (text: string): NamedCode[] =>
  text.split(' | ').map((row) => {
    const [code, name] = row.split(' ')
    return { code, name }
  })

const sameAsApplicant: NamedCode = { code: '00', name: '同投保人' }
const relations = [sameAsApplicant, ...relationshipList.slice(1)]
const relationsByInsurer: Record<string, NamedCode[]> = {
  8004: [sameAsApplicant, ...list('07 配偶 | 24 父母 | 25 子女 | 05 祖孙')],
  8043: [sameAsApplicant, ...list('01 配偶 | 03 父亲 | 04 母亲 | 05 子女')],
  8091: [sameAsApplicant, ...list('01 丈夫 | 02 妻子 | 03 父亲 | 04 母亲 | 05 儿子 | 06 女儿')],
}

const idTypesByInsurer: Record<string, NamedCode[]> = {
  8004: list('0 身份证 | 5 户口簿 | 2 军官证 | G 港澳居民来往内地通行证 | T 台湾居民来往大陆通行证'),
  8091: list('0 身份证 | 4 户口簿 | 7 出生证'),
}

const nationalities = list('37 中国')
const nationalitiesByInsurer: Record<string, NamedCode[]> = { 8091: list('CHN 中国') }

/** To the insured. The first one: the beneficiary is the applicant. */
export const relationsOf = (insurer: Code) => relationsByInsurer[String(insurer)] ?? relations
export const idTypesOf = (insurer: Code): readonly NamedCode[] => idTypesByInsurer[String(insurer)] ?? idTypeList
export const nationalitiesOf = (insurer: Code) => nationalitiesByInsurer[String(insurer)] ?? nationalities
export const sexes = list('0 男 | 1 女')
/** Who comes before whom. */
export const orders = [1, 2, 3, 4, 5, 6].map((order) => ({ code: String(order), name: String(order) }))
