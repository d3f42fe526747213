/*
 * Picks the highlight or the footer link of a message by comparing its text with the fixed guide
 * lines. They are compared whole, so a single changed character leaves a line without its mark.
 */
import type { ChatMessageRecord } from '@/chat/engine/messages/ChatMessageRecord.ts'
import { GUIDE_GIFT_CARD_TEXT, GUIDE_GREETING_LINES, PLUS_MENTION } from '@/shared/chat/guideLines.ts'
import type { ChatMessageProps } from '../messages/ChatMessageProps.ts'
import { openMasterIntro } from './avatarLinks.ts'

type Marks = Pick<ChatMessageProps, 'highlightText' | 'highlightTestId' | 'footerLink'>

const GIFT_MARKS: Marks = {
  highlightText: '解名卡',
  highlightTestId: 'chat.onboarding-gift-card-text',
}
const INTRO_MARKS: Marks = { footerLink: { text: '点击查看岑老师完整介绍', onClick: openMasterIntro } }

/** What the lines of the guided first chat point to. */
export function guideMarks({ role, text }: ChatMessageRecord): Marks | undefined {
  if (role !== 'avatar') return undefined
  if (text === GUIDE_GIFT_CARD_TEXT) return GIFT_MARKS
  if (text === GUIDE_GREETING_LINES[1]) return INTRO_MARKS
  // Any other text of the avatar still gets an object, with `highlightText` undefined when the
  // pattern finds nothing.
  return { highlightText: PLUS_MENTION.exec(text)?.[0] }
}
