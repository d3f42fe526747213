import type { SentMessage } from '@/api/conversationEndpoints.ts'
import type { ChatBinding } from '@/chat/engine/ChatBinding.ts'
import { messageContentText, parseImageAttachments } from '@/chat/engine/messages/contentBlocks.ts'
import { isRunActive } from '@/chat/engine/state/ChatState.ts'
import { HttpError } from '@/shared/HttpError.ts'
import { entriesOf } from '@/shared/looseFields.ts'
import type { ChatAnswers } from '../answers/createAnswers.ts'
import type { ChatControllerContext } from '../ChatControllerContext.ts'
import type { DraftConversation } from '../ChatPageState.ts'
import type { ChatConversations } from '../conversations/createConversations.ts'
import type { ChatHistory } from '../history/createHistory.ts'
import type { SendingState } from './createUnsentMessages.ts'
import { createMessageRequests } from './messageRequests.ts'
import { contentOf, type OutgoingTurn, picturesOf } from './OutgoingTurn.ts'
import { type Destination, isTurnedDown, type UnsentOnPage } from './unsentOnPage.ts'

/** What a message passes on its way out. */
export interface SendingNeeds {
  answers: ChatAnswers
  conversations: ChatConversations
  history: ChatHistory
}

const SENT_SCROLL_DELAY_MS = 20

export type TurnDelivery = ReturnType<typeof createTurnDelivery>

