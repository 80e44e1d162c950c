import { shallowRef } from 'vue'

/**
 * A sheet that many fields share. Each opening hands over what is asked and gets the answer back; a sheet that is
 * closed without one leaves nothing behind.
 */
export function useSheet<Question, Answer>() {
  const question = shallowRef<Question>()
  const shown = shallowRef(false)
  let settle: (answer?: Answer) => void = () => {}

  function open(asked: Question) {
    settle()
    question.value = asked
    shown.value = true
    return new Promise<Answer | undefined>((resolve) => (settle = resolve))
  }

  function close(answer?: Answer) {
    shown.value = false
    settle(answer)
  }

  return { question, shown, open, close }
}
