import { expect, test } from 'vitest'
import { ASK_QUESTION_ID } from '@/chat/engine/launch/skillLaunch.ts'
import { HttpError } from '@/shared/HttpError.ts'
import { startChatPage } from '../testing/startChatPage.ts'

type App = Awaited<ReturnType<typeof startChatPage>>

const refused = new HttpError('http', 'HTTP 400', { status: 400 })
const TEXT = '我想给妈妈排个八字。'

async function followLink(app: App, query = {}) {
  const chat = await app.open({ intent: 'bazi', subjectId: 'mother', ...query })
  await app.settle()
  return chat
}

/** An answer that begins and ends: whatever waits for the master's silence looks again. */
async function passAnswer({ state, clock, settle }: App) {
  state().dispatch({ type: 'RUN_START', runId: 'run' })
  state().dispatch({ type: 'RUN_INTERRUPTED', runId: 'run' })
  clock.advance(1500)
  await settle()
}

const launches = ({ server }: App) => server.streams.map(({ body }) => body)

test('a link starts what it promises, and no reload starts it again', async () => {
  const app = await startChatPage()
  const release = app.server.hold('sendConversationMessage')
  await followLink(app)
  // The message is still on its way.
  expect(app.addresses.at(-1)).not.toContain('intent')
  release()
  await app.settle()
  expect(app.texts()).toEqual([TEXT])
  expect(launches(app)).toMatchObject([
    { text: TEXT, metadata: { ritualLaunchMode: 'bazi', subjectRef: { subjectId: 'mother' } } },
  ])
  await passAnswer(app)
  expect(app.texts()).toEqual([TEXT])
})

test('a prepared question is asked with the launch', async () => {
  const app = await startChatPage()
  app.state().requestComposerPrefill('能成吗', ASK_QUESTION_ID)
  await followLink(app, { intent: 'gua' })
  expect(app.texts()).toEqual(['我想起一卦。能成吗'])
  expect(app.state().pendingComposerPrefill).toBeNull()
})

test('a launch that failed is tried again, and takes its words out of the composer', async () => {
  const app = await startChatPage()
  app.server.fail('sendConversationMessage', refused)
  await followLink(app)
  expect([app.texts(), app.state().composing]).toEqual([[], TEXT])

  app.server.fail('sendConversationMessage', null)
  await passAnswer(app)
  expect([app.texts(), app.state().composing]).toEqual([[TEXT], ''])
})

test.each([
  {
    name: 'sends them',
    act: (chat: Awaited<ReturnType<typeof followLink>>) => chat.submitComposer(),
    texts: [TEXT],
  },
  {
    name: 'says something else',
    act: (chat: Awaited<ReturnType<typeof followLink>>) => chat.sendText('在吗'),
    texts: ['在吗'],
  },
  {
    name: 'deletes them',
    act: async (chat: Awaited<ReturnType<typeof followLink>>) => chat.typeText(''),
    texts: [],
  },
])('after a failed launch, a user who $name starts nothing more', async ({ act, texts }) => {
  const app = await startChatPage()
  app.server.fail('sendConversationMessage', refused)
  const chat = await followLink(app)
  app.server.fail('sendConversationMessage', null)
  await act(chat)
  await app.settle()
  await passAnswer(app)
  expect(app.texts()).toEqual(texts)
})
