const HOLD_MS = 1800
const MOVE_MS = 360
/** Less, since the first line goes on standing there when the roll starts again. */
const LAST_HOLD_MS = 1680

export const rollMs = (lineCount: number) => lineCount * (HOLD_MS + MOVE_MS) + LAST_HOLD_MS

/** Moves a column up line by line. The first line stands at its end again, so that nobody sees it start anew. */
export function rollKeyframes(lineCount: number): Keyframe[] {
  const totalMs = rollMs(lineCount)
  return Array.from({ length: lineCount + 1 }, (_, line) => {
    const startMs = line * (HOLD_MS + MOVE_MS)
    const endMs = line < lineCount ? startMs + HOLD_MS : totalMs
    const transform = `translateY(${(-100 * line) / (lineCount + 1)}%)`
    return [
      { offset: startMs / totalMs, transform },
      { offset: endMs / totalMs, transform, easing: 'ease-in-out' },
    ]
  }).flat()
}
