import { clock } from '@/shared/clock.ts'

export interface AudioRecording {
  /** An object URL of this page. */
  uri: string
  durationMs: number
  mimeType: string
}

export interface AudioRecorder {
  start(): Promise<void>
  stop(): Promise<AudioRecording>
  cancel(): Promise<void>
  isRecording(): boolean
  /** Nobody needs the recording any more: its memory is given back. */
  discard(recording: AudioRecording): void
  /** Where the platform has a permission dialog of its own. */
  ensurePermission?(): Promise<boolean>
}

interface RunningRecording {
  recorder: MediaRecorder
  /** Settles when the recorder has handed over its last piece, whoever stopped it. */
  stopped: Promise<unknown>
  microphone: MediaStream
  mimeType: string
  chunks: Blob[]
  startedAtMs: number
}

const PREFERRED_TYPES = ['audio/webm;codecs=opus', 'audio/webm', 'audio/mp4', 'audio/ogg;codecs=opus']

/** Makes one recording at a time; the microphone is open only while it runs. */
export function createAudioRecorder(): AudioRecorder {
  let current: RunningRecording | null = null
  let opening: Promise<void> | null = null
  let generation = 0

  /** Also voids a start that still waits for the microphone. */
  function takeCurrent(): RunningRecording | null {
    const recording = current
    current = null
    opening = null
    generation += 1
    return recording
  }

  async function open() {
    const startedFor = generation
    const isVoid = () => generation !== startedFor
    try {
      const microphone = await navigator.mediaDevices.getUserMedia({ audio: true })
      if (isVoid()) close(microphone)
      else current = record(microphone)
    } catch (refusal) {
      if (!isVoid()) throw refusal
    } finally {
      if (!isVoid()) opening = null
    }
  }

  async function cancel() {
    const recording = takeCurrent()
    if (recording) close(recording.microphone)
  }

  const isRecording = () => current?.recorder.state === 'recording'

  return {
    isRecording,
    cancel,
    discard: ({ uri }) => URL.revokeObjectURL(uri),

    async start() {
      requireMicrophone()
      if (isRecording()) return
      // A call or another app may have ended the last recording without us.
      if (current) await cancel()
      opening ??= open()
      await opening
    },

    async stop() {
      const recording = takeCurrent()
      if (!recording) throw new Error('[audio-recorder/h5] 未在录音')
      const { recorder, stopped, microphone, chunks, startedAtMs } = recording
      try {
        if (recorder.state !== 'inactive') recorder.stop()
        await stopped
        const durationMs = clock.now() - startedAtMs
        const mimeType = recording.mimeType || recorder.mimeType || 'audio/webm'
        return { uri: URL.createObjectURL(new Blob(chunks, { type: mimeType })), durationMs, mimeType }
      } finally {
        close(microphone)
      }
    },
  }
}

export const audioRecorder = createAudioRecorder()

function requireMicrophone() {
  if (typeof MediaRecorder === 'undefined') {
    throw new Error('[audio-recorder/h5] 当前环境不支持录音(MediaRecorder 不可用)')
  }
  if (typeof navigator.mediaDevices?.getUserMedia === 'function') return
  throw new Error(
    window.isSecureContext === false
      ? '[audio-recorder/h5] 录音需安全上下文(请用 HTTPS 打开页面)'
      : '[audio-recorder/h5] 麦克风不可用(getUserMedia 不可用或被拒绝)',
  )
}

function record(microphone: MediaStream): RunningRecording {
  try {
    const mimeType = PREFERRED_TYPES.find(type => MediaRecorder.isTypeSupported(type)) ?? ''
    const recorder = new MediaRecorder(microphone, mimeType ? { mimeType } : {})
    const chunks: Blob[] = []
    recorder.addEventListener('dataavailable', ({ data }) => {
      if (data.size > 0) chunks.push(data)
    })
    const stopped = new Promise(resolve => recorder.addEventListener('stop', resolve, { once: true }))
    recorder.start()
    return { recorder, stopped, microphone, mimeType, chunks, startedAtMs: clock.now() }
  } catch (failure) {
    close(microphone)
    throw failure
  }
}

function close(microphone: MediaStream) {
  for (const track of microphone.getTracks()) track.stop()
}
