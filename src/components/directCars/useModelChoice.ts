import { shallowReactive } from 'vue'
import type { ModelSearch } from '@/domain/directCars/models'
import type { CarModel, DirectQuote } from '@/domain/directCars/quote'
import { oneAtATime } from '@/domain/timing'
import { isOnTop } from '@/navigator'
import type { Page } from '@/page'
import { hideBoard } from '@/platform/keyboard'
import { toast } from '@/prompts'
import { carService } from '@/services'

/** The model of the quote's car as the insurer knows it: searched for, then chosen from a list. */
export function useModelChoice(
  page: Page,
  quote: DirectQuote,
  search: ModelSearch,
  isChosen: boolean,
  taken: (model: CarModel) => void,
) {
  const once = oneAtATime()

  const models = shallowReactive({
    /** The car has its model. */
    isChosen,
    isOpen: false,
    found: [] as CarModel[],
    /** How many pages of them have come, and whether these are all. */
    pages: 0,
    isComplete: true,

    search: once(async () => {
      hideBoard()
      const missing = search.needs.find(([field]) => !quote.carInfo[field])
      if (missing) return toast(missing[1])
      if (!(await load(1)) || !isOnTop(page)) return
      if (models.found.length) models.isOpen = true
      else toast('暂无符合车型')
    }),

    more: once(async () => {
      if (!models.isComplete) await load(models.pages + 1)
    }),

    close: () => void (models.isOpen = false),

    take(model: CarModel) {
      Object.assign(quote.carInfo, search.taken(model))
      Object.assign(models, { isChosen: true, isOpen: false })
      taken(model)
    },
  })

  async function load(number: number) {
    const { method, path, values } = search.request(quote, number)
    const reply = await carService(page)[method](path, values, '系统错误')
    if (!reply) return false
    const data = reply.data as never
    const found = search.models(data)
    Object.assign(models, {
      found: number === 1 ? found : [...models.found, ...found],
      pages: number,
      isComplete: search.isLast?.(data, number) ?? true,
    })
    return true
  }

  return models
}
