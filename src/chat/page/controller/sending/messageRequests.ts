import type { ContentBlock, MessageMetadata, SentMessage } from '@/api/conversationEndpoints.ts'
import { isRefusal } from '@/api/failures/requestFailures.ts'
import type { ChatBinding } from '@/chat/engine/ChatBinding.ts'
import { messageContentText } from '@/chat/engine/messages/contentBlocks.ts'
import { newClientId } from '@/shared/clientId.ts'
import { sleep } from '@/shared/clock.ts'
import type { ChatControllerContext } from '../ChatControllerContext.ts'
import type { DraftConversation } from '../ChatPageState.ts'
import { HISTORY_PAGE_SIZE, historyRecordsOfPage } from '../history/historyPage.ts'
import type { SendingTry, UnsentMessage } from './createUnsentMessages.ts'
import { strayMs } from './strayMs.ts'

/** What is to become one message, with the user's own words in it. */
interface Outgoing {
  parts: readonly UnsentMessage[]
  words: string
  content: ContentBlock[]
}

/** `isFound`: an earlier try has brought it, so that the master may have been asked, too. */
type Delivered<Message> = Message & { isFound?: boolean }

/** The phone's clock needn't be the server's. */
const CLOCK_DIFFERENCE_MS = 60_000
const LOOK_AGAIN_MS = 1000

/** Hands each message to the server once, also when the answer gets lost on its way back. */
export function createMessageRequests(context: ChatControllerContext) {
  const { chat, clock, masterContact, quietApi, useChatPage } = context
  const { unsent } = context.outbox

  /** Tells the message from older ones with the same text. */
  function olderMessages(conversationId: string, text: string): Partial<SendingTry> {
    const isKnown =
      context.liveConversationId() === conversationId && useChatPage.getState().history === 'ready'
    if (!isKnown) return { sinceMs: clock.now() - CLOCK_DIFFERENCE_MS }
    const { messages } = chat.getState().chat
    return { earlierIds: messages.filter(message => message.text === text).map(({ id }) => id) }
  }

  async function findMessage(
    { workspaceId, conversationId }: ChatBinding,
    lastTry: SendingTry,
  ): Promise<SentMessage | undefined> {
    const [agentActorId, page] = await Promise.all([
      masterContact.agentActorId(),
      quietApi.getConversationMessages(workspaceId, conversationId, {
        sort: 'desc',
        limit: HISTORY_PAGE_SIZE,
      }),
    ])
    const found = unsent.findArrived(historyRecordsOfPage(page, agentActorId), lastTry)
    return page.data.find(({ id }) => id === found?.id)
  }

  /** A request from before the restart may still be on its way: nobody can say yet that it has failed. */
  async function findSettled(binding: ChatBinding, lastTry: SendingTry): Promise<SentMessage | undefined> {
    const settledMs = clock.now() + strayMs(lastTry, clock.now())
    let message = await findMessage(binding, lastTry)
    while (!message && clock.now() < settledMs) {
      await sleep(LOOK_AGAIN_MS, clock)
      message = await findMessage(binding, lastTry)
    }
    return message
  }

  /** The last part knows best: words may have come back that were sent without these pictures. */
  const lastTryOf = ({ parts, words }: Outgoing) => {
    const lastTry = parts.at(-1)?.lastTry
    return lastTry?.words === words ? lastTry : undefined
  }

  function note({ parts }: Outgoing, lastTry?: SendingTry) {
    for (const part of parts) unsent.change(part, { lastTry })
  }

  return {
    async send(
      binding: ChatBinding,
      outgoing: Outgoing,
      metadata: MessageMetadata,
      options: { replyToId?: string },
    ): Promise<Delivered<SentMessage>> {
      const { workspaceId, conversationId } = binding
      const { content, words } = outgoing
      const text = messageContentText(content)
      const earlier = lastTryOf(outgoing)
      const arrived = earlier && (await findSettled(binding, earlier))
      if (arrived) return { ...arrived, isFound: true }

      const older = earlier?.text === text ? earlier : olderMessages(conversationId, text)
      const lastTry = { ...older, words, text, startedAtMs: clock.now(), isFromBefore: false }
      note(outgoing, lastTry)
      try {
        return requireMessage(
          await quietApi.sendConversationMessage(workspaceId, conversationId, content, metadata, options),
        )
      } catch (error) {
        if (isRefusal(error)) note(outgoing)
        const unheard = !isRefusal(error) && (await findMessage(binding, lastTry).catch(() => null))
        if (!unheard) throw error
        return unheard
      }
    },

    /** The first message of a conversation, which the server creates once for the same client id. */
    async begin(draft: DraftConversation, outgoing: Outgoing, metadata: MessageMetadata | undefined) {
      const { draftId, workspaceId, agentInstanceId } = draft
      const { content, words } = outgoing
      const startedAtMs = clock.now()
      const earlierId = lastTryOf(outgoing)?.clientMessageId
      const clientMessageId = earlierId ?? newClientId(startedAtMs)
      note(outgoing, { words, text: messageContentText(content), startedAtMs, clientMessageId })
      const options = { clientMessageId, ...(metadata && { metadata }) }
      const request = () =>
        quietApi
          .sendDraftMessage(workspaceId, agentInstanceId, draftId, content, options)
          .then(requireConversation)
          .then(message => ({ ...message, isFound: earlierId !== undefined }))
      return request().catch(error => {
        if (isRefusal(error)) throw error
        return request()
      })
    },
  }
}

function requireMessage(message: SentMessage | undefined) {
  if (!message?.id) throw new Error()
  return message
}

function requireConversation<Message extends { conversationId?: string }>(message: Message | undefined) {
  if (!message?.conversationId) throw new Error('创建会话失败，请稍后再试。')
  return message
}
