import type { TopicQuestion, TopicRecommendations } from '@/api/chatEndpoints.ts'
import { createStore } from '@/state/createStore.ts'
import type { ChatControllerContext } from '../ChatControllerContext.ts'
import type { ComposerPanel } from '../composerPanel/createComposerPanel.ts'
import { shownConversationId } from '../sending/composerViews.ts'
import type { ChatSending } from '../sending/createSending.ts'
import { isUserBusy } from './isUserBusy.ts'

const TOPIC_COUNT = 3
/** While something moves, and a little longer: a tap was meant for what stood there before. */
const MOVE_MS = 600
/** Each has a bar above the text field, and what is above that moves when it comes or goes. */
const BARS = ['pendingSendRetry', 'pendingQuote', 'pendingComposerPrefill'] as const

interface Offer {
  questions: readonly TopicQuestion[]
  /** The last message of the conversation for which they were found. */
  anchor: string
}

interface TopicOfferState {
  offer: Offer | null
  /** They hide while the keyboard is up or older messages are read. */
  isShown: boolean
  /** The topics, or the suggested questions above them, stand elsewhere than just now, and take no taps yet. */
  isMoving: boolean
}

interface RecommendedTopicsNeeds {
  composerPanel: ComposerPanel
  sending: ChatSending
}

/** Three other topics for a conversation that rests. Whoever does anything else doesn't see them again. */
export function createRecommendedTopics(
  { chat, clock, onAppShow, quietApi, shownBinding, useChatPage }: ChatControllerContext,
  { composerPanel: { usePanel }, sending }: RecommendedTopicsNeeds,
) {
  const useOffer = createStore<TopicOfferState>(() => ({ offer: null, isShown: false, isMoving: false }), {
    name: 'recommendedTopics',
  })
  const dismissedAnchors = new Set<string>()
  let request: AbortController | null = null
  /** The user has done something since the topics were asked for. */
  let isEngaged = false
  /** The conversation for which they were asked for. */
  let askedId: string | null = null
  let isTouched = false
  let cancelMove = () => {}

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

  /** They come under no finger. */
  function arrange() {
    const { offer, isShown } = useOffer.getState()
    const hasRoom =
      offer !== null && usePanel.getState().mode !== 'keyboard' && !useChatPage.getState().isReadingOlder
    if (hasRoom === isShown || (hasRoom && isTouched)) return
    useOffer.setState({ isShown: hasRoom })
    move()
  }

  function move() {
    cancelMove()
    useOffer.setState({ isMoving: true })
    cancelMove = clock.after(MOVE_MS, () => useOffer.setState({ isMoving: false }))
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
    arrange()
  }

  return {
    useOffer,
    engage,
    /** How many fingers are on the page now. */
    touchChanged(fingers: number) {
      isTouched = fingers > 0
      arrange()
    },

    open(): () => void {
      const stops = [
        chat.subscribe(look),
        ...BARS.map(bar => chat.subscribe(state => state[bar], move)),
        useChatPage.subscribe(look),
        usePanel.subscribe(look),
        useChatPage.subscribe(({ isVoiceInput }) => isVoiceInput, engage),
        useOffer.subscribe(({ offer }) => offer, arrange),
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
