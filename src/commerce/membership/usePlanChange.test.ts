/*
 * Plays a member who agrees to plan changes against a server that answers only when told to.
 * openPage replaces the two requests, the cache invalidation, the toast and the clock, so each
 * test decides when a request ends and when a toast has been read. The tests check the order of
 * the requests, the texts shown, and what is left of both after the session changes. Requests and
 * toasts wait in queues that the module keeps, so they outlive a single hook.
 */
import { act, renderHook, waitFor } from '@testing-library/react'
import { afterEach, expect, test, vi } from 'vitest'
import { quietCommerceClient } from '@/api/commerce/commerceClient.ts'
import type { SubscriptionOverview } from '@/api/membershipEndpoints.ts'
import { notifier } from '@/platform/notifier.ts'
import { clock } from '@/shared/clock.ts'
import { HttpError } from '@/shared/HttpError.ts'
import { mySubscriptionQuery } from '@/state/hooks/membershipHooks.ts'
import { queryClient } from '@/state/queryClient.ts'
import { useSessionStore } from '@/state/sessionStore.ts'
import { cancelAutoRenewDialogModel, downgradeDialogModel } from './planChangeTexts.ts'
import { usePlanChange } from './usePlanChange.ts'

afterEach(() => queryClient.clear())

/** A member whose server takes its time. */
function openPage() {
  const server = { renewsItself: true, sent: [] as string[], answer: () => {} }
  // Each request puts its own resolve into server.answer, so a call releases the latest one. A
  // test has to see the request in sent before it answers.
  const wait = () => new Promise<void>(resolve => (server.answer = resolve))
  vi.spyOn(quietCommerceClient, 'scheduleSubscriptionDowngrade').mockImplementation(async () => {
    server.sent.push('downgrade')
    await wait()
    return {}
  })
  vi.spyOn(quietCommerceClient, 'cancelAutoRenew').mockImplementation(async () => {
    server.sent.push('cancel')
    await wait()
    // The second cancellation fails because the first has switched the renewal off. The hook then
    // finds that in the cache and still reports success.
    if (!server.renewsItself) throw new HttpError('http', 'off already', { status: 409 })
    server.renewsItself = false
  })
  // Stands in for asking the server again: it writes the present renewal state into the cache,
  // where the hook looks after a failed request.
  vi.spyOn(queryClient, 'invalidateQueries').mockImplementation(async () => {
    const renewal = server.renewsItself
      ? { status: 'active', canCancel: true, canDowngrade: true }
      : { status: 'off', canCancel: false, canDowngrade: true }
    queryClient.setQueryData(mySubscriptionQuery.queryKey, { autoRenew: renewal } as SubscriptionOverview)
  })
  const toast = vi.spyOn(notifier, 'toast').mockReturnValue()
  let read = () => {}
  // No time passes by itself: the latest task is kept, and read runs it to end the wait after a
  // toast.
  vi.spyOn(clock, 'after').mockImplementation((_, task) => {
    read = task
    return () => {}
  })
  const { result } = renderHook(usePlanChange)
  const agree = (change: Parameters<typeof result.current.ask>[0]) => {
    act(() => result.current.ask(change))
    // Both taps use the confirm of the same render, in which the change is still set. Only the
    // hook's ref, emptied by the first tap, stops the second.
    const { confirm } = result.current
    // The second tap finds the dialog on its way out.
    for (const tap of [confirm, confirm]) act(tap)
  }
  return {
    server,
    /** Each toast has to be read before the next one comes. */
    async expectToasts(...texts: string[]) {
      for (const count of texts.keys()) {
        await waitFor(() => expect(toast).toHaveBeenCalledTimes(count + 1))
        expect(toast).toHaveBeenLastCalledWith(texts[count])
        await act(async () => read())
      }
      expect(toast).toHaveBeenCalledTimes(texts.length)
    },
    /** As it is for who has left the page and comes back. */
    isChanging: () => renderHook(usePlanChange).result.current.isChanging,
    moveDown: () =>
      agree({
        schedule: { newPlanId: 'basic', targetOrgSkuId: 'basic' },
        dialog: downgradeDialogModel('Plus', 'Basic', '6/20'),
      }),
    stopRenewal: () => agree({ dialog: cancelAutoRenewDialogModel('Plus', '6/20') }),
  }
}

test('what a member agrees to is done once each, also while another change is on its way', async () => {
  const { server, expectToasts, isChanging, moveDown, stopRenewal } = openPage()
  moveDown()
  stopRenewal()
  stopRenewal()
  // Three changes were agreed to at once, yet sent grows by one per answer. A second tap that got
  // through would show up here as an extra entry.
  for (const sent of [['downgrade'], ['downgrade', 'cancel'], ['downgrade', 'cancel', 'cancel']]) {
    await waitFor(() => expect(server.sent).toEqual(sent))
    expect(isChanging()).toBe(true)
    await act(async () => server.answer())
  }
  const stopped = '已取消自动续费，本期到 6/20 为止'
  await waitFor(() => expect(isChanging()).toBe(false))
  await expectToasts('已改好：6/20 起按 Basic 续费', stopped, stopped)
})

test('nothing is changed for whoever signs in next', async () => {
  const { server, expectToasts, moveDown, stopRenewal } = openPage()
  moveDown()
  stopRenewal()
  await waitFor(() => expect(server.sent).toEqual(['downgrade']))
  // The downgrade has already left and is reported as done. The cancellation still waits in the
  // queue, finds another session and fails without being sent; with no token left, both toasts are
  // shown.
  act(() => useSessionStore.getState().clear())
  await act(async () => server.answer())
  await expectToasts('已改好：6/20 起按 Basic 续费', '取消未成功，请稍后重试')
  expect(server.sent).toEqual(['downgrade'])
})

test('whoever signs in next doesn’t read what became of it', async () => {
  const { server, expectToasts, isChanging, stopRenewal } = openPage()
  stopRenewal()
  await waitFor(() => expect(server.sent).toHaveLength(1))
  act(() => useSessionStore.getState().setSession('ben', 'token', 'refresh'))
  await act(async () => server.answer())
  await waitFor(() => expect(isChanging()).toBe(false))
  // No texts means no toast at all: a new session with a token is somebody else's.
  await expectToasts()
})
