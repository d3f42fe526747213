import type { Citation } from '@/shared/chat/visibleContentHash.ts'
import { type CardTable, type ChatCard, INITIAL_INLINE_CARDS } from '../cards/ChatCard.ts'
import type { ImageAttachment } from '../messages/ImageAttachment.ts'
import type { ChatQuote } from '../quotes/ChatQuote.ts'
import type { RitualSnapshot } from '../ritual/RitualSnapshot.ts'
import type { PendingAsyncJobs } from '../runs/PendingAsyncJob.ts'
import { type ChatState, initialChatState } from '../state/ChatState.ts'
import type { LlmIoFrame, VoiceClipPayload } from '../stream/ChatStreamEvent.ts'
import type {
  ComposerPrefill,
  GuanxiangDivineSeed,
  PendingAskInput,
  PendingGuanxiangLaunch,
  PendingLiuyaoConfirm,
  PendingSendRetry,
} from './pendingRequests.ts'

export interface VoiceClip extends VoiceClipPayload {
  runId?: string
  sessionId?: string
}

export interface SuggestionEntry {
  id: string
  messageId: string
  options: readonly string[]
}

/** One list for all, so that clearing what is empty changes nothing. */
export const DEFAULT_SUGGESTIONS: readonly SuggestionEntry[] = []

export interface CitationEntry {
  messageId: string
  items: readonly Citation[]
}

export interface HistoryToolUse {
  name?: string
  input?: unknown
  messageId: string
}

export interface HistoryToolResult {
  content: unknown
  isError: boolean
}

type ById<T> = Readonly<Record<string, T>>

/** Everything the chat page draws. Lists, tables and sets are replaced on a change, never changed in place. */
export interface ChatStoreState {
  chat: ChatState
  /** Whose messages these are; null for a conversation that has just begun. */
  contentConversationId: string | null

  /** The composer's text. */
  composing: string
  pendingQuote: ChatQuote | null
  /** The conversation that a hand-over is meant for; null until a conversation claims it. */
  pendingQuoteConversationId: string | null
  pendingComposerPrefill: ComposerPrefill | null
  pendingComposerPrefillConversationId: string | null
  pendingSendRetry: PendingSendRetry | null
  pendingHepanPartnerId: string | null

  /** Messages of the app itself that the typewriter still writes. */
  cannedTypingIds: readonly string[]
  /** Messages whose end the typewriter still shows although their stream is over. */
  tailDrainingIds: readonly string[]
  /** User messages that wait behind the answer in progress. */
  queuedUserIds: readonly string[]
  /** The user message that a run answers. */
  queuedRunMidByRunId: ById<string>

  messageCards: CardTable
  inlineCards: readonly ChatCard[]
  suggestions: readonly SuggestionEntry[]
  citations: readonly CitationEntry[]
  messageImages: ById<readonly ImageAttachment[]>
  messageQuotes: ById<ChatQuote>
  historyToolUses: ById<HistoryToolUse>
  historyToolResults: ById<HistoryToolResult>
  /** What the user has answered, by question: a replay doesn't ask again. */
  pickedChoices: ById<string>
  fullscreenCardId: string | null

  feedbackScores: ById<number>
  /** Counts the changes of a score, so that a late failure undoes only its own. */
  feedbackSeq: ById<number>
  resonanceEligibleIds: readonly string[]
  dismissedFeedbackIds: ById<true>

  voiceClips: readonly VoiceClip[]
  historyVoice: ById<unknown>
  historyInputVoice: ById<unknown>
  autoVoiceHandledIds: ReadonlySet<string>
  receiveSoundHandledIds: ReadonlySet<string>
  /** Grows whenever speech that was held back may be looked at again. */
  verdictSettledRevision: number

  pendingAsyncJobs: PendingAsyncJobs
  /** Runs of a ritual: their content stays when their stream breaks. */
  ritualReportRunIds: ReadonlySet<string>
  userAbortedRunIds: ReadonlySet<string>

  activeRitual: RitualSnapshot | null
  /** A replay has told of this ritual: the server knows where it stands by now. */
  replayedRitualId: string | null
  pendingAskInput: PendingAskInput | null
  pendingLiuyaoConfirm: PendingLiuyaoConfirm | null
  pendingGuanxiangLaunch: PendingGuanxiangLaunch | null
  pendingGuanxiangDivineSeed: GuanxiangDivineSeed | null
  guanxiangConsumedPhotoFileIds: ReadonlySet<string>

  /** Debug records by run id, ":" and step. */
  ephemeralLlmIo: ById<LlmIoFrame>
  llmIoOverlayRunId: string | null
  llmIoOverlayToolCallId: string | null
}

export function initialChatStoreState(): ChatStoreState {
  return {
    chat: initialChatState,
    contentConversationId: null,
    composing: '',
    pendingQuote: null,
    pendingQuoteConversationId: null,
    pendingComposerPrefill: null,
    pendingComposerPrefillConversationId: null,
    pendingSendRetry: null,
    pendingHepanPartnerId: null,
    cannedTypingIds: [],
    tailDrainingIds: [],
    queuedUserIds: [],
    queuedRunMidByRunId: {},
    messageCards: {},
    inlineCards: INITIAL_INLINE_CARDS.map(card => ({ ...card })),
    suggestions: DEFAULT_SUGGESTIONS,
    citations: [],
    messageImages: {},
    messageQuotes: {},
    historyToolUses: {},
    historyToolResults: {},
    pickedChoices: {},
    fullscreenCardId: null,
    feedbackScores: {},
    feedbackSeq: {},
    resonanceEligibleIds: [],
    dismissedFeedbackIds: {},
    voiceClips: [],
    historyVoice: {},
    historyInputVoice: {},
    autoVoiceHandledIds: new Set(),
    receiveSoundHandledIds: new Set(),
    verdictSettledRevision: 0,
    pendingAsyncJobs: {},
    ritualReportRunIds: new Set(),
    userAbortedRunIds: new Set(),
    activeRitual: null,
    replayedRitualId: null,
    pendingAskInput: null,
    pendingLiuyaoConfirm: null,
    pendingGuanxiangLaunch: null,
    pendingGuanxiangDivineSeed: null,
    guanxiangConsumedPhotoFileIds: new Set(),
    ephemeralLlmIo: {},
    llmIoOverlayRunId: null,
    llmIoOverlayToolCallId: null,
  }
}
