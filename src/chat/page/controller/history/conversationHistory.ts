import { isAccountBannedError } from '@/api/failures/requestFailures.ts'
import type { ChatBinding } from '@/chat/engine/ChatBinding.ts'
import type { ChatMessageRecord } from '@/chat/engine/messages/ChatMessageRecord.ts'
import { withShownGuideIds } from '@/chat/engine/messages/guideMessages.ts'
import { mergeMessages } from '@/chat/engine/messages/mergeMessages.ts'
import { runKeyOf } from '@/chat/engine/messages/runKeyOf.ts'
import { HttpError } from '@/shared/HttpError.ts'
import type { ChatControllerContext } from '../ChatControllerContext.ts'
import type { DrawnMessages } from './drawnMessages.ts'
import { historyCardsOf } from './historyCards.ts'
import {
  feedbackScoresOf,
  hasMoreHistory,
  messageImagesOf,
  messageQuotesOf,
  resonanceEligibleIdsOf,
} from './historyPage.ts'
import { historyToolBlocksOf } from './historyToolBlocks.ts'
import { idsBeforeGap } from './idsBeforeGap.ts'
import { type LoadedPage, loadHistoryPage } from './loadHistoryPage.ts'
import { decideLoadMore } from './messageWindow.ts'

/** What is known of one conversation's history. A late answer for another pager changes nothing. */
interface Pager {
  binding: ChatBinding
  nextPage: number
  hasMore: boolean
  isLoading: boolean
  /** The user has come to the oldest message that is drawn. */
  isAwaited: boolean
  /** The list has moved away from its oldest end since the last load. */
  armed: boolean
  /** Up to this message the list lacks nothing. */
  wholeUntilId: string | undefined
}

const MIN_TRIGGER_PX = 900
const REARM_PX = 320
const RETRY_PAUSE_MS = 1000
/** After a minute the next return to the chat finds what is missing. */
const MAX_LOOKS = 6
/** The newest messages are drawn before the next page is read. */
const AHEAD_PAUSE_MS = 1000

export interface HistorySource {
  /** A stream brings the messages of this run itself. */
  isToldByStream: (runId: string) => boolean
  /** The server doesn't know the conversation. */
  onMissing: () => void
  /** Tells what was said last. */
  onNewest: (loaded: LoadedPage) => void
  /** The list begins anew with the newest page: what stood there before is gone. */
  onRenewed: () => void
}

interface AskedPage extends LoadedPage {
  /** What the server must have had when the page was asked for. */
  storedIds: ReadonlySet<string>
}

const NO_IDS: ReadonlySet<string> = new Set()

