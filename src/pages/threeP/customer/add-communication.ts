import { reactive } from 'vue'
import { useRecordForm } from '@/components/records/useRecordForm'
import { customerSarverIP } from '@/config'
import { contactFault, contactTypes, typesIn, type Contact, type ContactForm } from '@/domain/customers/contact'
import { $http, formBody, succeeded, type Envelope } from '@/http'
import { offeredBelow } from '@/navigator'
import type { Page } from '@/page'

const service = customerSarverIP + '/Communicate'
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
    const call = isPlan
      ? $http.post<Envelope<Contact>>(service + '/detailPlan', { planId: id }, formBody)
      : $http.post<Envelope<Contact>>(service + '/detailRecord', { recordId: id }, formBody)
    const reply = await succeeded(call)
    if (!reply) return false
    const { communicateTime, communicateEndTime = '', communicateType, communicateContent } = reply.data
    const types = typesIn(communicateType).map(({ code }) => code)
    Object.assign(entry, {
      ...{ communicateTime, communicateEndTime, types },
      communicateContent: communicateContent ?? '',
    })
    return true
  }

  function checkFun(position: number) {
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
    return $http.post(`${service}/${id ? 'update' : 'add'}${isPlan ? 'Plan' : 'Record'}`, contact)
  }

  const form = useRecordForm(page, {
    isNew: !id,
    load: id ? load : undefined,
    fault: () => contactFault(entry, isPlan),
    send,
    reloads: () => [offeredBelow<{ queryList: () => void }>(page, '/pages/threeP/customer/service-list')?.queryList],
  })
  return { isPlan, entry, checkFun, ...form }
}
