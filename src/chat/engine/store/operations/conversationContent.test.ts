/*
 * Checks what survives when a conversation is opened again, replaced by another or taken over by
 * another page. The first two tests start from the same half-finished answer with a quote left for
 * the composer; the third follows just the leave callbacks.
 */
import { expect, test } from 'vitest'
import { masterReply } from '../../testing/masterReply.ts'
import { startChat } from '../../testing/startChat.ts'

const leave = () => {}
const quote = { kind: 'message', authorRole: 'user', text: '旧话' } as const

function leaveDuringAnswer() {
  const chat = startChat()
  chat.state().openConversation('a', leave)
  chat.say('问')
  // Leaving out the last four events keeps the run unfinished, with one sentence shown.
  chat.receive(...masterReply(['先看卦象。', '再看动爻。']).slice(0, -4))
  expect(chat.visibleTexts()).toEqual(['先看卦象。'])
  chat.state().setPendingQuote(quote)
  return chat
}

test('whoever returns to a conversation finds it without the answer that nobody followed', () => {
  const chat = leaveDuringAnswer()
  chat.state().openConversation('a', leave)
  // Gives any timer left from the dropped answer time to fire; none may bring its text back.
  chat.advance(60_000)
  expect(chat.state().chat).toMatchObject({
    status: 'done',
    messages: [{ id: 'user-1' }],
    streamingId: null,
    activeRunId: null,
    typingMessageIds: [],
  })
  // A replacing page is refused while a run is active, so true proves that the run has ended.
  expect(chat.state().hydrateMessages([], { replace: true })).toBe(true)
})

test('another conversation shows nothing of the last one, but keeps what was handed over', () => {
  const chat = leaveDuringAnswer()
  chat.state().setComposing('半句')
  chat.state().setPendingSendRetry({ text: '没发出', conversationId: 'a', seq: 1 })
  chat.state().openConversation('b', leave)
  chat.advance(60_000)
  expect(chat.state()).toMatchObject({ chat: { messages: [] }, composing: '半句', pendingQuote: quote })

  // Unlike `openConversation`, a switch drops text and quote; the retry stays because it names a
  // conversation.
  chat.state().switchContent('a')
  expect(chat.state()).toMatchObject({
    composing: '',
    pendingQuote: null,
    pendingSendRetry: { text: '没发出' },
  })
})

test('one page at a time fills the chat', () => {
  const { state } = startChat()
  const left: string[] = []
  const [lower, upper] = ['lower', 'upper'].map(name => () => void left.push(name))
  // The second `lower` is the same function, so nobody is told to leave. `upper` then ends
  // `lower`, and the last `lower` ends `upper`.
  for (const page of [lower, lower, upper, lower]) state().openConversation('a', page ?? leave)
  expect(left).toEqual(['lower', 'upper'])
})
