import { birthdays } from '@/components/rows/days'
import type { Help, Line } from '@/components/rows/line'
import type { Beneficiary } from '@/domain/application/beneficiaries'
import { idTypesOf, nationalitiesOf, orders, relationsOf, sexes } from '@/domain/application/beneficiaryLists'
import * as rules from '@/domain/application/beneficiaryRules'
import { forLife } from '@/domain/application/dates'
import { isWrongNumber } from '@/domain/application/formats'
import type { InsureForm } from '@/domain/application/form'
import { filledByIdCard } from '@/domain/application/items'
import { chooseBeneficiaryOccupation } from '@/domain/application/occupation'
import type { FormPerson } from '@/domain/application/personData'
import { placeValue } from '@/domain/application/values'
import { addDays, addYears, todayText } from '@/domain/date'
import type { Region } from '@/domain/regions'
import { insurerRule } from '@/insurers'
import type { Page } from '@/page'
import { toast } from '@/prompts'

/** What the form's page knows or can find out. */
export interface PageHelp {
  homeRegions: () => Promise<Region[]>
  readIdCard: (person: FormPerson) => void
  chooseCustomer: (person: FormPerson) => void
}

const isPerson = ({ hOw }: Beneficiary) => hOw === 'show'
const unlessRead = (hint: string) => (entry: Beneficiary) => (entry.idTypeP === '身份证' ? filledByIdCard : hint)

/** What is asked of a beneficiary; of the applicant only what he gets. */
export function beneficiaryLines({ tell }: Pick<Page, 'tell'>, form: InsureForm, help: PageHelp): Line<Beneficiary>[] {
  const { id: productId, insOrganCodeId: insurer } = form.productInfo
  const [relations, idTypes, nationalities] = [relationsOf(insurer), idTypesOf(insurer), nationalitiesOf(insurer)]
  const personOf = (entry: Beneficiary) => ({ entry, idTypes })

  const likeApplicant = (field: keyof Beneficiary): Help<Beneficiary>[] => [
    { text: '同投保人', run: (entry) => rules.copyFromApplicant(entry, field, form) },
  ]

  function makeIdLasting(entry: Beneficiary) {
    const refusal = rules.makeIdLasting(entry)
    if (refusal) toast(refusal)
  }

  async function enterIdEnd(entry: Beneficiary, day: string) {
    entry.idExpDate = day
    const fault = rules.idEndFault(entry, insurer)
    if (!fault) return
    await tell(fault.text)
    entry[fault.emptied] = ''
  }

  const ofPersons: Line<Beneficiary>[] = [
    {
      title: '姓名',
      field: 'name',
      hint: '请输入受益人姓名',
      helps: [
        { text: '选择客户', run: (entry) => help.chooseCustomer(personOf(entry)) },
        { text: 'camera', run: (entry) => help.readIdCard(personOf(entry)) },
      ],
    },
    {
      title: '证件类型',
      kind: 'choice',
      field: 'idTypeP',
      hint: '请选择证件类型',
      options: () => idTypes,
      choose: (entry, position) => rules.chooseIdType(entry, idTypes[position], insurer),
    },
    {
      title: '证件号',
      field: 'idNo',
      hint: '请输入受益人证件号',
      capitals: true,
      isInvalid: ({ idType, idNo }) => isWrongNumber(idType, idNo),
      enter: (entry, text) => rules.enterIdNumber(entry, text, insurer),
    },
    {
      title: '性别',
      kind: 'choice',
      field: 'sexP',
      hint: unlessRead('请选择'),
      isFixed: rules.isReadFromNumber,
      options: () => sexes,
      choose: (entry, position) => rules.chooseSex(entry, sexes[position]),
    },
    {
      title: '出生日期',
      kind: 'day',
      field: 'birthday',
      hint: unlessRead('请选择出生日期'),
      isFixed: rules.isReadFromNumber,
      days: () => birthdays(),
    },
    {
      title: '证件起始日期',
      kind: 'day',
      field: 'idStartDate',
      hint: '请选择日期',
      isAsked: () => Boolean(insurerRule(insurer).asksIdStart),
      days: () => ({ earliest: addYears(todayText(), -100) }),
    },
    {
      title: '证件有效期',
      kind: 'day',
      field: 'idExpDate',
      shown: ({ idExpDate = '' }) => (idExpDate === forLife ? '长期' : idExpDate),
      hint: '请选择日期',
      helps: [{ text: '长期', run: makeIdLasting }],
      isAsked: ({ showIdExp }) => showIdExp !== false,
      isFixed: (entry) => rules.isIdEndFixed(entry, insurer),
      days: () => ({ earliest: addDays(todayText(), 1) }),
      enter: enterIdEnd,
    },
    {
      title: '国籍',
      kind: 'choice',
      field: 'nationalityP',
      hint: '请选择国籍',
      options: () => nationalities,
      choose: (entry, position) => rules.chooseNationality(entry, nationalities[position]),
    },
    {
      title: '受益人职业',
      kind: 'occupation',
      field: 'enrichJobP',
      hint: '请选择受益人职业',
      productId,
      choose: chooseBeneficiaryOccupation,
    },
  ]

  const contact: Line<Beneficiary>[] = [
    { title: '手机号', field: 'phone', hint: '请输入受益人手机号', helps: likeApplicant('phone'), keyboard: 'tel' },
    {
      title: '邮政编码',
      field: 'zipCode',
      hint: '请输入受益人邮政编码',
      helps: likeApplicant('zipCode'),
      keyboard: 'numeric',
    },
    {
      title: '联系地址',
      kind: 'place',
      field: 'contactAddress',
      hint: '请选择联系地址',
      areas: help.homeRegions,
      choose(entry, levels) {
        entry.contactAddress = levels.map(({ name }) => name).join('-')
        entry.addressP = placeValue(levels)
      },
    },
    { title: '详细地址', field: 'area', hint: '请输入受益人地址', helps: likeApplicant('area') },
  ]

  const whenPerson = (line: Line<Beneficiary>): Line<Beneficiary> => ({
    ...line,
    isAsked: (entry) => isPerson(entry) && (line.isAsked?.(entry) ?? true),
  })

  const lines: Line<Beneficiary>[] = [
    {
      title: '与被保人关系',
      kind: 'choice',
      field: 'relaToInsuredP',
      hint: '请选择受益人与被保人关系',
      options: () => relations,
      choose: (entry, position) => rules.chooseRelation(entry, relations[position], insurer),
    },
    ...ofPersons.map(whenPerson),
    { title: '受益比例', field: 'lot', hint: '如:10,受益10%', keyboard: 'decimal' },
    {
      title: '受益人顺序',
      kind: 'choice',
      field: 'grede',
      hint: '1',
      options: () => orders,
      choose: (entry, position) => (entry.grede = Number(orders[position].code)),
    },
    ...contact.map(whenPerson),
  ]
  return lines.map((line) => ({ ...line, required: true }))
}
