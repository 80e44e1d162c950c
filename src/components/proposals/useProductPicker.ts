import { computed, reactive, shallowRef, watch } from 'vue'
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
  /** For whom the list is open. What was picked is for that time only, whoever it is opened for next. */
  const opening = shallowRef<{ bundle: Group; isPricing?: boolean }>()
  const shown = computed({ get: () => opening.value !== undefined, set: () => (opening.value = undefined) })

  const query = () =>
    products.start({ modeType: filter.type.modeType, prodSort: filter.kind.prodSort, prodName: filter.name })
  watch(filter, query)
  page.onLoad(query)

  const showAll = () => Object.assign(filter, all)

  function open(bundle: Group) {
    opening.value = { bundle }
    products.retry()
  }

  async function pick(product: CatalogueProduct) {
    const picking = opening.value
    // On its way out the list still takes the second of two quick taps.
    if (!picking || picking.isPricing) return
    const { bundle } = picking
    if (bundle.entries.some((entry) => entry.product.id === product.id)) return toast('此产品已选择')
    picking.isPricing = true
    const entry = await entries.quote(product).finally(() => (picking.isPricing = false))
    // Who has closed the list meanwhile doesn't want it any more.
    if (!entry || opening.value !== picking) return
    opening.value = undefined
    await entries.add(bundle, entry)
  }

  return { products, filter, shown, query, showAll, open, pick }
}
