/** A conversation, and the master who answers in it. */
export interface ChatBinding {
  workspaceId: string
  conversationId: string
  agentInstanceId: string
}
