import { ref, watch } from 'vue'
import { useNewMark } from '@/components/customers/useNewMark'
import { removeRecord } from '@/components/records/removeRecord'
import { usePagedList } from '@/components/usePagedList'
import { customerServer } from '@/config'
import { sameCode } from '@/domain/codes'
import type { Contact } from '@/domain/customers/contact'
import { newestSeen } from '@/handover'
import { formBody, http, type Envelope } from '@/http'
import { navigateTo } from '@/navigator'
import type { Page } from '@/page'
import { customerService } from '@/services'

const service = customerServer + '/Communicate'
type Reply = Envelope<{ list?: Contact[]; total?: number }>

/** What the page offers to the form above it. */
export interface ContactBook {
  reload(): void
}

/** What the agent has done with a customer, and what is planned. */
export function useContacts(page: Page) {
  const { id: customerId = '' } = page.query
  const tab = ref(0)
  const { marked, look } = useNewMark(newestSeen.plan)

  const contacts = usePagedList<Contact>((paging) =>
    http.post<Reply>(service + ['/queryAllRecord', '/queryAllPlan'][tab.value], { ...paging, customerId }, formBody),
  )

  /** Nobody has asked for the mark: without a reply there is none. */
  async function lookAtPlans() {
    const paging = { page: 1, size: 10, customerId }
    const result = await http.post<Reply>(service + '/queryAllPlan', paging, formBody).catch(() => undefined)
    if (sameCode(result?.data?.code, 200)) look(result!.data.data?.list?.[0])
  }

  const edit = (contact?: Contact) =>
    navigateTo(
      `/pages/threeP/customer/add-communication?customerId=${customerId}&type=${tab.value}` +
        (contact ? `&id=${contact.id}` : ''),
    )

  function remove({ id, communicateTime, communicateContent }: Contact) {
    const [path, query] = tab.value ? ['/deletePlan', { planId: id }] : ['/deleteRecord', { recordId: id }]
    return removeRecord(page, {
      question: '是否删除此记录？',
      about: [communicateTime, communicateContent].join('\n'),
      send: () => customerService(page).get('/Communicate' + path, query),
      reload: () => contacts.startWithout((contact) => contact.id === id),
    })
  }

  watch(tab, () => {
    if (tab.value === 1) marked.value = false
    contacts.clear()
    contacts.start()
  })
  page.offer({ reload: contacts.reload } satisfies ContactBook)
  page.onLoad(() => {
    contacts.start()
    lookAtPlans()
  })

  return { tab, marked, contacts, edit, remove }
}
