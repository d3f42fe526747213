/*
 * Runs the app's stores without a real storage. Persisted stores get an in-memory one, seeded with
 * JSON under their key, and each of those tests waits for hydration before it reads, because the
 * stored part arrives after the store is made. The capture tests share a starter and walk one
 * store through a sequence of operations, where the order of the calls is what is tested.
 */
import { expect, test } from 'vitest'
import { createGuanxiangCaptureStore } from './guanxiangCaptureStore.ts'
import { createLlmIoDebugStore } from './llmIoDebugStore.ts'
import { memoryKv } from './memoryKv.ts'
import { createThemeStore } from './themeStore.ts'
import { createToolDebugStore, isToolCardExpanded } from './toolDebugStore.ts'
import { waitForHydration } from './waitForHydration.ts'

test.each([
  { name: 'a theme that is gone', stored: { state: { theme: 'jade' }, version: 2 } },
  { name: 'a theme stored by an older version', stored: { state: { theme: 'jade' }, version: 1 } },
])('$name becomes the default one', async ({ stored }) => {
  const theme = createThemeStore(memoryKv({ 'tv.theme': JSON.stringify(stored) }).kv)
  await waitForHydration(theme.persist)
  expect(theme.getState().theme).toBe('champagne')
})

test('tool cards fall back to the default mode, and step through all three', async () => {
  // "wide" is no known mode. Only that field falls back, while the switch stored beside it stays
  // on.
  const stored = '{"state":{"toolDebugEnabled":true,"toolCardMode":"wide"},"version":1}'
  const tools = createToolDebugStore(memoryKv({ 'tavik.tool-debug': stored }).kv)
  await waitForHydration(tools.persist)
  expect(tools.getState()).toMatchObject({ toolDebugEnabled: true, toolCardMode: 'default' })
  // Three steps from the default mode lead back to it.
  const modes = [1, 2, 3].map(() => {
    tools.getState().cycleToolCardMode()
    return tools.getState().toolCardMode
  })
  expect(modes).toEqual(['expanded', 'collapsed', 'default'])
  // The mode alone doesn't decide: with true as the second argument, even the expanded mode
  // answers false.
  expect(isToolCardExpanded('expanded', true)).toBe(false)
})

test('the switch for model traffic comes back, its availability does not', async () => {
  const stored = '{"state":{"llmIoDebugEnabled":true},"version":1}'
  const { kv, read } = memoryKv({ 'tavik.llm-io-debug': stored })
  const llm = createLlmIoDebugStore(kv)
  await waitForHydration(llm.persist)
  expect(llm.getState()).toMatchObject({ llmIoDebugEnabled: true, llmDebugAvailable: false })
  // This change is made after hydration, so the store writes again, and the availability must
  // still be absent from what is read back.
  llm.getState().setLlmDebugAvailable(true)
  expect(read('tavik.llm-io-debug').state).toEqual({ llmIoDebugEnabled: true })
})

/**
 * Returns getState itself, so each capture() reads the current state; a state kept in a variable
 * would go stale after the next operation. The empty file id is there to be dropped.
 */
function startCapture() {
  const store = createGuanxiangCaptureStore()
  const capture = store.getState
  capture().setPendingSeedFileIds(['f1', ''])
  capture().setSubjectRefHint('妈妈')
  capture().startBranch('palm')
  return capture
}

test('a capture begins with empty slots and keeps what the chat handed over', () => {
  const capture = startCapture()
  expect(capture()).toMatchObject({ screen: 'subject', pendingSeedFileIds: ['f1'], subjectRefHint: '妈妈' })
  // The slots are in the order left, right, and patching one leaves the other empty.
  capture().patchItem('palm', 'right', { status: 'accepted' })
  expect(capture().items.map(({ status }) => status)).toEqual(['empty', 'accepted'])
})

test('a photo of the chat that has served as a palm isn’t offered as a face', () => {
  const capture = startCapture()
  // Changing branches with no accepted palm costs nothing, so f1 is still offered below.
  capture().startBranch('face')
  capture().startBranch('palm')
  capture().patchItem('palm', 'left', { status: 'accepted' })
  capture().startBranch('palm')
  expect(capture().pendingSeedFileIds).toEqual(['f1'])
  // Starting the palm branch again kept f1 although a palm had been accepted. The same acceptance
  // followed by the face branch removes it.
  capture().patchItem('palm', 'left', { status: 'accepted' })
  capture().startBranch('face')
  expect(capture().pendingSeedFileIds).toEqual([])
})

test('another person starts over; chat photos stay only for the first one chosen', () => {
  const capture = startCapture()
  capture().setSubject('s1', 'contact')
  expect(capture()).toMatchObject({ subjectAuthAttestation: true, pendingSeedFileIds: ['f1'] })
  capture().setSession('session', 'space')
  capture().setSeededUnboundPhoto('asset')
  // The same person with another relation keeps the session, but the attestation given for a
  // contact is withdrawn.
  capture().setSubject('s1', 'self')
  expect(capture()).toMatchObject({ subjectAuthAttestation: false, sessionId: 'session' })
  // A new id clears the session and both kinds of chat photo, while the space stays.
  capture().setSubject('s2', 'self')
  expect(capture()).toMatchObject({
    sessionId: null,
    spaceId: 'space',
    pendingSeedFileIds: [],
    seededUnboundPhoto: null,
  })
})

test('the screens end where the capture ends', () => {
  const capture = startCapture()
  // "gen" is the last screen, so going on from it changes nothing.
  capture().goScreen('gen')
  capture().goNext()
  expect(capture().screen).toBe('gen')
  capture().goBack()
  expect(capture().screen).toBe('role')
  capture().reset()
  expect(capture()).toMatchObject({ branch: null, screen: 'home', items: [], subjectRefHint: null })
})
