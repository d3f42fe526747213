import type { GuanxiangBranch } from '@/shared/reports/reportTypes.ts'
import type { ImageAttachment } from '../messages/ImageAttachment.ts'
import type { ChatQuote } from '../quotes/ChatQuote.ts'

// What waits in the chat store for the user or for another page.

/** A text that another page wants in the composer. */
export interface ComposerPrefill {
  text: string
  artifactId: string
}

/** A message that couldn't be sent, offered again. */
export interface PendingSendRetry {
  text: string
  /** A recording in place of the words, or pictures with them. */
  media?: 'voice' | 'images' | undefined
  quote?: ChatQuote | undefined
  conversationId?: string | undefined
  /** Order of sending: an older failure never replaces a newer one. */
  seq: number
}

/** The composer answers a question of the master. */
export interface PendingAskInput {
  toolUseId: string
  hint: string
  placeholder?: string
  /** The field of the answer. */
  responseKey: 'question' | 'text'
  /** The question to be put to the hexagram. */
  ritualMinggua?: true
  leadIn?: string
  priorQuestion?: string
  runId?: string
}

export interface PendingLiuyaoConfirm {
  question: string
  captureToolUseId: string
  runId?: string
}

/** The master has asked for a face or palm reading. */
export interface PendingGuanxiangLaunch {
  toolCallId: string
  branch?: GuanxiangBranch
  subjectRef?: string
  photos?: readonly ImageAttachment[]
}

/** Photos of the chat with which the ritual begins. */
export interface GuanxiangDivineSeed {
  photoFileIds: readonly string[]
}
