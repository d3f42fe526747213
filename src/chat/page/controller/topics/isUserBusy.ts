/*
 * Judges from three state snapshots whether the user is occupied; a single true condition is
 * enough. It reads no store itself, so the caller must pass current states.
 */
import { isRunActive } from '@/chat/engine/state/ChatState.ts'
import type { ChatStoreState } from '@/chat/engine/store/ChatStoreState.ts'
import type { ChatPageState } from '../ChatPageState.ts'
import type { ComposerPanelState } from '../composerPanel/composerPanelReducer.ts'
import { composerPrefill, composerQuote, shownConversationId } from '../sending/composerViews.ts'

interface UserStates {
  chat: ChatStoreState
  page: ChatPageState
  panel: ComposerPanelState
}

/** The user writes, speaks, reads an answer as it comes, or has something open: no time for other topics. */
export function isUserBusy({ chat, page, panel }: UserStates): boolean {
  const conversationId = shownConversationId(page)
  // Spaces alone don't count as writing. Prefill and quote are looked up for the conversation
  // shown.
  const isComposing =
    chat.composing.trim() !== '' ||
    composerPrefill(chat, conversationId) !== null ||
    composerQuote(chat, conversationId) !== null
  const isListening = isRunActive(chat.chat) || chat.pendingAskInput !== null || chat.activeRitual !== null
  const hasNotice = chat.chat.intervention !== null || chat.chat.status === 'error'
  const hasLayer =
    page.layer !== null ||
    page.isPanelOpen ||
    page.guide !== null ||
    chat.fullscreenCardId !== null ||
    chat.llmIoOverlayRunId !== null ||
    chat.llmIoOverlayToolCallId !== null
  // Only the open tools count here. A focused but empty text field has the mode "keyboard", which
  // hides the topics without dismissing them.
  return isComposing || isListening || hasNotice || hasLayer || panel.mode === 'panel' || page.talk !== 'idle'
}
