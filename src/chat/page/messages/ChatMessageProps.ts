import type { ChatMessageRecord } from '@/chat/engine/messages/ChatMessageRecord.ts'
import type { ImageAttachment } from '@/chat/engine/messages/ImageAttachment.ts'
import type { MessageAction } from '@/chat/engine/messages/messageActions.ts'
import type { ChatQuote } from '@/chat/engine/quotes/ChatQuote.ts'
import type { ResolveImageUrl } from './useImageUrl.ts'
import type { PressedRect } from './useLongPress.ts'

/** A message is drawn again only when one of these is another value: hand over functions that stay the same. */
export interface ChatMessageProps {
  message: ChatMessageRecord
  /** Id of the outer element, to scroll to. */
  domId?: string
  /** More text may arrive. */
  streaming?: boolean
  /** Waits behind the answer in progress. */
  queued?: boolean
  /** Opens the menu of the message beside the pressed bubble. */
  onTapActions?: (message: ChatMessageRecord, rect: PressedRect) => void
  onAvatarClick?: () => void

  /** A spoken user message whose words aren't known yet. */
  pending?: boolean
  images?: readonly ImageAttachment[]
  resolveImageUrl?: ResolveImageUrl
  onOpenImage?: (url: string) => void
  quote?: ChatQuote
  quoteAccentHex?: string
  selfAvatarUrl?: string
  selfGender?: string

  suppressTyping?: boolean
  keepTypingIndicator?: boolean
  /** What the master is busy with, beside the typing dots. */
  typingActivity?: string
  /** A newer answer stands below: the end of this one isn't typed any more. */
  overtaken?: boolean
  /** The message is being read aloud. */
  speaking?: boolean
  /** Asks the user to answer below. */
  showAskArrow?: boolean
  highlightText?: string
  highlightTestId?: string
  footerLink?: { text: string; onClick: () => void }
  onOpenLlmIoDebug?: (runId: string) => void
  /** The typewriter has shown all there is so far. */
  onRevealMessage?: (messageId: string) => void
  /** The message counts as unfinished until `onTailDrainingChange` tells otherwise. */
  tailDraining?: boolean
  /** Whether the typewriter still shows the end of a finished text. */
  onTailDrainingChange?: (messageId: string, revealing: boolean) => void
  inlineActionsSlot?: 'reserve' | 'row'
  inlineActions?: readonly MessageAction[]
  inlineActionScore?: number
  onInlineAction?: (action: MessageAction, message: ChatMessageRecord) => void
}
