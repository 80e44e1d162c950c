import { reactive, watch } from 'vue'
import { useRecordForm } from '@/components/records/useRecordForm'
import { birthdays } from '@/components/rows/days'
import { codeLine, textLine, type Line } from '@/components/rows/line'
import { productServer } from '@/config'
import { formatOf } from '@/domain/application/formats'
import { filledByIdCard } from '@/domain/application/items'
import { clientIdTypes, clientSexes, type Client } from '@/domain/client'
import { chosenCode } from '@/domain/codes'
import { birthdayIn, isMansNumber, isRightIdNumber } from '@/domain/idNumber'
import { clientToOpen } from '@/handover'
import { http } from '@/http'
import { offeredBelow } from '@/navigator'
import type { ClientList } from '@/pages/customer_list/index/useClientBook'
import type { Page } from '@/page'
import { productService } from '@/services'
import type { ClientPage } from './customerDetails'

const blank = {
  clientName: '',
  clientIdType: '0',
  clientCard: '',
  clientBirthday: '',
  clientCardValidity: '',
  clientGender: '0',
  clientPhone: '',
  clientAddress: '',
  clientEmail: '',
  clientRemark: '',
}
type ClientForm = typeof blank

const text: typeof textLine<ClientForm> = (title, field, more) => textLine(title, field, { required: true, ...more })

/** Birthday and sex stand in the number of an id card, and can't be chosen then. */
const hasIdCard = ({ clientIdType }: ClientForm) => clientIdType === '0'

const isMistyped = (client: ClientForm) =>
  hasIdCard(client) && client.clientCard !== '' && !isRightIdNumber(client.clientCard)

const lines: Line<ClientForm>[] = [
  text('姓名', 'clientName'),
  codeLine({ title: '证件类型', field: 'clientIdType', codes: clientIdTypes, required: true }),
  text('证件号', 'clientCard', { capitals: true, isInvalid: isMistyped }),
  {
    title: '出生日期',
    kind: 'day',
    field: 'clientBirthday',
    required: true,
    hint: (client) => (hasIdCard(client) ? filledByIdCard : '请选择出生日期'),
    isFixed: hasIdCard,
    days: () => birthdays(),
  },
  {
    title: '证件有效期',
    kind: 'day',
    field: 'clientCardValidity',
    required: true,
    hint: '请选择证件有效期',
    shown: ({ clientCardValidity: day }) => (day === '1' ? '长期' : day),
    helps: [{ text: '长期', run: (client) => (client.clientCardValidity = '1') }],
    days: () => ({}),
  },
  codeLine({ title: '性别', field: 'clientGender', codes: clientSexes, required: true, isFixed: hasIdCard }),
  text('电话号码', 'clientPhone', { keyboard: 'tel' }),
  text('地址', 'clientAddress'),
  text('邮箱', 'clientEmail', { required: false, keyboard: 'email' }),
  text('备注', 'clientRemark', { required: false }),
]

/** Why the client can't be saved. */
export function clientFault(client: ClientForm) {
  // The birthday comes from the number: it is missing where that is wrong.
  if (isMistyped(client)) return '身份证号格式不正确'
  const missing = lines.find(({ required, field }) => required && !client[field])
  if (missing) return missing.title + '未填写'
  if (!formatOf(9)!.test(client.clientPhone)) return '手机号格式不正确'
  if (client.clientEmail && !formatOf(8)!.test(client.clientEmail)) return '邮箱格式不正确'
}

function readIdCard(client: ClientForm) {
  if (!hasIdCard(client) || !isRightIdNumber(client.clientCard)) return
  client.clientBirthday = birthdayIn(client.clientCard)
  client.clientGender = isMansNumber(client.clientCard) ? '0' : '1'
}

/** What the service doesn't know stays blank; a code that the form doesn't offer gives way to the first one. */
function fill(form: ClientForm, client: Partial<Client>) {
  for (const field of Object.keys(blank) as (keyof ClientForm)[]) form[field] = String(client[field] ?? '')
  form.clientIdType = chosenCode(clientIdTypes, form.clientIdType)
  form.clientGender = chosenCode(clientSexes, form.clientGender)
}

/** Adds a client to the agent's book, or changes one. */
export function useClientForm(page: Page) {
  const { id } = page.query
  const entry = reactive({ ...blank })
  const handedOver = id ? clientToOpen.read() : undefined
  clientToOpen.remove()
  if (handedOver) fill(entry, Object.fromEntries(handedOver.map(({ key, value }) => [key, value])))

  watch(
    () => [entry.clientIdType, entry.clientCard],
    () => readIdCard(entry),
    { immediate: true },
  )

  async function load() {
    const reply = await productService(page).form<Client | null>('/api/clientInfo/clientDetail', { clientId: id })
    if (reply?.data) fill(entry, reply.data)
    return Boolean(reply?.data)
  }

  page.bar.title = id ? '编辑客户' : '新增客户'
  const form = useRecordForm(page, {
    isNew: !id,
    typed: () => entry,
    load: id && !handedOver ? load : undefined,
    fault: () => clientFault(entry),
    send: () => http.post(productServer + '/api/clientInfo/clientAdd', { ...entry, ...(id && { id }) }),
    reloads: () => [
      id
        ? offeredBelow<ClientPage>(page, '/pages/mine/customerDetails')?.load
        : offeredBelow<ClientList>(page, '/pages/customer_list/index')?.search,
    ],
  })
  return { lines, entry, ...form }
}
