import type { ChatMessageRecord } from '@/chat/engine/messages/ChatMessageRecord.ts'
import type { FeedbackAction, MessageAction } from '@/chat/engine/messages/messageActions.ts'
import type { ChatQuote } from '@/chat/engine/quotes/ChatQuote.ts'
import type { Scenario } from '@/shared/chat/parseScenarioList.ts'
import type { PressedRect } from '../../messages/useLongPress.ts'

/** What the user acts on: a message, or a report below it. */
export interface ActionTarget {
  kind: 'bubble' | 'report'
  message: ChatMessageRecord
  quote: ChatQuote | null
  /** The message that the rating of the report is stored with. */
  rateAnchorId?: string
}

export type ReportLean = 'up' | 'down'

/** There is one at a time. */
export type ChatLayer =
  | { kind: 'menu'; target: ActionTarget; actions: readonly MessageAction[]; rect: PressedRect }
  | { kind: 'feedback'; messageId: string; sentiment: FeedbackAction }
  | { kind: 'rating'; anchorId: string; lean: ReportLean; source: 'thumbs' | 'longpress' }
  | { kind: 'reports' }
  | { kind: 'scenario'; scenario: Scenario }

export type ChatLayerOf<Kind extends ChatLayer['kind']> = Extract<ChatLayer, { kind: Kind }>
