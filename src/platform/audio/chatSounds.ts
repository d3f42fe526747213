import { type Tone, toneWav } from './toneWav.ts'

export type ChatSoundName = 'voice-send' | 'message-receive'

export interface ChatSounds {
  play(name: ChatSoundName): void
}

interface ChatSound {
  volume: number
  seconds: number
  tones: readonly Tone[]
}

const SOUNDS: Readonly<Record<ChatSoundName, ChatSound>> = {
  // One small drop upwards: it is on its way.
  'voice-send': { volume: 0.38, seconds: 0.13, tones: [{ startsAt: 0, fromHz: 520, toHz: 784 }] },
  // Two notes of a wooden chime, the second a fourth higher.
  'message-receive': {
    volume: 0.34,
    seconds: 0.148,
    tones: [
      { startsAt: 0, fromHz: 587, toHz: 587 },
      { startsAt: 0.055, fromHz: 784, toHz: 784 },
    ],
  },
}

const clips = new Map<ChatSoundName, string>()

function clipUrl(name: ChatSoundName): string {
  const url = clips.get(name) ?? URL.createObjectURL(toneWav(SOUNDS[name]))
  clips.set(name, url)
  return url
}

export const chatSounds: ChatSounds = {
  play(name) {
    if (typeof Audio === 'undefined') return
    // An element of its own, so that a second sound doesn't cut off the first.
    const audio = new Audio(clipUrl(name))
    audio.volume = SOUNDS[name].volume
    audio.play().catch(() => {})
  },
}
