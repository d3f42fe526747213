/** How long a revealed message stands before the next one of its run appears: about its reading time. */
export function revealPauseMs(textLength: number): number {
  return textLength <= 0 ? 0 : clamp(textLength * 85, 700, 4200)
}

/** How long the typewriter may take for a message that the app itself puts in the master's mouth. */
export function cannedTypingMs(textLength: number): number {
  return clamp(textLength * 90, 1000, 20_000)
}

/** How long a line of the guided first chat stands before the next one. */
export function guideLineMs(textLength: number): number {
  return clamp(textLength * 120, 1150, 15_000)
}

const clamp = (value: number, min: number, max: number) => Math.min(max, Math.max(min, value))
