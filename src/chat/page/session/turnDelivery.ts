import type { ContentBlock, SentMessage } from '@/api/conversationEndpoints.ts'
import { isAccountBannedError } from '@/api/requestFailures.ts'
import { bannedNoticeText } from '@/chat/engine/messages/bannedNoticeText.ts'
import { isConversationQuotaExceeded } from '@/chat/engine/messages/chatErrors.ts'
import { messageContentText } from '@/chat/engine/messages/contentBlocks.ts'
import type { ImageAttachment } from '@/chat/engine/messages/ImageAttachment.ts'
import type { ChatQuote } from '@/chat/engine/quotes/ChatQuote.ts'
import { asUlid, normalizeQuote } from '@/chat/engine/quotes/quoteWire.ts'
import { isRunActive } from '@/chat/engine/state/ChatState.ts'
import { newClientId } from '@/shared/clientId.ts'
import { HttpError } from '@/shared/HttpError.ts'
import type { ChatBinding, ChatPlace, DraftConversation } from './ChatPageState.ts'
import type { ChatSessionContext } from './ChatSessionContext.ts'
import { CHAT_SOURCE } from './chatStreamRequests.ts'
import { composerQuote } from './composerViews.ts'
import type { ConversationPlace } from './conversationPlace.ts'
import type { ListFollowing } from './listFollowing.ts'
import type { OpenStreams } from './openStreams.ts'
import type { TurnDetails } from './SendTextOptions.ts'
import type { StreamCompletion } from './turnStreaming.ts'

/** What the user has written, to be given back when it can't be sent. */
interface UnsentText {
  typedText: string
  quote?: ChatQuote | undefined
  details?: TurnDetails & { selfCastIntent?: boolean }
}

/** What the user sends, until the server has it. */
export interface OutgoingTurn extends UnsentText {
  text: string
  /** Pictures; a message without any is only its text. */
  files?: readonly ContentBlock[]
  images?: readonly ImageAttachment[]
  failureText: string
}

/** Where a message goes, whatever the page shows by then. */
export type Destination = Extract<ChatPlace, { kind: 'draft' | 'conversation' }>

type Origin = DraftConversation | ChatBinding

const SENT_SCROLL_DELAY_MS = 20

export type TurnDelivery = ReturnType<typeof createTurnDelivery>

