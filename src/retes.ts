import { exchange, parseBody } from './http'
import { toast, tell } from './prompts'
import { createPlayer, createRecorder, type Recorder } from './platform/recorder'

interface PlainRequest {
  url: string
  data?: Record<string, string>
}

function tellFailure() {
  toast('失败', { duration: 2000, success: true })
}

/**
 * Voice notes recorded by holding a button, playback, and requests without a sign-in: shared by all who load it, which no
 * page does yet.
 */
export const retes = {
  /** Where the last finished recording lies. */
  src: '',
  /** How long the running recording has lasted. */
  seconds: 0,
  timer: undefined as ReturnType<typeof setInterval> | undefined,
  recorder: undefined as Recorder | undefined,
  player: undefined as HTMLAudioElement | undefined,
  context: undefined as HTMLMediaElement | undefined,

  audio_management() {
    retes.recorder = createRecorder({
      onStop(path) {
        retes.src = path
        retes.tip('录音完成！')
      },
      onError: () => retes.tip('录音失败！'),
    })
    retes.player = createPlayer(() => retes.tip('播放录音失败！'))
  },

  tip(text: string) {
    tell(text, '提示')
  },

  startRecode() {
    clearInterval(retes.timer)
    retes.timer = setInterval(() => retes.seconds++, 1000)
    retes.recorder?.start()
  },

  endRecode() {
    clearInterval(retes.timer)
    retes.recorder?.stop()
    if (retes.seconds === 0) retes.tip('点击无效！请按住说话')
    retes.seconds = 0
  },

  /** Takes the page's audio element with this id for `bofang` and `zanting`. */
  audio_ctx(id: string) {
    retes.context = document.getElementById(id) as HTMLMediaElement
  },

  zanting() {
    retes.context?.pause()
  },

  bofang() {
    retes.context?.play()
  },

  async get_request({ url, data }: PlainRequest) {
    const query = new URLSearchParams(data).toString()
    try {
      return parseBody((await exchange(query ? `${url}?${query}` : url)).text)
    } catch (error) {
      tellFailure()
      throw error
    }
  },

  /** Asks for a verification code. */
  async get_yzm({ url, data }: PlainRequest) {
    const headers = { 'Content-type': 'application/json' }
    try {
      const { state } = await exchange(url, { method: 'POST', headers, body: JSON.stringify(data) })
      console.debug('get_yzm', state)
    } catch {
      tellFailure()
    }
  },

  async modifyPassword() {
    throw new Error('The password is changed on its own page')
  },
}
