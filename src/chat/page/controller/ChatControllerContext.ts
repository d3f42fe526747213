import type { ChatBinding } from '@/chat/engine/ChatBinding.ts'
import { createPatch, createStore } from '@/state/createStore.ts'
import type { ChatPageState } from './ChatPageState.ts'
import type { ChatControllerDeps } from './chatControllerDeps.ts'
import { DEFAULT_PERSONA_TITLE } from './conversations/chatHeaderTitle.ts'
import { EMPTY_HISTORY_BATCH_MARKS } from './history/messageWindow.ts'

export type ChatControllerContext = ReturnType<typeof createChatControllerContext>

/** What every part of the page's logic works with. */
export function createChatControllerContext(deps: ChatControllerDeps) {
  const { login } = deps
  const useChatPage = createStore<ChatPageState>(() => initialPageState, { name: 'chatPage' })
  const patchPage = createPatch(useChatPage.getState, useChatPage.setState)
  let bindingGeneration = 0

  function shownBinding(): ChatBinding | null {
    const { isInCharge, place } = useChatPage.getState()
    return isInCharge && place.kind === 'conversation' ? place : null
  }

  const liveConversationId = () => shownBinding()?.conversationId ?? null

  return {
    ...deps,
    useChatPage,

    patchPage,
    isInCharge: () => useChatPage.getState().isInCharge,
    setInCharge: (isInCharge: boolean) => patchPage({ isInCharge }),

    /** Who is signed in now: whatever they begin is nobody's once they are gone. */
    currentUser() {
      const { humanId, sessionNumber } = login.getState()
      return { humanId, isHere: () => login.getState().sessionNumber === sessionNumber }
    },

    shownBinding,
    /** Late answers belong to the page only while this is the conversation they were asked for. */
    liveConversationId,
    /** The server doesn't have all yet that was said in the conversation in view. */
    isSending: () => deps.outbox.all(liveConversationId() ?? '').length > 0,

    /** Raised by every switch and every message: a page of history asked for before is out of date. */
    bindingGeneration: () => bindingGeneration,
    raiseBindingGeneration() {
      bindingGeneration += 1
    },
  }
}

const initialPageState: ChatPageState = {
  isInCharge: false,
  place: { kind: 'none' },
  avatarTitle: DEFAULT_PERSONA_TITLE,
  messages: [],
  historyMarks: EMPTY_HISTORY_BATCH_MARKS,
  history: 'loading',
  isLoadingOlder: false,
  isReadingOlder: false,
  unreadCount: 0,
  guide: null,
  isSendingImages: false,
  isVoiceInput: false,
  talk: 'idle',
  layer: null,
  isRatingMuted: false,
  isAutoVoiceOn: false,
  speakingMessageId: null,
  conversations: [],
  isLoadingConversations: false,
  isPanelOpen: false,
  pickedConversationId: null,
  knowsRunState: false,
  isGuideAhead: true,
  ritualPosition: 'asked',
}
