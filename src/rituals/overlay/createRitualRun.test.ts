/*
 * Plays the server by hand against a ritual run and a real chat store. `startRitual` collects each
 * post with its own `accept` and `fail`; a test answers, lets the queue move on with `settle`,
 * ends the post, and reads the outcome from the store and `hasTaken`. `server.active` is where the
 * ritual stands for the server: it is set before a post fails, because the run may read it right
 * after. The cases turn on the difference between an answer that was refused, one that got lost,
 * and a run that is over.
 */
import { expect, test } from 'vitest'
import type { RitualSnapshot } from '@/chat/engine/ritual/RitualSnapshot.ts'
import { createChatStore } from '@/chat/engine/store/createChatStore.ts'
import { fakeClock } from '@/shared/fakeClock.ts'
import { HttpError } from '@/shared/HttpError.ts'
import { createRitualRun, type RitualAdvanceBody } from './createRitualRun.ts'

type Answer = { ritual: RitualSnapshot }

/**
 * The cursor also names the current step, so one word places the ritual; `fields` replaces
 * whatever a test needs different.
 */
const ritual = (cursor: string, fields: Partial<RitualSnapshot> = {}): RitualSnapshot => ({
  runId: 'ritual-1',
  skillId: 'skill.bazi',
  status: 'active',
  cursor,
  collected: {},
  current: { kind: 'interactive', stepId: cursor, toolId: 'ritual.fullscreen', payload: {} },
  ...fields,
})

/**
 * A timer fires after the pending promise callbacks, so a post whose turn has come is in `posts`
 * once this resolves.
 */
const settle = () => new Promise<void>(resolve => setTimeout(resolve))
/**
 * Leaves open whether the server took the answer, unlike the 409 below, which says that it didn't.
 */
const lost = () => new HttpError('network', 'lost')
const refused = () => new HttpError('http', 'conflict', { status: 409 })
/**
 * The code in the body marks the run as over for the server; `activeRun` names the run it knows
 * instead, if any.
 */
const gone = (activeRun?: RitualSnapshot) =>
  new HttpError('http', 'gone', { status: 410, body: { code: 'RITUAL_RUN_NOT_ACTIVE', activeRun } })

/** A conversation whose ritual stands on its first step, and a server whose answers the test gives by hand. */
function startRitual(shown: RitualSnapshot | null = ritual('pick_subject')) {
  const chat = createChatStore({ clock: fakeClock() })
  chat.getState().openConversation('main', () => {})
  chat.getState().setActiveRitual(shown)
  const posts: {
    body: RitualAdvanceBody
    accept: (next: RitualSnapshot) => void
    fail: (error: Error) => void
  }[] = []
  // Both functions of `position` go by this; null means that the server names no ritual.
  const server = { active: null as RitualSnapshot | null }
  const run = createRitualRun(
    {
      chat,
      api: {
        advanceRitual: (_space, _conversation, _run, body) =>
          new Promise<Answer>((resolve, reject) =>
            posts.push({
              body: body as RitualAdvanceBody,
              accept: next => resolve({ ritual: next }),
              fail: reject,
            }),
          ),
      },
      position: {
        read: async () => server.active,
        recover: async () => chat.getState().setActiveRitual(server.active),
      },
    },
    'space',
    'main',
  )
  // Keeps every change of the status, so a test also sees one that lasts only until the ritual
  // closes.
  const statuses: (string | undefined)[] = []
  chat.subscribe(
    ({ activeRitual }) => activeRitual?.status,
    status => statuses.push(status),
  )
  return {
    run,
    statuses,
    posts,
    server,
    state: chat.getState,
    cursor: () => chat.getState().activeRitual?.cursor ?? null,
    advancing: () => run.usePosts.getState().pending > 0,
  }
}

