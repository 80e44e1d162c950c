import type { ProductForm } from '..'

/** A year that begins within a month. */
export const yearFromTomorrow: ProductForm['cover'] = {
  from: [1, 30],
  days: 364,
  titles: { term: '保险期限', start: '保险起期', end: '保险止期' },
}
