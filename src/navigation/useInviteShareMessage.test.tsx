/*
 * Checks the share message through a real page stack: a small page sets it with the hook, and the
 * test reads what would be shared now. It follows the invite code and the page on top.
 */
import { act, cleanup, render } from '@testing-library/react'
import { afterEach, expect, test } from 'vitest'
import { PageStackView } from '@/pagestack/PageStackView.tsx'
import { pageStack } from '@/pagestack/pageStack.ts'
import { currentShareMessage } from '@/pagestack/shareMessage.ts'
import { useInviteStore } from '@/state/inviteStore.ts'
import { useInviteShareMessage } from './useInviteShareMessage.ts'

afterEach(cleanup)

function Invite() {
  useInviteShareMessage({ title: '来塔维' })
  return null
}

test('the page on top is shared with the invite code of the moment', async () => {
  const routes = [
    { path: '/invite', title: '邀请', load: async () => ({ default: Invite }) },
    { path: '/other', title: '别处', load: async () => ({ default: () => null }) },
  ]
  pageStack.start({ routes, notFound: () => '/other' })
  render(<PageStackView />)
  // A route's page comes from an async load, so the act has to be awaited before the hook has run.
  await act(async () => pageStack.replace('/invite'))
  expect(currentShareMessage()).toMatchObject({ title: '来塔维', path: '/pages/login/index' })
  act(() => useInviteStore.getState().setCode('AB12'))
  // The page wasn't opened again: the new code alone changes the path.
  expect(currentShareMessage()?.path).toBe('/pages/login/index?inviteCode=AB12')

  await act(async () => pageStack.push('/other'))
  // The covered invite page must not lend its message to a page that sets none.
  expect(currentShareMessage()).toBeNull()
})
