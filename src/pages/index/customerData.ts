import { reactive, ref, shallowRef } from 'vue'
import { codeLine, type Line } from '@/components/rows/line'
import { useTyped } from '@/components/underWay'
import { nameOfCode } from '@/domain/codes'
import { customerTypes } from '@/domain/directCars/codes'
import { customerFault, noLabel } from '@/domain/directCars/customers'
import type { CarCustomer } from '@/domain/directCars/quote'
import { readJson } from '@/domain/json'
import { oneAtATime } from '@/domain/timing'
import { isOnTop, navigateBack, navigateTo, offeredBelow } from '@/navigator'
import type { Page } from '@/page'
import { readContacts, type Contact } from '@/platform/contacts'
import { hideBoard } from '@/platform/keyboard'
import { toast } from '@/prompts'
import { carService } from '@/services'

/** What the page with last year's policy offers. */
interface QuotePage {
  khInfoSub(values: CarCustomer): void
}

/** What the page offers to the one with the label. */
export interface LabelledCustomer {
  labelVal(label: string): void
}

const noticeTime = 2000
const types = [{ code: '', name: '请选择' }, ...customerTypes]

/** Who owns a car, and how they can be reached: in the agent's book, or for a quote that is under way. */
export function useCarCustomer(page: Page) {
  const { uuid, peopleInfo, detailsOrOffer } = page.query
  const isKept = detailsOrOffer === '1'
  const { name = '', phone1 = '', phone2 = '', type, label = '' } = readJson(peopleInfo || '{}') as CarCustomer
  const knownType = nameOfCode(types, type) ? String(type ?? '') : ''
  const customer = reactive({ name, phone1, phone2, type: knownType, label })
  const keep = useTyped(page, () => customer)

  const contacts = shallowRef<Contact[]>([])
  const showContacts = ref(false)

  async function openContacts() {
    hideBoard()
    const read = await readContacts()
    if (!read || !isOnTop(page)) return
    contacts.value = read
    if (read.length) showContacts.value = true
    else toast('通讯录暂无信息')
  }

  function takeContact({ name, phone: phone1 }: Contact) {
    Object.assign(customer, { name, phone1 })
    showContacts.value = false
  }

  const lines: Line<typeof customer>[] = [
    { title: '姓名', field: 'name', hint: '请输入客户姓名', helps: [{ text: '通讯录导入', run: openContacts }] },
    { title: '联系电话1', field: 'phone1', hint: '请输入客户电话', keyboard: 'tel' },
    { title: '联系电话2', field: 'phone2', hint: '请输入客户电话', keyboard: 'tel' },
    codeLine({ title: '客户类型', field: 'type', codes: types }),
    {
      title: '设置标签',
      kind: 'page',
      field: 'label',
      shown: ({ label }) => label || noLabel,
      open: ({ label }) => navigateTo('/pages/index/labelName', { labelVal: label }),
    },
  ]

  async function save() {
    hideBoard()
    const fault = customerFault(customer)
    if (fault) return toast(fault, { duration: noticeTime })

    const values = { ...customer }
    if (!isKept) offeredBelow<QuotePage>(page, '/pages/index/query_information')?.khInfoSub?.(values)
    // Nobody knows the car yet: its customer goes along with the quote.
    if (!isKept && !uuid) return navigateBack()

    const saved = await carService(page).post('/client/updateClient', { ...values, ...(uuid && { carId: uuid }) })
    if (!saved) return
    keep()
    toast('保存成功', { success: true })
    if (isOnTop(page)) navigateBack()
  }

  page.offer({
    labelVal: (label) => void (customer.label = label === noLabel ? '' : label),
  } satisfies LabelledCustomer)

  return {
    customer,
    lines,
    contacts,
    showContacts,
    takeContact,
    action: isKept ? '保存' : '去报价',
    save: oneAtATime()(save),
  }
}
