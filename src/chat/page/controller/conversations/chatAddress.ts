import type { ChatBinding } from '@/chat/engine/ChatBinding.ts'
import { parseUrl } from '@/shared/parseUrl.ts'

type Query = Readonly<Record<string, string>>

/** The conversation that an address names; one that lacks an id names none. */
export function routeBinding(query: Query): ChatBinding | null {
  const workspaceId = query.workspaceId || query.wsId || query.spaceId
  const { conversationId, agentInstanceId } = query
  return workspaceId && conversationId && agentInstanceId
    ? { workspaceId, conversationId, agentInstanceId }
    : null
}

/** What an address may ask the chat to do once, as it opens. */
export const CHAT_LAUNCH_PARAMS = ['intent', 'autoStart', 'zeshiEvent', 'zeshiWindowDays'] as const

/** Null when there is nothing to change; also for the other one. */
export function urlWithoutLaunchParams(url: string): string | null {
  return changeQuery(url, query => {
    for (const name of CHAT_LAUNCH_PARAMS) query.delete(name)
  })
}

/** With it a reload shows the same conversation. */
export function urlWithConversationIds(url: string, ids: Partial<ChatBinding>): string | null {
  const { conversationId, workspaceId, agentInstanceId } = ids
  if (!conversationId || !workspaceId || !agentInstanceId) return null
  return changeQuery(url, query => {
    for (const [name, id] of Object.entries({ conversationId, workspaceId, agentInstanceId })) {
      if (query.get(name) !== id) query.set(name, id)
    }
  })
}

/** Takes whole addresses and those within the app; gives the part behind the host. */
function changeQuery(url: string, change: (query: URLSearchParams) => void): string | null {
  const address = parseUrl(url, 'http://app')
  if (!address) return null
  const { pathname, searchParams, hash } = address
  const before = searchParams.toString()
  change(searchParams)
  const query = searchParams.toString()
  if (query === before) return null
  return pathname + (query && `?${query}`) + hash
}