test('posts wait for each other, and one that fails stops none', async () => {
  const { run, posts, cursor, advancing } = startRitual()
  const first = run.advance({ stepId: 'shake', progress: { tossedLines: [1] } })
  const second = run.advance({ stepId: 'shake', progress: { tossedLines: [1, 0] } })
  await settle()
  expect(posts).toHaveLength(1)
  posts[0]?.fail(lost())
  await expect(first).rejects.toThrow('lost')
  await settle()
  // The second post is out by now: `pending` went from 2 to 1, not to 0.
  expect(advancing()).toBe(true)
  posts[1]?.accept(ritual('shake'))
  await second
  expect([cursor(), advancing()]).toEqual(['shake', false])
})

test('a step takes one answer, however often it is tapped', async () => {
  const { run, posts } = startRitual()
  const step = ritual('pick_subject')
  const people = [{ subjectId: 'a' }, { subjectId: 'b' }]
  // The second tap gets the promise of the first, so `b` is never posted. Both resolve, and only
  // `hasTaken` tells them apart.
  const taps = people.map(person => run.answer(step, person))
  await settle()
  posts[0]?.accept(ritual('confirm_birth'))
  await Promise.all(taps)
  expect(people.map(run.hasTaken)).toEqual([true, false])
  // The screen of the last step may still be there for a frame.
  await run.answer(step, { subjectId: 'c' })
  // The third answer names `pick_subject` while the store is at `confirm_birth`, so it ends
  // without a post.
  expect(posts.map(({ body }) => body)).toEqual([{ stepId: 'pick_subject', result: { subjectId: 'a' } }])
})

test.each([
  { name: 'the ritual waits for it', active: ritual('pick_subject') },
  { name: 'the server names no ritual', active: null },
])('a refused answer is told, and can be given again, where $name', async ({ active }) => {
  const { run, posts, server } = startRitual()
  // The first case sets the same cursor again, and null changes nothing, as no answer is unheard.
  // Either way the step still stands, so the error is thrown.
  server.active = active
  const answered = run.answer(ritual('pick_subject'), {})
  await settle()
  posts[0]?.fail(refused())
  await expect(answered).rejects.toThrow('conflict')
  void run.answer(ritual('pick_subject'), {})
  await settle()
  expect(posts).toHaveLength(2)
})

test.each([
  {
    name: 'and the ritual goes on',
    active: ritual('confirm_birth'),
    cursor: 'confirm_birth',
    status: 'active',
  },
  { name: 'and the ritual comes to its end', active: null, cursor: '__done__', status: 'completed' },
  {
    name: 'until the next one is refused for it',
    failure: refused(),
    isOther: true,
    active: ritual('confirm_birth'),
    cursor: 'confirm_birth',
    status: 'active',
  },
])(
  'an answer that the server took counts, although nobody heard so, $name',
  async ({ name, failure = lost(), isOther = false, active, ...now }) => {
    const { run, posts, server, state } = startRitual()
    const result = {}
    const answered = run.answer(ritual('pick_subject'), result)
    await settle()
    // Reading this moves the store off `pick_subject`, so the failure isn't thrown. After a lost
    // post, null counts as the end that the answer has brought.
    server.active = active
    posts[0]?.fail(failure)
    await answered
    // A refused answer can't be what moved the step: another one did, so this one doesn't count.
    expect(run.hasTaken(result)).toBe(!isOther)
    expect(state().activeRitual).toMatchObject(now)
  },
)

test.each([
  { name: 'the same one', choice: 'old', refusal: refused(), isTaken: true },
  { name: 'the same one, of a ritual that is over', choice: 'old', refusal: gone(), isTaken: true },
  { name: 'another one', choice: 'new', refusal: refused(), isTaken: false },
  { name: 'another one, of a ritual that is over', choice: 'new', refusal: gone(), isTaken: false },
  { name: 'another one, and lost as well', choice: 'new', refusal: lost(), isTaken: false },
])('after an answer that got lost, $name counts: $isTaken', async ({ choice, refusal, isTaken }) => {
  const { run, posts, server } = startRitual()
  server.active = ritual('pick_subject')
  const first = run.answer(ritual('pick_subject'), { choice: 'old' })
  await settle()
  posts[0]?.fail(lost())
  // `old` stays behind as the unheard answer, and a second loss doesn't replace it, so `new` never
  // counts. A new object with `old` does, since `hasTaken` compares the JSON.
  await expect(first).rejects.toThrow('lost')
  server.active = null
  const result = { choice }
  const second = run.answer(ritual('pick_subject'), result)
  await settle()
  posts[1]?.fail(refusal)
  await second
  expect(run.hasTaken(result)).toBe(isTaken)
})

