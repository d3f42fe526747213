/*
 * Speaks a list of lines one after another: each goes into the chat store, and the next follows
 * once it is typed out or its reading time is up. Whatever is spoken or echoed also joins one
 * transcript, whose length numbers the message ids. `stopWaiting` holds the cancel of the current
 * wait, so calling `stop` during a `say` leaves its `next` uncalled.
 */
import type { GuideMessage } from '@/api/conversationEndpoints.ts'
import { guideMessageId } from '@/chat/engine/messages/guideMessages.ts'
import { guideLineMs } from '@/chat/engine/messages/readingPace.ts'
import type { ChatControllerContext } from '../ChatControllerContext.ts'

const PAUSE_AFTER_LAST_LINE_MS = 420

/** Puts the lines of the guided first chat into the conversation, as someone speaks. */
export function createGuideScript({ chat, clock }: Pick<ChatControllerContext, 'chat' | 'clock'>) {
  const startedAtMs = clock.now()
  const transcript: GuideMessage[] = []
  let lastLineId = ''
  let stopWaiting = () => {}

  function append(kind: 'say' | 'echo', text: string): string {
    const { appendLocalMessage, appendTypewriterMessage } = chat.getState()
    // Taken before the push below: the first line gets 0, and no two lines of one script share a
    // number.
    const id = guideMessageId(kind, startedAtMs, transcript.length)
    const createdAt = clock.now()
    const role = kind === 'say' ? 'avatar' : 'user'
    const put = role === 'avatar' ? appendTypewriterMessage : appendLocalMessage
    put({ id, role, text, createdAt })
    transcript.push({ role, text, emittedAt: new Date(createdAt).toISOString() })
    if (role === 'avatar') lastLineId = id
    return id
  }

  /** Until the line is written, or has stood for its time. */
  function afterLine(id: string, text: string, next: () => void) {
    // Whichever of the two comes first cancels the other, so `next` runs once.
    const goOn = () => {
      stopWaiting()
      next()
    }
    const stops = [
      clock.after(guideLineMs(text.length), goOn),
      chat.subscribe(({ cannedTypingIds }) => {
        if (!cannedTypingIds.includes(id)) goOn()
      }),
    ]
    stopWaiting = () => {
      for (const stop of stops) stop()
    }
  }

  function say([line, ...rest]: readonly string[], next: () => void) {
    // An empty list also waits these 420 ms before `next`.
    if (line === undefined) stopWaiting = clock.after(PAUSE_AFTER_LAST_LINE_MS, next)
    else afterLine(append('say', line), line, () => say(rest, next))
  }

  return {
    transcript: transcript as readonly GuideMessage[],
    lastLineId: () => lastLineId,
    say,
    sayAtOnce(lines: readonly string[]) {
      for (const line of lines) append('say', line)
    },
    echo: (text: string) => void append('echo', text),
    stop: () => stopWaiting(),
  }
}
