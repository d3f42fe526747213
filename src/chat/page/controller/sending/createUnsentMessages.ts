import type { ChatMessageRecord } from '@/chat/engine/messages/ChatMessageRecord.ts'
import type { PendingSendRetry } from '@/chat/engine/store/pendingRequests.ts'
import type { AudioRecording } from '@/platform/audio/audioRecorder.ts'
import type { KvStore } from '@/platform/kvStore.ts'
import { recordsOf } from '@/shared/looseFields.ts'
import { asPlainObject } from '@/shared/values.ts'
import { createStore } from '@/state/createStore.ts'
import type { SessionStore } from '@/state/sessionStore.ts'
import type { DraftConversation } from '../ChatPageState.ts'
import type { PickedImage } from './pickedImage.ts'

/** A try after which the server may have the message, although no answer came. */
export interface SendingTry {
  text: string
  /** The messages with the same words that were there before. */
  earlierIds?: readonly string[]
  /** Set where the page didn't know the newest messages then: whatever is older was there before, too. */
  sinceMs?: number
  /** The server begins a new conversation once for the same id. */
  clientMessageId?: string
}

export interface KeptRecording {
  audio: AudioRecording
  /** The server understands it once, however often it is sent. */
  idempotencyKey: string
  discard(): void
}

/** A part of what the user has sent: words, a recording, or pictures. */
export interface UnsentMessage extends PendingSendRetry {
  humanId: string | null
  /** On its way; found after a restart; waiting for the user; or in the composer again, as it was sent. */
  state: 'underway' | 'restored' | 'waiting' | 'composing'
  /** The new conversation that it begins. */
  draft?: DraftConversation | undefined
  lastTry?: SendingTry
  isStored: boolean
  recording?: KeptRecording
  images?: readonly PickedImage[]
}

export type UnsentRecording = UnsentMessage & { recording: KeptRecording }

type Messages = readonly UnsentMessage[]
type Id = Pick<UnsentMessage, 'seq'>

export interface UnsentMessagesNeeds {
  kvStore: KvStore
  login: {
    getState(): SessionStore
    subscribe(listener: () => void): unknown
  }
}

export type UnsentMessages = ReturnType<typeof createUnsentMessages>

/**
 * What the user has sent, from the tap on until the server has it or the user puts it away. Words outlive the app;
 * recordings and pictures end with it.
 */
