/*
 * Checks the order of server calls when choices change faster than gifts can be made. The fake
 * server holds each creation open until the test answers it, which lets a test change its mind in
 * between. Arming and releasing succeed at once.
 */
import { expect, test, vi } from 'vitest'
import { createGiftBatch, type GiftBatch } from './createGiftBatch.ts'

const batch = (quantity: number): GiftBatch => ({ items: [{ reportType: 'bazi', quantity }], message: '' })
/**
 * A timer fires after the promise callbacks already queued, so the batch's loop has gone as far as
 * it can.
 */
const settled = () => new Promise(resolve => setTimeout(resolve))

/** A server that answers when it is told to. */
function openCounter() {
  const answers: (() => void)[] = []
  const create = vi.fn(
    () =>
      new Promise<{ giftId: string; claimToken: string }>(resolve => {
        // Numbered by the calls so far: the first is gift-1, answered with index 0.
        const giftId = `gift-${answers.length + 1}`
        answers.push(() => resolve({ giftId, claimToken: `token of ${giftId}` }))
      }),
  )
  const api = {
    createReportCardGift: create,
    armReportCardGift: vi.fn(async () => ({ expiresAt: '2026-01-02T00:00:00Z' })),
    releaseReportCardGift: vi.fn(async () => {}),
  }
  const gift = createGiftBatch(api)
  return {
    api,
    gift,
    state: () => gift.useGift.getState().state,
    async answer(index: number) {
      answers[index]?.()
      await settled()
    },
  }
}

test('one gift is made at a time; one that nobody wants any more gives its cards back', async () => {
  const { api, gift, state, answer } = openCounter()
  void gift.choose(batch(1))
  await settled()
  // The first repeats the current choice and is ignored. The other two just replace what is
  // wanted, since a creation is still open.
  for (const quantity of [1, 2, 3]) void gift.choose(batch(quantity))
  expect(api.createReportCardGift).toHaveBeenCalledTimes(1)

  // Gift-1 arrives unwanted, is released, and the loop goes straight to quantity 3; quantity 2 is
  // never requested.
  await answer(0)
  expect(state()).toEqual({ kind: 'creating' })
  expect(api.releaseReportCardGift).toHaveBeenCalledExactlyOnceWith('gift-1')
  expect(api.createReportCardGift).toHaveBeenLastCalledWith(
    expect.objectContaining({ items: batch(3).items }),
  )
  await answer(1)
  expect(state()).toMatchObject({ kind: 'ready', giftId: 'gift-2', reportTypes: ['bazi'] })
  expect(api.createReportCardGift).toHaveBeenCalledTimes(2)
})

test('a gift is sent once, and then never taken back', async () => {
  const { api, gift, answer } = openCounter()
  expect(await gift.armCurrent()).toMatchObject({ ok: false, notice: '这份礼物还没准备好' })
  void gift.choose(batch(1))
  await settled()
  await answer(0)
  // Both calls share one request and one result.
  expect(await Promise.all([gift.armCurrent(), gift.armCurrent()])).toEqual([{ ok: true }, { ok: true }])
  expect(api.armReportCardGift).toHaveBeenCalledExactlyOnceWith('gift-1')

  // The armed gift is forgotten locally but not released.
  await gift.choose(null)
  expect(api.releaseReportCardGift).not.toHaveBeenCalled()
  expect(gift.readShareTarget()).toBeNull()
})
