/*
 * Checks how themes become bar colours, and when createSystemBars calls the shell or leaves it
 * alone.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { createSystemBars, systemBarColorsFor } from './systemBars.ts'

const root = document.documentElement.style
// The property sits on the document element that the tests share, so a leftover would change the
// paper colour of the next one.
afterEach(() => root.removeProperty('--paper-rgb'))

function startShell() {
  const shell = { setBarTone: vi.fn(async () => {}), setBarBackgrounds: vi.fn(async () => {}) }
  return { shell, apply: createSystemBars(async () => shell) }
}

test('the paper colour follows the theme, and has a fallback', () => {
  expect(systemBarColorsFor('paper')).toEqual({
    tone: 'light',
    topEdgeColor: '#f5f6f5',
    topQuarterColor: '#f5f6f5',
    topCenterColor: '#f5f6f5',
    bottomColor: '#f5f6f5',
  })
  // 8 becomes "08", 240 "f0" and 255 "ff". The login theme names only three colours, so its bottom
  // shows the paper.
  root.setProperty('--paper-rgb', '8, 240, 255')
  expect(systemBarColorsFor('login')).toMatchObject({ topEdgeColor: '#f8f5f0', bottomColor: '#08f0ff' })
})

test('the shell hears of real changes only', async () => {
  const { shell, apply } = startShell()
  // Deliberately not awaited: the second request must be dropped while the first is still under
  // way.
  void apply(systemBarColorsFor('login'))
  await apply(systemBarColorsFor('login'))
  expect(shell.setBarBackgrounds).toHaveBeenCalledTimes(1)

  await apply(systemBarColorsFor('ritual'))
  await apply(systemBarColorsFor('login'))
  expect(shell.setBarTone.mock.calls).toEqual([['light'], ['dark'], ['light']])
})

test('colours that the shell refused are tried again, without a word', async () => {
  const { shell, apply } = startShell()
  shell.setBarBackgrounds.mockRejectedValueOnce(new Error('not implemented'))
  await apply(systemBarColorsFor('paper'))
  await apply(systemBarColorsFor('paper'))
  expect(shell.setBarBackgrounds).toHaveBeenCalledTimes(2)
})
