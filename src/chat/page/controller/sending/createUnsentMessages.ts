import type { ServerMessage } from '@/api/conversationEndpoints.ts'
import type { PendingSendRetry } from '@/chat/engine/store/pendingRequests.ts'
import type { AudioRecording } from '@/platform/audio/audioRecorder.ts'
import type { KvStore } from '@/platform/kvStore.ts'
import { recordsOf, textsOf } from '@/shared/looseFields.ts'
import { asPlainObject } from '@/shared/values.ts'
import { createStore } from '@/state/createStore.ts'
import type { SessionStore } from '@/state/sessionStore.ts'
import type { DraftConversation } from '../ChatPageState.ts'
import type { LoadedPage } from '../history/loadHistoryPage.ts'
import type { PickedImage } from './pickedImage.ts'
import type { TurnDetails } from './SendTextOptions.ts'

/** A try after which the server may have the message, although no answer came. */
export interface SendingTry {
  /** The user's own words, without the names of the pictures. */
  words: string
  /** As the conversation shows it. */
  text: string
  startedAtMs: number
  /** Its request isn't open any more: the server can be asked what became of it. */
  isOver?: boolean
  /** The app has started anew since: the request may still be on its way. */
  isFromBefore?: boolean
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

export type SendingState =
  /** The app is at work on it. */
  | 'underway'
  /** In the composer again, as it was sent. Its pictures stand above, and go with whatever takes its words' place. */
  | 'composing'
  /** In the bar above the composer. */
  | 'waiting'
  /** Nobody knows what became of it, as after a restart: the newest page of the history tells. */
  | 'unclear'
  /** The server has it, but the master couldn't be asked. Once the user is back, he is asked again. */
  | 'unanswered'
  /** The master was asked for a ritual. Whether it has begun, the server tells; he isn't asked again. */
  | 'opening'

/** What the user has sent: words, pictures with their words, or a recording. */
export interface UnsentMessage extends PendingSendRetry {
  humanId: string | null
  state: SendingState
  details?: TurnDetails | undefined
  /** The new conversation that it begins. */
  draft?: DraftConversation | undefined
  /** Ends with the message: the same words later are another one. */
  lastTry?: SendingTry | undefined
  /** The server has it under this id, but the master hasn't begun to answer. The last try is that to ask him. */
  sentId?: string | undefined
  /** The question for the hexagram: this request of the master waits until the user confirms it. */
  toolUseId?: string | undefined
  /** The user has confirmed that question, so the master may have got it. */
  isConfirmed?: boolean
  isStored: boolean
  recording?: KeptRecording
  images?: readonly PickedImage[] | undefined
  /** Its pictures have come back before: perhaps they can never be sent. */
  havePicturesFailed?: boolean
}

/** On its way, unless it says otherwise. */
export type NewMessage = Omit<UnsentMessage, 'seq' | 'state' | 'isStored'> & { state?: SendingState }

export type UnsentRecording = UnsentMessage & { recording: KeptRecording }

type Messages = readonly UnsentMessage[]

interface State {
  messages: Messages
  /** The newest that the server has taken: each stands for one sent message, never for two. */
  arrivedIds: readonly string[]
}

/** More than a page of the history holds, where the tries are looked for. */
const MAX_ARRIVED_IDS = 100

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
 * What the user has sent, from the tap on until the master begins to answer, or the user puts it away. Words outlive
 * the app; recordings and pictures end with it.
 */
export function createUnsentMessages({ kvStore, login }: UnsentMessagesNeeds) {
  const useUnsent = createStore<State>(() => ({ messages: [], arrivedIds: [] }), {
    name: 'tavik.chat.unsent',
    persist: {
      kv: kvStore,
      version: 1,
      partialize: ({ messages, arrivedIds }) => ({
        messages: messages.filter(({ isStored }) => isStored).map(withoutPictures),
        arrivedIds,
      }),
      merge: (stored, { messages, arrivedIds }) => ({
        messages: [...restoredMessages(stored), ...messages],
        arrivedIds: [...textsOf(asPlainObject(stored)?.arrivedIds), ...arrivedIds],
      }),
    },
  })
  let lastSeq = 0

  const all = () => useUnsent.getState().messages
  const set = (messages: Messages) => useUnsent.setState({ messages })

  function change({ seq }: Id, changes: Partial<UnsentMessage>) {
    set(all().map(message => (message.seq === seq ? { ...message, ...changes } : message)))
  }

  /** Whoever is signed in sees only their own. */
  function own(): Messages {
    const { humanId, token } = login.getState()
    return all().filter(message => token !== null && message.humanId === humanId)
  }

  const findComposed = () => all().find(({ state }) => state === 'composing')

  function remove(isGone: (message: UnsentMessage) => boolean) {
    const gone = all().filter(isGone)
    if (gone.length === 0) return
    set(all().filter(message => !gone.includes(message)))
    for (const { recording } of gone) recording?.discard()
  }

  /** Whose words may be on the phone. Undefined until somebody has signed in or out: then all that is there may stay. */
  let authorId: string | null | undefined
  const mayStay = ({ humanId }: Pick<UnsentMessage, 'humanId'>) =>
    authorId === undefined || humanId === authorId
  const isWorthStoring = (message: Omit<NewMessage, 'state'>) =>
    message.humanId !== null &&
    (message.text.trim() !== '' || message.sentId !== undefined) &&
    mayStay(message)
  /** Signing out by hand, or another person's login, leaves nothing on the phone: the words wait in memory only. */
  function leavePhone() {
    const { humanId, manualLoggedOut } = login.getState()
    if (humanId || manualLoggedOut) authorId = humanId
    const isLeft = (message: UnsentMessage) => message.isStored && !mayStay(message)
    if (!all().some(isLeft)) return
    set(all().map(message => (isLeft(message) ? { ...message, isStored: false } : message)))
  }
  leavePhone()
  login.subscribe(leavePhone)
  useUnsent.persist?.onFinishHydration(leavePhone)
  // Another tab may have written its own over them: a reload must find these.
  window.addEventListener('pagehide', () => set(all()))

  /** What came back to the composer is as the user has left it there. Gives the message as it came. */
  function noteComposed(text: string, isQuoted: boolean): UnsentMessage | undefined {
    const composed = findComposed()
    if (!composed) return
    const lastTry = composed.text === text ? composed.lastTry : undefined
    const noted = { ...composed, text, lastTry, quote: isQuoted ? composed.quote : undefined }
    change(composed, { ...noted, isStored: isWorthStoring(noted) })
    return composed
  }

  return {
    persist: useUnsent.persist,
    subscribe: useUnsent.subscribe,
    mayStay,
    change,

    add(message: NewMessage): UnsentMessage {
      lastSeq = Math.max(lastSeq, ...all().map(({ seq }) => seq)) + 1
      const isStored = isWorthStoring(message)
      const added = { state: 'underway', ...message, seq: lastSeq, isStored } as const
      set([...all(), added])
      return added
    },
    /** What goes out again is still the same message. */
    sendAgain(message: UnsentMessage, changes: Partial<UnsentMessage>): UnsentMessage {
      const havePicturesFailed = message.images !== undefined
      const sent = { ...message, ...changes, state: 'underway', havePicturesFailed } as const
      const again = { ...sent, isStored: isWorthStoring(sent) }
      change(message, again)
      return again
    },
    find: ({ seq }: Id) => all().find(message => message.seq === seq),
    remove: ({ seq }: Id) => remove(message => message.seq === seq),
    /** The user has deleted the conversation: nothing would ever offer these again. */
    removeConversation: (deletedId: string) => remove(({ conversationId }) => conversationId === deletedId),

    /** The server has it under this id. */
    arrived({ seq, humanId, text, conversationId }: UnsentMessage, id: string) {
      /** What waits with the same words has been said, too. */
      const isSaid = (message: UnsentMessage) =>
        message.state === 'waiting' &&
        !message.media &&
        message.humanId === humanId &&
        message.text === text &&
        message.conversationId === conversationId
      remove(message => message.seq === seq || isSaid(message))
      const { arrivedIds } = useUnsent.getState()
      useUnsent.setState({ arrivedIds: [...arrivedIds, id].slice(-MAX_ARRIVED_IDS) })
    },

    /** The message of this try; an older one with the same words doesn't count, nor that of another try. */
    findArrived(
      { page, records }: LoadedPage,
      { text, earlierIds = [], sinceMs = 0 }: SendingTry,
      otherIds: readonly string[] = [],
    ): ServerMessage | undefined {
      const takenIds = new Set([...earlierIds, ...otherIds, ...useUnsent.getState().arrivedIds])
      const arrived = records.find(
        ({ id, role, createdAt, ...message }) =>
          role === 'user' && message.text === text && createdAt >= sinceMs && !takenIds.has(id),
      )
      return page.data.find(({ id }) => id === arrived?.id)
    },

    /** What was meant for the new conversation finds it under its id. */
    nameConversation({ draftId }: DraftConversation, conversationId: string) {
      const isMeant = ({ draft }: UnsentMessage) => draft?.draftId === draftId
      set(
        all().map(message => (isMeant(message) ? { ...message, draft: undefined, conversationId } : message)),
      )
    },

    /** The first message of this new conversation is on its way. */
    isBeginning: (draftId: string | undefined) =>
      all().some(({ draft, state }) => draft?.draftId === draftId && state === 'underway'),

    own,
    /** Those of the conversation, for a new one, and of one that is gone. */
    ofConversation: (conversationId: string | null): Messages =>
      own().filter(
        message =>
          message.draft !== undefined || (message.conversationId ?? conversationId) === conversationId,
      ),

    findComposed,
    /** What came back to the composer goes out again. */
    takeComposed(): UnsentMessage | undefined {
      const composed = findComposed()
      if (composed) change(composed, { state: 'underway' })
      return composed
    },
    /**
     * What came back to the composer is the user's own again once they change it. Pictures stay with the new words. If
     * they have failed again and again, an emptied field leaves them in the bar: they mustn't hold back what comes next.
     */
    composerChanged(text: string) {
      const composed = findComposed()
      if (!composed || composed.text === text) return
      if (!composed.images) remove(message => message === composed)
      else if (text === '' && composed.havePicturesFailed)
        change(composed, { state: 'waiting', text, quote: undefined, isStored: false })
      else if (composed.isStored) change(composed, { isStored: false })
    },
    noteComposed,
    /** The composer is needed for something else. Gives what had come back to it. */
    leaveComposer(text: string, isQuoted: boolean): UnsentMessage | undefined {
      const composed = noteComposed(text, isQuoted)
      if (composed) change(composed, { state: 'waiting' })
      return composed
    },
    /** The user, or the server, doesn't want them: the words are another message. */
    removePictures(message: UnsentMessage): UnsentMessage {
      const words = { ...withoutPictures(message), lastTry: undefined }
      set(all().map(other => (other.seq === words.seq ? words : other)))
      return words
    },
  }
}

/** They end with the app. */
const withoutPictures = (message: UnsentMessage): UnsentMessage => ({
  ...message,
  images: undefined,
  media: undefined,
})

const restoredMessages = (stored: unknown): Messages =>
  recordsOf(asPlainObject(stored)?.messages)
    .filter(({ seq, text }) => typeof seq === 'number' && typeof text === 'string')
    .map(record => {
      const message = record as unknown as UnsentMessage
      const lastTry = message.lastTry && { ...message.lastTry, isFromBefore: true }
      return { ...message, lastTry, state: message.state === 'opening' ? 'opening' : 'unclear' }
    })
