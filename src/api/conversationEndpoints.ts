/*
 * Builds the API calls for conversations: finding, renaming and deleting them, sending messages,
 * and reading messages and running answers. Most calls pass the server's answer on with a static
 * type and no runtime check. The message list is the exception: parseMessagePage checks it,
 * because callers draw conclusions from a message being absent. Calls below a single conversation
 * share conversationPath. A conversation that doesn't exist yet is reached through its agent, by
 * sendDraftMessage or getOrCreateAgentConversation.
 */
import { numberOf, recordsOf } from '@/shared/looseFields.ts'
import { asPlainObject, isNonBlankString } from '@/shared/values.ts'
import type { ApiCalls } from './apiCalls.ts'
import { given, path } from './requestParts.ts'

/** Blocks beyond text and files (tool calls and their results) come from the server only. */
export type ContentBlock =
  | { type: 'text'; text: string }
  | { type: 'file'; file_id: string; name: string; size: number; mime_type: string }
  | { type: 'tool_use'; id: string; name: string; input: unknown }
  | { type: 'tool_result'; tool_use_id: string; content: string; is_error?: boolean }

export type MessageMetadata = Record<string, unknown>

/**
 * Only the id is checked at runtime, by parseMessagePage; the other fields are as the server sent
 * them.
 */
export interface ServerMessage {
  id: string
  senderId: string
  createdAt: string
  displayAt?: string
  content: ContentBlock[]
  metadata?: MessageMetadata | null
}

export interface MessagePage {
  /** Newest first when asked for "desc". */
  data: ServerMessage[]
  page: number
  limit: number
  /**
   * Can be infinite when the server gives no total and more pages may follow, so don't use it as a
   * loop bound or show it unchecked.
   */
  total: number
}

export interface AgentConversation {
  conversation: { id: string }
  members: { actorType: string; actorId: string }[]
}

export interface ConversationSummary {
  id: string
  agentInstanceId?: string
  title?: string
  isAgentDefault?: boolean
  lastMessage?: string | null
  lastMessageAt?: string | null
  hasActiveRun?: boolean
  archived?: boolean
  unreadCount?: number
}

/**
 * Only toolId is certain; the other fields may be missing and need a check before use.
 */
export interface PendingInteractive {
  toolId: string
  toolUseId?: string
  requestId?: string
  payload?: unknown
  runId?: string
}

export interface ActiveRun {
  runId: string
  pendingInteractives?: PendingInteractive[]
}

/**
 * A conversation can have several of these at once, whereas getActiveRun gives one run or null.
 */
export interface InflightTurn {
  runId: string
  mid?: string
  isReportRun?: boolean
  isLandingRun?: boolean
  pairedLandingRunId?: string | null
}

export interface SentMessage {
  id: string
  content: ContentBlock[]
  createdAt: string
}

export interface GuideMessage {
  role: string
  text: string
  emittedAt: string
}

interface ListOptions {
  page?: number
  limit?: number
  type?: string
  includeArchived?: boolean
}

/**
 * Throws without a list: taken for an empty one, it would say that a message never arrived, and have it sent again.
 * Only messages without an id are left out.
 */
function parseMessagePage(body: unknown, asked: { page: number; limit: number }): MessagePage {
  // A body that isn't an object becomes an empty one here, and so fails the list check below with
  // the same error.
  const { data, page, limit, total } = asPlainObject(body) ?? {}
  if (!Array.isArray(data)) throw new TypeError('The page has no messages')
  // The server's own limit wins over the one asked for, as it may have cut the page smaller. The
  // total below relies on this size.
  const size = numberOf(limit) ?? asked.limit
  // A missing total is guessed from the raw list, before entries without an id are dropped. With a
  // size of 50, 50 entries give infinity and 49 give 0, meaning that nothing follows. If one of 50
  // has no id, 49 are returned but the total stays infinite, so paging doesn't stop early.
  return {
    data: recordsOf(data).filter(({ id }) => isNonBlankString(id)) as unknown[] as ServerMessage[],
    page: numberOf(page) ?? asked.page,
    limit: size,
    // A full page may have others behind it.
    total: numberOf(total) ?? (data.length < size ? 0 : Number.POSITIVE_INFINITY),
  }
}

