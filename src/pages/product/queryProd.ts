import { useProductList } from '@/components/catalogue/useProductList'
import { useProductRouting } from '@/components/catalogue/useProductRouting'
import { navigateBack } from '@/navigator'
import type { Page } from '@/page'

export function useProductSearch(page: Page) {
  const { popup, openProduct } = useProductRouting()
  const products = useProductList()

  const search = (prodName: string) => (prodName ? products.start({ prodName }) : products.clear())

  // The field is there before the page's code is: what has been typed by then counts too.
  page.onLoad(() => search(page.bar.search))
  page.onSearch(search)
  page.onSearchConfirm(search)
  page.onBarButton(() => navigateBack())

  return { products, popup, openProduct }
}
