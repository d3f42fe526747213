import type { ChatBinding } from '@/chat/engine/ChatBinding.ts'
import { isQuestionExpired } from '@/chat/engine/messages/chatErrors.ts'
import type { PendingAskInput } from '@/chat/engine/store/pendingRequests.ts'
import { waitForHydration } from '@/state/waitForHydration.ts'
import type { ChatControllerContext } from '../ChatControllerContext.ts'
import type { UnsentMessage } from './createUnsentMessages.ts'
import type { UnsentOnPage } from './unsentOnPage.ts'

interface HexagramQuestionNeeds {
  unsent: UnsentOnPage
  /** The master asks again for what he has been told. */
  recall: (request: PendingAskInput, question: string) => void
}

/** The question for the hexagram. Only the phone knows it until the user confirms it. */
export function createHexagramQuestion(
  context: ChatControllerContext,
  { unsent, recall }: HexagramQuestionNeeds,
) {
  const { chat, outbox, shownBinding, useChatPage } = context

  const find = (binding = shownBinding()) =>
    binding && outbox.messages.ofConversation(binding.conversationId).find(({ toolUseId }) => toolUseId)

  function forget(binding: ChatBinding) {
    const kept = find(binding)
    if (kept) outbox.messages.remove(kept)
  }

  /** The page was left, or the app has started anew. */
  async function handleRequest(request: PendingAskInput | null) {
    // Another message can have taken the place of the answer.
    if (!request) return handleRunState(useChatPage.getState().knowsRunState)
    if (!request.ritualMinggua || request.priorQuestion) return
    await waitForHydration(outbox.messages.persist)
    const kept = find()
    if (kept?.toolUseId !== request.toolUseId || chat.getState().pendingAskInput !== request) return
    recall(request, kept.text)
  }

  /** The master no longer waits for it: the words are the user's own again. */
  function giveBack(kept: UnsentMessage) {
    outbox.messages.change(kept, { toolUseId: undefined, isConfirmed: false })
    unsent.giveBack(kept)
  }

  /** He may have given up waiting while the user was away. */
  function handleRunState(knowsRunState: boolean) {
    const kept = find()
    if (!knowsRunState || !kept || chat.getState().pendingAskInput) return
    if (!kept.isConfirmed) giveBack(kept)
    // The app has ended before anybody heard whether he got it.
    else if (kept.state === 'unclear') outbox.messages.remove(kept)
  }

  return {
    keep(text: string, toolUseId: string, binding: ChatBinding) {
      forget(binding)
      unsent.keep({ author: context.currentUser(), text, toolUseId }, { kind: 'conversation', ...binding })
    },
    /** On its way to the master. */
    confirm(binding: ChatBinding) {
      const kept = find(binding)
      if (kept) outbox.messages.change(kept, { isConfirmed: true, state: 'underway' })
    },
    /** The master didn't get it. */
    refuse(binding: ChatBinding, error: unknown) {
      const kept = find(binding)
      if (kept && isQuestionExpired(error)) giveBack(kept)
      else if (kept) outbox.messages.change(kept, { isConfirmed: false })
    },
    forget,

    /** For as long as the page is open. */
    open() {
      const stopListening = [
        chat.subscribe(({ pendingAskInput }) => pendingAskInput, handleRequest),
        useChatPage.subscribe(({ knowsRunState }) => knowsRunState, handleRunState),
      ]
      return () => {
        for (const stop of stopListening) stop()
      }
    },
  }
}
