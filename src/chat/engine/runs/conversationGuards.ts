// A late answer may only touch the conversation that it was asked for.

type Id = string | null | undefined

/** Two unknown ids never name the same conversation. */
export const isCurrentConversation = (a: Id, b: Id) => Boolean(a) && a === b

/** A caller that names no conversation means the one on screen. */
export const targetsCurrentConversation = (requestedId: Id, shownId: Id) =>
  !requestedId || isCurrentConversation(requestedId, shownId)

interface HydrationState {
  hasDraftSession: boolean
  conversationId: Id
  workspaceId: Id
  hasToken: boolean
  /** The conversation that a first message has just created. */
  pendingFirstTurnConvId: Id
}

/** Whether the history of a conversation is loaded as the page binds it. */
export function decideConversationHydration(state: HydrationState): 'skip' | 'reset-only' | 'hydrate' {
  const { hasDraftSession, conversationId, workspaceId, hasToken, pendingFirstTurnConvId } = state
  if (hasDraftSession || !conversationId || !workspaceId || !hasToken) return 'skip'
  return pendingFirstTurnConvId === conversationId ? 'reset-only' : 'hydrate'
}

export const MAX_OPEN_CONVERSATIONS = 30

export const isConversationLimitReached = (count: number) => count >= MAX_OPEN_CONVERSATIONS
