/*
 * Builds one store object that holds the conversation's state next to the operations that change
 * it. The operations are made in groups over one shared context and one shared set of parts, so
 * what a stream event notes there is what a later user action finds. Stream events enter through
 * applyStreamEvent, and the changes leave through the store's set.
 */
import { type Clock, clock as systemClock } from '@/shared/clock.ts'
import { createStore } from '@/state/createStore.ts'
import { DELTA_FLUSH_INTERVAL_MS } from '../stream/createDeltaBuffer.ts'
import { createChatStoreContext } from './ChatStoreContext.ts'
import { type ChatStoreState, initialChatStoreState } from './ChatStoreState.ts'
import { createApplyStreamEvent } from './events/applyStreamEvent.ts'
import { composerHandOffs } from './operations/composerHandOffs.ts'
import { conversationContent } from './operations/conversationContent.ts'
import { feedbackOperations } from './operations/feedbackOperations.ts'
import { historyHydration } from './operations/historyHydration.ts'
import { ritualOperations } from './operations/ritualOperations.ts'
import { runOperations } from './operations/runOperations.ts'
import { turnOperations } from './operations/turnOperations.ts'
import { createChatStoreParts } from './parts/ChatStoreParts.ts'
import type { ChatCallbacks } from './parts/runLedger.ts'

export interface ChatStoreOptions extends ChatCallbacks {
  clock?: Clock
  /** Text of a single-message answer reaches the page at most this often. */
  throttleMs?: number
}

/**
 * Taken from the returned object, so an operation added to a group reaches the ChatStore type
 * without a second declaration.
 */
type ChatStoreOperations = ReturnType<typeof chatStoreOperations>
export type ChatStore = ChatStoreState & ChatStoreOperations

/** The conversation in view: stream events go in, the page draws what comes out. */
export function createChatStore(options: ChatStoreOptions = {}) {
  return createStore<ChatStore>(
    (set, get) => ({ ...initialChatStoreState(), ...chatStoreOperations(set, get, options) }),
    { name: 'chat' },
  )
}

/**
 * Both defaults apply to an omitted or undefined option; whatever else the options hold goes to
 * the parts as callbacks.
 */
function chatStoreOperations(
  set: (changes: Partial<ChatStoreState>) => void,
  get: () => ChatStoreState,
  { clock = systemClock, throttleMs = DELTA_FLUSH_INTERVAL_MS, ...callbacks }: ChatStoreOptions,
) {
  const context = createChatStoreContext(clock, get, set)
  // The parts need the context, and the operations below need both, so this order is fixed.
  const parts = createChatStoreParts(context, { throttleMs, ...callbacks })
  const { cards, local, roles } = parts

  return {
    dispatch: context.dispatch,
    applyStreamEvent: createApplyStreamEvent(context, parts),
    ...composerHandOffs(context),
    ...historyHydration(context, cards),
    ...runOperations(context, parts),
    ...ritualOperations(context, roles, cards),
    ...local.operations,
    ...turnOperations(context, cards),
    ...feedbackOperations(context),
    ...conversationContent(context, parts),
  }
}
