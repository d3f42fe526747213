/*
 * Turns the page's state into what the conversation panel draws: one main row at most, and the
 * remaining conversations as sub rows. The page's values are first gathered into a view, then the
 * summaries are split, and each row is built from its summary and that view. Nothing is kept
 * between calls and no input is changed, so the rows are only as fresh as the page they were built
 * from.
 */
import type { ConversationSummary } from '@/api/conversationEndpoints.ts'
import { wordsOf } from '@/shared/looseFields.ts'
import type { ChatPageState } from '../ChatPageState.ts'
import { shownConversationId } from '../sending/composerViews.ts'

/** One conversation as the panel lists it. */
export interface ConversationRowModel {
  conversationId: string
  agentInstanceId: string
  title: string
  /** The conversation that the master began with. */
  isMain: boolean
  isCurrent: boolean
  unreadCount: number
  lastMessage: string
  lastMessageAt: string | null
  /** He is answering there. */
  hasActiveRun: boolean
}

export interface ConversationPanelModel {
  main: ConversationRowModel | null
  subs: readonly ConversationRowModel[]
}

/**
 * Shown for a sub conversation whose title has no words, such as a single blank; the main row
 * takes the avatar title instead.
 */
export const UNTITLED_CONVERSATION_TITLE = '新对话'

/** The panel's rows; `isAnswering` says whether the page receives an answer now. */
export function conversationPanelModel(page: ChatPageState, isAnswering: boolean): ConversationPanelModel {
  const { place, conversations, avatarTitle, pickedConversationId, knowsRunState } = page
  const shownId = shownConversationId(page)
  return splitConversationRows(conversations, {
    currentConversationId: pickedConversationId ?? shownId,
    fallbackAgentInstanceId: 'agentInstanceId' in place ? place.agentInstanceId : '',
    mainTitle: avatarTitle,
    liveActiveConversationId: shownId,
    liveActive: isAnswering,
    liveActiveTrustworthy: knowsRunState,
  })
}

interface PanelView {
  currentConversationId: string | null
  fallbackAgentInstanceId: string
  mainTitle: string
  /** The conversation on the page, and whether it is being answered there. */
  liveActiveConversationId: string | null
  liveActive?: boolean
  /** False: the page may not know of an answer yet, so the server's word counts too. */
  liveActiveTrustworthy?: boolean
}

/**
 * The first summary whose isAgentDefault is exactly true becomes the main row. Without one, main
 * is null and every summary is a sub, in the order given.
 */
export function splitConversationRows(
  conversations: readonly ConversationSummary[],
  view: PanelView,
): ConversationPanelModel {
  const main = conversations.find(({ isAgentDefault }) => isAgentDefault === true)
  return {
    main: main ? conversationRowModel(main, view.mainTitle, view) : null,
    subs: conversations
      .filter(conversation => conversation !== main)
      .map(conversation =>
        conversationRowModel(conversation, wordsOf(conversation.title) || UNTITLED_CONVERSATION_TITLE, view),
      ),
  }
}

function conversationRowModel(
  conversation: ConversationSummary,
  title: string,
  view: PanelView,
): ConversationRowModel {
  const { id, agentInstanceId, isAgentDefault, unreadCount, lastMessage, lastMessageAt } = conversation
  const { liveActive, liveActiveConversationId, liveActiveTrustworthy = true } = view
  const isAnsweredOnServer = conversation.hasActiveRun === true
  // For the conversation on the page, the page's own knowledge wins: with liveActive false and a
  // trustworthy page the row says false, even where the server still reports a run. If the page is
  // not trustworthy, the same row says true. Other rows go by the server alone.
  const isLive = liveActive !== undefined && liveActiveConversationId === id
  return {
    conversationId: id,
    agentInstanceId: agentInstanceId || view.fallbackAgentInstanceId,
    title,
    isMain: isAgentDefault === true,
    isCurrent: view.currentConversationId === id,
    unreadCount: unreadCount ?? 0,
    lastMessage: lastMessage ?? '',
    lastMessageAt: lastMessageAt ?? null,
    hasActiveRun: isLive ? liveActive || (!liveActiveTrustworthy && isAnsweredOnServer) : isAnsweredOnServer,
  }
}
