/*
 * Drives session stores built on an in-memory kv through logins, token changes, a ban notice and a
 * logout, and checks both the state and what was stored. Each test makes its own store, so none
 * sees another's session. Where something was stored before, the order of setSession and hydrated
 * decides the case: hydrating first restores a session, logging in first makes the two meet in the
 * merge.
 */
import { expect, test } from 'vitest'
import { memoryKv } from './memoryKv.ts'
import { createSessionStore } from './sessionStore.ts'
import { waitForHydration } from './waitForHydration.ts'

const STORED = '{"state":{"token":"old","refreshToken":"old-refresh","manualLoggedOut":true},"version":1}'
const STORED_ANNA = STORED.replace('{"token"', '{"humanId":"anna","token"')

function startSession(stored: Record<string, string> = {}) {
  const { kv, read } = memoryKv(stored)
  const session = createSessionStore(kv)
  const hydrated = () => waitForHydration(session.persist)
  return { session, read, hydrated }
}

test('a stored token says whose it is, unless it was stored by an older version', async () => {
  const first = startSession()
  await first.hydrated()
  first.session.getState().setSession('u1', 'a', 'b')
  // read gives the parsed value, so it is turned into text again to seed a second store, as a
  // reload would.
  const again = startSession({ 'tavik.session': JSON.stringify(first.read('tavik.session')) })
  await again.hydrated()
  expect(again.session.getState()).toMatchObject({ humanId: 'u1', token: 'a', refreshToken: 'b' })

  const old = startSession({ 'tavik.session': STORED })
  await old.hydrated()
  // STORED has no humanId, and the merge makes that null rather than undefined.
  expect(old.session.getState()).toMatchObject({ token: 'old', manualLoggedOut: true, humanId: null })
})

test('a login that was quicker than the storage keeps its tokens, also on disk', async () => {
  const { session, read, hydrated } = startSession({ 'tavik.session': STORED_ANNA })
  // Comes before hydration is awaited, so the merge finds 'new' in the current state and prefers
  // it, and its humanId, to anna's 'old'.
  session.getState().setSession('u1', 'new', 'new-refresh')
  await hydrated()
  expect(session.getState()).toMatchObject({ humanId: 'u1', token: 'new', manualLoggedOut: true })
  expect(read('tavik.session').state).toMatchObject({ token: 'new', refreshToken: 'new-refresh' })
})

test('the ban notice goes when someone else signs in', () => {
  const { session } = startSession()
  session.getState().setSession('u1', 'a', 'b')
  session.getState().setBannedNotice('违规')
  session.getState().setSession('u1', 'c', 'd')
  expect(session.getState().bannedNotice).toBe('违规')
  session.getState().setSession('u2', 'e', 'f')
  expect(session.getState().bannedNotice).toBeNull()
})

test('a new token keeps the refresh token unless one comes with it', () => {
  const { session } = startSession()
  session.getState().setSession('u1', 'a', 'b')
  session.getState().setToken('c')
  expect(session.getState()).toMatchObject({ token: 'c', refreshToken: 'b' })
  // null counts as a value and clears the refresh token; leaving the argument out, as above, keeps
  // it.
  session.getState().setToken('d', null)
  expect(session.getState().refreshToken).toBeNull()
})

test('signing out forgets everything but that it was done by hand', () => {
  const { session } = startSession()
  session.getState().setSession('u1', 'a', 'b')
  session.getState().setBoundOrg('org')
  session.getState().setManualLoggedOut(true)
  session.getState().clear()
  expect(session.getState()).toMatchObject({
    humanId: null,
    token: null,
    refreshToken: null,
    boundOrgId: null,
    manualLoggedOut: true,
  })
})
