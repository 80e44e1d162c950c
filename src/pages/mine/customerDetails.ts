import { usePagedList } from '@/components/usePagedList'
import { prodSarverIP } from '@/config'
import type { Client } from '@/domain/client'
import { sameCode, type Code } from '@/domain/codes'
import { fact } from '@/domain/facts/fact'
import { clientGenderName, clientIdTypeName } from '@/filter'
import { customerInfo } from '@/handover'
import { $http, formBody, type Envelope } from '@/http'
import { navigateTo } from '@/navigator'
import type { Page } from '@/page'
import { uniMakePhoneCall } from '@/platform/phone'

const filters = {
  clientGenderName,
  clientIdTypeName,
  validity: (day: Code) => (sameCode(day, 1) ? '长期' : day),
}

const fields: { key: keyof Client; label: string; filterName?: keyof typeof filters }[] = [
  { key: 'clientGender', label: '性别', filterName: 'clientGenderName' },
  { key: 'clientCard', label: '证件号码' },
  { key: 'clientIdType', label: '证件类型', filterName: 'clientIdTypeName' },
  { key: 'clientPhone', label: '电话号码' },
  { key: 'clientEmail', label: '客户邮箱' },
  { key: 'clientCardValidity', label: '证件有效期', filterName: 'validity' },
  { key: 'clientBirthday', label: '出生日期' },
  { key: 'clientRemark', label: '客户备注' },
  { key: 'clientAddress', label: '客户地址' },
]

export const clientFacts = (client: Client) =>
  fields.map(({ key, label, filterName }) => fact(label, filterName ? filters[filterName](client[key]) : client[key]))

/** What the page offers to the form above it. */
export interface ClientPage {
  load(): void
}

export function useClientDetail(page: Page) {
  const { id } = page.query
  const address = prodSarverIP + '/api/clientInfo/clientDetail'
  const client = usePagedList(() => $http.post<Envelope<Client>>(address, { clientId: id }, formBody), {
    rows: (client) => [client],
  })

  const call = ({ clientPhone = '' }: Client) => uniMakePhoneCall({ phoneNumber: clientPhone })

  function edit(client: Client) {
    const values = fields.map((field) => ({ ...field, value: client[field.key] }))
    customerInfo.write([...values, { key: 'clientName', value: client.clientName }])
    navigateTo('/pages/mine/customerEdit?id=' + id)
  }

  const load = () => client.start()
  page.offer({ load } satisfies ClientPage)
  page.onShow(load)
  return { client, call, edit }
}
