/**
 * Tells whether a count has reached the limit, thirty itself included.
 */
const MAX_OPEN_CONVERSATIONS = 30

export const isConversationLimitReached = (count: number) => count >= MAX_OPEN_CONVERSATIONS
