import { birthdays } from '@/components/rows/days'
import { codeLine, type Line } from '@/components/rows/line'
import { pathNames, placeValue } from '@/domain/application/values'
import { ethnicGroups, nameOfCode, type NamedCode } from '@/domain/codes'
import { addYears } from '@/domain/date'
import { enterIdNumber, fieldOf, isNeeded, isOrganisation, type Party } from '@/domain/directCars/personForm'
import type { PersonNeeds, SamePersons } from '@/domain/directCars/persons'
import type { Person, Persons } from '@/domain/directCars/quote'
import type { Region } from '@/domain/regions'

export interface PersonLists {
  /** Of organisations. */
  natures: () => readonly NamedCode[]
  relations: () => readonly NamedCode[]
  areas: () => Promise<Region[]>
}

type PersonLine = Line<Persons>

const options = (names: readonly string[]) => names.map((name) => ({ name, code: name }))
const sexes = options(['男', '女'])
const nations = options(ethnicGroups)

/** A line with a list from a service. `name` keeps what was chosen in words. */
const coded = (
  title: string,
  field: keyof Persons,
  codes: () => readonly NamedCode[],
  name?: keyof Persons,
): PersonLine => ({
  title,
  field,
  hint: '请选择',
  kind: 'choice',
  options: codes,
  shown: (persons) => nameOfCode(codes(), persons[field], name && String(persons[name] ?? '')),
  choose: (persons, position) => {
    const { code, name: chosen } = codes()[position]
    Object.assign(persons, { [field]: code, ...(name && { [name]: chosen }) })
  },
})

/** What the applicant is to the insured. */
export const relationLine = ({ relations }: PersonLists): PersonLine =>
  coded('与被保人关系', 'relationWithHolder', relations)

/** What is asked of one of the persons, by what they are: in the order of the paper that identifies them. */
export function personLines({ prefix, name }: Party, needs: PersonNeeds, same: SamePersons, lists: PersonLists) {
  const key = (field: keyof Person) => fieldOf(prefix, field)
  const typed = (title: string, field: keyof Person, hint: string, more: object = {}): PersonLine => ({
    title,
    field: key(field),
    hint,
    ...more,
  })
  const day = (title: string, field: keyof Person, hint: string, days: (persons: Persons) => object): PersonLine => ({
    title,
    field: key(field),
    hint,
    kind: 'day',
    days,
  })
  const paper = (title: string, kind: string): PersonLine => ({
    title,
    field: key('IdType'),
    shown: () => kind,
    isFixed: () => true,
  })
  const number = (title: string, hint: string) =>
    typed(title, 'IdCard', hint, {
      capitals: true,
      enter: (persons: Persons, text: string) => enterIdNumber(persons, prefix, text),
    })
  const validUntil = (persons: Persons) => {
    const from = String(persons[key('CardStartDate')] ?? '')
    return from ? { earliest: addYears(from, 1) } : {}
  }

  const phone = typed('手机号', 'Phone', `请输入${name}手机号`, { keyboard: 'tel', maxlength: 11 })
  const email = typed('邮箱', 'Email', '请输入邮箱', { keyboard: 'email' })
  const area: PersonLine = {
    title: '省市县',
    field: key('Area'),
    hint: '请选择省市县',
    kind: 'place',
    areas: lists.areas,
    shown: (persons) => pathNames(String(persons[key('Area')] ?? '')),
    choose: (persons, levels) => void Object.assign(persons, { [key('Area')]: placeValue(levels) }),
  }
  const address = typed('详细地址', 'Address', '请输入居住详细地址')

  const ofPerson: PersonLine[] = [
    ...(needs.asksRelation && prefix === 'insured' ? [relationLine(lists)] : []),
    typed('姓名', 'Name', `请输入${name}姓名`),
    paper('证件类型', '身份证'),
    number('证件号码', `请输入${name}证件号`),
    phone,
    codeLine({ title: '性别', field: key('Sex'), hint: '请选择性别', codes: sexes }),
    day('出生日期', 'Birthday', '请选择出生日期', () => birthdays()),
    ...(needs.withoutNation
      ? []
      : [
          {
            ...codeLine<Persons>({ title: '民族', field: key('Nation'), hint: '请选择民族', codes: nations }),
            shown: (persons: Persons) => (persons[key('Nation')] ? `${persons[key('Nation')]}族` : ''),
          },
          typed('签证机关', 'Office', '请输入签证机关'),
        ]),
    day(prefix === 'holder' ? '证件起期' : '证件时间', 'CardStartDate', '请选择证件有效起期', () => ({})),
    day('证件止期', 'CardEndDate', '请选择证件有效止期', validUntil),
    email,
    typed('籍贯', 'Native', '请输入身份证地址'),
    ...(needs.asksPostCode ? [typed('邮编', 'PostCode', '请输入邮编', { keyboard: 'numeric', maxlength: 6 })] : []),
    area,
    address,
  ]
  const ofOrganisation: PersonLine[] = [
    ...(prefix === 'owner' ? [coded('单位性质', 'unitNature', lists.natures, 'unitName')] : []),
    typed('名称', 'Name', '请输入名称'),
    paper('类型', '营业执照'),
    number('统一社会信用代码', '请输入统一社会信用代码'),
    typed('法人', 'Legal', '请输入法人'),
    phone,
    email,
    typed('经营场所', 'Native', '请输入经营场所'),
    area,
    address,
  ]
  const marked = (line: PersonLine): PersonLine => ({
    ...line,
    required: (persons) => isNeeded(line.field, persons, needs, same),
  })
  const [forPerson, forOrganisation] = [ofPerson.map(marked), ofOrganisation.map(marked)]
  return (persons: Persons) => (isOrganisation(persons, prefix) ? forOrganisation : forPerson)
}
