/*
 * Joins two parts that depend on each other: the place, which settles the conversation on the
 * page, and the list behind the panel. When the place changes, the caller's callback runs first,
 * and then the list loads if it does not know that conversation. Entering, showing and closing the
 * page act on both parts.
 */
import type { ChatBinding } from '@/chat/engine/ChatBinding.ts'
import type { ChatControllerContext } from '../ChatControllerContext.ts'
import { createConversationList } from './conversationList.ts'
import { type ChatPageAddress, createConversationPlace, type PlaceChanges } from './conversationPlace.ts'

export type ChatConversations = ReturnType<typeof createConversations>

/** Which conversation the page shows, and the panel that lists them all. */
export function createConversations(
  context: ChatControllerContext,
  { address, leave, arrive, adopt }: PlaceChanges & { address: ChatPageAddress },
) {
  const { login, masterContact, patchPage } = context
  const place = createConversationPlace(context, address, {
    leave,
    // `list` is declared only after the place, so these callbacks must not run while
    // createConversationPlace is still executing; they would throw.
    arrive(binding) {
      arrive(binding)
      if (binding) list.loadWhenUnlisted(binding.conversationId)
    },
    adopt(binding: ChatBinding) {
      adopt(binding)
      list.loadWhenUnlisted(binding.conversationId)
    },
  })
  const list = createConversationList(context, place)

  function nameMaster() {
    // The session number is noted before the request, so a title that arrives after a change of
    // session is dropped. A failure leaves the old title.
    const { token, sessionNumber } = login.getState()
    if (!token) return
    masterContact.avatarTitle().then(
      avatarTitle => {
        if (avatarTitle && login.getState().sessionNumber === sessionNumber) patchPage({ avatarTitle })
      },
      () => {},
    )
  }

  return {
    openPanel: list.openPanel,
    closePanel: list.closePanel,
    pickConversation: list.pickConversation,
    startDraftConversation: list.startDraftConversation,
    /** False when it failed; the user has been told. */
    renameConversationRow: list.renameConversationRow,
    deleteConversationRow: list.deleteConversationRow,

    acceptDraft: place.acceptDraft,
    resumeDraft: place.resumeDraft,
    replaceMissing: place.replaceMissing,
    retryPlace: place.resume,

    /** For whoever is signed in now. */
    enter() {
      // Comes first, so that the former person's conversations are gone before the new place is
      // sought.
      list.forget()
      place.enter()
      nameMaster()
    },
    pageShown() {
      nameMaster()
      void place.resume()
      list.refresh()
    },
    close() {
      place.close()
      list.stop()
    },
  }
}
