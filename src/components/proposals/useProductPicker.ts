import { reactive, ref, watch } from 'vue'
import { useProductList } from '@/components/catalogue/useProductList'
import { productKinds, productTypes, type CatalogueProduct } from '@/domain/catalogue'
import type { Bundle } from '@/domain/proposals/entries'
import { toast } from '@/prompts'
import type { Page } from '@/page'
import type { PricedEntry } from './pricedEntry'
import type { Entries } from './useEntries'

export type ProductPicker = Omit<ReturnType<typeof useProductPicker>, 'open'>

/** The products that can stand in a proposal book, and the way of one of them into it. */
export function useProductPicker<Group extends Bundle<PricedEntry>>(page: Page, entries: Entries<Group>) {
  const products = useProductList(100, 'productPlanList')
  const all = { type: productTypes[0], kind: productKinds[0], name: '' }
  const filter = reactive({ ...all })
  const shown = ref(false)
  let bundle: Group
  /** The picked product is being priced. */
  let waiting = false

  const query = () =>
    products.start({ modeType: filter.type.modeType, prodSort: filter.kind.prodSort, prodName: filter.name })
  watch(filter, query)
  page.onLoad(query)

  const showAll = () => Object.assign(filter, all)

  function open(into: Group) {
    bundle = into
    shown.value = true
    products.retry()
  }

  async function pick(product: CatalogueProduct) {
    // On its way out the list still takes the second of two quick taps.
    if (waiting || !shown.value) return
    const into = bundle
    if (into.entries.some((entry) => entry.product.id === product.id)) return toast('此产品已选择')
    waiting = true
    const entry = await entries.quote(product).finally(() => (waiting = false))
    // Who has closed the list meanwhile, or opened it for another bundle, doesn't want it any more.
    if (!entry || !shown.value || into !== bundle) return
    shown.value = false
    await entries.add(into, entry)
  }

  return { products, filter, shown, query, showAll, open, pick }
}
