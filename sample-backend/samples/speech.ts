/**
 * Synthesises a short tune as a mono, 16-bit PCM WAV file held in memory. spokenClip joins the
 * samples of all notes, writes the 44-byte header, then the samples behind it; noteSamples
 * computes one note at a time.
 */
const RATE = 16_000
/** Notes of a short pentatonic phrase, in hertz: a stand-in for the master's voice. */
const PHRASE = [294, 330, 392, 330, 440, 392]
const NOTE_SECONDS = 0.32

/** A short WAV file. */
export function spokenClip(): Uint8Array {
  const samples = PHRASE.flatMap(pitch => noteSamples(pitch))
  // Two bytes a sample: six notes of 5120 samples make 61440 bytes of data and 1.92 seconds of
  // sound.
  const file = Buffer.alloc(44 + samples.length * 2)
  file.write('RIFF', 0)
  file.writeUInt32LE(36 + samples.length * 2, 4)
  file.write('WAVEfmt ', 8)
  file.writeUInt32LE(16, 16)
  file.writeUInt16LE(1, 20)
  file.writeUInt16LE(1, 22)
  file.writeUInt32LE(RATE, 24)
  file.writeUInt32LE(RATE * 2, 28)
  file.writeUInt16LE(2, 32)
  file.writeUInt16LE(16, 34)
  file.write('data', 36)
  file.writeUInt32LE(samples.length * 2, 40)
  samples.forEach((sample, i) => {
    // A sample stays below 1.3 in size, so 9000 times that is under 11700 and fits 16 bits.
    file.writeInt16LE(Math.round(sample * 9000), 44 + i * 2)
  })
  return file
}

function noteSamples(pitch: number) {
  const length = Math.round(RATE * NOTE_SECONDS)
  return Array.from({ length }, (_, i) => {
    const t = i / RATE
    // Rises over 20 ms, which avoids a click at the start, then fades.
    const envelope = Math.min(1, t / 0.02) * Math.exp(-t * 6)
    // The pitch plus a quieter tone one octave above it.
    return envelope * (Math.sin(6.2832 * pitch * t) + 0.3 * Math.sin(12.5664 * pitch * t))
  })
}
