import { type CardTable, type ChatCard, findMessageCard } from '../cards/ChatCard.ts'
import { cardIdentityKey } from '../cards/cardIdentityKey.ts'
import { openedReportId } from '../cards/ReportOpenKey.ts'
import { findRunAnchorMessageId, isMessageOfRun } from '../messages/runMessages.ts'
import { omitKeys } from '../omitKeys.ts'
import type { ChatStoreContext } from './ChatStoreContext.ts'
import type { RunLedger } from './runLedger.ts'
import type { RunRoles } from './runRoles.ts'
import { type StagedMessages, stagedOfRun } from './stagedMessages.ts'

export type CardPlacement = ReturnType<typeof createCardPlacement>

/** The list with the cards that it doesn't hold yet, told apart by `identify`. */
export function addCards(
  list: readonly ChatCard[] = [],
  cards: readonly ChatCard[],
  identify: (card: ChatCard) => string,
): readonly ChatCard[] {
  const known = new Set(list.map(identify))
  const added = cards.filter(card => !known.has(identify(card)))
  return added.length > 0 ? [...list, ...added] : list
}

const idOf = ({ id }: ChatCard) => id

/**
 * Puts the cards of a run below its messages. Cards come before the messages they belong to: until then
 * they wait, as orphans for the next message of their run, or deferred until the run has finished.
 */
export function createCardPlacement(
  { get, patch }: Pick<ChatStoreContext, 'get' | 'patch'>,
  staged: StagedMessages,
  ledger: RunLedger,
  roles: RunRoles,
) {
  let orphans: CardTable = {}
  let deferred: CardTable = {}
  const orphanRunByMessage = new Map<string, string>()

  function addToMessage(messageId: string, cards: readonly ChatCard[], identify: (card: ChatCard) => string) {
    const { messageCards } = get()
    const list = addCards(messageCards[messageId], cards, identify)
    if (list !== messageCards[messageId]) patch({ messageCards: { ...messageCards, [messageId]: list } })
  }

  /** A report run without messages shows its report where its ritual was started. */
  function targetRunOf(runId: string): string {
    const hasMessages = get().chat.messages.some(message => isMessageOfRun(message, runId))
    if (hasMessages || stagedOfRun(staged, runId).length > 0) return runId
    return roles.landingRunOf(runId) ?? runId
  }

  return {
    get orphans() {
      return orphans
    },
    setOrphans(table: CardTable) {
      orphans = table
    },
    get deferred() {
      return deferred
    },
    /** The run whose waiting cards a message took. */
    orphanRunOf: (messageId: string) => orphanRunByMessage.get(messageId),
    addToMessage,

    addOrphan(runId: string | undefined, card: ChatCard) {
      // A replay brings the card again after a message has taken it.
      if (findMessageCard(get().messageCards, card.id)) return
      const key = runId ?? ''
      orphans = { ...orphans, [key]: addCards(orphans[key], [card], idOf) }
    },
    attachOrphans(runId: string | undefined, messageId: string) {
      const waiting = orphans[runId ?? '']
      if (!waiting) return
      orphans = omitKeys(orphans, [runId ?? ''])
      if (runId) orphanRunByMessage.set(messageId, runId)
      addToMessage(messageId, waiting, idOf)
    },

    flushDeferred(runId: string, messageId: string | undefined) {
      const waiting = deferred[runId]
      if (!waiting || !messageId) return
      deferred = omitKeys(deferred, [runId])
      addToMessage(messageId, waiting, cardIdentityKey)
    },
    /** At once below a finished run or the landing run, else when the run has finished. */
    placeForRun(runId: string, card: ChatCard) {
      const target = targetRunOf(runId)
      const anchorId = findRunAnchorMessageId(get().chat.messages, target)
      if (anchorId && (ledger.isFinished(target) || target !== runId)) {
        addToMessage(anchorId, [card], cardIdentityKey)
      } else {
        deferred = { ...deferred, [target]: addCards(deferred[target], [card], cardIdentityKey) }
      }
    },
    /** Whether another card of the same report waits for the run or stands at its end. */
    isReportPlaced(runId: string, card: ChatCard): boolean {
      const reportId = openedReportId(card.payload)
      const target = targetRunOf(runId)
      const { chat, messageCards } = get()
      const anchorId = findRunAnchorMessageId(chat.messages, target)
      const placed = [...(deferred[target] ?? []), ...((anchorId && messageCards[anchorId]) || [])]
      return (
        reportId !== undefined &&
        placed.some(({ kind, payload }) => kind === card.kind && openedReportId(payload) === reportId)
      )
    },
    /** The report run's ritual is known now: its waiting cards go where the ritual was started. */
    moveDeferred(reportRunId: string, landingRunId: string) {
      const waiting = deferred[reportRunId]
      if (!waiting) return
      deferred = omitKeys(deferred, [reportRunId])
      const anchorId = findRunAnchorMessageId(get().chat.messages, landingRunId)
      if (anchorId) addToMessage(anchorId, waiting, cardIdentityKey)
      else
        deferred = { ...deferred, [landingRunId]: addCards(deferred[landingRunId], waiting, cardIdentityKey) }
    },

    /** Forgets the waiting cards of a run. */
    dropRun(runId: string) {
      orphans = omitKeys(orphans, [runId])
      deferred = omitKeys(deferred, [runId])
    },
    /** The messages that took cards of the run, forgotten with this. */
    takeMessagesWithOrphansOf(runId: string): string[] {
      const messageIds = [...orphanRunByMessage].filter(([, run]) => run === runId).map(([id]) => id)
      for (const id of messageIds) orphanRunByMessage.delete(id)
      return messageIds
    },
    clearWaiting() {
      orphans = {}
      deferred = {}
    },
    clear() {
      this.clearWaiting()
      orphanRunByMessage.clear()
    },
  }
}
