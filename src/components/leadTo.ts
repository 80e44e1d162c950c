import { shown } from '@/page'

/** Brings a row into sight and lets it light up. */
export async function leadTo(row: HTMLElement | null) {
  if (!row) return
  // Over the row's own ground.
  row.animate(
    { boxShadow: ['rgb(225 71 69 / 14%)', 'transparent'].map((colour) => `inset 0 0 0 100vmax ${colour}`) },
    1500,
  )
  // Long lists guess the height of rows that were never in sight. Two frames later those around this one have their own.
  for (let frame = 0; frame < 3; frame++) {
    row.scrollIntoView({ block: 'center' })
    await shown()
  }
}
