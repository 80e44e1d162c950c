import { reactive, ref, shallowRef } from 'vue'
import { relay, type Challenge } from '@/components/shie/relay'
import { readJson } from '@/domain/json'
import type { CarModel, ModelQuery } from '@/domain/shie/carModel'
import { lastCity } from '@/handover'
import { isOnTop, navigateBack, offeredByAll } from '@/navigator'
import type { Page } from '@/page'
import { hideBoard } from '@/platform/keyboard'

/** Finds the car models that the platform knows. The one that is picked goes to all pages below that take one. */
export function useModelSearch(page: Page) {
  const query = reactive({
    brand: '',
    vehicleFrameNo: '',
    industryCode: '',
    cityCode: lastCity.read()?.cityCode ?? '',
    ...(readJson(page.query.catList || '{}') as Partial<ModelQuery>),
  })
  const models = shallowRef<CarModel[]>([])
  const state = ref<'loading' | 'failed' | 'ready'>('loading')
  /** The platform wants a code before it searches, which the agent may be typing. */
  const challenge = shallowRef<Challenge>()
  const isAnswering = ref(false)

  async function ask(rpaCode?: string) {
    const answer = await relay(page, { takesCodes: true }).get<CarModel[]>('getCarModelInfo', { ...query, rpaCode })
    // What was found before has nothing to do with what was asked now.
    models.value = answer?.data ?? []
    state.value = answer ? 'ready' : 'failed'
    // After a refusal another code can be typed.
    if (!answer) return
    if (answer.message) await page.tell(answer.message)
    challenge.value = answer.challenge
  }

  function search() {
    // What is being typed counts.
    hideBoard()
    challenge.value = undefined
    isAnswering.value = false
    return ask()
  }

  function pick(model: CarModel) {
    if (!isOnTop(page)) return
    offeredByAll<(model: CarModel) => void>(page, 'takeModel').forEach((take) => take(model))
    navigateBack()
  }

  page.onLoad(() => void search())

  return { query, models, state, challenge, isAnswering, search, answer: ask, pick }
}
