/** The soft keyboard belongs to the focused field, on a phone as in a browser. */
export function hideBoard() {
  if (document.activeElement instanceof HTMLElement) document.activeElement.blur()
}