/** Hands messages to the server, shows them where they belong, and has the master answer. */
export function createTurnDelivery(
  context: ChatSessionContext,
  place: ConversationPlace,
  streams: OpenStreams,
  following: ListFollowing,
  streamCompletion: StreamCompletion,
) {
  const { api, chat, clock, liveConversationId, login, notifier, usePage } = context
  /** By draft: the conversation that its first message creates; null when that fails. */
  const creations = new Map<string, Promise<ChatBinding | null>>()
  let sendSeq = 0

  async function post(turn: OutgoingTurn, binding: ChatBinding): Promise<boolean> {
    sendSeq += 1
    const seq = sendSeq
    const { workspaceId, conversationId } = binding
    const replyToId = asUlid(turn.quote?.sourceMessageId)
    const isSameLogin = loginCheck()
    const metadata = { source: CHAT_SOURCE, ...attachmentsOf(turn), ...quoteOf(turn) }
    try {
      const message = await api.sendConversationMessage(
        workspaceId,
        conversationId,
        contentOf(turn),
        metadata,
        {
          ...(replyToId && { replyToId }),
        },
      )
      if (!isSameLogin()) return false
      chat.getState().clearPendingSendRetryIfSuperseded(conversationId, seq)
      ask(turn, message, binding)
      return true
    } catch (error) {
      if (isSameLogin()) fail(turn, seq, binding, error)
      return false
    }
  }

  function createConversation(turn: OutgoingTurn, draft: DraftConversation): Promise<ChatBinding | null> {
    sendSeq += 1
    const creation = begin(turn, draft, sendSeq).then(binding => {
      if (!binding) creations.delete(draft.draftId)
      return binding
    })
    creations.set(draft.draftId, creation)
    return creation
  }

  async function begin(
    turn: OutgoingTurn,
    draft: DraftConversation,
    seq: number,
  ): Promise<ChatBinding | null> {
    const { draftId, workspaceId, agentInstanceId } = draft
    const isSameLogin = loginCheck()
    try {
      const message = await api.sendDraftMessage(workspaceId, agentInstanceId, draftId, contentOf(turn), {
        clientMessageId: newClientId(clock.now()),
        ...(turn.quote && { metadata: quoteOf(turn) }),
      })
      if (!isSameLogin()) return null
      if (!message?.conversationId) throw new Error('创建会话失败，请稍后再试。')
      const binding = { workspaceId, conversationId: message.conversationId, agentInstanceId }
      place.acceptDraft(draft, binding)
      ask(turn, message, binding)
      return binding
    } catch (error) {
      if (isSameLogin()) fail(turn, seq, draft, error)
      return null
    }
  }

  /** An answer that comes after a logout belongs to nobody. */
  function loginCheck() {
    const { sessionNumber } = login.getState()
    return () => login.getState().sessionNumber === sessionNumber
  }

  /** The server has the message. It is shown only where the user still sees its conversation. */
  function ask(turn: OutgoingTurn, { id, content, createdAt }: SentMessage, binding: ChatBinding) {
    const { text, files, images, quote, details } = turn
    if (liveConversationId() === binding.conversationId) {
      const state = chat.getState()
      if (quote) state.hydrateMessageQuotes({ [id]: quote })
      if (images?.length) state.hydrateMessageImages({ [id]: images })
      const isQueued = streams.isAnswering() || isRunActive(state.chat)
      if (!isQueued) state.clearTurnArtifacts()
      state.clearSuggestions()
      state.dispatch({
        type: 'SEND',
        message: {
          id,
          role: 'user',
          text: messageContentText(content) || messageContentText(contentOf(turn)),
          createdAt: Date.parse(createdAt) || clock.now(),
        },
      })
      if (isQueued) state.markUserQueued(id)
      following.stickSoon(SENT_SCROLL_DELAY_MS)
    }
    streamCompletion({ mid: id, text, ...(files && { content: contentOf(turn) }), ...details }, binding)
  }

  /** The text returns to the composer where that is free, else to the bar that offers it again. */
  function giveBack({ typedText: text, quote, details }: UnsentText, seq: number, from: Origin) {
    const state = chat.getState()
    const conversationId = 'conversationId' in from ? from.conversationId : undefined
    const isShown = context.isInCharge() && isSamePlace(usePage.getState().place, from)
    const isQuoteFree = !quote || !composerQuote(state, conversationId)
    if (isShown && state.composing === '' && isQuoteFree) {
      state.setComposing(text)
      if (quote) state.setPendingQuote(quote, conversationId)
    } else if (text && (isShown || conversationId)) {
      const { subjectRef } = details ?? {}
      state.setPendingSendRetry({
        text,
        seq,
        conversationId,
        ...(quote && { quote }),
        ...(subjectRef && { subjectRef }),
      })
    }
  }

  function fail(turn: OutgoingTurn, seq: number, from: Origin, error: unknown) {
    giveBack(turn, seq, from)
    tell(error, turn.failureText)
  }

  function tell(error: unknown, fallback: string) {
    if (isAccountBannedError(error)) login.getState().setBannedNotice(bannedNoticeText(error))
    else if (isConversationQuotaExceeded(error)) notifier.toast('已达会话数量上限')
    // A refused request has been told already, like any other.
    else if (!(error instanceof HttpError))
      notifier.toast((error instanceof Error && error.message) || fallback)
  }

  return {
    /** The same place, once it is clear whether its conversation exists. */
    async settled(to: Destination): Promise<Destination> {
      const binding = to.kind === 'draft' ? await creations.get(to.draftId) : null
      return binding ? { kind: 'conversation', ...binding } : to
    },

    /** For a message that failed before it could be sent. */
    giveBack(text: UnsentText, from: Destination) {
      sendSeq += 1
      giveBack(text, sendSeq, from)
    },

    /** True once the server has the message. */
    async deliver(turn: OutgoingTurn, to: Destination): Promise<boolean> {
      if (to.kind === 'conversation') return post(turn, to)
      // A conversation is created once: later messages wait for it. Should that fail, the next one begins it.
      for (let creation = creations.get(to.draftId); creation; creation = creations.get(to.draftId)) {
        const binding = await creation
        if (binding) return post(turn, binding)
      }
      return (await createConversation(turn, to)) !== null
    },
  }
}

const contentOf = ({ text, files = [] }: OutgoingTurn): ContentBlock[] => [{ type: 'text', text }, ...files]

const quoteOf = ({ quote }: OutgoingTurn) => (quote ? { quote: normalizeQuote(quote) } : {})

const attachmentsOf = ({ files }: OutgoingTurn) =>
  files && {
    attachments: files.flatMap(block =>
      block.type === 'file' ? [{ fileId: block.file_id, mimeType: block.mime_type }] : [],
    ),
  }

function isSamePlace(place: ChatPlace, from: Origin): boolean {
  if ('draftId' in from) return place.kind === 'draft' && place.draftId === from.draftId
  return place.kind === 'conversation' && place.conversationId === from.conversationId
}
