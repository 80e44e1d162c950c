import type { InputRule } from './question'

/** A blank text counts as 0. */
export const isNumber = (text: string) => !Number.isNaN(Number(text))

const notNumber = ({ section }: { section: string }) => `${section}第一项中年收入只能输入数字`

/** A yearly income in 万元. A high one is to be confirmed; what is no number stops the notice in the end. */
export const income: InputRule = {
  remark(typed) {
    const { text, person } = typed
    if (!isNumber(text)) return { text: notNumber(typed) }
    if (Number(text) >= 100) return { text: `${person}年收入为：${text}万元请确认`, dialog: true }
  },
  refusal: (typed) => (isNumber(typed.text) ? undefined : notNumber(typed)),
  refusesLast: true,
}
