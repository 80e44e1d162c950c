import { computed, ref, shallowRef, watch } from 'vue'
import { copyText } from '@/components/copyText'
import { removeRecord } from '@/components/records/removeRecord'
import { usePagedList } from '@/components/usePagedList'
import { customerServer, productServer, serviceRoot } from '@/config'
import { completeProduct, type CatalogueProduct } from '@/domain/catalogue'
import { sameCode, type Code } from '@/domain/codes'
import { inOrder, missingTypes, type MemberCover } from '@/domain/customers/cover'
import type { Customer } from '@/domain/customers/customer'
import type { ListedCustomer } from '@/domain/customers/listed'
import { customerToOpen } from '@/handover'
import { formBody, http, succeeded, type Envelope } from '@/http'
import { isOnTop, navigateBack, navigateTo, offeredByTab } from '@/navigator'
import type { Page } from '@/page'
import { customerService } from '@/services'
import type { CustomerTab } from './list'

/** What the page offers to those above it: a reload. */
export interface CustomerDetail {
  reload(): void
}

/** The customer as the list showed them, then as the service knows them. */
export type ShownCustomer = Partial<Customer> &
  Partial<ListedCustomer> & {
    weixinNickname?: string
    /** Under which WeChat knows the customer. */
    weixinOpenId?: string
    insureList?: { insureType: Code; isInsured: Code }[]
  }

export const shortcuts = [
  { text: '基本信息', icon: 'man', route: 'addList', keys: ['id', 'familyId'] },
  { text: '家庭成员', icon: 'family', route: 'homeMember', keys: ['id', 'familyId'] },
  { text: '车辆信息', icon: 'car', route: 'carinfo', keys: ['id'] },
  { text: '保单管理', icon: 'policy', route: 'prodInfo', keys: ['id', 'customerName'] },
  { text: '服务记录', icon: 'note', route: 'service-list', keys: ['id'] },
  { text: '客户动态', icon: 'clock', route: 'news', keys: ['weixinOpenId'] },
  { text: '证件资料', icon: 'idCard', route: 'informationAdmission', keys: ['id'] },
] as const

const get = <Data>(path: string, query: Record<string, unknown>) =>
  succeeded(http.get<Envelope<Data>>(customerServer + path, query))

/** Products of some kinds. */
const useSuggestions = () =>
  usePagedList<CatalogueProduct, { types: string }, CatalogueProduct[]>(
    ({ types }) => http.post(productServer + '/api/product/productType', { productTypeArry: types }, formBody),
    { rows: (products) => products.map((product) => completeProduct(product, serviceRoot)) },
  )

export function useCustomerDetail(page: Page) {
  const { id } = page.query
  const listed = customerToOpen.take()
  // Whose page was left before it was drawn still stands there.
  const customer = shallowRef<ShownCustomer>(listed && sameCode(listed.id, id) ? listed : {})
  const members = shallowRef<MemberCover[]>([])
  const state = ref<'loading' | 'failed' | 'ready'>('loading')
  const suggestions = useSuggestions()
  /** 0 shows the whole family, 1 its first member. */
  const tab = ref(0)
  const member = computed(() => members.value[tab.value - 1])
  const customerTab = offeredByTab<CustomerTab>('/pages/threeP/customer/list')
  let latest = 0
  /** What the list showed is not all that the pages above need. */
  let isKnown = false

  async function load() {
    const record = await get<ShownCustomer | null>('/MarketCustomer/selectOne', { id })
    // Of a customer who is gone there may be none.
    if (!record?.data) return
    const { familyId } = record.data
    const family = await get<MemberCover[] | null>('/MarketCustomerFamily/selectFamilyAnalyse', { id, familyId })
    return { record: record.data, family: family?.data }
  }

  /** Only the newest reload counts. */
  async function reload() {
    const request = ++latest
    state.value = 'loading'
    const loaded = await load()
    if (request !== latest) return
    state.value = loaded?.family === undefined ? 'failed' : 'ready'
    if (!loaded) return
    isKnown = true
    customer.value = loaded.record
    const { customerName, customerPhone, customerBirthday } = loaded.record
    customerTab?.showCustomer?.(id, { customerName, customerPhone, customerBirthday })
    if (loaded.family === undefined) return
    members.value = inOrder(loaded.family ?? [], id)
    if (!member.value) tab.value = 0
  }

  const missing = computed(() => member.value && missingTypes(member.value).join())
  watch(missing, (types) => {
    suggestions.clear()
    if (types) suggestions.start({ types })
  })

  async function open(route: string, keys: readonly string[]) {
    if (!isKnown) await page.during(reload())
    if (!isKnown || !isOnTop(page)) return
    const known: Record<string, unknown> = { ...customer.value, id }
    // The page of the customer's visits knows them by what WeChat calls them.
    const query = keys.map((key) => [key === 'weixinOpenId' ? 'id' : key, String(known[key] ?? '')])
    navigateTo(`/pages/threeP/customer/${route}`, Object.fromEntries(query))
  }

  const openReport = () => {
    const { familyId = '', customerName = '' } = customer.value
    navigateTo('/pages/threeP/customer/homeAnalysis', { customerId: id, familyId, customerName })
  }

  async function remove() {
    const isGone = await removeRecord(page, {
      question: `确定删除客户${customer.value.customerName ?? ''}吗？删除后无法恢复。`,
      send: () => customerService(page).get('/MarketCustomer/delete', { id }),
      reload: () => customerTab?.reload?.(),
      notice: '操作成功',
    })
    if (isGone && isOnTop(page)) navigateBack()
  }

  const copyNickname = () => copyText(customer.value.weixinNickname ?? '')

  page.offer({ reload } satisfies CustomerDetail)
  // The pages above change what the family is covered for.
  page.onShow(reload)

  return {
    customer,
    members,
    member,
    state,
    tab,
    suggestions,
    reload,
    open,
    openReport,
    remove,
    copyNickname,
  }
}
