import { ref } from 'vue'
import { removeRecord } from '@/components/records/removeRecord'
import { usePagedList } from '@/components/usePagedList'
import { customerServer } from '@/config'
import { sameCode } from '@/domain/codes'
import type { Member } from '@/domain/customers/member'
import { orBlank } from '@/domain/json'
import { memberToOpen } from '@/handover'
import { http, type Envelope } from '@/http'
import { navigateTo, offeredBelow, offeredByTab } from '@/navigator'
import { toast } from '@/prompts'
import type { Page } from '@/page'
import { customerService } from '@/services'
import type { CustomerTab } from './list'
import type { CustomerDetail } from './listInfo'

const service = '/MarketCustomerFamily'
const form = '/pages/threeP/customer/homeMemberAdd'

/** What the page offers to the form above it. */
export interface FamilyPage {
  reload(): void
}

/** The family of a customer: the others are the members. */
export function useFamily(page: Page) {
  const id = page.query.id ?? ''
  const familyId = orBlank(page.query.familyId ?? '')
  const detail = offeredBelow<CustomerDetail>(page, '/pages/threeP/customer/listInfo')
  const customerTab = offeredByTab<CustomerTab>('/pages/threeP/customer/list')

  const isMain = (member: Member) => sameCode(member.id, id)
  const address = customerServer + service + '/selectFamilyList'
  /** The main customer, then the members. */
  const family = usePagedList(() => http.get<Envelope<Member[]>>(address, { id, familyId }), {
    rows: (people) => [...people.filter(isMain), ...people.filter((member) => !isMain(member))],
  })
  /** The position of the one who is shown. */
  const chosen = ref(0)

  async function reload() {
    chosen.value = 0
    await family.reload()
    detail?.reload?.()
  }

  /** The members are customers as well. */
  function reloadAll() {
    customerTab?.reload?.()
    return reload()
  }

  const add = () => navigateTo(`${form}?id=${id}&familyId=${familyId}`)

  function edit(member: Member) {
    memberToOpen.write(member)
    navigateTo(`${form}?id=${id}&familyId=${member.familyId}&isEdit=1&thenId=${member.id}`)
  }

  const remove = (member: Member) =>
    removeRecord(page, {
      question: '是否删除此成员？',
      send: () => customerService(page).get(service + '/delete', { id: member.id }),
      reload: reloadAll,
    })

  /** Customers with the same id are one person: all that the agent has of them is brought together. */
  async function merge({ customerCertType: certType, customerCertNum: certNum }: Member) {
    const query = { certType, certNum }
    const found = await customerService(page).get<Member[] | null>('/MarketCustomer/checkCustomer', query)
    if (!found) return
    const same = found.data ?? []
    if (same.length < 2) return toast('暂无相同客户')

    const customers = same.map(({ customerName, customerCertNum }) => `\r\n${customerName}:${customerCertNum}`)
    const text = '检测到有如下的客户与此成员客户证件号相同，确定合并吗？' + customers.join('')
    if (!(await page.ask({ text }))) return
    if (await customerService(page).get(service + '/mergeCustomer', { id })) toast('操作成功', { success: true })
    // Also when no reply came: they may be one all the same.
    await reloadAll()
  }

  page.offer({ reload } satisfies FamilyPage)
  page.onLoad(reload)
  page.onShow(family.retry)
  page.onBarButton(add)

  return { family, chosen, edit, remove, merge }
}
