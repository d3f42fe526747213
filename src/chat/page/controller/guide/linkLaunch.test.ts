/*
 * Opens the chat page by an address with launch parameters, against a test server, and checks what
 * gets sent. A test typically holds or fails a server call, follows the link, changes something
 * while the launch waits, and then lets the call go. `app.texts()` shows what was said, `launches`
 * what the streams were opened with. Retries and pauses run on `app.clock`, so a test advances it
 * and then settles what that has set going.
 */
import { expect, test } from 'vitest'
import { ASK_QUESTION_ID } from '@/chat/engine/launch/skillLaunch.ts'
import { frame, masterReply } from '@/chat/engine/testing/masterReply.ts'
import { RITUAL_PAYLOAD, ritualSnapshot } from '@/chat/engine/testing/ritualSnapshot.ts'
import { HttpError } from '@/shared/HttpError.ts'
import { type ChatApp, startChatPage } from '../testing/startChatPage.ts'

/**
 * Here the server answers and says no; `offline` below is a request that got no answer.
 */
const refused = new HttpError('http', 'HTTP 400', { status: 400 })
/**
 * What the link of `followLink` says. The name in it is the label of the contact `mother`, so the
 * contacts must be loaded before the launch has its words.
 */
const TEXT = '我想给妈妈排个八字。'

/**
 * `query` overrides single defaults: with `{ intent: 'gua' }` the address still carries
 * `subjectId: 'mother'`.
 */
async function followLink(app: ChatApp, query = {}) {
  const chat = await app.open({ intent: 'bazi', subjectId: 'mother', ...query })
  await app.settle()
  return chat
}

/** An answer that begins and ends: whatever waits for the master's silence looks again. */
async function passAnswer({ state, clock, settle }: ChatApp) {
  // Goes straight into the store and opens no stream, so `launches` doesn't count it.
  state().dispatch({ type: 'RUN_START', runId: 'run' })
  state().dispatch({ type: 'RUN_INTERRUPTED', runId: 'run' })
  clock.advance(1500)
  await settle()
}

/**
 * Holds the body of each stream, also of one that takes up a running answer again; that one has no
 * `text`.
 */
const launches = ({ server }: ChatApp) => server.streams.map(({ body }) => body)

