import { emptyForm, type InsureForm } from '@/domain/application/form'
import { buildForm, itemOf, type ServedItem } from '@/domain/application/items'
import { isShown } from '@/domain/application/shown'
import type { Code } from '@/domain/codes'
import { isRightIdNumber } from '@/domain/idNumber'
import { parameterType, type Product, type RiskItem, type RiskParameter } from '@/domain/trial/product'

export const today = '2026-06-15'

/** Options with their positions as codes, save those written as "本人:00". */
const optionsOf = (names: string[]) =>
  JSON.stringify(names.map((text, index) => ({ name: text.split(':')[0], label: text.split(':')[1] ?? String(index) })))

const served =
  (moduleName: string) =>
  (label: string, options: string[] = [], values: Partial<ServedItem> = {}): ServedItem => ({
    id: label,
    moduleName,
    label,
    name: label,
    dataType: options.length ? 2 : 1,
    optValue: optionsOf(options),
    ...values,
  })

export const applicant = served('投保人信息')
export const insured = served('被保人信息')
export const policy = served('保单信息')

const idTypes = ['身份证', '护照', '户口本', '出生证明']

function person(item: typeof applicant, key: string) {
  return [
    item(key + 'Name'),
    item(key + 'IdType', idTypes),
    item(key + 'IdNo', [], { defType: 1 }),
    item(key + 'Sex', ['男', '女']),
    item(key + 'Birthday', [], { dataType: 4 }),
    item(key + 'IdStartDate', [], { dataType: 4 }),
    item(key + 'IdExpDate', [], { dataType: '4', defType: '3' }),
    item(key + 'JobCode', [], { dataType: 5 }),
  ]
}

const relation = (defValue: string) =>
  insured('relaToAppnt', ['本人:00', '子女:32', '配偶:33'], { defType: '-1', defValue })

/** An application for a child of the applicant, unless other fields are given. */
export function formWith(more: ServedItem[] = [], product: Partial<Product> = {}, kin = '子女:32') {
  const items = [...person(applicant, 'appnt'), relation(kin), ...person(insured, 'insured'), ...more]
  const productInfo: Product = { id: '1', insOrganCodeId: '8000', mainRisk: risk(), additionalRiskList: [], ...product }
  const insurer = productInfo.insOrganCodeId
  const insureItemList = buildForm(items, { insuredId: '', insurer })
  const form: InsureForm = { ...emptyForm(), insureItemList, productInfo, pricedOn: today }
  const all = form.insureItemList.flatMap(({ moduleList }) => moduleList)
  const find = (label: string) => itemOf(all, label)!
  const set = (values: Record<string, string>) => {
    for (const [label, value] of Object.entries(values))
      Object.assign(find(label), { defValue: value, subValue: value })
  }
  return { form, find, set, isAsked: (label: string) => isShown(form, find(label)) }
}

export function risk(parameterList: RiskParameter[] = [], values: Partial<RiskItem> = {}): RiskItem {
  return { riskId: 'r', riskCode: 'R', riskName: '金生', parameterList, ...values }
}

/** The premium waiver for the applicant. */
export const waiver = (insured: Code, values: Partial<RiskItem> = {}) =>
  risk([], { exemptFlag: '1', lengthRiskLog: 'L', insured, ...values })

export const parameter = (type: number, names: string[], id = 'p'): RiskParameter => ({
  id,
  name: id,
  type,
  optionList: names.map((name, index) => ({ id: name, name, checked: index ? 0 : '1' })),
})
export const sexes = (type = parameterType.insuredSex) => parameter(type, ['男', '女'])
export const chosen = ({ optionList }: RiskParameter) =>
  optionList.filter(({ checked }) => Number(checked)).map(({ name }) => name)

/** The valid id number of somebody born on that day. */
export function idNumber(birthday: string, sex: '男' | '女' = '男') {
  const digits = `110105${birthday.replaceAll('-', '')}00${sex === '男' ? 1 : 2}`
  return [...'0123456789X'].map((check) => digits + check).find(isRightIdNumber)!
}
