import { computed, ref, shallowRef } from 'vue'
import { productServer } from '@/config'
import { isGroup, occupationEntry, type Occupation, type OccupationEntry } from '@/domain/occupations'
import { http, succeeded, type Envelope } from '@/http'
import type { Page } from '@/page'

/** Those of a product whose name holds the text, with their groups; without a text all of them. `level`: "1,2" */
export function requestOccupations(productId: string, name = '', level = '') {
  const query = { prodId: productId, name, level }
  return http.post<Envelope<Occupation[]>>(productServer + '/api/InsuredArea/selectChildrenCareer', query)
}

export type OccupationPickerState = ReturnType<typeof useOccupationPicker>

/**
 * What is shown of the picker, and the walk through the tree. `pick` gets every occupation tapped on it; only those of
 * the `classes` are offered.
 */
export function useOccupationPicker(
  page: Page,
  productId: () => string,
  pick: (entry: OccupationEntry) => void,
  classes: () => string | undefined = () => undefined,
) {
  const shown = ref<'drawer' | 'search'>()
  /** Without them no occupation is judged. */
  const acceptedClasses = ref<string>()

  const tree = shallowRef<Occupation[]>([])
  const failed = ref(false)
  /** The classes in the tree. */
  let held: string | undefined
  /** The groups that were opened, from the top down. */
  const path = shallowRef<Occupation[]>([])
  const level = computed(() => path.value.at(-1)?.apiProdCareers ?? tree.value)
  const tapped = shallowRef<Occupation>()

  async function open(accepted?: string) {
    acceptedClasses.value = accepted
    path.value = []
    tapped.value = undefined
    shown.value = 'drawer'
    if (!tree.value.length || classes() !== held) await load()
  }

  async function load() {
    const wanted = classes()
    tree.value = []
    failed.value = false
    const reply = await page.during(succeeded(requestOccupations(productId(), '', wanted)))
    held = wanted
    tree.value = reply?.data ?? []
    failed.value = !reply?.data
  }

  function close() {
    shown.value = undefined
  }

  function tap(node: Occupation) {
    const walked = [...path.value, node]
    if (isGroup(node)) {
      path.value = walked
      return
    }
    tapped.value = node
    pick(occupationEntry(walked))
  }

  function goUp() {
    path.value = path.value.slice(0, -1)
    tapped.value = undefined
  }

  return { shown, acceptedClasses, failed, path, level, tapped, open, load, close, tap, goUp }
}
