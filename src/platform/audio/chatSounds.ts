import { type Tone, toneWav } from './toneWav.ts'

const CHAT_SOUND_NAMES = ['voice-send', 'message-receive'] as const
export type ChatSoundName = (typeof CHAT_SOUND_NAMES)[number]

export interface ChatSounds {
  /** Called under a tap, it lets Safari play the sounds later. */
  prepare(): void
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

const kept = new Map<ChatSoundName, HTMLAudioElement>()

function keptSound(name: ChatSoundName): HTMLAudioElement {
  const sound = kept.get(name) ?? createSound(name, URL.createObjectURL(toneWav(SOUNDS[name])))
  kept.set(name, sound)
  return sound
}

function createSound(name: ChatSoundName, url: string) {
  const sound = new Audio(url)
  sound.volume = SOUNDS[name].volume
  return sound
}

export const chatSounds: ChatSounds = {
  prepare() {
    if (typeof Audio === 'undefined') return
    for (const sound of CHAT_SOUND_NAMES.map(keptSound)) if (sound.paused) sound.load()
  },
  play(name) {
    if (typeof Audio === 'undefined') return
    const sound = keptSound(name)
    // A second sound doesn't cut off the first.
    const free = sound.paused ? sound : createSound(name, sound.src)
    free.play().catch(() => {})
  },
}
