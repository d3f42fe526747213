/*
 * Changes the state that surrounds the messages: cards, suggestions, marks on message ids, open
 * requests and overlays. An operation reads the current state with get where it builds on it, and
 * writes the changed fields with patch. Cards that still wait for a message live in the card
 * placement and not in the state, so operations that concern them have to change both places.
 */
import type { Citation } from '@/shared/chat/visibleContentHash.ts'
import { addToSet } from '../../addToSet.ts'
import { appendUnique, changeEach, removeValue } from '../../appendUnique.ts'
import { type ChatCard, changeCardLists } from '../../cards/ChatCard.ts'
import { unlockReportPayload } from '../../cards/ReportOpenKey.ts'
import { omitKeys } from '../../omitKeys.ts'
import { changeChatState, NO_ERROR } from '../../state/ChatState.ts'
import type { ChatStoreContext } from '../ChatStoreContext.ts'
import { DEFAULT_SUGGESTIONS } from '../ChatStoreState.ts'
import type { CardPlacement } from '../parts/cardPlacement.ts'
import {
  NO_PENDING_QUESTION,
  withCitations,
  withoutQueued,
  withoutTurnArtifacts,
  withSuggestions,
} from '../parts/turnSideState.ts'
import type { PendingAskInput, PendingLiuyaoConfirm } from '../pendingRequests.ts'

/** What stands beside the messages of a turn, and what the user does with it. */
export const turnOperations = ({ get, patch }: ChatStoreContext, cards: CardPlacement) => ({
  /** Before a new turn: what the last one left open is gone. */
  clearTurnArtifacts() {
    // The patch below can't reach the orphans, which the card placement keeps for itself. Deferred
    // report cards stay, since this replaces the orphan table alone.
    cards.setOrphanCards({})
    patch(withoutTurnArtifacts(get()))
  },
  clearVoiceClips() {
    patch({ voiceClips: [] })
  },
  clearError() {
    const { chat } = get()
    // Only a failed chat takes this status: with messages it becomes done, without any idle. A
    // streaming chat keeps its status and loses just the error.
    const settled = chat.messages.length > 0 ? 'done' : 'idle'
    patch({
      chat: changeChatState(chat, { ...NO_ERROR, status: chat.status === 'error' ? settled : chat.status }),
    })
  },

  setSuggestions(messageId: string, options: readonly string[]) {
    patch(withSuggestions(messageId, options))
  },
  clearSuggestions() {
    patch({ suggestions: DEFAULT_SUGGESTIONS })
  },
  setCitations(messageId: string, items: readonly Citation[]) {
    patch(withCitations(get(), messageId, items))
  },

  markUserQueued(messageId: string) {
    patch({ queuedUserIds: appendUnique(get().queuedUserIds, messageId) })
  },
  clearUserQueued(messageId: string) {
    patch(withoutQueued(get(), messageId))
  },
  markTailDraining(messageId: string) {
    patch({ tailDrainingIds: appendUnique(get().tailDrainingIds, messageId) })
  },
  clearTailDraining(messageId: string) {
    const { tailDrainingIds } = get()
    // Without this check an unknown id could still put a new array into the state, and a change
    // that changes nothing would be told.
    if (tailDrainingIds.includes(messageId))
      patch({ tailDrainingIds: removeValue(tailDrainingIds, messageId) })
  },
  markAutoVoiceHandled(...messageIds: string[]) {
    // addToSet returns the same set when it gains nothing, so marking a message again leaves the
    // state as it is.
    patch({ autoVoiceHandledIds: addToSet(get().autoVoiceHandledIds, messageIds) })
  },
  markReceiveSoundHandled(messageId: string) {
    patch({ receiveSoundHandledIds: addToSet(get().receiveSoundHandledIds, [messageId]) })
  },

  setPickedChoice(cardId: string, optionId: string) {
    patch({ pickedChoices: { ...get().pickedChoices, [cardId]: optionId } })
  },
  /** It didn't reach the master. A later pick stays. */
  takeBackChoice(cardId: string, optionId: string) {
    // If 'x' was picked, then 'y', a late failure of 'x' finds 'y' here and leaves it.
    const { pickedChoices } = get()
    if (pickedChoices[cardId] === optionId) patch({ pickedChoices: omitKeys(pickedChoices, [cardId]) })
  },
  openFullscreen(cardId: string) {
    patch({ fullscreenCardId: cardId })
  },
  closeFullscreen() {
    patch({ fullscreenCardId: null })
  },
  /** Every card of the report opens it from now on, also one that isn't shown yet. */
  markReportUnlocked(artifactId: string) {
    const unlocked = (card: ChatCard) => {
      const payload = unlockReportPayload(card.payload, artifactId)
      // Cards that this report doesn't concern come back as the same object, not as a copy.
      return payload ? { ...card, payload } : card
    }
    const { inlineCards, messageCards } = get()
    // Waiting cards need the change too, or they would still be locked when a message takes them
    // later.
    cards.changeWaiting(unlocked)
    patch({
      inlineCards: changeEach(inlineCards, unlocked),
      messageCards: changeCardLists(messageCards, list => changeEach(list, unlocked)),
    })
  },

  setPendingAskInput(request: PendingAskInput | null) {
    // What closing a question resets is decided by the shared constant, not here.
    patch(request ? { pendingAskInput: request } : NO_PENDING_QUESTION)
  },
  setPendingLiuyaoConfirm(request: PendingLiuyaoConfirm | null) {
    patch({ pendingLiuyaoConfirm: request })
  },
  clearPendingGuanxiangLaunch() {
    patch({ pendingGuanxiangLaunch: null })
  },
  clearPendingGuanxiangDivineSeed() {
    patch({ pendingGuanxiangDivineSeed: null })
  },
  markGuanxiangPhotosConsumed(fileIds: readonly string[]) {
    patch({
      guanxiangConsumedPhotoFileIds: addToSet(get().guanxiangConsumedPhotoFileIds, fileIds.filter(Boolean)),
    })
  },

  openLlmIoOverlay(runId: string) {
    // The overlay shows either a run or a tool call, so opening one always clears the other.
    patch({ llmIoOverlayRunId: runId, llmIoOverlayToolCallId: null })
  },
  openLlmIoOverlayForToolCall(toolCallId: string) {
    patch({ llmIoOverlayRunId: null, llmIoOverlayToolCallId: toolCallId })
  },
  closeLlmIoOverlay() {
    patch({ llmIoOverlayRunId: null, llmIoOverlayToolCallId: null })
  },
})
