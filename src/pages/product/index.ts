import { ref, shallowRef } from 'vue'
import { useProductList } from '@/components/catalogue/useProductList'
import { useProductRouting } from '@/components/catalogue/useProductRouting'
import { loadMissing } from '@/components/shie/platform'
import { customerServer, serviceRoot } from '@/config'
import type { CatalogueProduct } from '@/domain/catalogue'
import { sameCode } from '@/domain/codes'
import { carSettings, seenMessages } from '@/handover'
import { formBody, http, succeeded, type Envelope } from '@/http'
import { isOnTop, navigateTo } from '@/navigator'
import { toast } from '@/prompts'
import { shown, type Page } from '@/page'
import analysis from '@/static/img/index/analysis.svg'
import car from '@/static/img/index/car.svg'
import customers from '@/static/img/index/customers.svg'
import family from '@/static/img/index/family.svg'
import plan from '@/static/img/index/plan.svg'
import { openWeb } from '@/web'

export const shortcuts = [
  { text: '车险报价', picture: car, action: openCarQuotes },
  { text: '产品分析', picture: analysis, action: toPage('/pages/threeP/prospectus/contrast') },
  { text: '个人计划', picture: plan, action: toPage('/pages/threeP/prospectus/index') },
  { text: '家庭计划', picture: family, action: toPage('/pages/threeP/prospectus/indexHome') },
  { text: '客户动态', picture: customers, action: toPage('/pages/threeP/customer/dynamic') },
]

export const productTabs = [
  { text: '热门产品', modeType: 'R' },
  { text: '新品', modeType: 'X' },
]

function toPage(route: string) {
  return () => navigateTo(route)
}

/** Right after a sign-in on a slow link the settings may still be on their way, or have got lost on it. */
async function openCarQuotes(page: Page) {
  const loading = loadMissing()
  if (loading) await page.during(loading)
  if (!isOnTop(page)) return
  if (carSettings.insurers.read()) navigateTo('/pages/shie/index')
  else toast('无法进行车险下单，请进行车险相关配置')
}

/** A banner or a headline. One that leads to a product may carry the product's own fields. */
interface News extends Partial<CatalogueProduct> {
  /** "2" leads to a product, "1" and "3" lead nowhere, anything else to a web page. */
  newsType: string
  /** The product's id or the page's address. */
  relateId?: string
  imageUrl?: string
}

/** What the news service calls them. */
const contentTypes = { banners: 1, headlines: 2 }

export function useHome(page: Page) {
  const { popup, openProduct } = useProductRouting()
  const products = useProductList(4)
  const current = ref(0)
  // Nothing until it is known whether there are any.
  const banners = shallowRef<News[]>()
  const headlines = shallowRef<News[]>()
  /** There is a message that the agent hasn't seen. */
  const hasUnseen = ref(false)

  const loadProducts = () => products.start({ modeType: productTabs[current.value].modeType })

  function changeTab(index: number) {
    if (index === current.value) return products.retry()
    current.value = index
    return loadProducts()
  }

  async function loadNews(contentType: number, list: typeof headlines) {
    const query = { page: 1, size: 5, contentType }
    const asked = http.post<Envelope<{ list?: News[] }>>(customerServer + '/news/queryAll', query, formBody)
    const reply = await succeeded(asked)
    if (!reply) return void (list.value ??= [])

    const news = reply.data?.list ?? []
    for (const item of news) if (item.imageUrl) item.imageUrl = serviceRoot + item.imageUrl
    list.value = news
  }

  function openNews(item: News) {
    if (!item.relateId || ['1', '3'].includes(String(item.newsType))) return
    if (sameCode(item.newsType, '2')) return openProduct({ ...item, id: item.relateId })
    openWeb(item.relateId)
  }

  /** The first check on a phone only notes the newest message; the message centre notes what it has shown. */
  async function checkMessages() {
    const address = customerServer + '/MarketMessageCenter/queryAll'
    const asked = http.get<Envelope<{ list?: { id: string }[] }>>(address, { page: 1, size: 10, messageType: '' })
    const result = await asked.catch(() => undefined)
    if (!result) return
    if (!sameCode(result.data?.code, 200)) return

    const newest = result.data.data?.list?.[0]
    const seen = seenMessages.newest.read()
    if (!newest) seenMessages.newest.remove()
    else if (seen) hasUnseen.value = !sameCode(seen, newest.id)
    else seenMessages.newest.write(String(newest.id))
  }

  page.onLoad(loadProducts)
  page.onShow(async () => {
    // To send three requests takes a phone as long as to draw the page, which is here again already.
    await shown()
    await Promise.all([
      loadNews(contentTypes.banners, banners),
      loadNews(contentTypes.headlines, headlines),
      checkMessages(),
    ])
  })

  return { banners, headlines, hasUnseen, current, products, popup, changeTab, openNews, openProduct }
}
