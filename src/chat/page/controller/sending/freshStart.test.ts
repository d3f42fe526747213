/*
 * Checks which unsent words outlive a fresh start of the app, and for whom. Each test types into a
 * chat, calls `startAfresh()` to get a new app, opens its page and reads what the composer offers.
 * The cases cover two conversations, words written before the conversation was found, words that
 * belong to pictures, and a change of login before the restart.
 */
import { expect, test } from 'vitest'
import { HttpError } from '@/shared/HttpError.ts'
import { startChatPage } from '../testing/startChatPage.ts'

const offline = new HttpError('network', 'Failed to fetch')

test('when the app starts itself afresh, half a sentence is where it was written', async () => {
  const before = await startChatPage()
  before.server.conversations.push({ id: 'other' })
  const chat = await before.open()
  chat.typeText('主话说到一半')
  await chat.switchTo('other')
  chat.typeText('说到一半')
  // The first tap has no end on a slow line.
  await before.startAfresh()
  // Handing the words over must not use them up: the app from this second call still needs both
  // halves.
  const app = await before.startAfresh()
  const again = await app.open()
  expect(app.state().composing).toBe('主话说到一半')
  await again.submitComposer()
  await again.switchTo('other')
  expect(app.state().composing).toBe('说到一半')

  // What has been sent since is nowhere any more.
  await again.submitComposer()
  const last = await app.startAfresh()
  await last.open()
  expect(last.offered()).toEqual(['', undefined])
})

test('what was typed before the chat had found its conversation joins what waited there', async () => {
  const before = await startChatPage()
  const chat = await before.open()
  chat.typeText('旧半句')
  chat.close()
  const release = before.server.hold('getOrCreateAgentConversation')
  const opening = before.open()
  // The lookup of the conversation is held, so these words have no conversation yet. Once it is
  // released they join the older text on a new line.
  before.state().setComposing('新半句')
  release()
  await opening
  const app = await before.startAfresh()
  await app.open()
  expect(app.state().composing).toBe('旧半句\n新半句')
})

test.each([
  { name: 'as it came back', words: '看手相' },
  { name: 'with other words', words: '看面相' },
])('of a message with pictures the words survive a fresh start, $name', async ({ words }) => {
  const before = await startChatPage()
  const chat = await before.open()
  before.server.fail('sendConversationMessage', offline)
  before.pick(1)
  chat.typeText('看手相')
  await chat.pickImages()
  await before.settle()
  // This makes the composer change in both cases, even where the final words equal those that came
  // back with the pictures.
  chat.typeText('看')
  chat.typeText(words)
  const app = await before.startAfresh()
  await app.open()
  expect(app.offered()).toEqual([words, undefined])
})

test.each([
  { name: 'whose login ended by itself', end: 'itself', composing: '说到一半' },
  { name: 'who signed out', end: 'by hand', composing: '' },
  { name: 'after whom somebody else signed in', end: 'other', composing: '' },
])('a fresh start takes along the words of one $name: “$composing”', async ({ end, composing }) => {
  const before = await startChatPage()
  const chat = await before.open()
  chat.typeText('说到一半')
  before.logout()
  if (end === 'by hand') before.login.getState().setManualLoggedOut(true)
  // Nobody is signed in at the end, as in the first case, yet the earlier person's words must not
  // show.
  if (end === 'other') {
    before.login.getState().setSession('other', 'token', 'refresh')
    before.logout()
  }
  const app = await before.startAfresh()
  await app.open()
  expect(app.state().composing).toBe(composing)
})

test('what somebody wrote before they sign in is still there for them', async () => {
  const before = await startChatPage()
  before.logout()
  const chat = await before.open()
  chat.typeText('在吗')
  const app = await before.startAfresh()
  await app.open()
  expect(app.state().composing).toBe('在吗')
})
