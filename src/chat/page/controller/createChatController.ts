import type { ChatBinding } from '@/chat/engine/ChatBinding.ts'
import type { ChatStoreState } from '@/chat/engine/store/ChatStoreState.ts'
import { createAnswerSearch } from './answers/answerSearch.ts'
import { createBackgroundWatch } from './answers/backgroundWatch.ts'
import { createOpenStreams } from './answers/openStreams.ts'
import { soundNewAnswers } from './answers/receiveSounds.ts'
import { createReconcileRuns } from './answers/reconcileRuns.ts'
import { createRunReplays } from './answers/runReplays.ts'
import { createTurnStreaming } from './answers/turnStreaming.ts'
import { createChatControllerContext } from './ChatControllerContext.ts'
import { type ChatControllerDeps, chatControllerDeps } from './chatControllerDeps.ts'
import { createConversationList } from './conversations/conversationList.ts'
import { createConversationPlace } from './conversations/conversationPlace.ts'
import { createConversationHistory } from './history/conversationHistory.ts'
import { createDrawnMessages } from './history/drawnMessages.ts'
import { createListFollowing } from './history/listFollowing.ts'
import type { ScrollMetrics } from './history/MessageScroller.ts'
import { createComposerSending } from './sending/composerSending.ts'
import { createImageSending } from './sending/imageSending.ts'
import { createTurnDelivery } from './sending/turnDelivery.ts'
import { createUnsentTexts } from './sending/unsentTexts.ts'

export type ChatController = ReturnType<typeof createChatController>

interface ChatPageAddress {
  /** The page's own key in the page stack. */
  key: string
  query: Readonly<Record<string, string>>
}

/**
 * The logic of the chat page. The page makes one controller and opens it while it is mounted; its components
 * select from `useChatStore` (the conversation's content) and from `useChatPage`, and call what stands here.
 *
 * Selectors for both stores: `composerViews.ts` (quote bar, retry bar, prepared question, whether something
 * can be sent), `messageViews.ts` (typing, running tool, last answer), `chatHeaderTitle.ts`,
 * `conversationRows.ts` (the panel's model), `messageWindow.ts` (blocks of history).
 */
