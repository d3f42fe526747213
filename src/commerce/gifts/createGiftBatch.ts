// For the mini-program, where gifts are made. Here `GiftsElsewhere` points there.
import { quietCommerceClient } from '@/api/commerce/commerceClient.ts'
import type { GiftItem } from '@/api/commerce/parseReportCardGift.ts'
import type { ReportType } from '@/shared/reports/reportTypes.ts'
import { createStore } from '@/state/createStore.ts'
import { type GiftFailure, giftFailure } from './giftFailure.ts'

/** What is to be given, with a few words. */
export interface GiftBatch {
  items: readonly GiftItem[]
  message: string
}

interface ReadyGift {
  giftId: string
  claimToken: string
  reportTypes: ReportType[]
}

export type GiftBatchState =
  | { kind: 'idle' }
  | { kind: 'creating' }
  | ({ kind: 'ready' } & ReadyGift)
  | ({ kind: 'failed' } & GiftFailure)

export type GiftArmResult = { ok: true } | ({ ok: false } & GiftFailure)

/**
 * Just the three calls used here, so a test can pass a small fake.
 */
type GiftApi = Pick<
  typeof quietCommerceClient,
  'createReportCardGift' | 'armReportCardGift' | 'releaseReportCardGift'
>

/**
 * Makes a gift of what is chosen, one at a time: a gift holds its cards. One that nobody will send any more gives
 * them back; a sent one never does.
 */
export function createGiftBatch(api: GiftApi = quietCommerceClient) {
  const useGift = createStore<{ state: GiftBatchState }>(() => ({ state: { kind: 'idle' } }), {
    name: 'giftBatch',
  })
  const show = (state: GiftBatchState) => useGift.setState({ state })
  // These three outlive a single call: the latest choice, the gift now held on the server, and
  // whether a loop is already running.
  let wanted: GiftBatch | null = null
  let current: (ReadyGift & { arming?: Promise<GiftArmResult> }) | null = null
  let isCreating = false

  // Clears the gift before waiting, so it can't be shared or armed while it is being given back.
  // An armed gift is dropped without a release, and a failed release is ignored so that the loop
  // goes on.
  async function release() {
    const gift = current
    current = null
    if (gift && !gift.arming) await api.releaseReportCardGift(gift.giftId).catch(() => {})
  }

  async function create(batch: GiftBatch) {
    try {
      const created = await api.createReportCardGift({ items: [...batch.items], message: batch.message })
      // Kept even when the choice has changed meanwhile, because the next release needs its id.
      current = { ...created, reportTypes: [...new Set(batch.items.map(({ reportType }) => reportType))] }
      if (batch === wanted) show({ kind: 'ready', ...current })
    } catch (error) {
      // A failure of a choice that was since replaced stays unseen.
      if (batch === wanted) show({ kind: 'failed', ...giftFailure(error) })
    }
  }

  return {
    useGift,

    async choose(batch: GiftBatch | null) {
      // Compared by content, so an equal batch in a new object starts nothing.
      if (isSameGiftBatch(batch, wanted)) return
      wanted = batch
      show({ kind: batch ? 'creating' : 'idle' })
      // The running loop sees the new choice by itself; a second loop could hold two gifts at
      // once.
      if (isCreating) return
      isCreating = true
      // Starts undefined, which equals neither null nor a batch, so at least one round runs. If B
      // is chosen while A is being made, the next round releases A and makes B.
      for (let made: GiftBatch | null | undefined; made !== wanted; ) {
        made = wanted
        await release()
        // The choice may have changed during the release; then nothing is made and the loop turns
        // again.
        if (made && made === wanted) await create(made)
      }
      isCreating = false
    },

    readShareTarget: () => current,

    /** The receiver's time begins. */
    armCurrent(): Promise<GiftArmResult> {
      const gift = current
      if (!gift) {
        const failure = { notice: '这份礼物还没准备好', retryable: false, shortfalls: null }
        return Promise.resolve({ ok: false, ...failure })
      }
      // Stored before the answer comes, so a second call joins the same request and a release from
      // now on leaves the gift alone.
      gift.arming ??= api.armReportCardGift(gift.giftId).then(
        () => ({ ok: true }),
        error => ({ ok: false, ...giftFailure(error) }),
      )
      return gift.arming
    },
  }
}

const isSameGiftBatch = (one: GiftBatch | null, other: GiftBatch | null) =>
  JSON.stringify(one) === JSON.stringify(other)
