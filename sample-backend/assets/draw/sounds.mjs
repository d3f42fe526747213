/** Makes the ritual sounds: node sample-backend/assets/draw/sounds.mjs. Needs Debian's lame. */
import { spawnSync } from 'node:child_process'
import { mkdirSync } from 'node:fs'
import { fileURLToPath } from 'node:url'
import { randomFrom } from './ink.mjs'

const RATE = 44100
const target = fileURLToPath(new URL('../audio/ritual/', import.meta.url))
/**
 * The three sounds draw from this one generator in the order of the `save` calls, so an extra
 * `random()` in one of them changes those that follow.
 */
const random = randomFrom(77)

const silence = seconds => new Float32Array(Math.round(seconds * RATE))

/** One struck thing: decaying partials over a short burst of noise. */
function strike(track, at, { pitch, partials, decay, loudness, noise = 0.3 }) {
  // Lasts six decay times, when the fundamental is down to about 0.25 %, or until the track ends.
  // A decay of 0.03 s gives 0.18 s, or 7938 samples.
  const start = Math.round(at * RATE)
  const length = Math.min(track.length - start, Math.round(decay * 6 * RATE))
  const phases = partials.map(() => random() * 6.28)
  for (let i = 0; i < length; i++) {
    const t = i / RATE
    // Rises from 0 to full within 0.8 ms, about 35 samples, so that the sound does not begin with
    // a jump.
    const attack = Math.min(1, t / 0.0008)
    // Higher partials are weaker and die sooner: the second has 1 / 1.6 = 0.625 of the first's
    // strength and fades 1.55 times as fast.
    const tone = partials.reduce((sum, partial, n) => sum + Math.sin(6.2832 * pitch * partial * t + phases[n]) * Math.exp((-t * (1 + n * 0.55)) / decay) / (1 + n * 0.6), 0)
    // Adds to the track instead of overwriting it, so strikes may overlap. Sums may pass 1, as
    // `save` rescales them.
    track[start + i] += loudness * attack * (tone / partials.length + noise * (random() * 2 - 1) * Math.exp(-t / 0.006))
  }
}

/**
 * Frequencies as multiples of the pitch: a coin at 2500 Hz also rings at 5800, 9750 and 13575 Hz.
 */
const COIN = [1, 2.32, 3.9, 5.43]
const SHELL = [1, 1.71, 2.6]
const DICE = [1, 1.55, 2.41]

/** Two coins tumbling in a shell; evenly busy, so that the middle can be looped. */
function shakeShell() {
  const track = silence(4.8)
  // A beat every 0.19 s with three hits strewn over its first 0.12 s keeps the noise dense. A late
  // hit near 4.7 s is cut off by the end of the track.
  for (let beat = 0.03; beat < 4.6; beat += 0.19) {
    for (let hit = 0; hit < 3; hit++) {
      const at = beat + random() * 0.12
      strike(track, at, { pitch: 420 + random() * 160, partials: SHELL, decay: 0.03, loudness: 0.5 })
      strike(track, at + 0.004, { pitch: 2500 + random() * 900, partials: COIN, decay: 0.045, loudness: 0.3, noise: 0.1 })
    }
  }
  return track
}

function coinLand() {
  const track = silence(1.5)
  ;[0.02, 0.19, 0.31, 0.395, 0.455, 0.5, 0.535].forEach((at, i) => {
    // The gaps between bounces shrink from 0.17 to 0.035 s, while loudness falls to 74 % per
    // bounce and the ring from 0.22 to 0.1 s.
    strike(track, at, { pitch: 3050 + random() * 120, partials: COIN, decay: 0.22 - i * 0.02, loudness: 0.75 * 0.74 ** i, noise: 0.25 })
    strike(track, at, { pitch: 190, partials: [1, 1.9], decay: 0.025, loudness: 0.45 * 0.7 ** i })
  })
  return track
}

/** Rattles in the hand first; the dice fall at 2.5 s and roll out. */
function diceThrow() {
  const track = silence(3.8)
  for (let at = 0.05; at < 2.3; at += 0.07 + random() * 0.05) strike(track, at, { pitch: 700 + random() * 400, partials: DICE, decay: 0.018, loudness: 0.35 })
  let at = 2.55
  for (let i = 0; i < 13; i++) {
    strike(track, at, { pitch: 620 + random() * 500, partials: DICE, decay: 0.03, loudness: 0.9 * 0.84 ** i })
    strike(track, at, { pitch: 170, partials: [1, 2.1], decay: 0.03, loudness: 0.5 * 0.84 ** i })
    // Gaps shorten by a tenth per bounce and vary by 30 %: the first lies between 0.091 and 0.169
    // s.
    at += 0.13 * 0.9 ** i * (0.7 + random() * 0.6)
  }
  return track
}

function save(name, track) {
  // Brings the loudest sample of a track to 26000, below the 16-bit limit of 32767. `loudness`
  // thus sets the balance within a sound, not its final volume.
  const peak = track.reduce((most, value) => Math.max(most, Math.abs(value)), 0)
  const samples = Int16Array.from(track, value => (value / peak) * 26000)
  // The input has no header, so these flags must describe the samples exactly: mono, signed 16
  // bit, 44.1 kHz. A change of RATE needs the same change here.
  const { status, stderr } = spawnSync('lame', ['--quiet', '-r', '-s', '44.1', '--bitwidth', '16', '--signed', '--little-endian', '-m', 'm', '-b', '64', '-', target + name], { input: Buffer.from(samples.buffer) })
  if (status !== 0) throw new Error(`lame: ${stderr}`)
}

// lame writes straight into this directory, so it has to exist first.
mkdirSync(target, { recursive: true })
save('shake-shell.mp3', shakeShell())
save('coin-land.mp3', coinLand())
save('dice-throw.mp3', diceThrow())
