import { useSheet } from '@/components/application/useSheet'
import type { Level } from '@/domain/application/values'
import type { OccupationEntry } from '@/domain/occupations'
import type { Region } from '@/domain/regions'

/** What answers are picked from. All fields share these, drawn by FormPickers. */
export const usePickers = () => ({
  options: useSheet<{ title: string; names: string[]; chosen?: number }, number>(),
  days: useSheet<{ title: string; day?: string; earliest: string; latest?: string }, string>(),
  places: useSheet<{ areas: Region[] }, Level[]>(),
  /** `classes`: the product's occupations are asked for anew when these have changed. */
  occupations: useSheet<{ productId: string; classes: string }, OccupationEntry>(),
})
