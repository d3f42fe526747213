/*
 * Decides which actions a chat message offers, how wide their menus are and where the inline row
 * stands. Roles map to action lists, and the width functions add up pixels from such a list. The
 * inline slot is settled from the whole list of rows: the newest avatar row is picked first, then
 * its flags choose between nothing, a reserved place and the real row.
 */
import type { ChatMessageRecord } from './ChatMessageRecord.ts'
import { isGuideMessageId } from './guideMessages.ts'

export type MessageAction = 'copy' | 'voice' | 'quote' | 'like' | 'dislike'
export type FeedbackAction = Extract<MessageAction, 'like' | 'dislike'>

export const MESSAGE_ACTION_ICONS = {
  copy: 'copy',
  voice: 'sound-on',
  quote: 'quote',
  like: 'thumb-up',
  dislike: 'thumb-down',
} as const satisfies Record<MessageAction, string>

export const MESSAGE_ACTION_METRICS = { itemSize: 28, itemGap: 3, iconSize: 17, strokeWidth: 1.8 }
export const REPORT_MENU_DEFAULT_WIDTH = 100

const ACTIONS_BY_ROLE: Readonly<Record<string, readonly MessageAction[]>> = {
  avatar: ['copy', 'voice', 'quote', 'like', 'dislike'],
  user: ['copy', 'quote'],
}

export const messageActionsForRole = (role: string): readonly MessageAction[] => ACTIONS_BY_ROLE[role] ?? []

/** In px. */
export function messageMenuWidth(actions: readonly MessageAction[]): number {
  // The five avatar actions give 72 × 3 + 24 + 32 × 2 = 304, the two user actions 72 × 2 = 144.
  // The 24 is added once, however many ratings there are.
  const ratings = actions.filter(asFeedbackAction).length
  return 72 * (actions.length - ratings) + (ratings > 0 ? 24 + 32 * ratings : 0)
}

export function reportMenuActions({
  quotable,
  locked,
}: {
  quotable: boolean
  locked: boolean
}): MessageAction[] {
  return [...(quotable ? (['quote'] as const) : []), ...(locked ? [] : (['like', 'dislike'] as const))]
}

export function reportMenuWidth(actions: readonly MessageAction[]): number {
  // This comes before the ratings are counted, so a menu of like and dislike is 100 wide, and so
  // is an empty one.
  if (!actions.includes('quote')) return REPORT_MENU_DEFAULT_WIDTH
  const ratings = actions.filter(asFeedbackAction).length
  return 78 + (ratings > 0 ? 23 + 32 * ratings : 0)
}

/**
 * Doubles as a filter predicate: a rating comes back as a non-empty string and counts as true,
 * everything else as null.
 */
export function asFeedbackAction(value: unknown): FeedbackAction | null {
  return value === 'like' || value === 'dislike' ? value : null
}

export interface ActionRow extends Pick<ChatMessageRecord, 'id' | 'role'> {
  streaming?: boolean
  /** The typewriter still shows the end of a finished text. */
  revealing?: boolean
  dimmed?: boolean
  pending?: boolean
}

export function isActionableRole(role: string, streaming = false, dimmed = false): boolean {
  return (role === 'avatar' || role === 'user') && !streaming && !dimmed
}

/** What the master says during the hexagram ritual. */
export const isLiuyaoNarration = (role: string, id: string) => role === 'avatar' && id.startsWith('liuyao-')

export function canShowInlineActions({
  id,
  role,
  streaming,
  revealing,
  dimmed,
  pending,
}: ActionRow): boolean {
  // A text that is still being revealed is treated like one that is streaming. Missing flags fall
  // back to false.
  return !pending && isActionableRole(role, streaming || revealing, dimmed) && !isLiuyaoNarration(role, id)
}

interface InlineActionRow extends ActionRow {
  hasVisibleCard: boolean
  hasVisibleText: boolean
}

/** Only the master's newest message has the row of actions; its place is kept free while he writes. */
export function inlineActionSlot(
  rows: readonly InlineActionRow[],
): { messageId: string; slot: 'reserve' | 'row' } | null {
  // Later user rows are skipped, but there is no step back to an older avatar row: if the newest
  // one fails a check below, no row of actions appears.
  const row = rows.findLast(({ role }) => role === 'avatar')
  if (!row || row.hasVisibleCard || row.pending) return null
  if (isLiuyaoNarration(row.role, row.id) || isGuideMessageId(row.id)) return null
  // Has to come before the next check, which refuses streaming and revealing rows and would leave
  // no place reserved. Visible text isn't asked for here, since an answer may have none yet.
  if (row.streaming || row.revealing) return { messageId: row.id, slot: 'reserve' }
  return canShowInlineActions(row) && row.hasVisibleText ? { messageId: row.id, slot: 'row' } : null
}

export const wantsTypingIndicator = (streaming: boolean, keepTypingIndicator: boolean) =>
  streaming || keepTypingIndicator
