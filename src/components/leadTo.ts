/** Brings a row into sight and lets it light up. */
export function leadTo(row: HTMLElement | null) {
  row?.scrollIntoView({ block: 'center' })
  row?.animate({ background: ['rgb(225 71 69 / 14%)', 'transparent'] }, 1500)
}
