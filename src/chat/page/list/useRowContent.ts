/*
 * Gathers what a row needs besides the message: cards, pictures, quote, score, suggestions and the
 * like, looked up by the message's id. `rowContent` puts it into one flat object, which
 * `useShallow` compares field by field, so a field must keep its identity as long as nothing about
 * it changes. The name of the running tool is taken out again and becomes a text with the page's
 * avatar title.
 */
import { useShallow } from 'zustand/react/shallow'
import type { ChatCard } from '@/chat/engine/cards/ChatCard.ts'
import { isPlainCard } from '@/chat/engine/cards/cardPredicates.ts'
import { inlineActionSlot } from '@/chat/engine/messages/messageActions.ts'
import { hasVisibleText } from '@/chat/engine/messages/visibleText.ts'
import { isRunActive } from '@/chat/engine/state/ChatState.ts'
import type { ChatStoreState } from '@/chat/engine/store/ChatStoreState.ts'
import { useChatStore } from '@/chat/engine/useChatStore.ts'
import { runningToolName } from '../controller/answers/messageViews.ts'
import type { ChatController } from '../controller/createChatController.ts'
import { typingActivityText } from '../messages/toolActivity.ts'
import type { SaidMessage } from './messageRows.ts'

export type RowContent = ReturnType<typeof useRowContent>

/** What the chat store keeps beside the message itself. */
export function useRowContent(row: SaidMessage, { useChatPage }: ChatController) {
  const { toolName, ...content } = useChatStore(useShallow(state => rowContent(state, row)))
  const typingActivity = useChatPage(page => toolName && typingActivityText(page.avatarTitle, toolName))
  const speaking = useChatPage(page => page.speakingMessageId === row.message.id)
  // The indicator hangs on the tool's name itself, whatever text was made from it.
  return { ...content, speaking, typingActivity, keepTypingIndicator: toolName !== undefined }
}

/**
 * One shared array: a new `[]` on each call would look like a change to `useShallow` and make the
 * row render again and again.
 */
const NO_CARDS: readonly ChatCard[] = []

function rowContent(state: ChatStoreState, { message, isTyping, isLastAnswer }: SaidMessage) {
  const { id } = message
  const tailDraining = state.tailDrainingIds.includes(id)
  // Not the opposite of `isAtWork`. When the newest answer is neither typed nor draining but its
  // run is still active, both are true, and the row may have citations and a tool name at once.
  const isWritten = !isTyping && !tailDraining
  const isAtWork = isTyping || (isLastAnswer && isRunActive(state.chat))
  const cards = state.messageCards[id] ?? NO_CARDS
  // The slot for actions is for the newest answer only, and only while no ritual is active;
  // `inlineActionSlot` takes a list, here of just this message. A quote that the outgoing message
  // carries goes before the one in the store.
  return {
    cards,
    inlineActionsSlot:
      isLastAnswer && !state.activeRitual
        ? inlineActionSlot([
            {
              ...message,
              streaming: isTyping,
              revealing: tailDraining,
              hasVisibleCard: cards.some(isPlainCard),
              hasVisibleText: hasVisibleText(message.text),
            },
          ])?.slot
        : undefined,
    inlineActionScore: state.feedbackScores[id],
    // Sent to developers only.
    hasModelSteps: Object.values(state.ephemeralLlmIo).some(step => step.runId === (message.runId ?? '')),
    tailDraining,
    queued: state.queuedUserIds.includes(id),
    images: state.messageImages[id],
    quote: message.outgoing?.quote ?? state.messageQuotes[id],
    showAskArrow: isLastAnswer && state.pendingAskInput?.ritualMinggua === true,
    suppressTyping: state.activeRitual !== null,
    toolName: isAtWork ? runningToolName(state) : undefined,
    // What belongs below a message waits for its last word.
    citations: isWritten ? state.citations.find(({ messageId }) => messageId === id) : undefined,
    suggestions: isWritten ? state.suggestions.find(({ messageId }) => messageId === id) : undefined,
  }
}
