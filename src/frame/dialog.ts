/** The dialog's code and style, fetched when the first one opens. */
import 'vant/es/dialog/style/index'
import { showDialog } from 'vant/es/dialog'
import { h } from 'vue'
import type { Question } from '@/prompts'

export { closeDialog } from 'vant/es/dialog'

const named = (text: string, about: string) => () => [text, h('p', { class: 'about' }, about)]

export function openDialog({
  title = '提示',
  text,
  about,
  cancel = true,
  plain,
  buttons = ['取消', '确定'],
}: Question) {
  const options = {
    title,
    message: about ? named(text, about) : text,
    showCancelButton: cancel,
    cancelButtonText: buttons[0],
    confirmButtonText: buttons[1],
    confirmButtonColor: plain ? '#000' : undefined,
    closeOnPopstate: false,
    teleport: '#app',
    // Above every sheet, below the notices.
    zIndex: 2800,
  }
  return showDialog(options).then(
    () => true,
    () => false,
  )
}
