import { changeEach } from '../../appendUnique.ts'
import { type CardTable, type ChatCard, changeCardLists, findMessageCard } from '../../cards/ChatCard.ts'
import { cardIdentityKey } from '../../cards/cardIdentityKey.ts'
import { openedReportId } from '../../cards/ReportOpenKey.ts'
import { findRunAnchorMessageId, hasMessageOfRun } from '../../messages/runMessages.ts'
import { omitKeys } from '../../omitKeys.ts'
import type { ChatStoreContext } from '../ChatStoreContext.ts'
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
  let orphanCardsByRun: CardTable = {}
  let deferredReportCardsByRun: CardTable = {}
  const orphanRunByMessage = new Map<string, string>()

  function addToMessage(messageId: string, cards: readonly ChatCard[], identify: (card: ChatCard) => string) {
    const { messageCards } = get()
    const shown = messageCards[messageId] ?? []
    const list = addCards(shown, cards, identify)
    if (list !== shown) patch({ messageCards: { ...messageCards, [messageId]: list } })
  }

  const anchorOf = (runId: string) => findRunAnchorMessageId(get().chat.messages, runId)

  function showOrDefer(runId: string, cards: readonly ChatCard[], anchorId: string | undefined) {
    if (anchorId) addToMessage(anchorId, cards, cardIdentityKey)
    else {
      const waiting = addCards(deferredReportCardsByRun[runId], cards, cardIdentityKey)
      deferredReportCardsByRun = { ...deferredReportCardsByRun, [runId]: waiting }
    }
  }

  function takeDeferred(runId: string): readonly ChatCard[] {
    const waiting = deferredReportCardsByRun[runId] ?? []
    deferredReportCardsByRun = omitKeys(deferredReportCardsByRun, [runId])
    return waiting
  }

  /** A report run without messages shows its report where its ritual was started. */
  function targetRunOf(runId: string): string {
    if (hasMessageOfRun(get().chat.messages, runId) || stagedOfRun(staged, runId).length > 0) return runId
    return roles.landingRunOf(runId) ?? runId
  }

  function clearWaiting() {
    orphanCardsByRun = {}
    deferredReportCardsByRun = {}
  }

  return {
    addToMessage,

    get orphanCardsByRun() {
      return orphanCardsByRun
    },
    setOrphanCards(table: CardTable) {
      orphanCardsByRun = table
    },
    addOrphan(runId = '', card: ChatCard) {
      // A replay brings the card again after a message has taken it.
      if (findMessageCard(get().messageCards, card.id)) return
      const waiting = addCards(orphanCardsByRun[runId], [card], idOf)
      orphanCardsByRun = { ...orphanCardsByRun, [runId]: waiting }
    },
    attachOrphans(runId = '', messageId: string) {
      const waiting = orphanCardsByRun[runId]
      if (!waiting) return
      orphanCardsByRun = omitKeys(orphanCardsByRun, [runId])
      if (runId) orphanRunByMessage.set(messageId, runId)
      addToMessage(messageId, waiting, idOf)
    },
    /** The run whose waiting cards a message took. */
    orphanRunOf: (messageId: string) => orphanRunByMessage.get(messageId),
    /** The messages that took cards of the run, forgotten with this. */
    takeMessagesWithOrphansOf(runId: string): string[] {
      const messageIds = [...orphanRunByMessage].filter(([, run]) => run === runId).map(([id]) => id)
      for (const id of messageIds) orphanRunByMessage.delete(id)
      return messageIds
    },

    get deferredReportCardsByRun() {
      return deferredReportCardsByRun
    },
    flushDeferred(runId: string, messageId: string | undefined) {
      if (messageId) addToMessage(messageId, takeDeferred(runId), cardIdentityKey)
    },
    /** At once below a finished run or the landing run, else when the run has finished. */
    placeForRun(runId: string, card: ChatCard) {
      const target = targetRunOf(runId)
      const isOpen = ledger.isFinished(target) || target !== runId
      showOrDefer(target, [card], isOpen ? anchorOf(target) : undefined)
    },
    /** Whether another card of the same report waits for the run or stands at its end. */
    isReportPlaced(runId: string, card: ChatCard): boolean {
      const reportId = openedReportId(card.payload)
      const target = targetRunOf(runId)
      const shown = get().messageCards[anchorOf(target) ?? ''] ?? []
      return (
        reportId !== undefined &&
        [...(deferredReportCardsByRun[target] ?? []), ...shown].some(
          ({ kind, payload }) => kind === card.kind && openedReportId(payload) === reportId,
        )
      )
    },
    /** The report run's ritual is known now: its waiting cards go where the ritual was started. */
    moveDeferred(reportRunId: string, landingRunId: string) {
      showOrDefer(landingRunId, takeDeferred(reportRunId), anchorOf(landingRunId))
    },

    hasWaiting: (runId: string) =>
      [orphanCardsByRun, deferredReportCardsByRun].some(table => Boolean(table[runId]?.length)),
    changeWaiting(change: (card: ChatCard) => ChatCard) {
      const changeList = (cards: readonly ChatCard[]) => changeEach(cards, change)
      orphanCardsByRun = changeCardLists(orphanCardsByRun, changeList)
      deferredReportCardsByRun = changeCardLists(deferredReportCardsByRun, changeList)
    },
    /** Forgets the waiting cards of a run. */
    dropRun(runId: string) {
      orphanCardsByRun = omitKeys(orphanCardsByRun, [runId])
      deferredReportCardsByRun = omitKeys(deferredReportCardsByRun, [runId])
    },
    clearWaiting,
    clear() {
      clearWaiting()
      orphanRunByMessage.clear()
    },
  }
}
