/*
 * Keeps the panel's list of conversations up to date and carries out what the user does in it:
 * open, start, rename and delete. Everything works on the agent of the place now shown; where that
 * has none, the actions do nothing. Loads are numbered so that a late answer can't overwrite a
 * newer one, and the silent ones, used for polling, show neither a spinner nor an emptied list on
 * failure. Changing the shown conversation is left to the place object, while this code patches
 * the list and the panel's state.
 */
import { settleLostAnswer } from '@/api/failures/settleLostAnswer.ts'
import { isConversationLimitReached } from '@/chat/engine/runs/isConversationLimitReached.ts'
import { splitGraphemes } from '@/shared/graphemes.ts'
import { entriesOf } from '@/shared/looseFields.ts'
import type { ChatControllerContext } from '../ChatControllerContext.ts'
import type { ConversationPlace } from './conversationPlace.ts'
import type { ConversationRowModel } from './conversationRows.ts'

const LIST_OPTIONS = { type: 'dm', limit: 50 }
const CONVERSATION_LIST_POLL_MS = 10_000
/** The tapped row shows that it is the one before the conversation changes. */
const PICK_DELAY_MS = 300
/**
 * Counted in UTF-16 units, as string lengths are, not in visible characters.
 */
const MAX_TITLE_LENGTH = 20

interface Agent {
  workspaceId: string
  agentInstanceId: string
}

