/*
 * Sends a turn to the server and recognises a message that arrived although its answer was lost.
 * For an existing conversation `send` searches the history for an earlier try, notes the new one,
 * and searches again after an unclear failure. For a draft, `begin` repeats the client id of the
 * earlier try instead. The `lastTry` noted on the kept message links one try to the next.
 */
import type { SentMessage } from '@/api/conversationEndpoints.ts'
import { isRefusal } from '@/api/failures/requestFailures.ts'
import { sendTwice } from '@/api/failures/sendTwice.ts'
import type { ChatBinding } from '@/chat/engine/ChatBinding.ts'
import { messageContentText } from '@/chat/engine/messages/contentBlocks.ts'
import { asUlid, normalizeQuote } from '@/chat/engine/quotes/quoteWire.ts'
import { newClientId } from '@/shared/clientId.ts'
import { sleep } from '@/shared/clock.ts'
import { CHAT_SOURCE } from '../answers/chatStreamRequests.ts'
import type { ChatControllerContext } from '../ChatControllerContext.ts'
import type { DraftConversation } from '../ChatPageState.ts'
import { loadHistoryPage } from '../history/loadHistoryPage.ts'
import type { SendingTry } from './createUnsentMessages.ts'
import { contentOf, type OutgoingTurn } from './OutgoingTurn.ts'
import { strayMs } from './strayMs.ts'

/** `isFound`: an earlier try has brought it, so that the master may have been asked, too. */
type Delivered<Message> = Message & { isFound?: boolean }

/** The phone's clock needn't be the server's. */
const CLOCK_DIFFERENCE_MS = 60_000
const LOOK_AGAIN_MS = 1000

/** Hands each message to the server once, also when the answer gets lost on its way back. */
export function createMessageRequests(context: ChatControllerContext) {
  const { chat, clock, outbox, quietApi, useChatPage } = context

  /** Tells the message from older ones with the same text. */
  function olderMessages(conversationId: string, text: string): Partial<SendingTry> {
    // The messages on the page can serve for comparison only if they are this conversation's and
    // fully loaded; otherwise a time limit has to do.
    const isKnown =
      context.liveConversationId() === conversationId && useChatPage.getState().history === 'ready'
    // With the clock at 100_000 the limit is 40_000, so a message that a slower server dates
    // 70_000 still lies after it.
    if (!isKnown) return { sinceMs: clock.now() - CLOCK_DIFFERENCE_MS }
    const { messages } = chat.getState().chat
    return { earlierIds: messages.filter(message => message.text === text).map(({ id }) => id) }
  }

  // A failed load rejects. Before sending, that stops the send; after a failed request it counts
  // as nothing found.
  const findMessage = async (binding: ChatBinding, lastTry: SendingTry): Promise<SentMessage | undefined> =>
    outbox.messages.findArrived(await loadHistoryPage(context, binding, 1), lastTry)

  /** A request from before the restart may still be on its way: nobody can say yet that it has failed. */
  async function findSettled(binding: ChatBinding, lastTry: SendingTry): Promise<SentMessage | undefined> {
    // The end is fixed once, and the first look comes without a pause. If `strayMs` gives 2500,
    // looks follow after about 1000, 2000 and 3000 ms, the last one past the end.
    const settledMs = clock.now() + strayMs(lastTry, clock.now())
    let message = await findMessage(binding, lastTry)
    while (!message && clock.now() < settledMs) {
      await sleep(LOOK_AGAIN_MS, clock)
      message = await findMessage(binding, lastTry)
    }
    return message
  }

  const note = ({ kept }: OutgoingTurn, lastTry: SendingTry | undefined) =>
    outbox.messages.change(kept, { lastTry })

  return {
    async send(turn: OutgoingTurn, binding: ChatBinding): Promise<Delivered<SentMessage>> {
      const { workspaceId, conversationId } = binding
      const content = contentOf(turn)
      const text = messageContentText(content)
      const earlier = lastTryOf(turn)
      const arrived = earlier && (await findSettled(binding, earlier))
      if (arrived) return { ...arrived, isFound: true }

      // A repeated try keeps the first one's `earlierIds` or `sinceMs`. Taken anew, they could
      // count a message that has arrived meanwhile as an older one, and it would be sent again.
      const older = earlier?.text === text ? earlier : olderMessages(conversationId, text)
      const lastTry = { ...older, words: turn.text, text, startedAtMs: clock.now(), isFromBefore: false }
      // Noted before the request leaves, so that the try is on record while its outcome is
      // unknown.
      note(turn, lastTry)
      const metadata = { source: CHAT_SOURCE, ...attachmentsOf(turn), ...quoteMetadata(turn) }
      const options = { replyToId: asUlid(turn.kept.quote?.sourceMessageId) }
      try {
        // Checked inside the `try`: an answer without an id is handled like a failed request.
        return requireMessage(
          await quietApi.sendConversationMessage(workspaceId, conversationId, content, metadata, options),
        )
      } catch (error) {
        // A refused message has not arrived, so the next try needn't look for it.
        if (isRefusal(error)) {
          note(turn, undefined)
          throw error
        }
        // If this look fails too, the error of the request is thrown, not that of the look. The
        // note stays for the next try.
        const arrivedUnheard = await findMessage(binding, lastTry).catch(() => null)
        if (!arrivedUnheard) throw error
        return arrivedUnheard
      }
    },

    /** The first message of a conversation, which the server creates once for the same client id. */
    async begin(turn: OutgoingTurn, { draftId, workspaceId, agentInstanceId }: DraftConversation) {
      const content = contentOf(turn)
      const startedAtMs = clock.now()
      const earlierId = lastTryOf(turn)?.clientMessageId
      // The id is fixed outside the callback below, so each run of it sends the same one.
      const clientMessageId = earlierId ?? newClientId(startedAtMs)
      note(turn, { words: turn.text, text: messageContentText(content), startedAtMs, clientMessageId })
      const metadata = quoteMetadata(turn)
      const options = { clientMessageId, ...(metadata && { metadata }) }
      const message = await sendTwice(() =>
        quietApi
          .sendDraftMessage(workspaceId, agentInstanceId, draftId, content, options)
          .then(requireConversation),
      )
      // Says only that there was an earlier try, not that it arrived.
      return { ...message, isFound: earlierId !== undefined }
    },
  }
}

/** Other words are another message. */
const lastTryOf = ({ kept: { lastTry }, text }: OutgoingTurn) =>
  lastTry?.words === text ? lastTry : undefined

const quoteMetadata = ({ kept: { quote } }: OutgoingTurn) => quote && { quote: normalizeQuote(quote) }

/**
 * Undefined without files, so that the spread in `send` adds no `attachments` key.
 */
const attachmentsOf = ({ files }: OutgoingTurn) =>
  files && {
    attachments: files.flatMap(block =>
      block.type === 'file' ? [{ fileId: block.file_id, mimeType: block.mime_type }] : [],
    ),
  }

function requireMessage(message: SentMessage | undefined) {
  if (!message?.id) throw new Error()
  return message
}

function requireConversation<Message extends { conversationId?: string }>(message: Message | undefined) {
  if (!message?.conversationId) throw new Error('创建会话失败，请稍后再试。')
  return message
}
