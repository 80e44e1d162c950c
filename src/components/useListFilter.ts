import { computed, reactive, ref, shallowRef } from 'vue'
import type { Line } from '@/components/rows/line'
import type { NamedCode } from '@/domain/codes'
import { hideBoard } from '@/platform/keyboard'
import { toast } from '@/prompts'

export type Filter = Record<string, string>

/** What an agent can narrow a list by. */
export interface FilterFields {
  texts: Line<Filter>[]
  /** One of several codes, or none. */
  choice?: { title: string; field: string; options: () => NamedCode[] }
  /** What happened between two days: "出单". The agent names both, or neither. */
  period?: string
}

export type ListFilter = ReturnType<typeof useListFilter>

export const periodLines = (what: string): Line<Filter>[] => [
  {
    title: `${what}开始时间`,
    field: 'startDate',
    kind: 'day',
    hint: '开始时间',
    days: ({ endDate }) => ({ latest: endDate || undefined }),
  },
  {
    title: `${what}结束时间`,
    field: 'endDate',
    kind: 'day',
    hint: '结束时间',
    days: ({ startDate }) => ({ earliest: startDate || undefined }),
  },
]

function periodFault({ startDate, endDate }: Filter) {
  if (startDate && !endDate) return '请选择结束时间'
  if (endDate && !startDate) return '请选择开始时间'
}

function emptyFilter({ texts, choice, period }: FilterFields): Filter {
  const fields = [...texts, ...(choice ? [choice] : []), ...(period ? periodLines(period) : [])]
  return Object.fromEntries(fields.map(({ field }) => [field, '']))
}

/** What the agent looks for in a list, which `reload` asks for anew. Drawn by `FilterDrawer.vue`. */
export function useListFilter(fields: FilterFields | undefined, reload: () => unknown) {
  const filter = reactive(fields ? emptyFilter(fields) : {})
  /** The filter whose rows are shown: further pages follow it, whatever the agent has changed since. */
  const asked = shallowRef<Filter>({})

  const takeFilter = () => void (asked.value = { ...filter })
  const clearFilter = () => fields && Object.assign(filter, emptyFilter(fields))

  /** What the list is narrowed by, in words. */
  const summary = computed(() => {
    if (!fields) return ''
    const { texts, choice } = fields
    const { startDate, endDate } = asked.value
    const chosen = choice?.options().find(({ code }) => code === asked.value[choice.field])
    const period = startDate && `${startDate} 至 ${endDate}`
    return [...texts.map(({ field }) => asked.value[field]), period, chosen?.name].filter(Boolean).join('、')
  })

  function showAll() {
    clearFilter()
    return reload()
  }

  const showFilter = ref(false)
  function applyFilter() {
    hideBoard()
    const fault = periodFault(filter)
    if (fault) return toast(fault, { duration: 3000 })
    showFilter.value = false
    return reload()
  }

  return { filter, asked, takeFilter, clearFilter, summary, showAll, showFilter, applyFilter }
}
