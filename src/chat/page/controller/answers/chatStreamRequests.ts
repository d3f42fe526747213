import type { ContentBlock } from '@/api/conversationEndpoints.ts'
import { given, path } from '@/api/requestParts.ts'
import type { ChatBinding } from '@/chat/engine/ChatBinding.ts'
import { CLIENT_CAPABILITIES_HEADER, clientCapabilities } from '@/chat/engine/stream/clientCapabilities.ts'
import type { ChatStreamOptions } from '@/platform/chatStream/chatStream.ts'
import type { ApiConfig } from '@/platform/http/apiConfig.ts'
import type { TurnDetails } from '../sending/SendTextOptions.ts'

/** The mark of this page in all that it sends. */
export const CHAT_SOURCE = 'tavik-user-ui.chat'

/** Longest wait for the response headers. */
const RESPONSE_START_TIMEOUT_MS = 60_000

/** One message of the user that the master shall answer. */
export interface CompletionTurn extends TurnDetails {
  /** The id of the user's message. */
  mid: string
  text: string
  /** Only where the message is more than its text. */
  content?: readonly ContentBlock[]
}

type Api = Pick<ApiConfig, 'baseUrl' | 'defaultHeaders'>

const streamHeaders = ({ defaultHeaders }: Api) => ({
  ...defaultHeaders,
  [CLIENT_CAPABILITIES_HEADER]: clientCapabilities(),
})

export function completionRequest(
  api: Api,
  { workspaceId, conversationId, agentInstanceId }: ChatBinding,
  turn: CompletionTurn,
  debug: boolean,
): ChatStreamOptions {
  const { mid, text, content, subjectRef, subjectIsNew, scenarioId } = turn
  const { ritualLaunchMode, followUpQuestion, selfCastIntent } = turn
  const details = { scenarioId, ritualLaunchMode, followUpQuestion, selfCastIntent }
  return {
    url: api.baseUrl + path`/v2/workspaces/${workspaceId}/chat/completions`,
    headers: streamHeaders(api),
    timeoutMs: RESPONSE_START_TIMEOUT_MS,
    body: {
      conversationId,
      agentInstanceId,
      text,
      mid,
      ...given({ content }),
      ...(debug && { debug }),
      metadata: { source: CHAT_SOURCE, ...given({ subjectRef, isNew: subjectIsNew, ...details }) },
    },
  }
}

export const replayRequest = (api: Api, workspaceId: string, runId: string): ChatStreamOptions => ({
  method: 'GET',
  url: api.baseUrl + path`/v1/workspaces/${workspaceId}/chat/runs/${runId}/stream`,
  headers: streamHeaders(api),
  timeoutMs: RESPONSE_START_TIMEOUT_MS,
})
