/*
 * Fetches one page of a conversation and gives it both raw and as chat records, since the tables
 * of scores, quotes and images are read from the raw page.
 */
import type { MessagePage } from '@/api/conversationEndpoints.ts'
import type { ApiClient } from '@/api/createApiClient.ts'
import type { ChatBinding } from '@/chat/engine/ChatBinding.ts'
import type { MasterContact } from '@/chat/engine/masterContact.ts'
import type { ChatMessageRecord } from '@/chat/engine/messages/ChatMessageRecord.ts'
import { historyRecordsOfPage } from './historyPage.ts'

const HISTORY_PAGE_SIZE = 50

export interface LoadedPage {
  page: MessagePage
  /** The oldest first. */
  records: readonly ChatMessageRecord[]
}

interface HistoryPageNeeds {
  masterContact: Pick<MasterContact, 'agentActorId'>
  quietApi: Pick<ApiClient, 'getConversationMessages'>
}

/** What was said last is on page 1. */
export async function loadHistoryPage(
  { masterContact, quietApi }: HistoryPageNeeds,
  { workspaceId, conversationId }: ChatBinding,
  number: number,
): Promise<LoadedPage> {
  // The descending order must stay: `historyRecordsOfPage` reverses the page to put the oldest
  // first.
  const options = { sort: 'desc', limit: HISTORY_PAGE_SIZE, page: number } as const
  // The records need the master's actor id to assign roles, so the load fails if either request
  // does.
  const [agentActorId, page] = await Promise.all([
    masterContact.agentActorId(),
    quietApi.getConversationMessages(workspaceId, conversationId, options),
  ])
  return { page, records: historyRecordsOfPage(page, agentActorId) }
}
