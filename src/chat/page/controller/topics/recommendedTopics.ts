import type { TopicQuestion, TopicRecommendations } from '@/api/chatEndpoints.ts'
import { createStore } from '@/state/createStore.ts'
import type { ChatControllerContext } from '../ChatControllerContext.ts'
import type { ComposerPanel } from '../composerPanel/createComposerPanel.ts'
import { shownConversationId } from '../sending/composerViews.ts'
import type { ChatSending } from '../sending/createSending.ts'
import { isUserBusy } from './isUserBusy.ts'

const TOPIC_COUNT = 3

interface Offer {
  questions: readonly TopicQuestion[]
  /** The last message of the conversation for which they were found. */
  anchor: string
}

interface RecommendedTopicsNeeds {
  composerPanel: ComposerPanel
  sending: ChatSending
}

/** Three other topics for a conversation that rests. Whoever does anything else doesn't see them again. */
export function createRecommendedTopics(
  { chat, onAppShow, quietApi, shownBinding, useChatPage }: ChatControllerContext,
  { composerPanel: { usePanel }, sending }: RecommendedTopicsNeeds,
) {
  const useOffer = createStore(() => ({ offer: null as Offer | null }), { name: 'recommendedTopics' })
  const dismissedAnchors = new Set<string>()
  let request: AbortController | null = null
  /** The user has done something since the topics were asked for. */
  let isEngaged = false
  /** The conversation for which they were asked for. */
  let askedId: string | null = null

  const isBusy = () =>
    isUserBusy({ chat: chat.getState(), page: useChatPage.getState(), panel: usePanel.getState() })

  function currentAnchor(): string {
    const { conversationId = '' } = shownBinding() ?? {}
    return `${conversationId}#${useChatPage.getState().messages.at(-1)?.id ?? ''}`
  }

  function dismiss() {
    const { offer } = useOffer.getState()
    if (!offer) return
    dismissedAnchors.add(offer.anchor)
    useOffer.setState({ offer: null })
  }

  function engage() {
    isEngaged = true
    dismiss()
  }

  function stopAsking() {
    request?.abort()
    request = null
  }

  async function ask() {
    stopAsking()
    useOffer.setState({ offer: null })
    const binding = shownBinding()
    if (!binding) return
    const anchor = currentAnchor()
    const own = new AbortController()
    request = own
    isEngaged = isBusy()
    const { workspaceId: spaceId, conversationId, agentInstanceId } = binding
    const answer = await quietApi
      .getChatTopicRecommendations({ spaceId, conversationId, agentInstanceId, signal: own.signal })
      .catch(() => null)
    if (request !== own) return
    request = null
    if (!isTopicRecoValid(answer)) return
    if (isEngaged) dismissedAnchors.add(anchor)
    else if (anchor === currentAnchor() && !dismissedAnchors.has(anchor)) {
      useOffer.setState({ offer: { questions: answer.questions, anchor } })
    }
  }

  function look() {
    const page = useChatPage.getState()
    const conversationId = page.isInCharge ? shownConversationId(page) : null
    if (conversationId !== askedId) {
      askedId = null
      stopAsking()
      dismiss()
      if (conversationId && page.knowsRunState && !page.isGuideAhead) {
        askedId = conversationId
        void ask()
      }
    }
    const { offer } = useOffer.getState()
    if (isBusy() || (offer && offer.anchor !== currentAnchor())) engage()
  }

  return {
    useOffer,
    engage,

    open(): () => void {
      const stops = [
        chat.subscribe(look),
        useChatPage.subscribe(look),
        usePanel.subscribe(look),
        useChatPage.subscribe(({ isVoiceInput }) => isVoiceInput, engage),
        // What was found before may be about yesterday.
        onAppShow(() => {
          if (askedId) void ask()
        }),
      ]
      return () => {
        for (const stop of stops) stop()
        stopAsking()
      }
    },
    pageHidden() {
      stopAsking()
      dismiss()
    },

    pickTopicRecommendation(question: string) {
      const picked = useOffer.getState().offer?.questions.find(topic => topic.question === question)
      const binding = shownBinding()
      dismiss()
      void sending.sendText(question)
      if (!picked || !binding) return
      const { source, category } = picked
      const selection = { spaceId: binding.workspaceId, question, source, category }
      quietApi.selectChatTopicRecommendation(selection).catch(() => {})
    },
  }
}

function isTopicRecoValid(answer: TopicRecommendations | null): answer is TopicRecommendations {
  return answer?.status === 'ready' && answer.questions?.length === TOPIC_COUNT
}
