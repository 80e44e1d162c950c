import { ref, shallowRef } from 'vue'
import { sameCode } from '@/domain/codes'
import type { Member } from '@/domain/customers/member'
import { strNullFiltre } from '@/filter'
import { khTheInfo } from '@/handover'
import { navigateTo, offeredBelow } from '@/navigator'
import { toast } from '@/prompts'
import type { Page } from '@/page'
import { customerService } from '@/services'

const service = '/MarketCustomerFamily'
const form = '/pages/threeP/customer/homeMemberAdd'

/** The family of a customer: the others are the members. */
export function useFamily(page: Page) {
  const id = page.query.id ?? ''
  const familyId = strNullFiltre(page.query.familyId ?? '')
  const state = ref<'loading' | 'failed' | 'ready'>('loading')
  /** The main customer, then the members. */
  const family = shallowRef<Member[]>([])
  /** The position of the one who is shown. */
  const chosen = ref(0)

  const reloadDetail = () =>
    offeredBelow<{ selectOne: () => void }>(page, '/pages/threeP/customer/listInfo')?.selectOne?.()
  const reloadCustomers = () =>
    offeredBelow<{ queryList: () => void }>(page, '/pages/threeP/customer/list', 2)?.queryList?.()

  async function selectFamilyList() {
    chosen.value = 0
    const reply = await customerService(page).get<Member[] | null>(service + '/selectFamilyList', { id, familyId })
    if (!reply) {
      if (!family.value.length) state.value = 'failed'
      return
    }
    const isMain = (member: Member) => sameCode(member.id, id)
    const people = reply.data ?? []
    family.value = [...people.filter(isMain), ...people.filter((member) => !isMain(member))]
    state.value = 'ready'
    reloadDetail()
  }

  const add = () => navigateTo(`${form}?id=${id}&familyId=${familyId}`)

  function edit(member: Member) {
    khTheInfo.write(member)
    navigateTo(`${form}?id=${id}&familyId=${member.familyId}&isEdit=1&thenId=${member.id}`)
  }

  async function remove(member: Member) {
    if (!(await page.ask({ text: '是否删除此成员？' }))) return
    if (!(await customerService(page).get(service + '/delete', { id: member.id }))) return
    family.value = family.value.filter((other) => other !== member)
    selectFamilyList()
    reloadCustomers()
  }

  /** Customers with the same id are one person: all that the agent has of them is brought together. */
  async function merge({ customerCertType: certType, customerCertNum: certNum }: Member) {
    const found = await customerService(page).get<Member[] | null>('/MarketCustomer/checkCustomer', {
      certType,
      certNum,
    })
    if (!found) return
    const same = found.data ?? []
    if (same.length < 2) return toast('暂无相同客户')

    const customers = same.map(({ customerName, customerCertNum }) => `\r\n${customerName}:${customerCertNum}`)
    const text = '检测到有如下的客户与此成员客户证件号相同，确定合并吗？' + customers.join('')
    if (!(await page.ask({ text }))) return
    if (await customerService(page).get(service + '/mergeCustomer', { id })) {
      toast('操作成功', { success: true })
    }
  }

  page.offer({ selectFamilyList })
  page.onLoad(selectFamilyList)
  page.onBarButton(add)

  return { state, family, chosen, load: selectFamilyList, edit, remove, merge }
}