export function createUnsentMessages({ kvStore, login }: UnsentMessagesNeeds) {
  const useUnsent = createStore<{ messages: Messages }>(() => ({ messages: [] }), {
    name: 'tavik.chat.unsent',
    persist: {
      kv: kvStore,
      version: 1,
      partialize: ({ messages }) => ({ messages: messages.filter(({ isStored }) => isStored) }),
      merge: (stored, { messages }) => ({ messages: [...restoredMessages(stored), ...messages] }),
    },
  })
  /** By conversation and text. */
  const doubts = new Map<string, SendingTry>()
  let lastSeq = 0

  const all = () => useUnsent.getState().messages
  const set = (messages: Messages) => useUnsent.setState({ messages })

  function change({ seq }: Id, changes: Partial<UnsentMessage>) {
    set(all().map(message => (message.seq === seq ? { ...message, ...changes } : message)))
  }

  function remove(isGone: (message: UnsentMessage) => boolean) {
    const gone = all().filter(isGone)
    if (gone.length === 0) return
    set(all().filter(message => !gone.includes(message)))
    for (const { recording } of gone) recording?.discard()
  }

  /** Signing out by hand, or another person's login, leaves nothing on the phone: the words wait in memory only. */
  function leavePhone() {
    const { humanId, manualLoggedOut } = login.getState()
    const isLeft = (message: UnsentMessage) =>
      message.isStored && (manualLoggedOut || (humanId !== null && humanId !== message.humanId))
    if (!all().some(isLeft)) return
    set(all().map(message => (isLeft(message) ? { ...message, isStored: false } : message)))
  }
  login.subscribe(leavePhone)
  useUnsent.persist?.onFinishHydration(leavePhone)

  return {
    persist: useUnsent.persist,
    subscribe: useUnsent.subscribe,
    change,
    doubts,

    add(message: Omit<UnsentMessage, 'seq' | 'state' | 'isStored'>): UnsentMessage {
      lastSeq = Math.max(lastSeq, ...all().map(({ seq }) => seq)) + 1
      const isStored = message.humanId !== null && message.text.trim() !== ''
      const added = { ...message, seq: lastSeq, state: 'underway', isStored } as const
      set([...all(), added])
      return added
    },
    find: ({ seq }: Id) => all().find(message => message.seq === seq),
    remove: ({ seq }: Id) => remove(message => message.seq === seq),
    /** The user has deleted the conversation: nothing would ever offer these again. */
    removeConversation: (deletedId: string) => remove(({ conversationId }) => conversationId === deletedId),

    /** What waits with the same words has been said, too. */
    arrived({ seq }: Id) {
      const { humanId, text, conversationId } = all().find(message => message.seq === seq) ?? {}
      remove(
        message =>
          message.seq === seq ||
          (message.state === 'waiting' &&
            !message.media &&
            message.humanId === humanId &&
            message.text === text &&
            message.conversationId === conversationId),
      )
    },

    /** What was meant for the new conversation finds it under its id. */
    nameConversation({ draftId }: DraftConversation, conversationId: string) {
      const isMeant = ({ draft }: UnsentMessage) => draft?.draftId === draftId
      set(
        all().map(message => (isMeant(message) ? { ...message, draft: undefined, conversationId } : message)),
      )
    },

    /** Whoever is signed in sees their own, those of the conversation and those for a new one. */
    ofConversation(conversationId: string | null): Messages {
      const { humanId, token } = login.getState()
      return all().filter(
        message =>
          token !== null &&
          message.humanId === humanId &&
          (message.draft !== undefined || message.conversationId === conversationId),
      )
    },

    /** The newest messages of the conversation tell what arrived before the app ended. */
    review(restored: Messages, newest: readonly ChatMessageRecord[]) {
      const foundIds: string[] = []
      for (const message of restored) {
        const { draft, lastTry } = message
        // A new conversation isn't this one: the server knows its first message by the client's id.
        const found = !draft && lastTry && findArrived(newest, lastTry, foundIds)
        if (found) {
          foundIds.push(found.id)
          remove(({ seq }) => seq === message.seq)
        } else {
          if (lastTry) doubts.set(doubtKey(message, lastTry.text), lastTry)
          change(message, { state: 'waiting' })
        }
      }
    },

    /** What came back to the composer is the user's own again once they change it. */
    composerChanged(text: string) {
      remove(message => message.state === 'composing' && message.text !== text)
    },
    /** The composer is needed for something else. False when nothing in it came back. */
    leaveComposer(): boolean {
      const composed = all().find(({ state }) => state === 'composing')
      if (composed) change(composed, { state: 'waiting' })
      return composed !== undefined
    },
  }
}

/** By where the message goes and what it says. */
export const doubtKey = (
  { conversationId, draft }: Pick<UnsentMessage, 'conversationId' | 'draft'>,
  text: string,
) => `${conversationId ?? draft?.draftId}\n${text}`

/** The message of this try; an older one with the same words doesn't count. */
export const findArrived = (
  messages: readonly ChatMessageRecord[],
  { text, earlierIds = [], sinceMs = 0 }: SendingTry,
  otherIds: readonly string[] = [],
) =>
  messages.find(
    message =>
      message.role === 'user' &&
      message.text === text &&
      message.createdAt >= sinceMs &&
      !earlierIds.includes(message.id) &&
      !otherIds.includes(message.id),
  )

const restoredMessages = (stored: unknown): Messages =>
  recordsOf(asPlainObject(stored)?.messages)
    .filter(({ seq, text }) => typeof seq === 'number' && typeof text === 'string')
    .map(message => ({ ...(message as unknown as UnsentMessage), state: 'restored' }))