/** The master's conversations, their messages, and the answers still being written. */
export function conversationEndpoints({ get, post, patch, remove }: ApiCalls) {
  const conversationPath = (spaceId: string, conversationId: string) =>
    path`/v1/workspaces/${spaceId}/conversations/${conversationId}`

  // Defined outside the returned object so that sendConversationText can call it by name. The
  // reply id travels in the body beside the content.
  const sendConversationMessage = (
    spaceId: string,
    conversationId: string,
    content: ContentBlock[],
    metadata?: MessageMetadata,
    { replyToId }: { replyToId?: string } = {},
  ) =>
    post<SentMessage>(`${conversationPath(spaceId, conversationId)}/messages`, {
      content,
      ...given({ metadata, replyToId }),
    })

  return {
    getOrCreateAgentConversation: (spaceId: string, agentInstanceId: string) =>
      get<AgentConversation>(path`/v1/workspaces/${spaceId}/agents/${agentInstanceId}/conversation`),
    // An empty type is sent as none, so it doesn't act as a filter.
    listAgentConversations: (spaceId: string, agentInstanceId: string, options: ListOptions = {}) => {
      const { page, limit, type, includeArchived } = options
      return get<{ data: ConversationSummary[] }>(
        path`/v1/workspaces/${spaceId}/agents/by-instance/${agentInstanceId}/conversations`,
        { query: { page, limit, type: type || undefined, includeArchived } },
      )
    },
    // Waits for the server and drops its answer: the promise says just that the call succeeded.
    // Deleting works the same way.
    renameConversation: async (spaceId: string, conversationId: string, title: string) => {
      await patch(conversationPath(spaceId, conversationId), { title })
    },
    deleteConversation: async (spaceId: string, conversationId: string) => {
      await remove(conversationPath(spaceId, conversationId))
    },

    sendConversationMessage,
    // Wraps the text in a single block, so everything else behaves as in sendConversationMessage.
    sendConversationText: (
      spaceId: string,
      conversationId: string,
      text: string,
      metadata?: MessageMetadata,
      options?: { replyToId?: string },
    ) => sendConversationMessage(spaceId, conversationId, [{ type: 'text', text }], metadata, options),
    /** The first message of a conversation that doesn't exist yet. */
    sendDraftMessage: (
      spaceId: string,
      agentInstanceId: string,
      draftId: string,
      content: ContentBlock[],
      { clientMessageId, metadata }: { clientMessageId?: string; metadata?: MessageMetadata } = {},
    ) =>
      post<SentMessage & { conversationId: string }>(path`/v1/workspaces/${spaceId}/draft-messages`, {
        draftId,
        agentInstanceId,
        content,
        ...given({ clientMessageId, metadata }),
      }),
    // Stores guide messages that already have a role and a time of their own, unlike the send
    // calls, which leave both to the server.
    persistOnboardingGuideMessages: (
      spaceId: string,
      conversationId: string,
      agentInstanceId: string,
      messages: GuideMessage[],
    ) =>
      post<unknown>(`${conversationPath(spaceId, conversationId)}/onboarding-guide/messages`, {
        agentInstanceId,
        messages,
      }),

    // Without options this asks for the first 50 messages in ascending order. Null counts as not
    // given, the same as undefined.
    getConversationMessages: async (
      spaceId: string,
      conversationId: string,
      options: { page?: number | null; limit?: number | null; sort?: 'asc' | 'desc' | null } = {},
    ) => {
      // Used twice: as the query, and as the fallback for a page or limit that the server leaves
      // out. Both must come from the same values, or a full page could be taken for a short one.
      const asked = { page: options.page ?? 1, limit: options.limit ?? 50 }
      const query = { ...asked, sort: options.sort ?? 'asc' }
      return parseMessagePage(
        await get(`${conversationPath(spaceId, conversationId)}/messages`, { query }),
        asked,
      )
    },
    getActiveRun: async (spaceId: string, conversationId: string, agentInstanceId?: string) => {
      const body = await get<{ activeRun?: ActiveRun | null } | undefined>(
        `${conversationPath(spaceId, conversationId)}/active-run`,
        { query: given({ agentInstanceId }) },
      )
      // No body, no field and a null field all mean that no run is active. A failed request still
      // rejects, so it isn't mistaken for an idle conversation.
      return body?.activeRun ?? null
    },
    getInflightTurns: async (spaceId: string, conversationId: string, agentInstanceId?: string) => {
      const body = await get<{ inflightTurns?: InflightTurn[] | null } | undefined>(
        `${conversationPath(spaceId, conversationId)}/inflight-turns`,
        { query: given({ agentInstanceId }) },
      )
      // An absent or null list becomes an empty one, so callers can loop over it without a check.
      return body?.inflightTurns ?? []
    },
  }
}
