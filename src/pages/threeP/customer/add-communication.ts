import { reactive } from 'vue'
import { useRecordForm } from '@/components/records/useRecordForm'
import { customerServer } from '@/config'
import { contactFault, contactTypes, typesIn, type Contact, type ContactForm } from '@/domain/customers/contact'
import { http } from '@/http'
import { offeredBelow } from '@/navigator'
import type { Page } from '@/page'
import { customerService } from '@/services'
import type { ContactBook } from './service-list'

const service = '/Communicate'
const titles: Record<string, string> = { 0: '沟通记录', 1: '沟通计划' }

/** Writes down a contact with a customer, or plans one. */
export function useContactForm(page: Page) {
  const { customerId = '', type = '', id } = page.query
  const isPlan = type === '1'
  if (titles[type]) page.bar.title = (id ? '编辑' : '添加') + titles[type]

  const entry = reactive<ContactForm>({
    communicateTime: '',
    communicateEndTime: '',
    types: [],
    communicateContent: '',
  })

  async function load() {
    const [path, query] = isPlan ? ['/detailPlan', { planId: id }] : ['/detailRecord', { recordId: id }]
    const reply = await customerService(page).form<Contact | null>(service + path, query)
    if (!reply?.data) return false
    const { communicateTime, communicateEndTime = '', communicateType, communicateContent } = reply.data
    const types = typesIn(communicateType).map(({ code }) => code)
    Object.assign(entry, {
      communicateTime,
      communicateEndTime,
      types,
      communicateContent: communicateContent ?? '',
    })
    return true
  }

  function tick(position: number) {
    const { code } = contactTypes[position]
    entry.types = entry.types.includes(code) ? entry.types.filter((other) => other !== code) : [...entry.types, code]
  }

  function send() {
    const { communicateTime, communicateEndTime, types, communicateContent } = entry
    const contact = {
      customerId,
      communicateType: typesIn(types.join())
        .map(({ code }) => code)
        .join(),
      communicateTime,
      communicateContent,
      ...(id && { id }),
      ...(isPlan && { communicateEndTime }),
    }
    return http.post(`${customerServer}${service}/${id ? 'update' : 'add'}${isPlan ? 'Plan' : 'Record'}`, contact)
  }

  const form = useRecordForm(page, {
    isNew: !id,
    typed: () => entry,
    load: id ? load : undefined,
    fault: () => contactFault(entry, isPlan),
    send,
    reloads: () => [offeredBelow<ContactBook>(page, '/pages/threeP/customer/service-list')?.reload],
  })
  return { isPlan, entry, tick, ...form }
}
