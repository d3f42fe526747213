/*
 * Checks the action that tabAction picks for pairs of tabs, without drawing the bar.
 */
import { expect, test } from 'vitest'
import { tabAction } from './TabBar.tsx'

// `as const` keeps the keys as literals, so each row fits the parameters of tabAction.
test.each([
  ['home', 'home', { action: 'none' }],
  ['home', 'ask', { action: 'switchTab', tab: 'ask', path: '/pages/ask/index' }],
  ['ask', 'mingtu', { action: 'push', path: '/pages/chat/index', params: { prevTab: 'ask' } }],
  ['mingtu', 'mingtu', { action: 'push', path: '/pages/chat/index', params: { prevTab: 'mingtu' } }],
] as const)('from %s to %s', (current, target, action) => {
  expect(tabAction(current, target)).toEqual(action)
})
