import { parseSseFrame, type SseFrame } from './parseSseFrame.ts'

const END_MARKER = '[DONE]'

interface SplitResult {
  frames: SseFrame[]
  /** The end marker has come: nothing after it counts. */
  done: boolean
}

/** Cuts a text that arrives in arbitrary pieces into events. */
export function createSseSplitter() {
  let unfinished = ''
  let done = false

  function read(blocks: string[]): SplitResult {
    const frames: SseFrame[] = []
    for (const block of blocks) {
      const frame = parseSseFrame(block)
      done = frame?.data === END_MARKER
      if (done) break
      if (frame) frames.push(frame)
    }
    return { frames, done }
  }

  return {
    push(text: string): SplitResult {
      if (done) return { frames: [], done }
      // Joined before the line ends are unified: "\r" and "\n" may come in two pieces.
      const blocks = (unfinished + text).replaceAll('\r\n', '\n').split('\n\n')
      unfinished = blocks.pop() ?? ''
      return read(blocks)
    },

    /** The last event may lack its blank line. */
    flush(): SplitResult {
      if (done) return { frames: [], done }
      const rest = unfinished
      unfinished = ''
      return read([rest])
    },
  }
}
