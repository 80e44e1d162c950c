import { usePagedList } from '@/components/usePagedList'
import { productServer } from '@/config'
import { clientIdTypes, clientSexes, type Client } from '@/domain/client'
import { nameOfCode, sameCode, type Code } from '@/domain/codes'
import { fact } from '@/domain/facts/fact'
import { clientToOpen } from '@/handover'
import { formBody, http, type Envelope } from '@/http'
import { navigateTo } from '@/navigator'
import type { Page } from '@/page'
import { dial } from '@/platform/phone'

const filters = {
  clientGenderName: (code: Code) => nameOfCode(clientSexes, code),
  clientIdTypeName: (code: Code) => nameOfCode(clientIdTypes, code),
  validity: (day: Code) => (sameCode(day, 1) ? '长期' : day),
}

type Field = Exclude<keyof Client, 'id' | 'clientName'>

/** In their order on screen. They fill the form that changes the client, which saves as empty what it doesn't get. */
const captions: Record<Field, { label: string; filterName?: keyof typeof filters }> = {
  clientGender: { label: '性别', filterName: 'clientGenderName' },
  clientCard: { label: '证件号码' },
  clientIdType: { label: '证件类型', filterName: 'clientIdTypeName' },
  clientPhone: { label: '电话号码' },
  clientEmail: { label: '客户邮箱' },
  clientCardValidity: { label: '证件有效期', filterName: 'validity' },
  clientBirthday: { label: '出生日期' },
  clientRemark: { label: '客户备注' },
  clientAddress: { label: '客户地址' },
}
const fields = Object.entries(captions).map(([key, caption]) => ({ key: key as Field, ...caption }))

export const clientFacts = (client: Client) =>
  fields.map(({ key, label, filterName }) => fact(label, filterName ? filters[filterName](client[key]) : client[key]))

/** What the page offers to the form above it. */
export interface ClientPage {
  load(): void
}

export function useClientDetail(page: Page) {
  const { id } = page.query
  const address = productServer + '/api/clientInfo/clientDetail'
  const client = usePagedList(() => http.post<Envelope<Client>>(address, { clientId: id }, formBody), {
    rows: (client) => [client],
  })

  const call = ({ clientPhone }: Client) => dial(clientPhone)

  function edit(client: Client) {
    const values = fields.map((field) => ({ ...field, value: client[field.key] }))
    clientToOpen.write([...values, { key: 'clientName', value: client.clientName }])
    navigateTo('/pages/mine/customerEdit?id=' + id)
  }

  page.offer({ load: client.reload } satisfies ClientPage)
  page.onShow(() => client.start())
  return { client, call, edit }
}
