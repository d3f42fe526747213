import { appendUnique, changeEach, keepWhere } from '../../appendUnique.ts'
import { type CardTable, type ChatCard, changeCardLists } from '../../cards/ChatCard.ts'
import { cardIdentityKey } from '../../cards/cardIdentityKey.ts'
import { cardId } from '../../cards/cardIds.ts'
import { isDeliverableKind } from '../../cards/deliverables.ts'
import { openedReportId } from '../../cards/ReportOpenKey.ts'
import { summariesReplacedBy } from '../../cards/summariesReplacedBy.ts'
import type { ChatMessageRecord } from '../../messages/ChatMessageRecord.ts'
import { type MergeMode, mergeMessages } from '../../messages/mergeMessages.ts'
import { findRunAnchorMessageId } from '../../messages/runMessages.ts'
import { omitKeys } from '../../omitKeys.ts'
import { jobsOfReport } from '../../runs/PendingAsyncJob.ts'
import { type ChatState, isRunActive, NO_ERROR } from '../../state/ChatState.ts'
import type { ChatStoreContext } from '../ChatStoreContext.ts'
import type { ChatStoreState } from '../ChatStoreState.ts'
import type { CardPlacement } from '../parts/cardPlacement.ts'

interface HydrateOptions {
  mode?: MergeMode
  replace?: boolean
  /** These leave the list, even while an answer is written. */
  droppedIds?: ReadonlySet<string>
}

/** Pages of history, and what stands beside their messages. */
export function historyHydration({ get, patch }: ChatStoreContext, cards: CardPlacement) {
  /** The newer page wins. */
  const overlay =
    <Field extends keyof ChatStoreState>(field: Field) =>
    (table: ChatStoreState[Field]) =>
      patch({ [field]: { ...(get()[field] as object), ...(table as object) } })

  return {
    /** False when the page wasn't taken: only older messages may come while an answer is written. */
    hydrateMessages(incoming: readonly ChatMessageRecord[], options: HydrateOptions = {}): boolean {
      const { chat } = get()
      const mode = options.mode ?? (options.replace ? 'replace' : 'append')
      const isBusy = isRunActive(chat)
      const isFirstLoad = options.mode === undefined && options.replace === undefined
      if ((isBusy && mode !== 'prepend') || (isFirstLoad && chat.messages.length > 0)) return false

      const kept = keepWhere(chat.messages, ({ id }) => !options.droppedIds?.has(id))
      const messages = mergeMessages(kept, incoming, mode)
      // Older messages say nothing of the last turn: its failure must not vanish before it is read.
      const isOlder = mode === 'prepend' && messages.at(-1) === chat.messages.at(-1)
      const settled: Partial<ChatState> = {
        ...NO_ERROR,
        status: messages.length > 0 ? 'done' : 'idle',
        typingMessageIds: [],
      }
      patch({ chat: { ...chat, messages, ...(!isBusy && !isOlder && settled) } })
      if (isBusy) return true
      for (const runId of new Set(incoming.flatMap(message => message.runId ?? []))) {
        cards.flushDeferred(runId, findRunAnchorMessageId(messages, runId))
      }
      return true
    },

    hydrateFeedbackScores: overlay('feedbackScores'),
    hydrateHistoryVoice: overlay('historyVoice'),
    hydrateHistoryInputVoice: overlay('historyInputVoice'),
    hydrateMessageImages: overlay('messageImages'),
    hydrateMessageQuotes: overlay('messageQuotes'),

    hydrateResonanceEligible(ids: readonly string[]) {
      patch({ resonanceEligibleIds: ids.reduce(appendUnique, get().resonanceEligibleIds) })
    },

    /** With `replaceAxis` the cards of messages that are gone go too. */
    hydrateMessageCards(cardsByMessage: CardTable, options: { replaceAxis?: boolean } = {}) {
      const { chat, messageCards, pendingAsyncJobs } = get()
      const prune = options.replaceAxis === true && !isRunActive(chat)
      const listedIds = new Set(chat.messages.map(({ id }) => id))
      const isKept = (messageId: string) => !prune || listedIds.has(messageId)
      patch({
        messageCards: mergeMessageCards(messageCards, cardsByMessage, isKept),
        pendingAsyncJobs: omitKeys(pendingAsyncJobs, writtenJobs(get(), cardsByMessage)),
      })
    },

    hydrateHistoryToolBlocks({
      uses,
      results,
    }: {
      uses: ChatStoreState['historyToolUses']
      results: ChatStoreState['historyToolResults']
    }) {
      const { historyToolUses, historyToolResults } = get()
      patch({
        historyToolUses: { ...uses, ...historyToolUses },
        historyToolResults: { ...results, ...historyToolResults },
      })
    },
  }
}

/** The jobs whose reports stand in the list: their runs may never be told again. */
const writtenJobs = ({ chat, pendingAsyncJobs: jobs }: ChatStoreState, cards: CardTable) =>
  chat.messages.flatMap(({ id: messageId, runId }) =>
    (cards[messageId] ?? []).flatMap(({ id, kind }) => {
      if (!isDeliverableKind(kind)) return []
      const named = Object.keys(jobs).filter(jobId => cardId(kind, jobId) === id)
      return [...named, ...jobsOfReport(jobs, kind, runId)]
    }),
  )

const cardsIn = (table: CardTable) => Object.values(table).flat()

/** A card that came by stream stays, and the same report never stands there twice. */
export function mergeMessageCards(
  current: CardTable,
  incoming: CardTable,
  isKept: (messageId: string) => boolean,
): CardTable {
  const kept = Object.fromEntries(Object.entries(current).filter(([messageId]) => isKept(messageId)))
  const merged = { ...withReports(kept, cardsIn(incoming)) }
  const seen = new Set(cardsIn(merged).map(cardIdentityKey))
  for (const [messageId, cards] of Object.entries(incoming)) {
    const added = cards.filter(card => {
      const key = cardIdentityKey(card)
      return !seen.has(key) && seen.add(key)
    })
    if (added.length > 0) merged[messageId] = [...(merged[messageId] ?? []), ...added]
  }
  const isReplaced = summariesReplacedBy(cardsIn(merged))
  return changeCardLists(merged, cards => keepWhere(cards, card => !isReplaced(card)))
}

/**
 * A chart or hexagram opens the report that was written from it since. One that opens a report already stays as it is:
 * that may have been unlocked after the page was asked for.
 */
function withReports(shown: CardTable, incoming: readonly ChatCard[]): CardTable {
  const reportOf = ({ payload }: ChatCard) => openedReportId(payload)
  const openedIds = new Set(cardsIn(shown).map(reportOf))
  const linked = incoming.filter(card => reportOf(card) && !openedIds.has(reportOf(card)))
  const withReport = (card: ChatCard) =>
    reportOf(card) ? card : (linked.find(({ id }) => id === card.id) ?? card)
  return changeCardLists(shown, cards => changeEach(cards, withReport))
}
