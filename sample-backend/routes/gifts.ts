/*
 * Lets a user give report cards away: a gift is created, armed when it is shared, and can be taken
 * back while it waits. The cards leave the wallet on creation and return when the gift is
 * reclaimed, so they can't be spent in between. The gift's status moves from 'pending_share' to
 * 'pending_claim' or 'reclaimed', and the time limit starts only with arming.
 */
import { type Context, Hono } from 'hono'
import { newClientId } from '@/shared/clientId.ts'
import { clock } from '@/shared/clock.ts'
import { textOf } from '@/shared/looseFields.ts'
import { isReportType } from '@/shared/reports/reportTypes.ts'
import { isPlainObject, isPositiveCount } from '@/shared/values.ts'
import { addCards, countCards, type Gift, type GiftItem, takeCards, usableCards } from '../commerce/Wallet.ts'
import type { Answer } from '../core/Answer.ts'
import type { BackendEnv } from '../core/BackendEnv.ts'
import { readBody } from '../core/readBody.ts'
import { refusal } from '../core/refusal.ts'
import { isoTime, nowTime } from '../core/sampleTime.ts'

/** So long a gift can be taken. */
const OFFER_MS = 24 * 3_600_000

export const giftRoutes = new Hono<BackendEnv>()
  .get('/', c =>
    c.json<Answer<'getMyReportCardGifts'>>({ items: c.get('account').wallet.gifts.map(giftRow) }),
  )
  .post('/', async c => {
    const { wallet } = c.get('account')
    const body = await readBody(c)
    const items = giftItems(body.items)
    // Shortages are gathered before any card is taken, so a refusal leaves the wallet untouched
    // and names every type that falls short. Asking for 3 with 1 at hand reports requested 3,
    // available 1.
    const missing = items
      .map(({ reportType, quantity }) => ({
        reportType,
        requested: quantity,
        available: countCards(usableCards(wallet, reportType)),
      }))
      .filter(one => one.available < one.requested)
    if (missing.length > 0) throw refusal(409, 'GIFT_ITEMS_INSUFFICIENT', '报告卡不够了', { items: missing })
    for (const item of items) takeCards(wallet, item)

    const claimToken = `claim-${newClientId()}`
    const gift: Gift = {
      giftId: `gift-${newClientId()}`,
      items,
      status: 'pending_share',
      message: textOf(body.message),
      createdAt: nowTime(),
      expiresAt: null,
      claimedAt: null,
      returnedAt: null,
      reclaimedAt: null,
      claimToken,
    }
    // New gifts go to the front, so the list shows the latest first.
    wallet.gifts.unshift(gift)
    return c.json<Answer<'createReportCardGift'>>({ giftId: gift.giftId, claimToken })
  })
  .get('/:gift', c => {
    const gift = giftOf(c)
    return c.json<Answer<'getReportCardGiftDetail'>>({
      ...giftRow(gift),
      ...(gift.claimToken && { claimToken: gift.claimToken }),
    })
  })
  .post('/:gift/arm', c => {
    const gift = giftOf(c)
    gift.status = 'pending_claim'
    // A link that is sent again doesn't last longer.
    gift.expiresAt ??= isoTime(clock.now() + OFFER_MS)
    return c.json<Answer<'armReportCardGift'>>({ expiresAt: gift.expiresAt })
  })
  .delete('/:gift', c => {
    const gift = giftOf(c)
    // Only a gift that is still waiting can be taken back. The status changes below before the
    // cards are returned, so a repeated request is refused here and can't add them twice.
    if (gift.status !== 'pending_share' && gift.status !== 'pending_claim')
      throw refusal(409, 'GIFT_NOT_RELEASABLE', '这份礼物已经收不回了')
    gift.status = 'reclaimed'
    gift.reclaimedAt = nowTime()
    for (const item of gift.items) addCards(c.get('account').wallet, item, 'purchase_restore')
    return c.body(null, 204)
  })

function giftOf(c: Context<BackendEnv>): Gift {
  const gift = c.get('account').wallet.gifts.find(one => one.giftId === c.req.param('gift'))
  if (!gift) throw refusal(404, 'GIFT_NOT_FOUND', '没有找到这份礼物')
  return gift
}

/**
 * The claim token is taken out so that the list of gifts doesn't carry it; the detail route puts
 * it back for a single gift. Items of 2 and 3 cards give a `totalQuantity` of 5.
 */
const giftRow = ({ claimToken: _, ...gift }: Gift) => ({
  ...gift,
  reportTypes: gift.items.map(item => item.reportType),
  totalQuantity: gift.items.reduce((sum, item) => sum + item.quantity, 0),
})

function giftItems(value: unknown): GiftItem[] {
  // Entries of the wrong form are dropped one by one, and a value that is no array counts as an
  // empty list. The request is refused only if nothing usable is left. Rebuilding each item also
  // keeps extra fields of the request out of the stored gift.
  const items = (Array.isArray(value) ? value : [])
    .filter(isPlainObject)
    .flatMap(({ reportType, quantity }) =>
      isReportType(reportType) && isPositiveCount(quantity) ? [{ reportType, quantity }] : [],
    )
  if (items.length === 0) throw refusal(400, 'INVALID_BODY', '请选择要送的报告卡')
  return items
}
