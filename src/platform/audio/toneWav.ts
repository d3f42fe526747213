export interface Tone {
  /** Seconds after the clip's beginning. */
  startsAt: number
  fromHz: number
  toHz: number
}

const SAMPLE_RATE = 22_050
const BYTES_PER_SAMPLE = 2
const HEADER_BYTES = 44
const ATTACK_SECONDS = 0.006
const RELEASE_SECONDS = 0.02
const LOUDNESS = 0.5

/** A short clip of soft tones: mono, 16 bit. Each tone swells briefly, then fades like a struck bar. */
export function toneWav({ seconds, tones }: { seconds: number; tones: readonly Tone[] }): Blob {
  const sampleCount = Math.round(seconds * SAMPLE_RATE)
  const wav = new DataView(new ArrayBuffer(HEADER_BYTES + sampleCount * BYTES_PER_SAMPLE))
  writeHeader(wav, sampleCount * BYTES_PER_SAMPLE)
  for (let i = 0; i < sampleCount; i++) {
    const time = i / SAMPLE_RATE
    const sample = tones.reduce((sum, tone) => sum + toneAt(tone, time - tone.startsAt, seconds), 0)
    wav.setInt16(HEADER_BYTES + i * BYTES_PER_SAMPLE, softEnd(sample, seconds - time) * 0x7fff, true)
  }
  return new Blob([wav], { type: 'audio/wav' })
}

function toneAt({ startsAt, fromHz, toHz }: Tone, time: number, clipSeconds: number): number {
  if (time < 0) return 0
  const length = clipSeconds - startsAt
  // The phase is the sum of a pitch that glides evenly from one end to the other.
  const phase = 2 * Math.PI * time * (fromHz + ((toHz - fromHz) * time) / (2 * length))
  const envelope = Math.min(1, time / ATTACK_SECONDS) * Math.exp((-4 * time) / length)
  return LOUDNESS * envelope * (Math.sin(phase) + 0.18 * Math.sin(2 * phase))
}

/** A sound that ends above silence clicks. */
function softEnd(sample: number, secondsLeft: number): number {
  return sample * Math.min(1, secondsLeft / RELEASE_SECONDS)
}

function writeHeader(wav: DataView, dataBytes: number) {
  const text = (at: number, value: string) => {
    for (let i = 0; i < value.length; i++) wav.setUint8(at + i, value.charCodeAt(i))
  }
  text(0, 'RIFF')
  wav.setUint32(4, HEADER_BYTES - 8 + dataBytes, true)
  text(8, 'WAVEfmt ')
  wav.setUint32(16, 16, true)
  wav.setUint16(20, 1, true) // PCM
  wav.setUint16(22, 1, true) // channels
  wav.setUint32(24, SAMPLE_RATE, true)
  wav.setUint32(28, SAMPLE_RATE * BYTES_PER_SAMPLE, true)
  wav.setUint16(32, BYTES_PER_SAMPLE, true)
  wav.setUint16(34, 8 * BYTES_PER_SAMPLE, true)
  text(36, 'data')
  wav.setUint32(40, dataBytes, true)
}
