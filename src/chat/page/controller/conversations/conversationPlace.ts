import { failureWords } from '@/api/failures/failureWords.ts'
import type { ChatBinding } from '@/chat/engine/ChatBinding.ts'
import { noteMissingConversation, reportBinding } from '@/chat/engine/followups/reportSources.ts'
import { newClientId } from '@/shared/clientId.ts'
import { HttpError } from '@/shared/HttpError.ts'
import type { ChatControllerContext } from '../ChatControllerContext.ts'
import type { ChatPlace, DraftConversation } from '../ChatPageState.ts'
import { isBoundElsewhere } from '../sending/composerViews.ts'
import { routeBinding, urlWithConversationIds } from './chatAddress.ts'

export type ConversationPlace = ReturnType<typeof createConversationPlace>

export interface ChatPageAddress {
  /** The page's own key in the page stack. */
  key: string
  query: Readonly<Record<string, string>>
}

export interface PlaceChanges {
  /** What is still on its way belongs to the conversation that is left. */
  leave(): void
  /** Null for a new conversation, which has no history. */
  arrive(binding: ChatBinding | null): void
  /** The new conversation has got its id. */
  adopt(binding: ChatBinding): void
}

/** Which conversation the page shows: how it is found, changed and left. */
export function createConversationPlace(
  context: ChatControllerContext,
  page: ChatPageAddress,
  { leave, arrive, adopt }: PlaceChanges,
) {
  const { chat, login, masterContact, notifier, outbox, pageStack, patchPage, useChatPage } = context
  let resolution = 0
  /** What the page has found by itself: should that be missing, there is nothing else to show. */
  let defaultId: string | null = null

  function setPlace(place: ChatPlace) {
    // Whatever is still being asked for has lost its purpose.
    resolution += 1
    patchPage({ place })
  }

  const freeComposer = () => outbox.freeComposer(login.getState().humanId)
  function takeComposer() {
    const { place } = useChatPage.getState()
    const { humanId } = login.getState()
    if (place.kind === 'draft') outbox.takeComposer(humanId, { id: place.draftId, isDraft: true })
    if (place.kind === 'conversation') outbox.takeComposer(humanId, { id: place.conversationId })
  }

  function show(binding: ChatBinding) {
    defaultId = null
    setPlace({ kind: 'conversation', ...binding })
    rememberInAddress(binding)
    claimHandOvers(binding.conversationId)
    arriveAt(binding)
  }

  function arriveAt(binding: ChatBinding | null) {
    // What was never sent comes first: only a free composer takes what has failed.
    takeComposer()
    arrive(binding)
  }

  /** A reload shows the same conversation. */
  function rememberInAddress(binding: ChatBinding) {
    const address = pageStack.pages().find(({ key }) => key === page.key)?.fullPath
    const url = address && urlWithConversationIds(address, binding)
    if (url) pageStack.rewriteAddress(url, page.key)
  }

  /** What other pages left for the composer belongs to this conversation now. */
  function claimHandOvers(conversationId: string) {
    const state = chat.getState()
    if (isBoundElsewhere(state.pendingQuoteConversationId, conversationId)) state.setPendingQuote(null)
    if (isBoundElsewhere(state.pendingComposerPrefillConversationId, conversationId))
      state.consumeComposerPrefill()
    state.claimNullBoundPendingsTo(conversationId)
  }

  /** A question about a report goes back to the conversation that the report came from, unless another has taken it. */
  function askedBinding(): ChatBinding | null {
    const { pendingComposerPrefill, pendingComposerPrefillConversationId: takenBy } = chat.getState()
    const binding = reportBinding(pendingComposerPrefill?.artifactId)
    return isBoundElsewhere(takenBy, binding?.conversationId) ? null : binding
  }

  /** The page begins to fill the chat; what was handed over stays. */
  function open(wanted: ChatBinding) {
    const binding = askedBinding() ?? wanted
    leave()
    takeCharge(binding.conversationId)
    show(binding)
  }

  function takeCharge(conversationId: string | null) {
    freeComposer()
    context.raiseBindingGeneration()
    chat.getState().openConversation(conversationId, loseCharge)
    context.setInCharge(true)
  }

  function loseCharge() {
    leave()
    context.setInCharge(false)
  }

  async function openDefault() {
    setPlace({ kind: 'preparing' })
    patchPage({ history: 'loading' })
    const own = resolution
    try {
      const binding = await masterContact.defaultBinding()
      if (own !== resolution) return
      open(binding)
      defaultId = binding.conversationId
    } catch (error) {
      if (own !== resolution) return
      // The session refresh decides what a 401 means.
      if (error instanceof HttpError && error.status === 401) return setPlace({ kind: 'none' })
      const message = failureWords(error, '会话准备失败')
      setPlace({ kind: 'failed', message })
      if (!(error instanceof HttpError)) notifier.toast(message)
    }
  }

  function changeContent(conversationId: string | null) {
    freeComposer()
    chat.getState().switchContent(conversationId)
  }

  /** Nothing of the old conversation stays. */
  function switchConversation(binding: ChatBinding) {
    if (context.liveConversationId() === binding.conversationId) return
    context.raiseBindingGeneration()
    leave()
    changeContent(binding.conversationId)
    show(binding)
  }

  function showDraft(draft: DraftConversation) {
    leave()
    changeContent(null)
    setPlace({ kind: 'draft', ...draft })
    arriveAt(null)
  }

  /** The shown conversation is gone. */
  function replaceByDefault() {
    masterContact.forget()
    leave()
    changeContent(null)
    // Else what waits there would come into the composer, and go along to the next one.
    setPlace({ kind: 'preparing' })
    arrive(null)
    void openDefault()
  }

  /** The shown conversation was deleted elsewhere, or is someone else's. */
  function replaceMissing(goneId = context.liveConversationId()) {
    if (!goneId || goneId === defaultId || goneId !== context.liveConversationId()) return
    // What is on its way fails, too: its words come back into the field first.
    const sending = outbox.latestMessage(goneId)
    if (sending) return void sending.then(() => replaceMissing(goneId))
    notifier.toast('这个对话已经不在了')
    noteMissingConversation(goneId)
    // First, since a message that came back into the field takes its quote along.
    freeComposer()
    const { pendingQuote, pendingComposerPrefill: prefill } = chat.getState()
    replaceByDefault()
    // What the user was about to say goes along, but for a quote from the conversation itself.
    const { requestComposerPrefill, setPendingQuote } = chat.getState()
    outbox.releaseWords(login.getState().humanId, goneId)
    if (!pendingQuote?.sourceMessageId) setPendingQuote(pendingQuote)
    if (prefill) requestComposerPrefill(prefill.text, prefill.artifactId)
  }

  function resumeConversation({ conversationId }: ChatBinding) {
    const source = askedBinding()
    if (source && source.conversationId !== conversationId) open(source)
    else {
      claimHandOvers(conversationId)
      takeComposer()
    }
  }

  return {
    switchConversation,

    /** For whoever is signed in now. */
    enter() {
      loseCharge()
      freeComposer()
      arrive(null)
      if (!login.getState().token) return setPlace({ kind: 'none' })
      const binding = routeBinding(page.query)
      if (binding) open(binding)
      else void openDefault()
    },

    /** The page is in front again; another chat page may have had the chat in between. */
    async resume() {
      const { place } = useChatPage.getState()
      if (place.kind === 'failed') await openDefault()
      else if (place.kind === 'conversation' && context.isInCharge()) resumeConversation(place)
      else if (place.kind === 'conversation') open(place)
      else if (place.kind === 'draft' && context.isInCharge()) takeComposer()
      else if (place.kind === 'draft') {
        takeCharge(null)
        arriveAt(null)
      }
    },

    replaceByDefault,
    replaceMissing,

    startDraft() {
      const { place } = useChatPage.getState()
      if (!('workspaceId' in place)) return
      const { workspaceId, agentInstanceId } = place
      showDraft({ draftId: newClientId(), workspaceId, agentInstanceId })
    },
    /** A new conversation that couldn't begin yet. */
    resumeDraft: showDraft,

    /** The server has taken the first message of a new conversation, which the user may have left. */
    acceptDraft({ draftId }: DraftConversation, binding: ChatBinding) {
      const { place } = useChatPage.getState()
      if (place.kind !== 'draft' || place.draftId !== draftId) return
      setPlace({ kind: 'conversation', ...binding })
      rememberInAddress(binding)
      if (!context.isInCharge()) return
      chat.getState().nameConversation(binding.conversationId)
      claimHandOvers(binding.conversationId)
      adopt(binding)
    },

    close() {
      loseCharge()
      resolution += 1
    },
  }
}
