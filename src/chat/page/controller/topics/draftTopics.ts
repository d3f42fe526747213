/*
 * Finds topics for a draft conversation and keeps them in a store. Page changes run look, which
 * empties the store and asks anew when the draft differs from the last one. The request goes out
 * under the default contact's binding, and a failure at either step ends in an empty list.
 */
import type { TopicQuestion } from '@/api/chatEndpoints.ts'
import type { ChatBinding } from '@/chat/engine/ChatBinding.ts'
import { createStore } from '@/state/createStore.ts'
import type { ChatControllerContext } from '../ChatControllerContext.ts'
import type { ChatSending } from '../sending/createSending.ts'

interface DraftTopics {
  questions: readonly TopicQuestion[]
  workspaceId: string
}

const NO_TOPICS: DraftTopics = { questions: [], workspaceId: '' }

/** What a new conversation could be about. */
export function createDraftTopics(
  { masterContact, quietApi, useChatPage }: ChatControllerContext,
  sending: ChatSending,
) {
  const useDraftTopics = createStore(() => NO_TOPICS, { name: 'draftTopics' })
  let askedDraftId: string | null = null

  function look() {
    const { isInCharge, place } = useChatPage.getState()
    const draftId = isInCharge && place.kind === 'draft' ? place.draftId : null
    // Page state changes for many reasons; without this, each change would empty the list and ask
    // again.
    if (draftId === askedDraftId) return
    askedDraftId = draftId
    useDraftTopics.setState(NO_TOPICS)
    if (draftId) void ask(draftId)
  }

  async function ask(draftId: string) {
    const topics = await masterContact.defaultBinding().then(find, () => NO_TOPICS)
    // The user may have moved to another draft, or out of drafts, during the wait: a late answer
    // must not replace what belongs there now.
    if (draftId === askedDraftId) useDraftTopics.setState(topics)
  }

  /** The new conversation has nothing yet to go by: the first one has. */
  async function find({ workspaceId, conversationId, agentInstanceId }: ChatBinding): Promise<DraftTopics> {
    const options = { conversationId, agentInstanceId, skipSilenceGate: true }
    const answer = await quietApi.getTopicRecommendations(workspaceId, options).catch(() => null)
    return { questions: (answer?.status === 'ready' && answer.questions) || [], workspaceId }
  }

  return {
    useDraftTopics,
    open: () => useChatPage.subscribe(look),

    pickDraftTopic(question: string) {
      // Read before sending, since the draft may end with it and look then empties the store.
      const { questions, workspaceId } = useDraftTopics.getState()
      const picked = questions.find(topic => topic.question === question)
      void sending.sendText(question)
      if (picked) quietApi.recordTopicSelection(workspaceId, picked).catch(() => {})
    },
  }
}
