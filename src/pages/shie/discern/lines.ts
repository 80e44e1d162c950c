import { textLine, type Line } from '@/components/rows/line'
import { dictionaryLine } from '@/components/shie/dictionaryLine'
import type { Papers } from '@/domain/shie/papers'
import type { DictionaryRow } from '@/domain/shie/settings'

/** The lines below photos, by what these show. */
type Lines<Part extends keyof Papers> = Record<string, Line<Papers[Part]>[]>

const day = { kind: 'day', days: () => ({}) } as const

export function carLines(dictionary: DictionaryRow[]): Lines<'carInfo'> {
  const choice = dictionaryLine(() => dictionary)<Papers['carInfo']>
  return {
    3: [
      textLine('号牌号码', 'licenseNo', { capitals: true }),
      textLine('所有人', 'ownerName'),
      textLine('住址', 'ownerAddress'),
      choice({ title: '所属性质', field: 'ownershipAttribute', category: 4, hint: '请输入所属属性' }),
      choice({ title: '使用性质', field: 'usageAttribute', category: 5, hint: '请选择车辆使用性质' }),
      choice({ title: '车辆类型', field: 'vehicleClassCode', category: 6, hint: '请选择车辆类型' }),
      choice({ title: '车辆种类', field: 'vehicleStyleCode', category: 7, hint: '请选择交管车辆种类' }),
      textLine('品牌型号', 'autoModelName'),
      textLine('车架号码', 'frameNo', { capitals: true }),
      textLine('发动机号', 'engineNo', { capitals: true }),
      { ...day, title: '初登日期', field: 'firstRegisterDate', hint: '请输入初登日期' },
      { ...day, title: '发证日期', field: 'issueDate', hint: '请输入发证日期' },
    ],
    4: [
      { title: '整备质量(KG)', field: 'wholeWeight', hint: '请输入整备质量', keyboard: 'decimal' },
      { title: '荷载质量(KG)', field: 'vehicleTonnages', hint: '请输入荷载质量', keyboard: 'decimal' },
      textLine('座位数', 'seats', { keyboard: 'numeric' }),
    ],
  }
}

export const personLines: Lines<'ownerInfo'> = {
  24: [
    textLine('车主姓名', 'name'),
    textLine('身份证号', 'idCard', { capitals: true }),
    textLine('生日', 'birthday'),
    textLine('性别', 'sex'),
    textLine('民族', 'nation'),
    textLine('地址', 'address'),
  ],
  25: [
    textLine('发证机关', 'office'),
    { ...day, title: '证件起期', field: 'idCardStartDate', hint: '请输入证件起期' },
    { ...day, title: '证件止期', field: 'idCardEndDate', hint: '请输入证件止期' },
  ],
}

export const companyLines: Lines<'conformity'> = {
  26: [
    textLine('组织名称', 'orgCompanyName'),
    textLine('组织证件号', 'orgCertificateNo', { capitals: true }),
    textLine('组织地址', 'orgAddress'),
    textLine('法人', 'orgJuridicalPerson'),
  ],
}