/** The conversations that the panel lists, and what the user does with them. */
export function createConversationList(context: ChatControllerContext, place: ConversationPlace) {
  const { api, clock, notifier, patchPage, quietApi, useChatPage } = context
  // The number of the last load sent, and below it that of the newest one whose result was taken.
  // A result counts only if its number is higher than the latter.
  let latestRequest = 0
  let latestAnswer = 0
  let stopPolling = () => {}
  let cancelPick = () => {}

  /** Where the page's conversations are, also those of a new one. */
  function agent() {
    // Only a conversation and a draft carry a workspace. While the page prepares, has failed or
    // has nobody signed in, there is no agent to list for.
    const shown = useChatPage.getState().place
    return 'workspaceId' in shown ? shown : null
  }

  async function load({ silent = false } = {}) {
    const where = agent()
    if (!where) return
    latestRequest += 1
    const request = latestRequest
    if (!silent) patchPage({ isLoadingConversations: true })
    const { listAgentConversations } = silent ? quietApi : api
    const answer = await listAgentConversations(where.workspaceId, where.agentInstanceId, LIST_OPTIONS).catch(
      () => null,
    )
    // If load 4 answers before load 3, latestAnswer is 4 and the result of 3 is dropped. A silent
    // failure changes nothing, not even latestAnswer, so an earlier load may still deliver.
    if (request > latestAnswer && (answer || !silent)) {
      latestAnswer = request
      patchPage({ conversations: entriesOf(answer?.data) })
    }
    if (!silent) patchPage({ isLoadingConversations: false })
  }

  /** As the server has it now. */
  async function listed({ workspaceId, agentInstanceId }: Agent, conversationId: string) {
    const { data } = await quietApi.listAgentConversations(workspaceId, agentInstanceId, LIST_OPTIONS)
    return data.find(({ id }) => id === conversationId)
  }

  function closePanel() {
    stopPolling()
    cancelPick()
    patchPage({ isPanelOpen: false, pickedConversationId: null })
  }

  return {
    closePanel,

    /** Someone else may have signed in: nothing of the person before stays, nor comes late. */
    forget() {
      // Outdates the loads still on their way: with 5 sent last, 5 > 5 fails when its answer
      // comes, and the next load gets 6.
      latestAnswer = latestRequest
      patchPage({ conversations: [] })
    },
    openPanel() {
      // Opening twice must not leave two polls running, as only the last one could be stopped.
      stopPolling()
      patchPage({ isPanelOpen: true })
      void load()
      stopPolling = clock.every(CONVERSATION_LIST_POLL_MS, () => void load({ silent: true }))
    },
    /** Another phone may have renamed one meanwhile. */
    refresh: () => void load({ silent: true }),
    /** The page's title is the conversation's own: the list has it. */
    loadWhenUnlisted(conversationId: string) {
      const { conversations } = useChatPage.getState()
      if (!conversations.some(({ id }) => id === conversationId)) void load({ silent: true })
    },

    pickConversation({ conversationId, agentInstanceId }: ConversationRowModel) {
      const where = agent()
      if (!where) return
      // A second tap within the delay replaces the first. Closing the panel in that time drops the
      // pick altogether.
      cancelPick()
      patchPage({ pickedConversationId: conversationId })
      cancelPick = clock.after(PICK_DELAY_MS, () => {
        place.switchConversation({ workspaceId: where.workspaceId, conversationId, agentInstanceId })
        closePanel()
      })
    },

    startDraftConversation() {
      const { conversations, isLoadingConversations } = useChatPage.getState()
      const open = conversations.filter(({ archived }) => archived !== true)
      // During a visible load the list may be out of date, so the limit isn't judged by it.
      // Archived conversations don't count.
      if (!isLoadingConversations && isConversationLimitReached(open.length)) {
        notifier.toast('已达会话数量上限')
        return
      }
      place.startDraft()
      closePanel()
    },

    async renameConversationRow({ conversationId }: ConversationRowModel, text: string): Promise<boolean> {
      const where = agent()
      // Cut before it is sent, because the check below compares the server's title with exactly
      // this text.
      const title = wholeCharacters(text.trim(), MAX_TITLE_LENGTH)
      if (!where || !title) return false
      try {
        // The second function looks the title up in the server's list, which tells whether the
        // renaming took place even if its answer got lost.
        await settleLostAnswer(
          quietApi.renameConversation(where.workspaceId, conversationId, title),
          async () => (await listed(where, conversationId))?.title === title,
        )
      } catch {
        notifier.toast('重命名失败，请稍后再试。')
        return false
      }
      await load()
      return true
    },

    async deleteConversationRow({ conversationId }: ConversationRowModel): Promise<boolean> {
      const where = agent()
      if (!where) return false
      try {
        await settleLostAnswer(
          quietApi.deleteConversation(where.workspaceId, conversationId),
          async () => !(await listed(where, conversationId)),
        )
      } catch {
        notifier.toast('删除失败，请稍后再试。')
        return false
      }
      // Only after the deletion has succeeded: a failed one returns above and keeps the messages.
      context.outbox.messages.removeConversation(conversationId)
      // The row goes at once, without waiting for a load, and the deleted conversation can't be
      // chosen as the next one below.
      const conversations = useChatPage.getState().conversations.filter(({ id }) => id !== conversationId)
      const main = conversations.find(({ isAgentDefault }) => isAgentDefault)
      patchPage({ conversations })
      // If another conversation is shown, only the list needs a reload. If the shown one was
      // deleted, the page moves to the agent's default from the list, or has the default looked up
      // anew when the list has none.
      if (context.liveConversationId() !== conversationId) await load()
      else if (main) place.switchConversation(bindingOf(where, main))
      else place.replaceByDefault()
      closePanel()
      return true
    },

    stop() {
      stopPolling()
      cancelPick()
    },
  }
}

const bindingOf = (
  { workspaceId, agentInstanceId }: Agent,
  conversation: { id: string; agentInstanceId?: string },
) => ({
  workspaceId,
  conversationId: conversation.id,
  agentInstanceId: conversation.agentInstanceId || agentInstanceId,
})

/** As much of the text as fits, never half a character. */
function wholeCharacters(text: string, maxLength: number): string {
  let kept = ''
  for (const character of splitGraphemes(text)) {
    // Stops at the first character that doesn't fit, so nothing after a gap is kept. With 19 units
    // kept, an emoji of two would make 21, and the title ends at 19.
    if (kept.length + character.length > maxLength) break
    kept += character
  }
  // The cut may fall right behind a space.
  return kept.trimEnd()
}