test('a link starts what it promises, and no reload starts it again', async () => {
  const app = await startChatPage()
  // Held so that the address is checked after it was cleared but before the send has ended.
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

test('what a link says is on its way while nobody knows of open rituals, and stands there once', async () => {
  const app = await startChatPage()
  const release = app.server.hold('getActiveRitual')
  const chat = await followLink(app)
  // The waiting bubble is among the page's messages but not in `app.texts()`; the pair tells words
  // on their way from words that were sent.
  const shown = () => chat.page().messages.map(({ text, outgoing }) => [text, outgoing !== undefined])
  expect([shown(), app.texts()]).toEqual([[[TEXT, true]], []])
  release()
  await app.settle()
  expect([shown(), app.texts()]).toEqual([[[TEXT, false]], [TEXT]])
})

const offline = new HttpError('network', 'Failed to fetch')
const HISTORY = ['getConversationMessages', 'getActiveRun', 'getInflightTurns'] as const

test('a link that is opened during a short outage starts what it promises after it', async () => {
  const app = await startChatPage()
  app.server.remember('main', '早', '早。')
  // `openHistory` asks for the newest page again as soon as the first try fails, so a single
  // failure would be over before anyone noticed an outage.
  for (const call of HISTORY) app.server.failOnce(call, offline, 2)
  await followLink(app)
  for (const _ of [1, 2]) {
    app.clock.advance(4000)
    await app.settle()
  }
  expect([app.texts(), app.toasts]).toEqual([['早', '早。', TEXT], []])
})

test.each<{ name: string; act: (chat: Awaited<ReturnType<typeof followLink>>) => Promise<unknown> }>([
  { name: 'written something else', act: chat => chat.write('今天好累') },
  { name: 'gone to another conversation', act: chat => chat.switchTo('other') },
])('after an outage a link starts nothing for who has $name meanwhile', async ({ act }) => {
  const app = await startChatPage()
  app.server.conversations.push({ id: 'other' })
  for (const call of HISTORY) app.server.fail(call, offline)
  const chat = await followLink(app)
  // The words written by hand must fail, or their own stream would show up in `launches`.
  app.server.failOnce('sendConversationMessage', refused)
  await act(chat)
  for (const call of HISTORY) app.server.fail(call, null)
  for (const _ of [1, 2, 3]) {
    app.clock.advance(8000)
    await app.settle()
  }
  expect([chat.page().history, launches(app)]).toEqual(['ready', []])
  expect(app.addresses.at(-1)).not.toContain('intent')
})

test('a link starts nothing unseen: it waits until its user is back from the page on top', async () => {
  const app = await startChatPage()
  const release = app.server.hold('getActiveRitual')
  const chat = await followLink(app)
  app.cover(true)
  // From here on only the page on top stands in the way: `isReady` wants the launch's own page to
  // be the top one.
  release()
  await app.settle()
  expect(app.texts()).toEqual([])
  app.cover(false)
  chat.pageShown()
  await app.settle()
  expect(app.texts()).toEqual([TEXT])
})

test.each([
  { name: 'it played its end', fields: { status: 'completed', cursor: '__done__' } },
  { name: 'the server worked on it', fields: { current: { kind: 'compute', stepId: 'compute_hexagram' } } },
])('who left a ritual as $name begins another one by its link', async ({ fields }) => {
  const app = await startChatPage()
  const before = await app.open()
  // Set in the app's state alone. The server knows of no ritual, so the remembered one is dropped
  // instead of being taken for what the user came back to.
  app.state().setActiveRitual(ritualSnapshot(fields))
  before.close()
  await app.open({ intent: 'gua' })
  app.clock.advance(1500)
  await app.settle()
  expect(launches(app)).toHaveLength(1)
})

test.each(['gives up', 'finishes'])(
  'who comes back to a ritual by its link and $0 it begins no other, though the server never told of it',
  async way => {
    const app = await startChatPage()
    const ritual = ritualSnapshot()
    app.server.setRitual(ritual)
    const before = await app.open()
    before.close()
    // The answer that would confirm the ritual is lost, so only the way it ends can show that the
    // user came back for it.
    app.server.failOnce('getActiveRitual', offline)
    const chat = await app.open({ intent: 'gua' })
    if (way === 'gives up') chat.ritual.giveUp()
    else {
      // The end must be seen while the ritual is still set: `meetRitual` takes one that was
      // `active` and now has another status for played through, matches it with the link and
      // closes the launch. Giving up is recognised by `userAbortedRunIds` instead.
      app.state().setActiveRitual({ ...ritual, status: 'completed', cursor: '__done__' })
      app.server.setRitual(null)
      app.state().endActiveRitual()
    }
    for (const _ of [1, 2, 3]) {
      app.clock.advance(4000)
      await app.settle()
    }
    // `known` shows that the launch is no longer waiting for the server: it stays silent because
    // it was closed.
    expect([chat.page().ritualPosition, launches(app)]).toEqual(['known', []])
  },
)

test('a prepared question is asked with the launch', async () => {
  const app = await startChatPage()
  // The launch takes up a prefill only under this id; any other is left where it is.
  app.state().requestComposerPrefill('能成吗', ASK_QUESTION_ID)
  await followLink(app, { intent: 'gua' })
  expect(app.texts()).toEqual(['我想起一卦。能成吗'])
  expect(app.state().pendingComposerPrefill).toBeNull()
})

test('the partner of a match waits for it while an older match goes on', async () => {
  const app = await startChatPage()
  // The older match has another partner than `friend`, so `isReturn` fails and the link's own
  // match remains to be started.
  const collected = { pick_b: { subjectId: 'mother' } }
  const match = ritualSnapshot({ skillId: 'skill.hepan', cursor: 'confirm', collected })
  const waiting = () => app.state().pendingHepanPartnerId
  app.server.setRitual(match)
  app.state().requestHepanPartner('friend')
  const release = app.server.hold('getActiveRitual')
  await app.open({ intent: 'hepan' })
  // Long enough for the launch to stop waiting and offer its words in the composer. The partner
  // goes back into the store with them, for the case that the user sends them by hand.
  app.clock.advance(10_000)
  await app.settle()
  // The user may send the words now.
  expect([app.state().composing, waiting()]).toEqual(['我想做八字合盘。', 'friend'])
  release()
  app.clock.advance(10_000)
  await app.settle()
  // `keepPartner` has taken `friend` out of the store, so the older match can't pick them up.
  // Sending the new launch puts them back.
  expect([app.state().activeRitual?.runId, waiting()]).toEqual([match.runId, null])

  // Cleared on the server before the app, or asking the server again could bring the old match
  // back.
  app.server.setRitual(null)
  app.state().endActiveRitual()
  app.clock.advance(1500)
  await app.settle()
  expect([app.texts(), waiting()]).toEqual([['我想做八字合盘。'], 'friend'])
})

test('a launch that failed is tried again, and takes its words out of the composer', async () => {
  const app = await startChatPage()
  app.server.fail('sendConversationMessage', refused)
  await followLink(app)
  expect([app.texts(), app.state().composing]).toEqual([[], TEXT])

  app.server.fail('sendConversationMessage', null)
  // The composer still holds exactly these words, so `isOffered` is true and the kept launch is
  // sent again.
  await passAnswer(app)
  expect([app.texts(), app.state().composing]).toEqual([[TEXT], ''])
})

test('a launch that arrived unheard is tried again, and said once', async () => {
  const app = await startChatPage()
  const release = app.server.hold('sendConversationMessage')
  await followLink(app)
  // The message arrives but its answer is lost, and the look into the history that could find it
  // fails as well: the page has to take it for unsent.
  app.server.loseAnswer('sendConversationMessage')
  app.server.failOnce('getConversationMessages', refused)
  release()
  await app.settle()
  expect(app.state().composing).toBe(TEXT)
  await passAnswer(app)
  // Tried twice, yet sent once: the second try only opens the stream for the message that is there
  // already.
  expect(app.server.calls.filter(call => call === 'sendConversationMessage')).toHaveLength(1)
  expect(launches(app)).toMatchObject([{ text: TEXT, metadata: { ritualLaunchMode: 'bazi' } }])
})

test.each<{ name: string; act: (chat: Awaited<ReturnType<typeof followLink>>) => unknown; texts: string[] }>([
  { name: 'sends them', act: chat => chat.submitComposer(), texts: [TEXT] },
  { name: 'says something else', act: chat => chat.sendText('在吗'), texts: ['在吗'] },
  { name: 'deletes them', act: chat => chat.typeText(''), texts: [] },
])('after a failed launch, a user who $name starts nothing more', async ({ act, texts }) => {
  const app = await startChatPage()
  app.server.fail('sendConversationMessage', refused)
  const chat = await followLink(app)
  // Sending works again before the user acts, so a launch too many would get through and show up
  // in the texts.
  app.server.fail('sendConversationMessage', null)
  // Either sign closes the launch in `isWanted`: a message by hand raises the binding generation,
  // and a composer that no longer holds the launch's text ends the offer.
  await act(chat)
  await app.settle()
  await passAnswer(app)
  expect(app.texts()).toEqual(texts)
})

/**
 * The person picked in the ritual is compared with the link's `subjectId`: `mother` is a return,
 * `me` leaves the link something new to begin.
 */
const birthOf = (subjectId: string) => ({ skillId: 'skill.bazi', collected: { pick_subject: { subjectId } } })

// `said` is the user's last message before they return, `begun` what the link still has to start;
// without `begun` nothing may start. A plain link ignores `said`. One with a question compares:
// 能成吗 gives 我想起一卦。能成吗, which equals `said`, so the old ritual goes on; 何时能成 gives other words,
// which begin later. An event such as 搬家 also makes the link more than plain.
test.each([
  { name: 'the same link', query: { intent: 'gua' } },
  {
    name: 'the same question',
    query: { intent: 'gua' },
    question: '能成吗',
    said: '我想起一卦。能成吗',
  },
  {
    name: 'another question',
    query: { intent: 'gua' },
    question: '何时能成',
    said: '我想起一卦。能成吗',
    begun: '我想起一卦。何时能成',
  },
  {
    name: 'the same person',
    ritual: birthOf('mother'),
    query: { intent: 'bazi', subjectId: 'mother' },
  },
  {
    name: 'another person',
    ritual: birthOf('me'),
    query: { intent: 'bazi', subjectId: 'mother' },
    begun: TEXT,
  },
  {
    name: 'another day to find',
    ritual: { skillId: 'skill.zeshi' },
    query: { intent: 'zeshi', zeshiEvent: '搬家' },
    begun: '我想为搬家挑个好日子。',
  },
])(
  'who comes back to an open ritual with $name goes on with it; only what is new begins later',
  async ({ ritual, query, question, said = '帮我看看', begun }) => {
    const app = await startChatPage()
    app.server.remember('main', said)
    app.server.setRitual(ritualSnapshot(ritual))
    if (question) app.state().requestComposerPrefill(question, ASK_QUESTION_ID)
    // The ritual is known first, but the user's last message comes with the history. Until then
    // nobody can tell a return from a new wish, so no toast may appear.
    const release = app.server.hold('getConversationMessages')
    await app.open(query)
    expect([app.state().activeRitual !== null, app.toasts]).toEqual([true, []])
    release()
    await app.settle()
    expect(app.toasts).toHaveLength(begun ? 1 : 0)

    app.server.setRitual(null)
    app.state().endActiveRitual()
    app.clock.advance(1500)
    await app.settle()
    // The first text is `said`, which was there before.
    expect(app.texts().slice(1)).toEqual(begun ? [begun] : [])
    // The question is used up either way: `goOn` drops it, and a launch takes it into its words.
    expect(app.state().pendingComposerPrefill).toBeNull()
  },
)

test('who goes back for a match finds the partner that they chose for it', async () => {
  const app = await startChatPage()
  app.server.setRitual(ritualSnapshot({ skillId: 'skill.hepan', cursor: 'setup' }))
  app.state().requestHepanPartner('friend')
  await app.open({ intent: 'hepan' })
  // `meetRitual` takes the partner out of the store and `goOn` puts them back. No toast, since
  // this match counts as the one the link wants.
  expect([app.state().pendingHepanPartnerId, app.toasts]).toEqual(['friend', []])
})

test('who comes back before the words have arrived says them once', async () => {
  const app = await startChatPage()
  const release = app.server.hold('sendConversationMessage')
  const first = await followLink(app)
  first.close()
  // The address carries the launch parameters anew, so only the message still on its way can tell
  // that this launch has begun already.
  await followLink(app)
  release()
  await app.settle()
  expect(launches(app)).toHaveLength(1)
  expect(app.server.calls.filter(call => call === 'sendConversationMessage')).toHaveLength(1)
})

test('who comes back while the master still opens the ritual begins no other', async () => {
  const app = await startChatPage()
  app.server.remember('main', TEXT)
  app.server.setRuns({ runId: 'run-1' })
  await followLink(app)
  const replay = app.server.streams.at(-1)
  app.server.setRitual(ritualSnapshot(birthOf('mother')))
  // While this is held, the page can learn of the ritual only from the stream.
  const release = app.server.hold('getActiveRitual')
  const request = { toolId: 'ritual.fullscreen', runId: 'run-1', requestPayload: RITUAL_PAYLOAD }
  const [begin, ...words] = masterReply(['好。'])
  if (!begin) throw new Error('no reply')
  // The request for the ritual comes inside the answer, after its first frame and before its
  // words.
  replay?.receive(begin, frame('message.interactive_request', request), ...words)
  replay?.onDone()
  await app.settle()
  // Gives the launch its chance after the answer has ended and before the server has told of the
  // ritual.
  app.clock.advance(1500)
  await app.settle()
  release()
  await app.settle()
  expect([app.state().activeRitual !== null, launches(app).filter(body => 'text' in body)]).toEqual([
    true,
    [],
  ])
  expect(app.texts()).toEqual([TEXT, '好。'])
})
