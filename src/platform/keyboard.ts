/** The soft keyboard belongs to the focused field, on a phone as in a browser. */
export function hideBoard() {
  const focused = document.activeElement
  if (focused instanceof HTMLElement && focused.matches('input, textarea')) focused.blur()
}

/** "完成" leaves the field, unless the key ends only the word that is being composed. */
export function leaveByEnter(event: KeyboardEvent) {
  if (event.isComposing || event.keyCode === 229) return
  event.preventDefault()
  hideBoard()
}

/** Keeps the focused field in sight when the keyboard takes its part of the screen. */
export function followKeyboard() {
  function reveal() {
    const field = document.activeElement
    if (field?.matches('textarea, input:not([type=checkbox], [type=radio])')) field.scrollIntoView({ block: 'nearest' })
  }
  addEventListener('resize', reveal)
  addEventListener('focusin', reveal)
}

/** A tap that leaves a field reaches what it was meant for, before something covers the page. */
export const tapDone = () => new Promise((resolve) => setTimeout(resolve))
