import type { ContentBlock, MessageMetadata, SentMessage } from '@/api/conversationEndpoints.ts'
import { isRefusal } from '@/api/requestFailures.ts'
import type { ChatBinding } from '@/chat/engine/ChatBinding.ts'
import { messageContentText } from '@/chat/engine/messages/contentBlocks.ts'
import { newClientId } from '@/shared/clientId.ts'
import type { ChatControllerContext } from '../ChatControllerContext.ts'
import type { DraftConversation } from '../ChatPageState.ts'
import { HISTORY_PAGE_SIZE, historyRecordsOfPage } from '../history/historyPage.ts'

type Content = ContentBlock[]

/** Hands each message to the server once, also when the answer gets lost on its way back. */
export function createMessageRequests(context: ChatControllerContext) {
  const { chat, clock, outbox, masterContact, quietApi, useChatPage } = context
  /** By draft and text. */
  const clientMessageIds = new Map<string, string>()

  /** Null while the page doesn't know the newest messages: an older one with the same text would pass for this one. */
  function earlierMessageIds(conversationId: string): ReadonlySet<string> | null {
    const isKnown =
      context.liveConversationId() === conversationId && useChatPage.getState().history === 'ready'
    return isKnown ? new Set(chat.getState().chat.messages.map(({ id }) => id)) : null
  }

  async function findMessage(
    { workspaceId, conversationId }: ChatBinding,
    text: string,
    earlierIds: ReadonlySet<string>,
  ): Promise<SentMessage | undefined> {
    const [agentActorId, page] = await Promise.all([
      masterContact.agentActorId(),
      quietApi.getConversationMessages(workspaceId, conversationId, {
        sort: 'desc',
        limit: HISTORY_PAGE_SIZE,
      }),
    ])
    const found = historyRecordsOfPage(page, agentActorId).find(
      message => message.role === 'user' && message.text === text && !earlierIds.has(message.id),
    )
    return page.data.find(({ id }) => id === found?.id)
  }

  return {
    async send(
      binding: ChatBinding,
      content: Content,
      metadata: MessageMetadata,
      options: { replyToId?: string },
    ): Promise<SentMessage> {
      const { workspaceId, conversationId } = binding
      const text = messageContentText(content)
      const key = `${conversationId}\n${text}`
      const doubt = outbox.doubtfulTexts.get(key)
      const earlierIds = doubt ?? earlierMessageIds(conversationId)
      const find = async () => earlierIds && findMessage(binding, text, earlierIds)
      const request = () =>
        quietApi
          .sendConversationMessage(workspaceId, conversationId, content, metadata, options)
          .then(requireMessage)

      const arrived = doubt && (await find())
      const message =
        arrived ||
        (await request().catch(async error => {
          if (isRefusal(error) || !earlierIds) throw error
          outbox.doubtfulTexts.set(key, earlierIds)
          const unheard = await find().catch(() => null)
          if (!unheard) throw error
          return unheard
        }))
      outbox.doubtfulTexts.delete(key)
      return message
    },

    /** The first message of a conversation, which the server creates once for the same client id. */
    async begin(draft: DraftConversation, content: Content, metadata: MessageMetadata | undefined) {
      const { draftId, workspaceId, agentInstanceId } = draft
      const key = `${draftId}\n${messageContentText(content)}`
      const clientMessageId = clientMessageIds.get(key) ?? newClientId(clock.now())
      clientMessageIds.set(key, clientMessageId)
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