/** Fills the chat with what was said before, the newest page first. */
export function createConversationHistory(
  context: ChatControllerContext,
  { drawn, isToldByStream, onMissing, onNewest, onRenewed }: HistorySource & { drawn: DrawnMessages },
) {
  const { chat, clock, notifier, patchPage, useChatPage } = context
  let pager: Pager | null = null
  let firstPage = Promise.resolve()
  /** The list shows what these runs have said, but the newest page didn't have it as it took the list's place. */
  let untoldRunIds: readonly string[] = []

  /** The run's messages come by stream. */
  const isToldElsewhere = (runId = '') => isToldByStream(runId) || chat.getState().chat.activeRunId === runId

  /** Null when it doesn't come. */
  async function fetchPage(own: Pager, page: number): Promise<AskedPage | null> {
    const { messages } = chat.getState().chat
    const stored = messages.filter(message => !isToldElsewhere(runKeyOf(message)))
    try {
      const loaded = await loadHistoryPage(context, own.binding, page)
      return { ...loaded, storedIds: new Set(stored.map(({ id }) => id)) }
    } catch (error) {
      if (own === pager && isNotTheirs(error)) onMissing()
      return null
    }
  }

  const underShownIds = ({ page, records }: LoadedPage) =>
    withShownGuideIds(records, chat.getState().chat.messages, { isOldestPage: !hasMoreHistory(page) })

  /** False when an answer is being written and the page would take its place. */
  function showPage(
    { page, records }: LoadedPage,
    mode: 'replace' | 'prepend',
    droppedIds: ReadonlySet<string> = NO_IDS,
  ): boolean {
    const state = chat.getState()
    const knownIds = new Set(state.chat.messages.map(({ id }) => id))
    const isUnheard = (message: ChatMessageRecord) => {
      const runKey = runKeyOf(message) ?? ''
      return isToldElsewhere(runKey) || state.autoVoiceShouldWithhold(runKey)
    }
    // What the page has known for longer may still be waiting to be read aloud.
    const heard = records.filter(message => !knownIds.has(message.id) && !isUnheard(message))
    state.markAutoVoiceHandled(...heard.map(({ id }) => id))
    const isShown = state.hydrateMessages(
      mode === 'replace'
        ? records
        : underShownIds({ page, records }).filter(({ runId }) => !isToldElsewhere(runId)),
      { mode, droppedIds },
    )
    state.hydrateFeedbackScores(feedbackScoresOf(page))
    state.hydrateResonanceEligible(resonanceEligibleIdsOf(page))
    state.hydrateMessageImages(messageImagesOf(page))
    state.hydrateMessageQuotes(messageQuotesOf(page))
    state.hydrateMessageCards(historyCardsOf(page), { replaceAxis: mode === 'replace' })
    state.hydrateHistoryToolBlocks(historyToolBlocksOf(page))
    if (page.page === 1) onNewest({ page, records })
    return isShown
  }

  function continueAfter(own: Pager, { page }: LoadedPage) {
    own.hasMore = hasMoreHistory(page)
    own.nextPage = page.page + 1
    patchPage({ history: 'ready' })
  }

  /** The list begins with the newest page; the next one is there before the user comes to it. */
  function beginWith(own: Pager, newest: LoadedPage) {
    drawn.forgetMarks()
    continueAfter(own, newest)
    own.wholeUntilId = newest.records.at(-1)?.id
    clock.after(AHEAD_PAUSE_MS, () => {
      if (own === pager && own.nextPage === 2) void loadOlder({ isAhead: true })
    })
  }

  /** Where the newest page doesn't reach back to what is there, it takes its place, and older pages follow. */
  function joinNewest(own: Pager, newest: AskedPage) {
    // The server doesn't have the lines of the guided first chat while that goes on.
    const mayHaveGap = hasMoreHistory(newest.page) && !useChatPage.getState().guide
    const { messages } = chat.getState().chat
    const records = underShownIds(newest)
    const droppedIds = mayHaveGap ? idsBeforeGap(messages, records, newest.storedIds) : NO_IDS
    showPage(newest, 'prepend', droppedIds)
    if (droppedIds.size > 0) {
      pager = newPager(own.binding)
      patchPage({ isLoadingOlder: false })
      beginWith(pager, newest)
      return onRenewed()
    }
    const placeOf = (sought?: string) => messages.findIndex(({ id }) => id === sought)
    const reachesBack = placeOf(records[0]?.id) <= Math.max(0, placeOf(own.wholeUntilId))
    if (mayHaveGap && !reachesBack) void lookFurtherBack(own, newest)
    else own.wholeUntilId = records.at(-1)?.id
  }

  /** The page begins with what was said here: before that, something may have been said elsewhere. */
  async function lookFurtherBack(own: Pager, newest: AskedPage, failures = 0) {
    const older = await fetchPage(own, newest.page.page + 1)
    if (own !== pager) return
    if (older) {
      joinNewest(own, { ...older, records: mergeMessages(older.records, newest.records, 'append') })
    } else if (failures < MAX_LOOKS) {
      clock.after(RETRY_PAUSE_MS * 2 ** failures, () => {
        if (own === pager) void lookFurtherBack(own, newest, failures + 1)
      })
    }
  }

  /** Where the first page didn't come, this is it. */
  function takeNewest(own: Pager, newest: AskedPage) {
    joinNewest(own, newest)
    if (own === pager && own.nextPage === 1) continueAfter(own, newest)
  }

  async function openHistory(own: Pager) {
    const generation = context.bindingGeneration()
    const loaded = await fetchPage(own, 1)
    if (own !== pager) return
    const isUpToDate = generation === context.bindingGeneration()
    if (loaded && isUpToDate && showPage(loaded, 'replace')) {
      const { messages } = chat.getState().chat
      untoldRunIds = messages.flatMap(({ fromHistory, runId }) => (fromHistory ? [] : (runId ?? [])))
      return beginWith(own, loaded)
    }
    // A message was sent meanwhile, an answer has begun, or it failed: the page comes behind what is there.
    own.nextPage = 1
    own.hasMore = true
    await loadOlder()
  }

  /** `isAhead`: before the user asks for it, so nothing more is drawn and nothing is said of a failure. */
  async function loadOlder({ isAhead = false } = {}) {
    const own = pager
    if (!own?.hasMore) return
    own.isAwaited ||= !isAhead
    if (own.isAwaited) patchPage({ isLoadingOlder: true })
    if (own.isLoading) return
    own.isLoading = true
    const asked = own.nextPage
    const loaded = await fetchPage(own, asked)
    own.isLoading = false
    if (own !== pager) return
    const { isAwaited } = own
    own.isAwaited = false
    patchPage({ isLoadingOlder: false })
    if (loaded && own.nextPage === 1) takeNewest(own, loaded)
    else if (loaded) {
      const before = chat.getState().chat.messages
      showPage(loaded, 'prepend')
      if (isAwaited) drawn.drawLoaded(before)
      // The oldest end is farther away, though a jump there doesn't tell so.
      own.armed = true
      continueAfter(own, loaded)
      // What was said meanwhile has moved the pages on: this one held only what is there.
      const isKnown = loaded.records.length > 0 && chat.getState().chat.messages.length === before.length
      if (isKnown && own.nextPage > asked) void loadOlder({ isAhead: !isAwaited })
    } else if (isAwaited) {
      if (own.nextPage === 1) patchPage({ history: 'failed' })
      // An empty page says so itself, and offers another try. The newest one may have come another way meanwhile.
      const isMissing = own.nextPage === asked
      if (isMissing && useChatPage.getState().messages.length > 0) notifier.toast('历史消息加载失败')
      // The next scroll tries again, but not every pixel of this one.
      clock.after(RETRY_PAUSE_MS, () => {
        own.armed = true
      })
    }
  }

  const newPager = (binding: ChatBinding): Pager => ({
    binding,
    nextPage: 2,
    hasMore: false,
    isLoading: false,
    isAwaited: false,
    armed: true,
    wholeUntilId: chat.getState().chat.messages.findLast(({ fromHistory }) => fromHistory)?.id,
  })

  return {
    /** Null for a new conversation, which has no history. */
    open(binding: ChatBinding | null) {
      pager = binding && newPager(binding)
      patchPage({ history: pager ? 'loading' : 'ready', isLoadingOlder: false })
      drawn.reset()
      untoldRunIds = []
      firstPage = pager ? openHistory(pager) : Promise.resolve()
    },
    /** A page that is still to come belongs nowhere. */
    leave() {
      pager = null
    },
    /** The new conversation exists now: all that was said in it is here. */
    adopt(binding: ChatBinding) {
      pager = newPager(binding)
    },

    /** What was said while nobody listened goes where it belongs. Null when the server didn't tell. */
    async fillGaps(): Promise<LoadedPage | null> {
      const own = pager
      const loaded = own && (await fetchPage(own, 1))
      if (!loaded || own !== pager) return null
      takeNewest(own, loaded)
      return loaded
    },
    /** The newest page has been handled, whatever came of it. */
    firstPageHandled: () => firstPage,
    /** Only the runs themselves know whether it still counts what the list shows of them. Each is given once. */
    async takeUntoldRuns(): Promise<ReadonlySet<string>> {
      await firstPage
      const taken = new Set(untoldRunIds)
      untoldRunIds = []
      return taken
    },

    /** The newest page is still missing: the user is back, so it is asked for again. */
    retryFirstPage() {
      if (pager?.nextPage === 1) void loadOlder()
    },

    /** The distance of the list from its oldest end. */
    handleScrollFromTop(distance: number, viewportHeight: number) {
      if (!pager) return
      const triggerThreshold = Math.max(MIN_TRIGGER_PX, 1.5 * viewportHeight)
      if (distance <= triggerThreshold && !drawn.coversAll()) return drawn.drawMore()
      const thresholds = { triggerThreshold, rearmThreshold: triggerThreshold + REARM_PX }
      const { load, armed } = decideLoadMore(distance, pager.armed, thresholds)
      pager.armed = armed
      if (load) void loadOlder()
    },
  }
}

/** Deleted, or another person's. */
const isNotTheirs = (error: unknown) =>
  error instanceof HttpError &&
  (error.status === 404 || (error.status === 403 && !isAccountBannedError(error)))
