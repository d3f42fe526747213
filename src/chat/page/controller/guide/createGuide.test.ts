/*
 * Drives the guided first chat through a whole chat page with a test server and a hand-moved
 * clock, and judges it by the texts shown, the chips offered and the calls the server got.
 * meetMaster opens the page and lets time run; a test then picks chips, sets a ritual or ends a
 * stream, and listens again so that timers and promises catch up. The order of these steps
 * matters, because the guide decides by the state it finds when its timer fires.
 */
import { beforeAll, expect, test } from 'vitest'
import { ASK_QUESTION_ID } from '@/chat/engine/launch/skillLaunch.ts'
import { masterReply } from '@/chat/engine/testing/masterReply.ts'
import { ritualSnapshot } from '@/chat/engine/testing/ritualSnapshot.ts'
import {
  GUIDE_CLOSING_TEXT,
  GUIDE_GIFT_CARD_TEXT,
  GUIDE_GREETING_LINES,
  GUIDE_PAUSE_QUESTION,
  GUIDE_SKIP_CLOSING_TEXT,
} from '@/shared/chat/guideLines.ts'
import { HttpError } from '@/shared/HttpError.ts'
import { type ChatApp, startChatPage } from '../testing/startChatPage.ts'

type Chat = Awaited<ReturnType<ChatApp['open']>>

// Else the first greeting would wait for its code.
beforeAll(() => import('./guideFlow.ts'))

const NAME = '我想测个名字。'
/**
 * Has to equal the sentence that cemingGuideOutcome looks for, or no report would be recognised.
 */
const READY = '解名报告写好了，点开报告卡细读。'

async function meetMaster(query = {}, typed = '') {
  const app = await startChatPage({ isNew: true })
  // Its code arrives.
  await import('./guideFlow.ts')
  const opening = app.open(query)
  // Set while the page is still opening, so the words are there before the guide checks whether
  // the user has begun to say something.
  if (typed) app.state().setComposing(typed)
  const chat = await opening
  const listen = async () => {
    // Small steps with a settle between them, because a timer may start a promise that sets the
    // next timer. The 1500 ms before the greeting, for instance, are over in the second round.
    for (let i = 0; i < 60; i += 1) {
      await app.settle()
      app.clock.advance(1000)
    }
    await app.settle()
  }
  await listen()
  return {
    app,
    chat,
    listen,
    // Undefined means that there is no guide; null means that it is there but offers no choice
    // yet.
    chips: () => chat.page().guide?.chips,
    async pick(chip: string) {
      chat.guide.pick(chip)
      await listen()
    },
    // The skill id counts: createGuide takes only 'skill.ceming' for a reading of the name, and
    // its end for 'done' unless skillAborted came first.
    setRitual: (isActive: boolean) =>
      app.state().setActiveRitual(isActive ? ritualSnapshot({ skillId: 'skill.ceming' }) : null),
  }
}

test('a new user is greeted, can just chat, and is greeted once', async () => {
  const { app, chat, chips, pick, listen } = await meetMaster()
  expect(app.texts()).toEqual([...GUIDE_GREETING_LINES])
  await pick('继续')
  expect(chips()).toEqual(['随便聊聊', '测一测'])
  // Picked without the helper, whose listening would hide that the field is given back at once,
  // before the closing line.
  chat.guide.pick('随便聊聊')
  expect(chat.page().guide).toBeNull()
  await listen()
  const told = [...GUIDE_GREETING_LINES, GUIDE_GIFT_CARD_TEXT, '随便聊聊', GUIDE_SKIP_CLOSING_TEXT]
  expect(app.texts()).toEqual(told)
  expect(app.state().suggestions[0]?.options).toHaveLength(3)

  // The server has given the lines other ids.
  await chat.fillGaps()
  expect(app.texts()).toEqual(told)
  // The user says the same as in the greeting, on another phone.
  app.server.remember('main', '随便聊聊', '好，聊聊。')
  await chat.fillGaps()
  // The second '随便聊聊' is a message of its own; dropping doubles by their text alone would lose it.
  const later = [...told, '随便聊聊', '好，聊聊。']
  expect(app.texts()).toEqual(later)
  chat.close()
  await app.open()
  await listen()
  expect(app.texts()).toEqual(later)
})

