import { shallowReactive } from 'vue'

/** What lies over every page: a short notice, an indicator that something is under way, and a dialog. */
export const notices = shallowReactive({ notice: '', success: false, waiting: '', asking: false })

let fading: ReturnType<typeof setTimeout>

/** Shows a text for a moment; the next one takes its place. */
export function showNotice(text: string | undefined, { duration = 1500, success = false } = {}) {
  clearTimeout(fading)
  notices.notice = text ?? ''
  notices.success = success
  fading = setTimeout(() => (notices.notice = ''), duration)
}

/** Blocks every touch under a busy indicator. Called again, it changes the indicator's title. */
export function showWaiting(title: string) {
  notices.waiting = title
}

export function hideWaiting() {
  notices.waiting = ''
}

export interface Question {
  title?: string
  text: string
  /** Without a cancel button the only answer is yes. */
  cancel?: boolean
  /** The yes button doesn't stand out. */
  plain?: boolean
  /** The words of the no and the yes button, where no is an answer like any other: back doesn't give it. */
  buttons?: [no: string, yes: string]
}

let questions: Promise<unknown> = Promise.resolve()
let dismiss: (() => void) | undefined

/** Asks in a dialog and gives the answer. Dialogs wait for one another. */
export function ask(question: Question): Promise<boolean> {
  const answer = questions.then(async () => {
    const dismissed = new Promise<boolean>((resolve) => {
      dismiss = () => question.cancel !== false && !question.buttons && resolve(false)
    })
    // Before the dialog's code is there: a second tap must not ask again.
    notices.asking = true
    try {
      const { closeDialog, openDialog } = await import('./frame/dialog')
      const answer = await Promise.race([openDialog(question), dismissed])
      closeDialog()
      return answer
    } finally {
      notices.asking = false
      dismiss = undefined
    }
  })
  questions = answer.catch(() => {})
  return answer
}

/** Tells something that the agent has to acknowledge. */
export async function tell(text: string, title?: string) {
  await ask({ title, text, cancel: false })
}

/** The system's back action answers an open dialog with no, if it may be answered so. False when none is open. */
export function dismissDialog() {
  const open = dismiss !== undefined
  dismiss?.()
  return open
}
