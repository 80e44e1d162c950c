import { dictionaryLine } from '@/components/shie/dictionaryLine'
import { neededText, type RuledLine } from '@/components/shie/rules'
import { sameCode } from '@/domain/codes'
import { categories } from '@/domain/shie/labels'
import { hasContact, isIdNumber, isMobile, isPerson } from '@/domain/shie/parties'
import type { Owner, Party, Vehicle } from '@/domain/shie/quoteForm'
import type { DictionaryRow } from '@/domain/shie/settings'
import { unknownModel } from '@/domain/shie/stillTrue'

/* The entries of the form that a car quote begins with. */

type Dictionary = () => DictionaryRow[]

const day = (title: string, missing?: string) => ({
  title,
  missing,
  hint: `请输入${title}`,
  kind: 'day' as const,
  days: () => ({}),
})

export interface VehicleHelp {
  isNewCar: () => boolean
  findOrder: () => void
  findModel: () => void
}

export function vehicleLines(dictionary: Dictionary, help: VehicleHelp): RuledLine<Vehicle>[] {
  const choice = dictionaryLine(dictionary)<Vehicle>
  const { ownershipAttribute, isTrans } = categories
  return [
    neededText('车牌号', 'licenseNo', {
      capitals: true,
      isFixed: help.isNewCar,
      helps: [{ text: '查询', run: help.findOrder }],
    }),
    neededText('车架号', 'frameNo', { capitals: true }),
    neededText('发动机号', 'engineNo', { capitals: true }),
    { ...day('初登日期', '请输入初登日期'), field: 'firstRegisterDate' },
    { ...day('发证日期', '请输入发证日期'), field: 'issueDate' },
    {
      ...choice({
        title: '所属性质',
        field: 'ownershipAttribute',
        category: ownershipAttribute,
        hint: '请输入所属属性',
      }),
      missing: '请输入所属性质',
    },
    neededText('品牌型号', 'autoModelName', {
      enter: (car, autoModelName) => Object.assign(car, { autoModelName, ...unknownModel(car) }),
      helps: [{ text: '查询', run: help.findModel }],
    }),
    {
      ...choice({ title: '过户类型', field: 'isTrans', category: isTrans, hint: '请输入过户类型' }),
      missing: '请选择过户类型',
    },
    {
      ...day('过户日期', '请选择过户日期'),
      field: 'transDate',
      hint: '请选择过户日期',
      isAsked: (car) => !sameCode(car.isTrans, 1),
    },
  ]
}

/** What is asked of `who`: the owner, the applicant, the insured. */
export function partyLines(dictionary: Dictionary, who: string): RuledLine<Owner>[] {
  const noNumber = `请输入${who}证件号码`
  return [
    neededText(`${who}姓名`, 'name', { isAsked: isPerson }),
    neededText('机构名称', 'name', { missing: `请输入${who}姓名`, isAsked: (party) => !isPerson(party) }),
    {
      ...dictionaryLine(dictionary)<Owner>({
        title: '证件类型',
        field: 'idType',
        category: categories.idType,
        hint: '请输入证件类型',
      }),
      missing: `${who === '车主' ? '请输入' : '请选择'}${who}证件类型`,
    },
    neededText('证件号码', 'idCard', {
      missing: noNumber,
      capitals: true,
      wrong: ({ idType, idCard }) => (isIdNumber(idType, idCard) ? undefined : noNumber),
    }),
    { ...day('证件起期'), field: 'idCardStartDate' },
    { ...day('证件止期'), field: 'idCardEndDate' },
    neededText('联系电话', 'mobile', {
      missing: `请输入${who}联系电话`,
      keyboard: 'tel',
      wrong: ({ mobile }) => (isMobile(mobile) ? undefined : `请输入正确的${who}联系电话`),
    }),
    neededText('详细地址', 'address', { missing: `请输入${who}详细地址` }),
  ]
}

/** An organisation, and who answers for it. */
export function organizationLines(dictionary: Dictionary, who: string): RuledLine<Party>[] {
  const choice = dictionaryLine(dictionary)<Party>
  const noNumber = `请输入${who}联系人证件号码`
  const lines: RuledLine<Party>[] = [
    {
      ...choice({ title: '机构类型', field: 'organizationType', category: 12 }),
      missing: `请选择${who}组织机构类型`,
    },
    neededText('联系人姓名', 'linkManName', { missing: `请输入${who}联系人姓名` }),
    neededText('固定电话', 'phoneExchange', { missing: `请输入${who}联系人座机`, keyboard: 'tel' }),
    {
      ...choice({
        title: '证件类型',
        field: 'linkManCertificateTypeCode',
        category: categories.linkManCertificateTypeCode,
        hint: '请输入证件类型',
      }),
      missing: `请选择${who}联系人证件类型`,
    },
    neededText('证件号码', 'linkManCertificateNo', {
      missing: noNumber,
      capitals: true,
      wrong: ({ linkManCertificateTypeCode: type, linkManCertificateNo: number }) =>
        isIdNumber(type, number) ? undefined : noNumber,
    }),
  ]
  return lines.map((line) => ({ ...line, isAsked: hasContact }))
}
