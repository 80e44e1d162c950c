import { computed, reactive, ref } from 'vue'
import { boughtPlans, priceOfPlans } from '@/domain/shie/nonCar'
import { carQuote } from '@/handover'
import { navigateBack, offeredBelow } from '@/navigator'
import type { Page } from '@/page'
import type { InsurerPage } from './supplier'

/** What an insurer sells together with the car's insurance, to be bought copy by copy. */
export function useNonCarProducts(page: Page) {
  const types = reactive(carQuote.nonCar.read() ?? [])
  const bought = computed(() => boughtPlans(types))
  const total = computed(() => priceOfPlans(bought.value))

  /** What is on screen: the products of a type, and the plans of one of them. */
  const type = ref(0)
  const product = ref(0)
  const products = computed(() => types[type.value]?.products ?? [])
  const plans = computed(() => products.value[product.value]?.productPlans ?? [])

  const isReviewing = ref(false)
  /** What changes here later changes nothing there. */
  const commit = () =>
    offeredBelow<InsurerPage>(page, '/pages/shie/supplier')?.takePlans?.(bought.value.map((plan) => ({ ...plan })))

  function review() {
    commit()
    isReviewing.value = true
  }

  function clear() {
    for (const plan of bought.value) plan.insuredNum = 0
  }

  function confirm() {
    commit()
    navigateBack()
  }

  return { types, type, products, product, plans, bought, total, isReviewing, review, clear, confirm }
}
