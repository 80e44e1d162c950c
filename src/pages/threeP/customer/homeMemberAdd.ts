import { reactive, watch } from 'vue'
import { useRecordForm } from '@/components/records/useRecordForm'
import { birthdays } from '@/components/rows/days'
import { codeLine, missingAnswer, type Line } from '@/components/rows/line'
import { customerSarverIP } from '@/config'
import { filledByIdCard } from '@/domain/application/items'
import { withoutBlanks } from '@/domain/application/values'
import { nameOfCode } from '@/domain/codes'
import { idTypes, sexes } from '@/domain/customers/customer'
import { hasIdCard, identityFault, readIdCard, type Identity } from '@/domain/customers/identity'
import { dayOf, relations, textOf, type Member } from '@/domain/customers/member'
import { validateCardNo } from '@/domain/idNumber'
import { khTheInfo } from '@/handover'
import { $http } from '@/http'
import { offeredBelow } from '@/navigator'
import type { Page } from '@/page'
import type { FamilyPage } from './homeMember'
import type { CustomerTab } from './list'

interface MemberForm extends Identity {
  relation: string
}

const isInvalid = (member: MemberForm) =>
  hasIdCard(member) && member.customerCertNum !== '' && !validateCardNo(member.customerCertNum)

const lines: Line<MemberForm>[] = [
  { title: '姓名', field: 'customerName', hint: '请输入', required: true },
  codeLine({ title: '证件类型', field: 'customerCertType', codes: idTypes, required: true }),
  { title: '证件号', field: 'customerCertNum', hint: '请输入', required: true, capitals: true, isInvalid },
  codeLine({ title: '性别', field: 'customerSex', codes: sexes, required: true, isFixed: hasIdCard }),
  {
    title: '生日',
    kind: 'day',
    field: 'customerBirthday',
    hint: (member) => (hasIdCard(member) ? filledByIdCard : undefined),
    required: true,
    isFixed: hasIdCard,
    days: () => birthdays(),
  },
  { title: '手机号', field: 'customerPhone', hint: '请输入', keyboard: 'tel' },
  codeLine({ title: '关系', field: 'relation', codes: relations, required: true }),
]

/** The form begins with what is known of the member; a relation that it doesn't offer has to be chosen anew. */
const begin = (member: Partial<Member> = {}): MemberForm => ({
  customerName: textOf(member.customerName),
  customerCertType: textOf(member.customerCertType) || '1',
  customerCertNum: textOf(member.customerCertNum),
  customerSex: textOf(member.customerSex) || '1',
  customerBirthday: dayOf(member.customerBirthday),
  customerPhone: textOf(member.customerPhone),
  relation: nameOfCode(relations, member.relation) && textOf(member.relation),
})

/** Adds a member to a customer's family, or edits one. */
export function useMemberForm(page: Page) {
  const { id = '', familyId = '', isEdit, thenId = '' } = page.query
  const edited = isEdit ? khTheInfo.read() : undefined
  khTheInfo.remove()

  const entry = reactive(begin(edited))
  const paper = () => [entry.customerCertType, entry.customerCertNum]
  watch(paper, () => readIdCard(entry), { immediate: true, flush: 'sync' })

  const record = () => {
    const values = Object.entries(entry).map(([field, value]) => [field, withoutBlanks(value)])
    return Object.fromEntries(values) as MemberForm
  }

  const form = useRecordForm(page, {
    isNew: !isEdit,
    fault: () => missingAnswer(lines, entry) ?? identityFault(record()),
    send() {
      const member = { ...record(), masterId: id, familyId, ...(isEdit && { id: thenId }) }
      return $http.post(`${customerSarverIP}/MarketCustomerFamily/${isEdit ? 'update' : 'add'}`, member)
    },
    reloads() {
      const family = offeredBelow<FamilyPage>(page, '/pages/threeP/customer/homeMember')
      const customers = offeredBelow<CustomerTab>(page, '/pages/threeP/customer/list', 3)
      return [family?.selectFamilyList, customers?.queryList]
    },
  })
  return { lines, entry, ...form }
}
