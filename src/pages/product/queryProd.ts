import { ref, watch } from 'vue'
import { useProductList } from '@/components/catalogue/useProductList'
import { useProductRouting } from '@/components/catalogue/useProductRouting'
import { navigateBack } from '@/navigator'
import type { Page } from '@/page'

export function useProductSearch(page: Page) {
  const { popup, lifeInsurance } = useProductRouting()
  const { rows: listData, start, clear } = useProductList()
  const tips = ref('')

  // Only a search that succeeded changes the rows.
  watch(listData, (found) => (tips.value = found.length ? '' : '未搜索到相关产品'), { flush: 'sync' })

  function search(prodName: string) {
    if (prodName) return start({ prodName })
    clear()
    tips.value = ''
  }

  // The field is there before the page's code is: what has been typed by then counts too.
  page.onLoad(() => search(page.bar.search))
  page.onSearch(search)
  page.onSearchConfirm(search)
  page.onBarButton(() => navigateBack())

  return { listData, tips, popup, lifeInsurance }
}