test('what was chosen is still wanted where the ritual has run out, but not once it was given up', async () => {
  const hasTaken = async (isGivenUp: boolean) => {
    const { run, posts, state } = startRitual()
    const result = {}
    const answered = run.answer(ritual('pick_subject'), result)
    await settle()
    // Noted while the post is on its way: the run looks for it at the very end, and then keeps no
    // answer.
    if (isGivenUp) state().noteRunUserAborted('ritual-1')
    posts[0]?.fail(gone())
    await answered
    return run.hasTaken(result)
  }
  expect([await hasTaken(false), await hasTaken(true)]).toEqual([true, false])
})

test.each([
  {
    name: 'goes on with the run that the server names',
    other: ritual('shake', { runId: 'other' }),
    shown: 'shake',
  },
  { name: 'ends with the run', other: ritual('x', { status: 'completed', reportRunId: 'r' }), shown: null },
  { name: 'ends without any run', other: undefined, shown: null },
])('a ritual that is over $name', async ({ other, shown }) => {
  const { run, posts, state, cursor } = startRitual()
  // An open chat run, to show whether the end of the ritual interrupts it.
  state().dispatch({ type: 'RUN_START', runId: 'chat-run' })
  const answered = run.answer(ritual('pick_subject'), {})
  await settle()
  posts[0]?.fail(gone(other))
  await answered
  expect(cursor()).toBe(shown)
  // The completed run `x` isn't shown, but the id of its report is kept.
  expect(state().ritualReportRunIds.has('r')).toBe(other?.reportRunId === 'r')
  // The chat's run is interrupted only where the error names no run at all.
  expect(state().chat.activeRunId).toBe(other ? 'chat-run' : null)
})

test('a ritual that ended unheard counts as completed before it closes: its report is looked for', async () => {
  const { run, posts, statuses } = startRitual()
  const answered = run.answer(ritual('pick_subject'), {})
  await settle()
  posts[0]?.fail(gone())
  await answered
  // `completed` is set first and the ritual is closed after it; the other way round, the status
  // would never be seen.
  expect(statuses).toEqual(['completed', undefined])
})

test('what arrives after the user has left brings nothing back', async () => {
  const { run, posts, state, cursor } = startRitual()
  const late = run.answer(ritual('pick_subject'), {})
  const queued = run.advance({ stepId: 'confirm_birth', result: {} })
  await settle()
  state().endActiveRitual()
  posts[0]?.accept(ritual('confirm_birth', { landingRunId: 'landing-1' }))
  await Promise.all([late, queued])
  // The late snapshot only leaves its report's id, and the queued post finds the ritual gone and
  // isn't sent.
  expect([cursor(), posts.length, [...state().ritualReportRunIds]]).toEqual([null, 1, ['landing-1']])
})

test('a recovery waits for what the user has already answered', async () => {
  const { run, posts, server, cursor } = startRitual()
  void run.answer(ritual('pick_subject'), {})
  // Chained behind the answer, so `server.active` is read only when that is done: the store goes
  // to `confirm_birth` first, then to `shake`.
  const recovered = run.recover()
  await settle()
  expect(cursor()).toBe('pick_subject')
  server.active = ritual('shake')
  posts[0]?.accept(ritual('confirm_birth'))
  await recovered
  expect(cursor()).toBe('shake')
})
