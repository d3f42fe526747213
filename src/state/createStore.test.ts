/*
 * Tests createStore through a small lamp store, whose colour and level are stored and whose set of
 * seen ids isn't. The in-memory storage can be seeded with text, and its read function shows what
 * has been written. Most cases turn on timing: the stored part is read asynchronously, so changes
 * can come before, during or after hydration, and none may be lost or overwrite stored fields.
 */
import { expect, test, vi } from 'vitest'
import type { KvStore } from '@/platform/kvStore.ts'
import { createStore } from './createStore.ts'
import { memoryKv } from './memoryKv.ts'
import { waitForHydration } from './waitForHydration.ts'

interface Lamp {
  colour: string
  level: number
  seen: Set<string>
  setColour(colour: string): void
  see(id: string): void
}

/**
 * Leaves seen out of the stored part, as JSON would turn a Set into an empty object.
 */
function startLamp(kv: KvStore, version = 1, migrate?: (stored: unknown, version: number) => unknown) {
  return createStore<Lamp>(
    set => ({
      colour: 'white',
      level: 1,
      seen: new Set(),
      setColour: colour => set({ colour }),
      see: id =>
        set(state => {
          state.seen.add(id)
        }),
    }),
    {
      name: 'lamp',
      persist: { kv, version, partialize: ({ colour, level }) => ({ colour, level }), migrate },
    },
  )
}

const hydrated = (lamp: ReturnType<typeof startLamp>) => waitForHydration(lamp.persist)

test('operations change a draft, sets included, and leave the former state as it was', () => {
  const lamp = startLamp(memoryKv().kv)
  // Holds the first state object, whose set must stay empty while the draft's copy gains an id.
  const before = lamp.getState()
  lamp.getState().see('a')
  expect([...lamp.getState().seen]).toEqual(['a'])
  expect(before.seen.size).toBe(0)
})

test('a subscription to one part fires within the change, and at once when asked', () => {
  const lamp = startLamp(memoryKv().kv)
  const colours: string[] = []
  lamp.subscribe(
    state => state.colour,
    colour => colours.push(colour),
    { fireImmediately: true },
  )
  // Replaces the state but not the colour, so the listener isn't called and the list has two
  // entries, not three.
  lamp.getState().see('a')
  lamp.getState().setColour('red')
  expect(colours).toEqual(['white', 'red'])
})

test('the stored part comes back, and every later change is stored', async () => {
  const { kv, read } = memoryKv({ lamp: '{"state":{"colour":"red","level":7},"version":1}' })
  const lamp = startLamp(kv)
  const onFinish = vi.fn()
  // Registering after creation is early enough, because hydration can't finish before the current
  // code has run.
  lamp.persist?.onFinishHydration(onFinish)
  await hydrated(lamp)
  expect(lamp.getState()).toMatchObject({ colour: 'red', level: 7 })
  expect(onFinish).toHaveBeenCalledOnce()

  lamp.getState().setColour('blue')
  expect(read('lamp')).toEqual({ state: { colour: 'blue', level: 7 }, version: 1 })
})

test('a change made before the storage answered keeps the other stored fields', async () => {
  const { kv, read } = memoryKv({ lamp: '{"state":{"level":7},"version":1}' })
  const lamp = startLamp(kv)
  lamp.getState().setColour('blue')
  // Nothing is written yet: a write now would put the initial level 1 over the stored 7. The
  // change is owed until hydration ends.
  expect(read('lamp')).toEqual({ state: { level: 7 }, version: 1 })
  await hydrated(lamp)
  expect(read('lamp')).toEqual({ state: { colour: 'blue', level: 7 }, version: 1 })
})

test('a change that a subscriber makes while the state is restored is stored too', async () => {
  const { kv, read } = memoryKv({ lamp: '{"state":{"colour":"red","level":7},"version":1}' })
  const lamp = startLamp(kv)
  // Restoring moves the level from 1 to 7, which calls this listener before the store counts as
  // hydrated. Its change therefore has to be stored by the write at the end of hydration.
  lamp.subscribe(
    state => state.level,
    () => lamp.getState().setColour('blue'),
  )
  await hydrated(lamp)
  expect(read('lamp').state.colour).toBe('blue')
})

// The second text parses, but a list is no stored state. The third is well formed and is dropped
// only for its version, 9 instead of 1.
test.each([
  { name: 'text that is no JSON', stored: 'oops' },
  { name: 'JSON without a state', stored: '[1]' },
  { name: 'a part of another version without a migration', stored: '{"state":{"level":7},"version":9}' },
])('$name counts as missing', async ({ stored }) => {
  const lamp = startLamp(memoryKv({ lamp: stored }).kv)
  await hydrated(lamp)
  expect(lamp.getState()).toMatchObject({ colour: 'white', level: 1 })
})

test('a storage that fails ends hydration with the initial values', async () => {
  // The failed read counts as nothing stored; were it passed on, waiting for hydration would never
  // end.
  const lamp = startLamp({ ...memoryKv().kv, get: () => Promise.reject(new Error('locked')) })
  await hydrated(lamp)
  expect(lamp.getState().level).toBe(1)
})

test('a migrated part is stored in its new form', async () => {
  const { kv, read } = memoryKv({ lamp: '{"state":{"colour":"red"},"version":1}' })
  // The migration answers only the colour, so the level comes from the initial state. The result
  // is written at once, under version 2.
  const lamp = startLamp(kv, 2, () => ({ colour: 'amber' }))
  await hydrated(lamp)
  expect(read('lamp')).toEqual({ state: { colour: 'amber', level: 1 }, version: 2 })
})