test('its lines stand there once, wherever the newest page of the history begins', async () => {
  const { app, chat, pick, listen } = await meetMaster({ intent: 'gua' })
  app.server.answerHeard('main', '先静一静。')
  await listen()
  await pick('继续')
  await pick('随便聊聊')
  const told = app.texts()
  // The link's prompt and its answer, two greeting lines, the gift card, the user's choice and the
  // closing line.
  expect(told).toHaveLength(7)
  // On another phone, the user says the same as in the greeting.
  const said = ['随便聊聊', ...Array.from({ length: 49 }, (_, index) => `第${index + 1}句`)]
  for (const [index, text] of said.entries()) {
    app.server.remember('main', text)
    // At index 42 there are 7 + 43 = 50 texts. From there on each new one is checked, up to 57.
    if (index < 42) continue
    await chat.fillGaps()
    await app.settle()
    expect(app.texts()).toEqual([...told, ...said.slice(0, index + 1)])
  }
})

test('whoever is writing already keeps the field', async () => {
  const { app, chips } = await meetMaster({}, '老师好，我想')
  expect([chips(), app.texts(), app.state().composing]).toEqual([undefined, [], '老师好，我想'])
})

test.each([
  { name: 'speaks', begin: (chat: Chat) => chat.useChatPage.setState({ talk: 'recording' }) },
  { name: 'has just sent something', begin: (chat: Chat) => void chat.write('还有一问') },
])('whoever $name as the first answer ends isn’t interrupted', async ({ begin }) => {
  const { app, chat, chips, listen } = await meetMaster({ intent: 'gua' })
  // Has to be in place before begin, as the second case sends its message through this call.
  app.server.hold('sendConversationMessage')
  begin(chat)
  app.server.answerHeard('main', '先静一静。')
  await listen()
  expect([chips(), app.texts().at(-1)]).toEqual([undefined, '先静一静。'])
})

test('whoever brings a question sends it first', async () => {
  const app = await startChatPage({ isNew: true })
  // A question brought along counts as something to say, just like typed text, so isGuideTime
  // stays false.
  app.state().requestComposerPrefill('能成吗', ASK_QUESTION_ID)
  const chat = await app.open()
  await app.settle()
  expect([chat.page().guide, app.texts()]).toEqual([null, []])
  expect(await chat.submitComposer()).toBe(true)
  expect(app.texts()).toEqual(['能成吗'])
})

test.each([
  { name: 'that ended is all the greeting there is', isLeft: false },
  { name: 'that was left comes before the greeting', isLeft: true },
])('a reading of the name $name', async ({ isLeft }) => {
  const { app, chat, setRitual, listen } = await meetMaster({ intent: 'ceming' })
  setRitual(true)
  app.server.streams.at(-1)?.onDone()
  // Has to come before the ritual ends: chatChanged turns 'none' into 'done', but leaves 'left' as
  // it is.
  if (isLeft) chat.guide.skillAborted()
  setRitual(false)
  await listen()
  // The first text is the sentence that the link sent.
  expect(app.texts().slice(1)).toEqual(isLeft ? [...GUIDE_GREETING_LINES] : [])
  expect(app.server.calls.includes('completeOnboardingGuide')).toBe(!isLeft)
})

test('whoever leaves the conversation in the middle of that reading is greeted on return', async () => {
  const { app, chat, setRitual, listen } = await meetMaster({ intent: 'ceming' })
  app.server.conversations.push({ id: 'other' })
  setRitual(true)
  app.server.streams.at(-1)?.onDone()
  // Arriving sets the reading back to 'none', so on return only a report in the conversation could
  // stand in for the greeting, and there is none.
  await chat.switchTo('other')
  await chat.switchTo('main')
  await listen()
  expect(app.texts()).toEqual([NAME, ...GUIDE_GREETING_LINES])
})

test('the next person is greeted, whatever the one before has had read', async () => {
  const { app, setRitual, listen } = await meetMaster({ intent: 'ceming' })
  // With the first person's completion lost, only a remembered reading could keep the next one
  // from being greeted.
  app.server.failOnce('completeOnboardingGuide', new HttpError('network', 'offline'))
  setRitual(true)
  app.server.streams.at(-1)?.onDone()
  setRitual(false)
  await listen()
  expect(app.texts()).toEqual([NAME])
  app.logout()
  app.login.getState().setSession('other', 'token', 'refresh')
  await listen()
  expect(app.texts()).toEqual([NAME, ...GUIDE_GREETING_LINES])
})

