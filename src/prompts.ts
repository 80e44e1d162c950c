import { computed, shallowReactive, watch } from 'vue'
import { pause } from './domain/timing'

/** What lies over every page: a short notice, an indicator that something is under way, and a dialog. */
export const prompts = shallowReactive({
  toast: '',
  success: false,
  waiting: '',
  /** Something else has only just come before the agent. */
  fresh: false,
  /** What the page on screen asks. Each page has its own questions, and they go with it: nobody answers them then. */
  questions: shallowReactive<Asked[]>([]),
  /** Whether a dialog is open. */
  get asking() {
    return openQuestion.value !== undefined
  },
})

let fading: ReturnType<typeof setTimeout>
/** While a success is read that leads away. */
let reading: Promise<void> | undefined

/** Shows a text for a moment; the next one takes its place. */
export function toast(text: string | undefined, { duration = 1500, success = false } = {}): void {
  // What loads below meanwhile may fail: the success would pass for a failure.
  if (reading) return void reading.then(() => toast(text, { duration, success }))
  clearTimeout(fading)
  prompts.toast = text ?? ''
  prompts.success = success
  fading = setTimeout(() => (prompts.toast = ''), duration)
}

/** Shows a success, and ends when its notice does: what follows may lead away. */
export async function showSuccess(text: string, duration: number) {
  toast(text, { duration, success: true })
  reading = pause(duration)
  await reading
  reading = undefined
}

/** Blocks every touch under a busy indicator. Called again, it changes the indicator's title. */
export function showWaiting(title: string) {
  prompts.waiting = title
}

export function hideWaiting() {
  prompts.waiting = ''
}

export interface Question {
  title?: string
  text: string
  /** Whom and what the question concerns, below it. */
  about?: string
  /** Without a cancel button the only answer is yes. */
  cancel?: boolean
  /** The yes button doesn't stand out. */
  plain?: boolean
  /** The words of the no and the yes button, where no is an answer like any other: back doesn't give it. */
  buttons?: [no: string, yes: string]
}

/** A question that waits for its answer. */
export interface Asked {
  question: Question
  /** What the system's back action answers. */
  back?: boolean
  resolve: (answer: boolean) => void
  reject: (error: unknown) => void
}

/** The questions that stay whatever page is on screen. */
export const lasting = shallowReactive<Asked[]>([])

/** The one whose dialog is open. */
export const openQuestion = computed((): Asked | undefined => lasting[0] ?? prompts.questions[0])

function pose(question: Question, back: boolean | undefined, questions: Asked[]) {
  return new Promise<boolean>((resolve, reject) => questions.push({ question, back, resolve, reject }))
}

/** Takes the open question off its page. One that was left meanwhile stays without an answer. */
function take(asked: Asked) {
  if (asked === openQuestion.value) return (lasting.length ? lasting : prompts.questions).shift()
}

let dialog: typeof import('./frame/dialog') | undefined

async function draw(asked?: Asked) {
  if (!asked) return dialog?.closeDialog()
  try {
    dialog ??= await import('./frame/dialog')
    if (asked !== openQuestion.value) return
    const answer = await dialog.openDialog(asked.question)
    take(asked)?.resolve(answer)
  } catch (error) {
    take(asked)?.reject(error)
  }
}
watch(openQuestion, draw, { flush: 'sync' })

/**
 * Asks in a dialog and gives the answer. Dialogs of a page wait for one another. When the agent leaves the page or is
 * signed out, there is no answer: what waits for it never goes on. The page is the one on screen; another one, such as
 * a page whose reply comes late, asks by its own `page.ask`.
 */
export function ask(question: Question, questions = prompts.questions) {
  const back = question.cancel === false || question.buttons ? undefined : false
  return pose(question, back, questions)
}

/** Tells something that the agent has to acknowledge. */
export async function tell(text: string, title?: string, questions = prompts.questions) {
  await pose({ title, text, cancel: false }, true, questions)
}

/** The system's back action answers an open dialog, if it may be answered so. False when none is open. */
export function dismissDialog() {
  const asked = openQuestion.value
  if (asked?.back !== undefined) take(asked)?.resolve(asked.back)
  return asked !== undefined
}
