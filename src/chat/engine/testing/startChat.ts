import { fakeClock } from '@/shared/fakeClock.ts'
import { normalizeVisibleText } from '../messages/visibleText.ts'
import { createChatStore } from '../store/createChatStore.ts'
import type { ApplyOptions } from '../store/events/StreamEventHandlers.ts'
import { parseStreamEvent } from '../stream/parseStreamEvent.ts'
import type { Frame } from './masterReply.ts'

/** A conversation for tests: the real store with a clock of its own. Frames go in, what is shown comes out. */
export function startChat() {
  const clock = fakeClock()
  /** The ids of the messages in the conversation's history. */
  const history: string[] = []
  const store = createChatStore({
    clock,
    onCommitHistory: ({ id }) => void history.push(id),
    onRetractHistory: runId =>
      void history.splice(0, history.length, ...history.filter(id => !id.startsWith(runId))),
  })
  const state = () => store.getState()

  function apply(frames: readonly Frame[], options: ApplyOptions) {
    for (const frame of frames) {
      const event = parseStreamEvent(frame)
      if (event) state().applyStreamEvent(event, options)
    }
  }

  return {
    clock,
    history,
    store,
    state,
    advance: clock.advance,

    /** The user writes; the message's id is the key of the answer's stream. */
    say(text: string, id = 'user-1') {
      state().dispatch({ type: 'SEND', message: { id, role: 'user', text, createdAt: clock.now() } })
    },
    apply,
    receive: (...frames: Frame[]) => apply(frames, { streamKey: 'user-1' }),
    /** The run is told again, after a lost connection or a reload. */
    replay: (...frames: Frame[]) => apply(frames, { reconnect: true, streamKey: 'replay' }),

    /** What the master has said so far. */
    visibleTexts: () =>
      state()
        .chat.messages.filter(({ role }) => role === 'avatar')
        .map(({ text }) => normalizeVisibleText(text))
        .filter(Boolean),
    /** The cards below a message, by id. */
    cardsOf: (messageId: string) => (state().messageCards[messageId] ?? []).map(({ id }) => id),
  }
}
