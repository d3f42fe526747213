import type { ContentBlock, SentMessage } from '@/api/conversationEndpoints.ts'
import type { ChatBinding } from '@/chat/engine/ChatBinding.ts'
import { messageContentText } from '@/chat/engine/messages/contentBlocks.ts'
import type { ImageAttachment } from '@/chat/engine/messages/ImageAttachment.ts'
import { asUlid, normalizeQuote } from '@/chat/engine/quotes/quoteWire.ts'
import { isRunActive } from '@/chat/engine/state/ChatState.ts'
import { CHAT_SOURCE } from '../answers/chatStreamRequests.ts'
import type { ChatAnswers } from '../answers/createAnswers.ts'
import type { ChatControllerContext } from '../ChatControllerContext.ts'
import type { DraftConversation } from '../ChatPageState.ts'
import type { ChatConversations } from '../conversations/createConversations.ts'
import type { ChatHistory } from '../history/createHistory.ts'
import { createMessageRequests } from './messageRequests.ts'
import type { Destination, UnsentText, UnsentTexts } from './unsentTexts.ts'

/** What a message passes on its way out. */
export interface SendingNeeds {
  answers: ChatAnswers
  conversations: ChatConversations
  history: ChatHistory
}

/** What the user sends, until the server has it. */
export interface OutgoingTurn extends UnsentText {
  text: string
  /** Pictures; a message without any is only its text. */
  files?: readonly ContentBlock[]
  images?: readonly ImageAttachment[]
  /** The master shall answer about the user's own cast. */
  selfCastIntent?: boolean
  /** Spoken words have stood in the chat since they were recorded: see `showOutgoing`. */
  bubble?: object
  failureText: string
}

const SENT_SCROLL_DELAY_MS = 20

export type TurnDelivery = ReturnType<typeof createTurnDelivery>

/** Hands messages to the server, shows them where they belong, and has the master answer. */
export function createTurnDelivery(
  context: ChatControllerContext,
  { answers, conversations, history, unsent }: SendingNeeds & { unsent: UnsentTexts },
) {
  const { chat, clock, liveConversationId, outbox } = context
  const requests = createMessageRequests(context)
  /** By draft: the conversation that its first message creates; null when that fails. */
  const creations = new Map<string, Promise<ChatBinding | null>>()

  /** Null when the server hasn't taken the message: the user knows by then, and has the text back. */
  async function send<Message>(turn: OutgoingTurn, to: Destination, request: () => Promise<Message>) {
    const seq = unsent.nextSeq()
    const { author } = turn
    try {
      // Two quick messages arrive in their order.
      if (to.kind === 'conversation') await outbox.latestMessage(to.conversationId)
      // After a logout neither the message nor its answer belongs to anybody.
      if (!author.isHere()) throw new Error()
      const message = await request().finally(() => history.endOutgoing(turn.bubble ?? turn))
      return author.isHere() ? { message, seq } : null
    } catch (error) {
      history.refresh()
      unsent.giveBack(turn, to, seq)
      if (author.isHere()) unsent.tell(error, turn.failureText)
      return null
    }
  }

  async function post(turn: OutgoingTurn, binding: ChatBinding): Promise<boolean> {
    const { conversationId } = binding
    const replyToId = asUlid(turn.quote?.sourceMessageId)
    const metadata = { source: CHAT_SOURCE, ...attachmentsOf(turn), ...quoteOf(turn) }
    const sending = send(turn, { kind: 'conversation', ...binding }, () =>
      requests.send(binding, contentOf(turn), metadata, { replyToId }),
    )
    outbox.add(conversationId, sending)
    const sent = await sending
    if (!sent) return false
    const { pendingSendRetry, clearPendingSendRetryIfSuperseded } = chat.getState()
    // What hasn't been said again waits until the user decides.
    if (pendingSendRetry?.text === turn.text) clearPendingSendRetryIfSuperseded(conversationId, sent.seq)
    ask(turn, sent.message, binding)
    return true
  }

  async function createConversation(
    turn: OutgoingTurn,
    draft: DraftConversation,
  ): Promise<ChatBinding | null> {
    const { draftId, workspaceId, agentInstanceId } = draft
    const sent = await send(turn, { kind: 'draft', ...draft }, () =>
      requests.begin(draft, contentOf(turn), turn.quote && quoteOf(turn)),
    )
    if (!sent) {
      creations.delete(draftId)
      return null
    }
    const binding = { workspaceId, conversationId: sent.message.conversationId, agentInstanceId }
    conversations.acceptDraft(draft, binding)
    ask(turn, sent.message, binding)
    return binding
  }

  /** The server has the message. It is shown only where the user still sees its conversation. */
  function ask(turn: OutgoingTurn, message: SentMessage, binding: ChatBinding) {
    const { id, createdAt } = message
    const { text, files, images, quote, details, selfCastIntent } = turn
    const content = contentOf(turn)
    if (liveConversationId() === binding.conversationId) {
      const state = chat.getState()
      if (quote) state.hydrateMessageQuotes({ [id]: quote })
      if (images?.length) state.hydrateMessageImages({ [id]: images })
      const isQueued = answers.isAnswering() || isRunActive(state.chat)
      if (!isQueued) state.clearTurnArtifacts()
      state.clearSuggestions()
      state.dispatch({
        type: 'SEND',
        message: {
          id,
          role: 'user',
          text: messageContentText(message.content) || messageContentText(content),
          createdAt: Date.parse(createdAt) || clock.now(),
        },
      })
      if (isQueued) state.markUserQueued(id)
      history.stickSoon(SENT_SCROLL_DELAY_MS)
    }
    answers.ask({ ...details, mid: id, text, selfCastIntent, ...(files && { content }) }, binding)
  }

  return {
    /** The same place, once it is clear whether its conversation exists. */
    async settled(to: Destination): Promise<Destination> {
      const binding = to.kind === 'draft' ? await creations.get(to.draftId) : null
      return binding ? { kind: 'conversation', ...binding } : to
    },

    /** True once the server has the message. */
    async deliver(turn: OutgoingTurn, to: Destination): Promise<boolean> {
      const { bubble, text } = turn
      if (bubble) history.changeOutgoing(bubble, { text, voiceStatus: 'transcribed' })
      // A quote or pictures would come into the bubble only later.
      else if (!turn.quote && !turn.files) history.showOutgoing(turn, { text })
      if (to.kind === 'conversation') return post(turn, to)
      // A conversation is created once: later messages wait for it. Should that fail, the next one begins it.
      for (let creation = creations.get(to.draftId); creation; creation = creations.get(to.draftId)) {
        const binding = await creation
        if (binding) return post(turn, binding)
      }
      const creation = createConversation(turn, to)
      creations.set(to.draftId, creation)
      return (await creation) !== null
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
