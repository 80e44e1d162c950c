import { reactive } from 'vue'
import { followIdCard, identityLines } from '@/components/customers/identity'
import { useRecordForm } from '@/components/records/useRecordForm'
import { codeLine, missingAnswer, type Line } from '@/components/rows/line'
import { customerServer } from '@/config'
import { chosenCode, nameOfCode } from '@/domain/codes'
import { idTypes, sexes } from '@/domain/customers/customer'
import { identityFault, tidied, type Identity } from '@/domain/customers/identity'
import { dayOf, relations, textOf, type Member } from '@/domain/customers/member'
import { memberToOpen } from '@/handover'
import { http } from '@/http'
import { offeredBelow, offeredByTab } from '@/navigator'
import type { Page } from '@/page'
import type { FamilyPage } from './homeMember'
import type { CustomerTab } from './list'

interface MemberForm extends Identity {
  relation: string
}

const lines: Line<MemberForm>[] = [
  ...identityLines,
  { title: '手机号', field: 'customerPhone', hint: '请输入', keyboard: 'tel' },
  codeLine({ title: '关系', field: 'relation', codes: relations, required: true }),
]

/** The form begins with what is known of the member; a relation that it doesn't offer has to be chosen anew. */
const begin = (member: Partial<Member> = {}): MemberForm => ({
  customerName: textOf(member.customerName),
  customerCertType: chosenCode(idTypes, member.customerCertType),
  customerCertNum: textOf(member.customerCertNum),
  customerSex: chosenCode(sexes, member.customerSex),
  customerBirthday: dayOf(member.customerBirthday),
  customerPhone: textOf(member.customerPhone),
  relation: nameOfCode(relations, member.relation) && textOf(member.relation),
})

/** Adds a member to a customer's family, or edits one. */
export function useMemberForm(page: Page) {
  const { id = '', familyId = '', isEdit, thenId = '' } = page.query
  const edited = isEdit ? memberToOpen.read() : undefined
  memberToOpen.remove()

  const entry = reactive(begin(edited))
  followIdCard(entry)

  const form = useRecordForm(page, {
    isNew: !isEdit,
    typed: () => entry,
    fault: () => missingAnswer(lines, entry) ?? identityFault(tidied(entry)),
    send() {
      const member = { ...tidied(entry), masterId: id, familyId, ...(isEdit && { id: thenId }) }
      return http.post(`${customerServer}/MarketCustomerFamily/${isEdit ? 'update' : 'add'}`, member)
    },
    reloads() {
      const family = offeredBelow<FamilyPage>(page, '/pages/threeP/customer/homeMember')
      const customers = offeredByTab<CustomerTab>('/pages/threeP/customer/list')
      return [family?.reload, customers?.reload]
    },
  })
  return { lines, entry, ...form }
}
