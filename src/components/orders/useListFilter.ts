import { computed, reactive, ref, shallowRef } from 'vue'
import type { Line } from '@/components/rows/line'
import type { NamedCode } from '@/domain/codes'
import { toast } from '@/prompts'

export type Filter = Record<string, string>

/** What an agent can narrow a list by. */
export interface FilterFields {
  texts: Line<Filter>[]
  /** One of several codes, or none. */
  choice: { title: string; field: string; options: () => NamedCode[] }
  /** Stand below the choice. */
  days?: Line<Filter>[]
  /** Why it can't be asked for so. */
  fault?: (filter: Filter) => string | undefined
}

export type ListFilter = ReturnType<typeof useListFilter>

const fieldsOf = ({ texts, choice, days = [] }: FilterFields) => [...texts, choice, ...days].map(({ field }) => field)

const emptyFilter = (fields: FilterFields): Filter => Object.fromEntries(fieldsOf(fields).map((field) => [field, '']))

/** What the agent looks for in a list, which `reload` asks for anew. Drawn by `FilterDrawer.vue`. */
export function useListFilter(fields: FilterFields | undefined, reload: () => void) {
  const filter = reactive(fields ? emptyFilter(fields) : {})
  /** The filter whose rows are shown: further pages follow it, whatever the agent has changed since. */
  const asked = shallowRef<Filter>({})

  const takeFilter = () => void (asked.value = { ...filter })
  const clearFilter = () => fields && Object.assign(filter, emptyFilter(fields))

  /** What the list is narrowed by, in words. */
  const summary = computed(() => {
    if (!fields) return ''
    const { texts, choice, days = [] } = fields
    const chosen = choice.options().find(({ code }) => code === asked.value[choice.field])
    return [...[...texts, ...days].map(({ field }) => asked.value[field]), chosen?.name].filter(Boolean).join('、')
  })

  function showAll() {
    clearFilter()
    reload()
  }

  const showFilter = ref(false)
  function applyFilter() {
    const fault = fields?.fault?.(filter)
    if (fault) return toast(fault, { duration: 3000 })
    showFilter.value = false
    reload()
  }

  return { filter, asked, takeFilter, clearFilter, summary, showAll, showFilter, applyFilter }
}