test('nobody is greeted below a report about their name', async () => {
  const app = await startChatPage({ isNew: true })
  app.server.remember('main', NAME, READY)
  await app.open()
  await app.settle()
  expect(app.texts()).toEqual([NAME, READY])
  expect(app.server.calls).toContain('completeOnboardingGuide')
})

test('a guide whose end got lost isn’t told again, but ended at the next visit', async () => {
  const { app, chat, pick, listen } = await meetMaster()
  app.server.failOnce('completeOnboardingGuide', new HttpError('network', 'offline'))
  await pick('继续')
  await pick('随便聊聊')
  const told = app.texts()
  chat.close()
  const next = await app.open()
  await listen()
  expect([app.texts(), next.page().guide]).toEqual([told, null])
  // One call was lost at the end of the talk; the other comes from the next visit, where start
  // finds the first greeting line and ends the guide.
  expect(app.server.calls.filter(call => call === 'completeOnboardingGuide')).toHaveLength(2)
})

test('whoever leaves in the middle is greeted anew, with no line twice', async () => {
  const { app, chat, pick, listen } = await meetMaster()
  await pick('继续')
  // Left while talking, the flow stops without finish, so neither its lines nor a completion are
  // sent.
  chat.close()
  await app.open()
  await listen()
  expect(app.texts()).toEqual([...GUIDE_GREETING_LINES])
  expect(app.server.calls).not.toContain('completeOnboardingGuide')
})

test('the reading of the name can be left and taken up; its report ends the guide once', async () => {
  const { app, chat, chips, pick, setRitual, listen } = await meetMaster()
  await pick('继续')
  await pick('测一测')
  expect(app.texts().at(-1)).toBe(NAME)
  setRitual(true)
  // True only while the flow is in its reading phase. Were the ritual ended first, the flow would
  // wait for a report instead of asking how to go on.
  expect(chat.guide.skillAborted()).toBe(true)
  setRitual(false)
  await listen()
  expect([app.texts().at(-1), chips()]).toEqual([GUIDE_PAUSE_QUESTION, ['随便聊聊', '继续测']])

  await pick('继续测')
  expect(app.texts().at(-1)).toBe(NAME)
  setRitual(true)
  setRitual(false)
  expect(chat.page().guide).toBeNull()
  const stream = app.server.streams.at(-1)
  // The report's sentence comes twice, but the first find moves the flow out of 'report', so it
  // closes once.
  stream?.receive(...masterReply([READY, READY]))
  stream?.onDone()
  await listen()
  expect(app.texts().filter(text => text === GUIDE_CLOSING_TEXT)).toHaveLength(1)
  expect(app.server.calls.filter(call => call === 'completeOnboardingGuide')).toHaveLength(1)
  expect(chat.guide.skillAborted()).toBe(false)
})

test('a name that can’t be asked about leaves the choice, and nothing in the composer', async () => {
  const { app, chips, pick } = await meetMaster()
  await pick('继续')
  app.server.fail('sendConversationMessage', new HttpError('http', 'HTTP 400', { status: 400 }))
  await pick('测一测')
  // The flow goes back to the choices of the 'gift' step, and launchName clears its own prompt if
  // it finds it in the composer.
  expect([chips(), app.state().composing]).toEqual([['随便聊聊', '测一测'], ''])
})

test('what a link promises goes first; the greeting waits until its ritual is over', async () => {
  const { app, listen } = await meetMaster({ intent: 'gua' })
  // Set before the stream ends, so the conversation stays taken when the answer is over, and the
  // greeting's timer starts only when the ritual goes.
  app.state().setActiveRitual(ritualSnapshot())
  const stream = app.server.streams.at(-1)
  stream?.receive(...masterReply(['先静一静。']))
  stream?.onDone()
  await listen()
  expect(app.texts()).toEqual(['我想起一卦。', '先静一静。'])
  app.state().setActiveRitual(null)
  await listen()
  expect(app.texts().slice(2)).toEqual([...GUIDE_GREETING_LINES])
})
