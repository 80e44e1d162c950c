/** The dialog's code and style, fetched when the first one opens. */
import 'vant/es/dialog/style/index'
import { showDialog } from 'vant/es/dialog'
import type { Question } from '@/notices'

export { closeDialog } from 'vant/es/dialog'

export function openDialog({ title = '提示', text, cancel = true, plain, buttons = ['取消', '确定'] }: Question) {
  const answer = showDialog({
    title,
    message: text,
    showCancelButton: cancel,
    cancelButtonText: buttons[0],
    confirmButtonText: buttons[1],
    confirmButtonColor: plain ? '#000' : undefined,
    closeOnPopstate: false,
  })
  return answer.then(
    () => true,
    () => false,
  )
}
