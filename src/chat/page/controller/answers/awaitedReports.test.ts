import { expect, test } from 'vitest'
import { ritualSnapshot } from '@/chat/engine/testing/ritualSnapshot.ts'
import { startChatPage } from '../testing/startChatPage.ts'

const DELIVERABLE = { skillName: 'skill.guanxiang', artifactId: 'a1', reportId: 'r1' }
const PHOTOS_READ = {
  skillId: 'skill.guanxiang',
  cursor: 'submit',
  current: { kind: 'compute', stepId: 'submit' },
  landingRunId: 'run-1',
}

/** A ritual has come to its last answer; nobody has heard of its report. */
async function endRitual() {
  const app = await startChatPage()
  app.server.remember('main', '看看面相')
  app.server.answerUnheard('main', '好。', 'run-1')
  await app.open()
  const ended = new Set<object>()
  /** The run that began the ritual has nothing more to tell. */
  function endLanding() {
    for (const stream of app.server.streams) {
      if (ended.has(stream) || !stream.url.includes('run-1')) continue
      ended.add(stream)
      stream.onDone()
    }
  }
  app.state().setActiveRitual(ritualSnapshot(PHOTOS_READ))
  await app.settle()
  return {
    ...app,
    isOpen: () => app.state().activeRitual !== null,
    async pass(seconds: number) {
      for (let i = 0; i < seconds; i += 1) {
        app.clock.advance(1000)
        await app.settle()
        endLanding()
      }
    },
  }
}

test('the card of a photo reading is found in the history, and closes the room', async () => {
  const app = await endRitual()
  await app.pass(20)
  expect(app.isOpen()).toBe(true)
  const content = JSON.stringify({ deliverable: DELIVERABLE })
  app.server.answerUnheard('main', '写好了', 'run-2', { type: 'tool_result', tool_use_id: 't1', content })
  await app.pass(20)
  expect([app.isOpen(), app.texts().at(-1)]).toEqual([false, '写好了'])
  expect(Object.values(app.state().messageCards).flat()).toMatchObject([{ kind: 'guanxiang' }])
  const { length } = app.server.calls
  await app.pass(200)
  expect(app.server.calls).toHaveLength(length)
})

test('a report that begins to be written after the user has left the room is listened to', async () => {
  const app = await endRitual()
  app.state().endActiveRitual()
  await app.pass(20)
  app.server.setRuns(null, [{ runId: 'run-2', isReportRun: true, pairedLandingRunId: 'run-1' }])
  await app.pass(20)
  expect(app.server.streams.at(-1)?.url).toContain('run-2')
})

test('a report that never comes is looked for some minutes', async () => {
  const app = await endRitual()
  await app.pass(150)
  const { length } = app.server.calls
  await app.pass(150)
  expect(app.server.calls.length).toBeGreaterThan(length)
  const all = app.server.calls.length
  await app.pass(300)
  expect(app.server.calls).toHaveLength(all)
})
