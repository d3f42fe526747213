/*
 * Joins the handlers for a tool's call, its wait, its result and its interactive requests into one
 * table, built once for a store context. They share no variables here and meet in the store's
 * state and, except for the pending handler, in `parts`.
 */
import type { ChatStoreContext } from '../ChatStoreContext.ts'
import type { ChatStoreParts } from '../parts/ChatStoreParts.ts'
import { interactiveRequestEvent } from './interactiveRequestEvent.ts'
import type { StreamEventHandlers } from './StreamEventHandlers.ts'
import { toolCallEvent } from './toolCallEvent.ts'
import { toolPendingEvent } from './toolPendingEvent.ts'
import { toolResultEvent } from './toolResultEvent.ts'

type ToolEvent = 'tool_call' | 'tool_result' | 'tool_pending' | 'interactive_request'

export const toolEvents = (
  context: ChatStoreContext,
  parts: ChatStoreParts,
): StreamEventHandlers<ToolEvent> => ({
  tool_call: toolCallEvent(context, parts),
  tool_result: toolResultEvent(context, parts),
  tool_pending: toolPendingEvent(context),
  interactive_request: interactiveRequestEvent(context, parts),
})
