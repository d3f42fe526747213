import type { ConversationSummary } from '@/api/conversationEndpoints.ts'
import type { ChatBinding } from '@/chat/engine/ChatBinding.ts'
import type { ChatMessageRecord } from '@/chat/engine/messages/ChatMessageRecord.ts'
import type { ChatLayer } from './actions/ChatLayer.ts'
import type { HistoryBatchMarks } from './history/messageWindow.ts'

/** A new conversation that the server doesn't know yet. */
export interface DraftConversation {
  draftId: string
  workspaceId: string
  agentInstanceId: string
}

/** Which conversation the page shows, or why it shows none. */
export type ChatPlace =
  /** Nobody is signed in. */
  | { kind: 'none' }
  | { kind: 'preparing' }
  | { kind: 'failed'; message: string }
  | ({ kind: 'draft' } & DraftConversation)
  | ({ kind: 'conversation' } & ChatBinding)

/** What the page knows beside the content of the chat store. Components select from it with `useChatPage`. */
export interface ChatPageState {
  /** False once the page has closed, or another chat page has taken the conversation over. */
  isInCharge: boolean
  place: ChatPlace
  /** How the master is called. */
  avatarTitle: string

  /** The messages to draw, the oldest first: the newest of those that are loaded. */
  messages: readonly ChatMessageRecord[]
  /** How the drawn messages are divided into blocks: see `computeRenderBlocks`. */
  historyMarks: HistoryBatchMarks
  /** "loading" until the newest messages are here: an empty list means nothing before that. */
  history: 'loading' | 'ready' | 'failed'
  isLoadingOlder: boolean
  /** The user has gone well up the list, and not yet back to its end. */
  isReadingOlder: boolean
  /** Answers below the part of the list that the user sees. */
  unreadCount: number

  /** While the guided first chat has the composer's place: what can be answered, or null while the master speaks. */
  guide: { chips: readonly string[] | null } | null
  /** The guided first chat may still begin here. */
  isGuideAhead: boolean

  /** Pictures of this conversation are on their way. */
  isSendingImages: boolean
  /** The user speaks instead of typing. */
  isVoiceInput: boolean
  /** What the finger on the hold-to-talk button does; "canceling" when lifting it would send nothing. */
  talk: 'idle' | 'recording' | 'canceling'
  /** The menu or sheet that is open above the conversation. */
  layer: ChatLayer | null
  /** The user wants no thumbs below reports. */
  isRatingMuted: boolean
  /** The master says every new answer aloud. */
  isAutoVoiceOn: boolean
  speakingMessageId: string | null

  conversations: readonly ConversationSummary[]
  isLoadingConversations: boolean
  isPanelOpen: boolean
  /** The row that was tapped, until its conversation is shown. */
  pickedConversationId: string | null
  /** Whether the page itself knows if the conversation is being answered, better than the list does. */
  knowsRunState: boolean
  /** Whether the server has said which ritual goes on; "silent" when it hasn't for too long. */
  ritualPosition: 'asked' | 'known' | 'silent'
}
