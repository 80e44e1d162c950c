/** Brings a row into sight and lets it light up. */
export function leadTo(row: HTMLElement | null) {
  row?.scrollIntoView({ block: 'center' })
  // Over the row's own ground.
  row?.animate(
    { boxShadow: ['rgb(225 71 69 / 14%)', 'transparent'].map((colour) => `inset 0 0 0 100vmax ${colour}`) },
    1500,
  )
}