/** Hands messages to the server, shows them where they belong, and has the master answer. */
export function createTurnDelivery(
  context: ChatControllerContext,
  { answers, conversations, history, unsent }: SendingNeeds & { unsent: UnsentOnPage },
) {
  const { chat, clock, liveConversationId, outbox } = context
  const requests = createMessageRequests(context)
  /** By draft: the conversation that its first message creates; null when that fails. */
  const creations = new Map<string, Promise<ChatBinding | null>>()

  /** Null when the server hasn't taken the message: the user knows by then, and has the text back. */
  async function send<Message extends { id: string }>(
    turn: OutgoingTurn,
    to: Destination,
    request: () => Promise<Message>,
  ) {
    const { author, kept } = turn
    try {
      // Two quick messages arrive in their order.
      if (to.kind === 'conversation') await outbox.latestMessage(to.conversationId)
      // After a logout neither the message nor its answer belongs to anybody.
      if (!author.isHere()) throw new Error()
      const message = await request().finally(() => history.endOutgoing(turn.bubble ?? turn))
      outbox.messages.arrived(kept, message.id)
      return message
    } catch (error) {
      history.refresh()
      unsent.giveBack(kept, error)
      if (author.isHere()) unsent.tell(error, kept.images ? '图片消息发送失败' : '消息发送失败')
      return null
    }
  }

  async function post(turn: OutgoingTurn, binding: ChatBinding): Promise<boolean> {
    const askedId = chat.getState().pendingAskInput?.toolUseId
    const sending = send(turn, { kind: 'conversation', ...binding }, () => requests.send(turn, binding))
    outbox.add(binding.conversationId, sending)
    const message = await sending
    // It takes the place of an answer: the master no longer waits for that. He may have asked something else since.
    const { pendingAskInput, setPendingAskInput } = chat.getState()
    const isShown = liveConversationId() === binding.conversationId
    if (message && isShown && pendingAskInput?.toolUseId === askedId) setPendingAskInput(null)
    if (message) await askOnce(turn, message, binding)
    return message !== null && turn.author.isHere()
  }

  async function createConversation(
    turn: OutgoingTurn,
    draft: DraftConversation,
  ): Promise<ChatBinding | null> {
    const { draftId, workspaceId, agentInstanceId } = draft
    const message = await send(turn, { kind: 'draft', ...draft }, () => requests.begin(turn, draft))
    if (!message) {
      creations.delete(draftId)
      return null
    }
    const binding = { workspaceId, conversationId: message.conversationId, agentInstanceId }
    outbox.nameConversation(draft, binding.conversationId)
    conversations.acceptDraft(draft, binding)
    await askOnce(turn, message, binding)
    return binding
  }

  /** What was found at the server can have been answered since: another tab offers the same words. */
  async function askOnce(
    turn: OutgoingTurn,
    message: SentMessage & { isFound?: boolean },
    binding: ChatBinding,
  ) {
    if (message.isFound && turn.author.isHere()) {
      const question = keepQuestion(turn, message, binding)
      const answer = await answers.findAnswered(binding, message.id)
      if (!answer) {
        // Whoever finds the message again looks once more.
        outbox.messages.change(question, { state: 'unclear' })
        return answers.complete()
      }
      outbox.messages.remove(question)
      if (answer.isAnswered) return answers.search()
    }
    ask(turn, message, binding)
  }

  /** Only where the user still sees its conversation. */
  function show(turn: OutgoingTurn, { id, content, createdAt }: SentMessage, binding: ChatBinding) {
    if (liveConversationId() !== binding.conversationId) return
    const state = chat.getState()
    const { quote } = turn.kept
    const images = turn.files ? picturesOf(turn) : parseImageAttachments(content)
    if (quote) state.hydrateMessageQuotes({ [id]: quote })
    if (images.length > 0) state.hydrateMessageImages({ [id]: images })
    const isQueued = answers.isAnswering() || isRunActive(state.chat)
    if (!isQueued) state.clearTurnArtifacts()
    state.clearSuggestions()
    const text = messageContentText(content) || messageContentText(contentOf(turn))
    const message = { id, role: 'user', text, createdAt: Date.parse(createdAt) || clock.now() } as const
    state.dispatch({ type: 'SEND', message })
    if (isQueued) state.markUserQueued(id)
    history.stickSoon(SENT_SCROLL_DELAY_MS)
  }

  /** Until the master begins to answer. Should the app end before, he is asked after the next start. */
  function keepQuestion(
    turn: OutgoingTurn,
    { id: sentId }: SentMessage,
    binding: ChatBinding,
    state: SendingState = 'underway',
  ) {
    const { text } = turn
    const lastTry = { words: text, text, startedAtMs: clock.now() }
    return unsent.keep({ ...messageOf(turn), sentId, lastTry, state }, { kind: 'conversation', ...binding })
  }

  /** The master won't answer it: the user can send it once more. */
  const giveBack = (turn: OutgoingTurn, binding: ChatBinding) =>
    unsent.giveBack(unsent.keep(messageOf(turn), { kind: 'conversation', ...binding }))

  /** The server has the message: the master is to answer it. */
  function ask(turn: OutgoingTurn, message: SentMessage, binding: ChatBinding) {
    const { id } = message
    const { author, text, kept } = turn
    const { details } = kept
    if (!author.isHere()) return void keepQuestion(turn, message, binding, 'unclear')
    const isLaunch = details?.ritualLaunchMode !== undefined
    const question = keepQuestion(turn, message, binding, isLaunch ? 'opening' : 'underway')
    const forget = () => outbox.messages.remove(question)
    /** A ritual that may have begun isn't begun again: before the next one, the server is asked for it. */
    const leaveOpen = () =>
      outbox.messages.change(question, { lastTry: question.lastTry && { ...question.lastTry, isOver: true } })

    show(turn, message, binding)
    // What is found at the server can have come with pictures that the phone doesn't have any more.
    const files = turn.files ?? filesOf(message)
    const content = files.length > 0 && { content: contentOf({ text, files }) }
    answers.ask({ ...details, mid: id, text, ...content }, binding, {
      onBegun: isLaunch ? leaveOpen : forget,
      onRefused() {
        forget()
        giveBack(turn, binding)
      },
      onUnheard(error) {
        const isLoginRefused = error instanceof HttpError && error.status === 401
        if (isLaunch && !isLoginRefused && !isTurnedDown(error)) return leaveOpen()
        forget()
        if (isTurnedDown(error)) return
        // With a new token, or under the next login, the newest page of the history finds it at once.
        const isFirstTry = kept.sentId !== id
        keepQuestion(turn, message, binding, isLoginRefused && isFirstTry ? 'unclear' : 'unanswered')
      },
    })
  }

  return {
    ask,

    /** The same place, once it is clear whether its conversation exists. */
    async settled(to: Destination): Promise<Destination> {
      const binding = to.kind === 'draft' ? await creations.get(to.draftId) : null
      return binding ? { kind: 'conversation', ...binding } : to
    },

    /** True once the server has the message. */
    async deliver(turn: OutgoingTurn, to: Destination): Promise<boolean> {
      const { bubble, text } = turn
      if (bubble) history.changeOutgoing(bubble, { text, voiceStatus: 'transcribed' })
      // Pictures would come into the bubble only later.
      else if (!turn.files) history.showOutgoing(turn, { text, quote: turn.kept.quote })
      if (to.kind === 'conversation') return post(turn, to)
      // A conversation is created once: later messages wait for it. Should that fail, the next one begins it.
      for (let creation = creations.get(to.draftId); creation; creation = creations.get(to.draftId)) {
        const binding = await creation
        if (binding) return post(turn, binding)
      }
      const creation = createConversation(turn, to)
      creations.set(to.draftId, creation)
      return (await creation) !== null && turn.author.isHere()
    },
  }
}

/** As the user wrote it, with its pictures. */
const messageOf = ({ author, kept: { text, quote, media, images, details } }: OutgoingTurn) => ({
  author,
  text,
  quote,
  details,
  media,
  images,
})

const filesOf = ({ content }: SentMessage) => entriesOf(content).filter(({ type }) => type === 'file')
