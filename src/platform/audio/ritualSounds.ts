import { clock } from '@/shared/clock.ts'
import { assetUrl, RITUAL_AUDIO_BASE } from '../assetUrl.ts'

const RITUAL_SOUNDS = {
  shakeShell: assetUrl(RITUAL_AUDIO_BASE, 'shake-shell.mp3'),
  coinLand: assetUrl(RITUAL_AUDIO_BASE, 'coin-land.mp3'),
  diceThrow: assetUrl(RITUAL_AUDIO_BASE, 'dice-throw.mp3'),
}
type RitualSound = keyof typeof RITUAL_SOUNDS

/** The evenly busy middle of the file. */
const SHAKE_LOOP_START_S = 0.5
const SHAKE_LOOP_END_S = 4.5
/** The coins have to lift off before they rattle. */
const SHAKE_SWELL_MS = 660
/** Before that the file holds the die rattling in the hand. */
const DICE_SOUND_OFFSET_S = 2.5
const DICE_SOUND_FROM_MS = 780
const DICE_SOUND_UNTIL_MS = 1580

export interface ShakeSoundHandle {
  stop(): void
  setPlaying(on: boolean): void
}

export const SILENT_SHAKE_SOUND: ShakeSoundHandle = { stop() {}, setPlaying() {} }

/** One player a sound for as long as the page lives: a phone allows only those that began under a finger. */
const players = new Map<RitualSound, HTMLAudioElement>()
let cancelSwell = () => {}
let stopDice = () => {}

function playerOf(sound: RitualSound): HTMLAudioElement | null {
  if (typeof Audio === 'undefined') return null
  const existing = players.get(sound)
  if (existing) return existing
  const player = new Audio(RITUAL_SOUNDS[sound])
  player.preload = 'auto'
  player.setAttribute('playsinline', '')
  if (sound === 'shakeShell') {
    player.addEventListener('timeupdate', () => {
      if (player.currentTime >= SHAKE_LOOP_END_S) player.currentTime = SHAKE_LOOP_START_S
    })
  }
  players.set(sound, player)
  return player
}

/** A phone that refuses the sound goes on in silence. */
function play(player: HTMLAudioElement) {
  player.play().catch(() => {})
}

function playFrom(player: HTMLAudioElement, seconds: number) {
  player.currentTime = seconds
  player.volume = 1
  play(player)
}

/** To be called under a finger, so that the sounds are there when they are needed. */
export function primeRitualAudio() {
  for (const sound of ['shakeShell', 'coinLand', 'diceThrow'] as const) {
    const player = playerOf(sound)
    // Loading again would cut off a sound that plays.
    if (player?.readyState === HTMLMediaElement.HAVE_NOTHING) player.load()
  }
}

export function startShakeSound(): ShakeSoundHandle {
  const player = playerOf('shakeShell')
  if (!player) return SILENT_SHAKE_SOUND
  cancelSwell()
  player.pause()
  playFrom(player, SHAKE_LOOP_START_S)
  player.volume = 0
  cancelSwell = clock.after(SHAKE_SWELL_MS, () => {
    player.volume = 1
  })
  return {
    stop() {
      cancelSwell()
      player.pause()
    },
    setPlaying: on => (on ? play(player) : player.pause()),
  }
}

export function playCoinLandSound() {
  cancelSwell()
  playerOf('shakeShell')?.pause()
  const player = playerOf('coinLand')
  if (player) playFrom(player, 0)
}

/** The answer silences it, also before it has begun. */
export function playDiceThrowSound(): () => void {
  const player = playerOf('diceThrow')
  if (!player) return () => {}
  stopDice()
  const cancelStart = clock.after(DICE_SOUND_FROM_MS, () => playFrom(player, DICE_SOUND_OFFSET_S))
  const cancelEnd = clock.after(DICE_SOUND_UNTIL_MS, () => player.pause())
  stopDice = () => {
    cancelStart()
    cancelEnd()
    player.pause()
  }
  return stopDice
}
