/*
 * Turns a tool call into a pending launch of the photo page or into a running inline card; tools
 * that ask the user something are left alone here. A card is found again by its id, so a repeated
 * call updates it and keeps its place in the chat. The launch carries the photos of the turn that
 * the run answers, as far as they haven't been consumed.
 */
import { collectTurnAttachments } from '@/shared/guanxiang/collectTurnAttachments.ts'
import { isGuanxiangLaunchKey, parseGuanxiangLaunchPayload } from '@/shared/guanxiang/guanxiangLaunch.ts'
import { isPlainObject } from '@/shared/values.ts'
import type { ChatCard } from '../../cards/ChatCard.ts'
import {
  isAskInputTool,
  isLiuyaoCaptureQuestionTool,
  toolCardKind,
  toolCardTitle,
} from '../../cards/toolCardKind.ts'
import type { ImageAttachment } from '../../messages/ImageAttachment.ts'
import { findLastAvatarMessageId, isMessageOfRun } from '../../messages/runMessages.ts'
import type { ChatStreamEventOf } from '../../stream/ChatStreamEvent.ts'
import type { ChatStoreContext } from '../ChatStoreContext.ts'
import type { ChatStoreParts } from '../parts/ChatStoreParts.ts'
import { lastStagedId } from '../parts/stagedMessages.ts'
import { withInlineCard } from './inlineCards.ts'
import type { ApplyOptions } from './StreamEventHandlers.ts'

/** The photos that the user sent with the message a run answers, and that no reading has used yet. */
export function photosOfTurn(
  { get }: Pick<ChatStoreContext, 'get'>,
  { ledger }: Pick<ChatStoreParts, 'ledger'>,
  runId: string | undefined,
): ImageAttachment[] {
  const { chat, messageImages, guanxiangConsumedPhotoFileIds } = get()
  return collectTurnAttachments(chat.messages, messageImages, {
    initiatingMid: ledger.userMessageOf(runId),
    consumed: guanxiangConsumedPhotoFileIds,
  })
}

/** The master uses a tool: a card shows it, or the photo page is asked for. */
export function toolCallEvent(context: ChatStoreContext, parts: ChatStoreParts) {
  const { clock, get, patch } = context

  // Finds the message that a card hangs on. Staged messages of the run come first, as they are
  // newer than what is shown. The streaming message counts if it belongs to the run or if no run
  // is named; otherwise a card could land on another run's answer.
  function anchorOf(runId: string | undefined): string | undefined {
    const { messages, streamingId } = get().chat
    const streaming = messages.find(({ id }) => id === streamingId)
    const isOfRun = streaming && (!runId || isMessageOfRun(streaming, runId))
    return (
      lastStagedId(parts.staged, runId) ??
      (isOfRun ? streaming.id : undefined) ??
      findLastAvatarMessageId(messages, runId)
    )
  }

  return (event: ChatStreamEventOf<'tool_call'>, { reconnect }: ApplyOptions) => {
    const { id, name, kind, args } = event
    const tool = name || kind
    // These come as requests of their own.
    if (isAskInputTool(tool) || isLiuyaoCaptureQuestionTool(tool)) return
    if (isGuanxiangLaunchKey(tool)) {
      // The launch is tied to its tool call, so it needs an id. During a reconnect it isn't set
      // again, or the photo page could be asked for a second time.
      if (!id || reconnect) return
      const photos = photosOfTurn(context, parts, event.runId)
      patch({
        pendingGuanxiangLaunch: {
          toolCallId: id,
          ...parseGuanxiangLaunchPayload(args),
          ...(photos.length > 0 && { photos }),
        },
      })
      return
    }

    // An empty id counts as missing too. The made-up id holds the time, so that later calls
    // without an id can get cards of their own.
    const cardId = id || `tool-${tool || 'call'}-${clock.now()}`
    const state = get()
    const existing = state.inlineCards.find(card => card.id === cardId)
    const runId = event.runId ?? existing?.runId ?? state.chat.activeRunId ?? undefined
    // A known card keeps its anchor even when it has none: it must not jump to a newer message
    // when the call is repeated.
    const anchorMessageId = existing ? existing.anchorMessageId : anchorOf(runId)
    // A repeat without arguments doesn't wipe the known ones: after `{ a: 1 }`, a call with `{}`
    // leaves `{ a: 1 }` on the card. If nothing was known, the `{}` itself is stored.
    const hasArgs = args !== undefined && !(isPlainObject(args) && Object.keys(args).length === 0)
    const card: ChatCard = {
      id: cardId,
      kind: toolCardKind(kind || name),
      title: toolCardTitle(kind || name),
      description: tool || '工具调用中',
      status: 'running',
      payload: hasArgs ? args : (existing?.payload ?? args),
      args: hasArgs ? args : (existing?.args ?? args),
      toolName: name ?? existing?.toolName,
      ...(runId && { runId }),
      ...(anchorMessageId && { anchorMessageId }),
    }
    patch(withInlineCard(state, card))
  }
}
