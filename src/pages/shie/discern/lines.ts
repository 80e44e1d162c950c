import type { Line } from '@/components/rows/line'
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
      { title: '号牌号码', field: 'licenseNo', hint: '请输入号牌号码', capitals: true },
      { title: '所有人', field: 'ownerName', hint: '请输入所有人' },
      { title: '住址', field: 'ownerAddress', hint: '请输入住址' },
      choice({ title: '所属性质', field: 'ownershipAttribute', category: 4, hint: '请输入所属属性' }),
      choice({ title: '使用性质', field: 'usageAttribute', category: 5, hint: '请选择车辆使用性质' }),
      choice({ title: '车辆类型', field: 'vehicleClassCode', category: 6, hint: '请选择车辆类型' }),
      choice({ title: '车辆种类', field: 'vehicleStyleCode', category: 7, hint: '请选择交管车辆种类' }),
      { title: '品牌型号', field: 'autoModelName', hint: '请输入品牌型号' },
      { title: '车架号码', field: 'frameNo', hint: '请输入车架号码', capitals: true },
      { title: '发动机号', field: 'engineNo', hint: '请输入发动机号', capitals: true },
      { ...day, title: '初登日期', field: 'firstRegisterDate', hint: '请输入初登日期' },
      { ...day, title: '发证日期', field: 'issueDate', hint: '请输入发证日期' },
    ],
    4: [
      { title: '整备质量(KG)', field: 'wholeWeight', hint: '请输入整备质量', keyboard: 'decimal' },
      { title: '荷载质量(KG)', field: 'vehicleTonnages', hint: '请输入荷载质量', keyboard: 'decimal' },
      { title: '座位数', field: 'seats', hint: '请输入座位数', keyboard: 'numeric' },
    ],
  }
}

export const personLines: Lines<'ownerInfo'> = {
  24: [
    { title: '车主姓名', field: 'name', hint: '请输入车主姓名' },
    { title: '身份证号', field: 'idCard', hint: '请输入身份证号', capitals: true },
    { title: '生日', field: 'birthday', hint: '请输入生日' },
    { title: '性别', field: 'sex', hint: '请输入性别' },
    { title: '民族', field: 'nation', hint: '请输入民族' },
    { title: '地址', field: 'address', hint: '请输入地址' },
  ],
  25: [
    { title: '发证机关', field: 'office', hint: '请输入发证机关' },
    { ...day, title: '证件起期', field: 'idCardStartDate', hint: '请输入证件起期' },
    { ...day, title: '证件止期', field: 'idCardEndDate', hint: '请输入证件止期' },
  ],
}

export const companyLines: Lines<'conformity'> = {
  26: [
    { title: '组织名称', field: 'orgCompanyName', hint: '请输入组织名称' },
    { title: '组织证件号', field: 'orgCertificateNo', hint: '请输入组织证件号', capitals: true },
    { title: '组织地址', field: 'orgAddress', hint: '请输入组织地址' },
    { title: '法人', field: 'orgJuridicalPerson', hint: '请输入法人' },
  ],
}
