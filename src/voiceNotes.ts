import { exchange, parseBody } from './http'
import { toast, tell } from './prompts'
import { createPlayer, createRecorder, type Recorder } from './platform/recorder'

/* No page uses any of this yet. */

/** Voice notes, recorded by holding a button, and playback: shared by all who load it. */
export const voiceNotes = {
  /** Where the last finished recording lies. */
  src: '',
  /** How long the running recording has lasted. */
  seconds: 0,
  timer: undefined as ReturnType<typeof setInterval> | undefined,
  recorder: undefined as Recorder | undefined,
  player: undefined as HTMLAudioElement | undefined,
  context: undefined as HTMLMediaElement | undefined,

  prepare() {
    voiceNotes.recorder = createRecorder({
      onStop(path) {
        voiceNotes.src = path
        voiceNotes.tip('录音完成！')
      },
      onError: () => voiceNotes.tip('录音失败！'),
    })
    voiceNotes.player = createPlayer(() => voiceNotes.tip('播放录音失败！'))
  },

  tip(text: string) {
    tell(text, '提示')
  },

  start() {
    clearInterval(voiceNotes.timer)
    voiceNotes.timer = setInterval(() => voiceNotes.seconds++, 1000)
    voiceNotes.recorder?.start()
  },

  end() {
    clearInterval(voiceNotes.timer)
    voiceNotes.recorder?.stop()
    if (voiceNotes.seconds === 0) voiceNotes.tip('点击无效！请按住说话')
    voiceNotes.seconds = 0
  },

  /** Takes the page's audio element with this id for `play` and `pause`. */
  useElement(id: string) {
    voiceNotes.context = document.getElementById(id) as HTMLMediaElement
  },

  pause() {
    voiceNotes.context?.pause()
  },

  play() {
    voiceNotes.context?.play()
  },
}

interface PlainRequest {
  url: string
  data?: Record<string, string>
}

function tellFailure() {
  toast('失败', { duration: 2000, success: true })
}

/** Requests without a sign-in. */
export const plainRequests = {
  async get({ url, data }: PlainRequest) {
    const query = new URLSearchParams(data).toString()
    try {
      return parseBody((await exchange(query ? `${url}?${query}` : url)).text)
    } catch (error) {
      tellFailure()
      throw error
    }
  },

  /** Asks for a verification code. */
  async requestCode({ url, data }: PlainRequest) {
    const headers = { 'Content-type': 'application/json' }
    try {
      const { state } = await exchange(url, { method: 'POST', headers, body: JSON.stringify(data) })
      console.debug('requestCode', state)
    } catch {
      tellFailure()
    }
  },

  async modifyPassword() {
    throw new Error('The password is changed on its own page')
  },
}
