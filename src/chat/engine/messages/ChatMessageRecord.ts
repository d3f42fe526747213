import type { ChatQuote } from '../quotes/ChatQuote.ts'
import type { Intervention } from './Intervention.ts'

export type ChatRole = 'user' | 'avatar' | 'system'

export type VoiceStatus = 'uploading' | 'transcribing' | 'transcribed'

/** One message of the conversation; `avatar` is the master. */
export interface ChatMessageRecord {
  id: string
  role: ChatRole
  text: string
  createdAt: number
  /** The server's work on one user turn that produced the message. */
  runId?: string
  turnId?: string
  /** Order of the message within its run. */
  seq?: number
  /** Loaded from the server: stays when the content of its run is withdrawn. */
  fromHistory?: true
  /** The server doesn't have it yet, nor the chat store what goes with it. */
  outgoing?: { quote: ChatQuote | undefined }
  /** How far a spoken message of the user has come. */
  voiceStatus?: VoiceStatus
  intervention?: Intervention
}
