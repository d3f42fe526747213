/*
 * Checks when topics are offered, hidden and given up, through the whole chat page on fakes. Most
 * tests open a page with prepared topics, act as the user would and read the offer store. Where
 * the moment of arrival matters, the server's answer is held back first.
 */
import { expect, test } from 'vitest'
import { startChatPage } from '../testing/startChatPage.ts'

/**
 * An offer needs exactly three questions; two, as in the first test, are turned down.
 */
const TOPICS = ['换工作', '睡不好', '想家']

async function openWithTopics(topics = TOPICS) {
  const app = await startChatPage()
  app.server.remember('main', '旧问', '旧答')
  app.server.recommend(...topics)
  const chat = await app.open()
  // open has settled once already; this gives the topic request a further turn to be answered.
  await app.settle()
  const offered = () => chat.topics.useOffer.getState().offer?.questions.map(({ question }) => question)
  return { app, chat, offered }
}

test('three topics are offered to whoever rests; a picked one is asked and counted', async () => {
  const { app, chat, offered } = await openWithTopics()
  expect(offered()).toEqual(TOPICS)
  chat.topics.pickTopicRecommendation('睡不好')
  expect(offered()).toBeUndefined()
  await app.settle()
  expect(app.texts()).toEqual(['旧问', '旧答', '睡不好'])
  expect(app.server.calls).toContain('selectChatTopicRecommendation')
  expect((await openWithTopics(['一', '二'])).offered()).toBeUndefined()
})

type Chat = Awaited<ReturnType<typeof openWithTopics>>['chat']
test.each([
  { name: 'writes', engage: (chat: Chat) => chat.typeText('我'), undo: (chat: Chat) => chat.typeText('') },
  {
    name: 'opens the tools',
    engage: (chat: Chat) => chat.composerPanel.dispatch({ type: 'toggle-panel' }),
    undo: (chat: Chat) => chat.composerPanel.dispatch({ type: 'toggle-panel' }),
  },
  {
    name: 'leaves the page',
    engage: (chat: Chat) => chat.pageHidden(),
    undo: (chat: Chat) => chat.pageShown(),
  },
])('they are gone for good once the user $name', async ({ engage, undo }) => {
  const { app, chat, offered } = await openWithTopics()
  engage(chat)
  undo(chat)
  // Coming back asks for topics again. By now nothing is open or typed, but the last message is
  // still the same, so its anchor is among the dismissed ones and the new answer is dropped.
  app.returnToApp()
  await app.settle()
  expect(offered()).toBeUndefined()
})

test('they come under no finger, take no taps at first, and only hide from whoever reads or types', async () => {
  const app = await startChatPage()
  app.server.recommend(...TOPICS)
  // Holding the answer lets the finger be down before the topics arrive.
  const release = app.server.hold('getChatTopicRecommendations')
  const chat = await app.open()
  const place = () => {
    const { isShown, isMoving } = chat.topics.useOffer.getState()
    return !isShown ? 'hidden' : isMoving ? 'arriving' : 'shown'
  }
  // The offset counts upwards from the newest message, which is at 0, so scrollTop is negative for
  // older ones.
  const scrollTo = (offset: number) =>
    chat.history.handleListScroll({ scrollTop: -offset, scrollHeight: 3000, clientHeight: 500 })
  chat.topics.touchChanged(1)
  release()
  await app.settle()
  expect(place()).toBe('hidden')
  chat.topics.touchChanged(0)
  expect(place()).toBe('arriving')
  // The full time of a move: only then do the topics take taps.
  app.clock.advance(600)
  expect(place()).toBe('shown')

  chat.composerPanel.dispatch({ type: 'input-focus' })
  // The offer itself is kept, which is why it can return on blur without a new request.
  expect(place()).toBe('hidden')
  chat.composerPanel.dispatch({ type: 'input-blur' })
  expect(place()).toBe('arriving')

  scrollTo(400)
  expect(place()).toBe('hidden')
  // The list has grown by their room.
  scrollTo(200)
  expect(place()).toBe('hidden')
  scrollTo(0)
  expect(place()).toBe('arriving')
})

test('the suggested questions take no second tap as they slide down to where something was tapped', async () => {
  const { app, chat } = await openWithTopics()
  // A pending retry doesn't make the user busy, so the topics stay on offer and the second round
  // has one to pick.
  app.state().setPendingSendRetry({ seq: 1, text: '问' })
  const takesTaps = () => !chat.topics.useOffer.getState().isMoving
  const leaveBar = () => app.state().clearPendingSendRetry()
  for (const tap of [leaveBar, () => chat.topics.pickTopicRecommendation('想家')]) {
    // Ends the move before it, so that each tap starts from rest. In the first round that is the
    // move caused by the bar's coming.
    app.clock.advance(600)
    expect(takesTaps()).toBe(true)
    tap()
    expect(takesTaps()).toBe(false)
  }
})

test('topics that come after the user has begun to write are not shown', async () => {
  const app = await startChatPage()
  app.server.recommend(...TOPICS)
  const release = app.server.hold('getChatTopicRecommendations')
  const chat = await app.open()
  chat.typeText('我')
  // The field is empty again when the answer comes, so only the remembered engagement keeps the
  // topics away.
  chat.typeText('')
  release()
  await app.settle()
  expect(chat.topics.useOffer.getState().offer).toBeNull()
})

test('a new conversation has topics of its own', async () => {
  // Two topics are too few for an existing conversation, but a draft takes any number.
  const { app, chat } = await openWithTopics(['一', '二'])
  chat.startDraftConversation()
  await app.settle()
  expect(chat.topics.useDraftTopics.getState().questions).toHaveLength(2)
  chat.topics.pickDraftTopic('二')
  await app.settle()
  expect(app.texts()).toEqual(['二'])
  expect(app.server.calls).toContain('recordTopicSelection')
  // The sent message ends the draft, and its topics go with it.
  expect(chat.topics.useDraftTopics.getState().questions).toEqual([])
})
