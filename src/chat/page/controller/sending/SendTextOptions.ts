import type { RitualSendOptions } from '@/chat/engine/launch/skillLaunch.ts'
import type { ChatQuote } from '@/chat/engine/quotes/ChatQuote.ts'

/** What the master is told about a turn beside its text. */
export interface TurnDetails extends RitualSendOptions {
  subjectIsNew?: boolean
  scenarioId?: string
  /** He shall answer about the user's own cast. */
  selfCastIntent?: true
}

export interface SendTextOptions extends TurnDetails {
  quote?: ChatQuote
}