export function createChatController(
  address: ChatPageAddress,
  deps: ChatControllerDeps = chatControllerDeps,
) {
  const context = createChatControllerContext(deps)
  const { chat, login, patchPage, useChatPage } = context

  const streams = createOpenStreams()
  const drawn = createDrawnMessages(context)
  const history = createConversationHistory(context, drawn, streams, () => place.replaceMissing())
  const following = createListFollowing(context)
  const reconcileRuns = createReconcileRuns(context, () => watch.restart())
  const replays = createRunReplays(context, streams, reconcileRuns, noteRunState)
  const watch = createBackgroundWatch(context, streams, replays, reconcileRuns)
  const answerSearch = createAnswerSearch(context, streams, replays, history, noteSearched)
  const place = createConversationPlace(context, address, { leave, arrive, adopt })
  const streamCompletion = createTurnStreaming(context, streams, replays, reconcileRuns, answerSearch.start)
  const unsent = createUnsentTexts(context)
  const delivery = createTurnDelivery(context, place, unsent, streams, drawn, following, streamCompletion)
  const composer = createComposerSending(context, place, delivery, following)
  const images = createImageSending(context, composer, delivery, unsent, following)
  const conversations = createConversationList(context, place)

  /** The conversation whose answers in progress have been looked for. */
  let checkedConversationId: string | null = null

  function noteRunState() {
    const conversationId = context.liveConversationId()
    const isChecked = conversationId !== null && conversationId === checkedConversationId
    patchPage({ knowsRunState: isChecked && replays.isEmpty() })
  }

  function noteSearched(conversationId: string) {
    checkedConversationId = conversationId
    noteRunState()
  }

  function leave() {
    answerSearch.stop()
    history.leave()
    streams.abortAll()
    replays.forget()
    reconcileRuns.forget()
    watch.stop()
  }

  /** Null for a new conversation. */
  function arrive(binding: ChatBinding | null) {
    checkedConversationId = null
    following.reset()
    history.open(binding)
    noteRunState()
    watch.restart()
    if (!binding) return
    conversations.loadWhenUnlisted(binding.conversationId)
    answerSearch.start()
    void deps.outbox.get(binding.conversationId)?.then(answerSearch.complete)
  }

  /** A new conversation has got its id: there is nothing to find that the page doesn't know. */
  function adopt(binding: ChatBinding) {
    history.adopt(binding)
    noteSearched(binding.conversationId)
    conversations.loadWhenUnlisted(binding.conversationId)
  }

  function chatChanged(state: ChatStoreState, before: ChatStoreState) {
    if (!context.isInCharge()) return
    if (state.chat.messages !== before.chat.messages || state.chat.streamingId !== before.chat.streamingId) {
      drawn.refresh()
      soundNewAnswers(context)
    }
    if (
      state.pendingAsyncJobs !== before.pendingAsyncJobs ||
      state.ritualReportRunIds !== before.ritualReportRunIds
    )
      watch.restart()
    if (before.activeRitual && !state.activeRitual) answerSearch.start()
    following.contentChanged()
  }

  function enter() {
    conversations.forget()
    place.enter()
    nameMaster()
  }

  function nameMaster() {
    if (!login.getState().token) return
    const { sessionNumber } = login.getState()
    context.masterContact.avatarTitle().then(
      avatarTitle => {
        if (login.getState().sessionNumber === sessionNumber) patchPage({ avatarTitle })
      },
      () => {},
    )
  }

  return {
    /** A hook that takes a selector, as `useChatStore` does. */
    useChatPage,

    /** For as long as the page is mounted; the answer closes the controller. */
    open(): () => void {
      const stopListening = [
        chat.subscribe(chatChanged),
        login.subscribe(({ token, sessionNumber }) => `${token !== null} ${sessionNumber}`, enter),
        deps.registerLogoutCleanup(leave),
      ]
      enter()
      return () => {
        for (const stop of stopListening) stop()
        place.close()
        following.stop()
        conversations.stop()
      }
    },

    /** The page is in front again, after another page or another app. */
    pageShown() {
      const generation = context.bindingGeneration()
      nameMaster()
      place.resume()
      // A conversation that was opened anew finds all this by itself.
      if (generation !== context.bindingGeneration()) return
      history.retryFirstPage()
      following.recount()
      answerSearch.start()
    },

    /** The send button and the keyboard's send key: the text with its quote and prepared question. */
    submitComposer: composer.submitComposer,
    /** A text that isn't the composer's, such as a suggestion. True once the server has it. */
    sendText: composer.sendText,
    /** Lets the user choose up to nine pictures and sends them. Ends when the picker has closed. */
    pickImages: images.pickImages,
    retryPendingSend: composer.retryPendingSend,
    dismissPendingSendRetry: composer.dismissPendingSendRetry,
    dismissComposerPrefill: composer.dismissComposerPrefill,
    /** Every change of the composer's text. */
    typeText(text: string) {
      chat.getState().setComposing(text)
      following.stickSoon()
    },
    /** The address of a picture in the conversation; null when there is none. */
    resolveAttachmentImageUrl: images.resolveAttachmentImageUrl,

    /** The scrolling element, while it is mounted: `domMessageScroller(element)` reads a real one. */
    attachList: following.attach,
    /** Takes the scrolling element itself. */
    handleListScroll({ scrollTop, scrollHeight, clientHeight }: ScrollMetrics) {
      // A covered page has no size.
      if (clientHeight === 0) return
      const offset = Math.abs(scrollTop)
      following.scrolledTo(offset)
      history.handleScrollFromTop(Math.max(0, scrollHeight - clientHeight - offset), clientHeight)
    },
    /** To the newest end; everything counts as read. */
    stickToBottom: following.stickToBottom,

    openPanel: conversations.openPanel,
    closePanel: conversations.closePanel,
    pickConversation: conversations.pickConversation,
    startDraftConversation: conversations.startDraftConversation,
    /** False when it failed; the user has been told. */
    renameConversationRow: conversations.renameConversationRow,
    deleteConversationRow: conversations.deleteConversationRow,
  }
}
