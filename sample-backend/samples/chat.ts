/*
 * Builds the chat state that an account starts with. The base is one empty default conversation
 * and empty maps for runs, rituals and questions. For a furnished account the photo is stored
 * first, because the seeded conversations refer to it by id.
 */
import { readFileSync } from 'node:fs'
import type { FileStore } from '../core/FileStore.ts'
import { ASSETS } from '../core/folders.ts'
import type { StoredReport } from '../reports/StoredReport.ts'
import type { ChatState } from '../runs/ChatState.ts'
import { MAIN_CONVERSATION_ID, seedConversations } from './conversations.ts'

interface ChatSeed {
  userId: string
  isFurnished: boolean
  reports: readonly StoredReport[]
  files: FileStore
}

const PHOTO_FILE = `${ASSETS}/images/mingshu/renge_bg_male.jpg`

export function createChat({ userId, isFurnished, reports, files }: ChatSeed): ChatState {
  // Used for the seeded messages and as agentActorId, which startRun passes to run.history.
  const masterId = `master-of-${userId}`
  const chat: ChatState = {
    workspaceId: `space-${userId}`,
    agentInstanceId: `agent-${userId}`,
    agentActorId: masterId,
    conversations: [
      { id: MAIN_CONVERSATION_ID, title: '和岑老师聊聊', isAgentDefault: true, messages: [], unreadCount: 0 },
    ],
    runs: new Map(),
    rituals: new Map(),
    questions: new Map(),
  }
  if (!isFurnished) return chat

  const bytes = readFileSync(PHOTO_FILE)
  const photo = files.add(bytes, 'image/jpeg')
  // Replaces the list, so the empty conversation from above is gone.
  chat.conversations = seedConversations({ userId, masterId }, reports, { id: photo.id, size: bytes.length })
  return chat
}
