import { expect, test, vi } from 'vitest'

/** As the app's files are read when it starts. */
async function start() {
  vi.resetModules()
  return import('./startAfresh.ts')
}

test('a fresh start takes words along, also past one at which nobody asked for them, and leaves none behind', async () => {
  const reload = vi.spyOn(location, 'reload').mockImplementation(() => {})
  const before = await start()
  before.surviveFreshStart(() => ['半句'])
  expect(sessionStorage).toHaveLength(0)
  before.startAfresh()
  const next = await start()
  next.startAfresh()
  const last = await start()
  expect([last.surviveFreshStart(() => []), sessionStorage.length]).toEqual([['半句'], 0])
  expect(reload).toHaveBeenCalledTimes(2)
})
