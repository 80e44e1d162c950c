interface RecorderEvents {
  /** The recording is finished and lies at `path`, in the sound format that the device offers. */
  onStop: (path: string) => void
  onError: () => void
}

export type Recorder = ReturnType<typeof createRecorder>

/**
 * Records from the microphone, which is open only meanwhile. No page records yet, and so the phone projects don't
 * declare the microphone: the first page that does has to add it to them.
 */
export function createRecorder({ onStop, onError }: RecorderEvents) {
  let opening: Promise<MediaRecorder | undefined> | undefined

  async function open() {
    const sound = await navigator.mediaDevices.getUserMedia({ audio: true })
    const recorder = new MediaRecorder(sound)
    recorder.ondataavailable = ({ data }) => onStop(URL.createObjectURL(data))
    recorder.onerror = () => {
      recorder.ondataavailable = null
      onError()
    }
    recorder.onstop = () => sound.getTracks().forEach((track) => track.stop())
    recorder.start()
    return recorder
  }

  return {
    start() {
      opening ??= open().catch(() => void onError())
    },
    /** Also ends a recording whose microphone is still being asked for. */
    async stop() {
      const started = opening
      opening = undefined
      const recorder = await started
      if (recorder?.state === 'recording') recorder.stop()
    },
  }
}

export function createPlayer(onError: () => void) {
  const player = new Audio()
  player.onerror = onError
  return player
}
