import type { ContentBlock, MessageMetadata, SentMessage } from '@/api/conversationEndpoints.ts'
import { isRefusal } from '@/api/failures/requestFailures.ts'
import type { ChatBinding } from '@/chat/engine/ChatBinding.ts'
import { messageContentText } from '@/chat/engine/messages/contentBlocks.ts'
import { newClientId } from '@/shared/clientId.ts'
import type { ChatControllerContext } from '../ChatControllerContext.ts'
import type { DraftConversation } from '../ChatPageState.ts'
import { HISTORY_PAGE_SIZE, historyRecordsOfPage } from '../history/historyPage.ts'
import { doubtKey, findArrived, type SendingTry, type UnsentMessage } from './createUnsentMessages.ts'

type Content = ContentBlock[]

/** The phone's clock needn't be the server's. */
const CLOCK_DIFFERENCE_MS = 60_000

/** Hands each message to the server once, also when the answer gets lost on its way back. */
export function createMessageRequests(context: ChatControllerContext) {
  const { chat, clock, masterContact, quietApi, useChatPage } = context
  const { unsent } = context.outbox

  /** Tells the message from older ones with the same text. */
  function firstTry(conversationId: string, text: string): SendingTry {
    const isKnown =
      context.liveConversationId() === conversationId && useChatPage.getState().history === 'ready'
    if (!isKnown) return { text, sinceMs: clock.now() - CLOCK_DIFFERENCE_MS }
    const { messages } = chat.getState().chat
    return { text, earlierIds: messages.filter(message => message.text === text).map(({ id }) => id) }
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
    const found = findArrived(historyRecordsOfPage(page, agentActorId), lastTry)
    return page.data.find(({ id }) => id === found?.id)
  }

  return {
    async send(
      binding: ChatBinding,
      kept: UnsentMessage,
      content: Content,
      metadata: MessageMetadata,
      options: { replyToId?: string },
    ): Promise<SentMessage> {
      const { workspaceId, conversationId } = binding
      const text = messageContentText(content)
      const key = doubtKey({ conversationId }, text)
      const doubt = unsent.doubts.get(key)
      const lastTry = doubt ?? firstTry(conversationId, text)
      unsent.change(kept, { lastTry })
      const request = () =>
        quietApi
          .sendConversationMessage(workspaceId, conversationId, content, metadata, options)
          .then(requireMessage)

      const arrived = doubt && (await findMessage(binding, doubt))
      const message =
        arrived ||
        (await request().catch(async error => {
          if (isRefusal(error)) throw error
          unsent.doubts.set(key, lastTry)
          const unheard = await findMessage(binding, lastTry).catch(() => null)
          if (!unheard) throw error
          return unheard
        }))
      unsent.doubts.delete(key)
      return message
    },

    /** The first message of a conversation, which the server creates once for the same client id. */
    async begin(
      draft: DraftConversation,
      kept: UnsentMessage,
      content: Content,
      metadata: MessageMetadata | undefined,
    ) {
      const { draftId, workspaceId, agentInstanceId } = draft
      const text = messageContentText(content)
      const key = doubtKey({ draft }, text)
      const { clientMessageId = newClientId(clock.now()) } = unsent.doubts.get(key) ?? {}
      const lastTry = { text, clientMessageId }
      unsent.doubts.set(key, lastTry)
      unsent.change(kept, { lastTry })
      const options = { clientMessageId, ...(metadata && { metadata }) }
      const request = () =>
        quietApi
          .sendDraftMessage(workspaceId, agentInstanceId, draftId, content, options)
          .then(requireConversation)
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
