/*
 * Launches rituals from an open chat page and checks what is sent, what is refused and what stays
 * in the composer. The server's streams show the details that go with the words, and the store
 * shows whether a partner chosen earlier is still pending.
 */
import { expect, test } from 'vitest'
import { ritualSnapshot } from '@/chat/engine/testing/ritualSnapshot.ts'
import { HttpError } from '@/shared/HttpError.ts'
import { startChatPage } from '../testing/startChatPage.ts'

test('a ritual is asked for in the user’s words, once the master is silent', async () => {
  const app = await startChatPage()
  const chat = await app.open()
  chat.typeText('还没写完')
  expect(await chat.launchSkill({ mode: 'bazi', subjectId: ' s1 ', isNew: true })).toBe(true)
  expect(app.texts()).toEqual(['我想排个八字。'])
  // The subject's id arrives without the spaces around it.
  expect(app.server.streams.at(-1)?.body).toMatchObject({
    metadata: { ritualLaunchMode: 'bazi', subjectRef: { subjectId: 's1' } },
  })
  // The launch sends its own words, so the user's unfinished draft must survive it.
  expect(app.state().composing).toBe('还没写完')

  // A run that has started makes the next launch return false with a toast, and nothing is sent.
  app.state().dispatch({ type: 'RUN_START', runId: 'run' })
  expect(await chat.launchSkill({ mode: 'gua' })).toBe(false)
  expect(app.toasts).toEqual(['老师还在回应,请稍等'])
})

test('nothing is said beside a ritual, which puts the composer away', async () => {
  const app = await startChatPage()
  const chat = await app.open()
  chat.composerPanel.dispatch({ type: 'toggle-panel' })
  app.state().setActiveRitual(ritualSnapshot())
  expect(chat.composerPanel.usePanel.getState().mode).toBe('collapsed')
  expect(await chat.write('在吗')).toBe(false)
  app.state().endActiveRitual()
  // The refused words had stayed in the composer, so they can be sent as they are once the ritual
  // is over.
  expect(await chat.submitComposer()).toBe(true)
  expect(app.texts()).toEqual(['在吗'])
})

test('a match from the tools isn’t for whom another page had chosen for one that never began', async () => {
  const app = await startChatPage()
  app.state().requestHepanPartner('friend')
  app.server.fail('sendConversationMessage', new HttpError('http', 'HTTP 400', { status: 400 }))
  const chat = await app.open({ intent: 'hepan' })
  await app.settle()
  // Empties the composer, where the failed launch had left its words.
  chat.typeText('')
  app.server.fail('sendConversationMessage', null)
  expect(app.state().pendingHepanPartnerId).toBe('friend')
  expect(await chat.launchSkill({ mode: 'hepan' })).toBe(true)
  // The new launch used up the earlier choice before sending, so the friend isn't carried into
  // this match.
  expect(app.state().pendingHepanPartnerId).toBeNull()
})
