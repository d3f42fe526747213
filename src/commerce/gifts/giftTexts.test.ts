/*
 * Checks the wording a giver reads about gifts: titles, list rows, tab counts, the countdown, the
 * receipt and the notice after a refusal. The tested functions get plain objects and a fixed NOW,
 * so nothing is rendered and no clock is read. Each case starts from the small gift() or item()
 * builder and changes just the fields it is about.
 */
import { expect, test } from 'vitest'
import type { GiftItem, GiftStatus, ReportCardGift } from '@/api/commerce/parseReportCardGift.ts'
import { HttpError } from '@/shared/HttpError.ts'
import { giftClaimCountdown, giftDetailView } from './giftDetailView.ts'
import { giftFailure } from './giftFailure.ts'
import { giftTitle } from './giftStatus.ts'
import { filterSentGifts, GIFT_SENT_TABS, sentGiftCountText, sentGiftRows } from './sentGiftRows.ts'

/**
 * Month 5 is June. NOW and at() are built from local date parts, so at(9) is 08:05 on 9 June
 * wherever the tests run, which is what the expected texts rely on.
 */
const NOW = new Date(2026, 5, 10, 12).getTime()
const at = (day: number) => new Date(2026, 5, day, 8, 5).toISOString()

/**
 * The status doubles as giftId, so gifts of different statuses have different ids. `change` is
 * spread last and wins over the defaults.
 */
const gift = (status: GiftStatus, change: Partial<ReportCardGift> = {}): ReportCardGift => ({
  giftId: status,
  reportTypes: ['bazi'],
  totalQuantity: 1,
  items: [{ reportType: 'bazi', quantity: 1 }],
  status,
  message: '',
  createdAt: at(9),
  expiresAt: null,
  claimedAt: null,
  returnedAt: null,
  reclaimedAt: null,
  ...change,
})
const item = (reportType: GiftItem['reportType'], quantity = 1): GiftItem => ({ reportType, quantity })

test.each([
  { items: [item('bazi')], total: 1, title: '生辰卡' },
  { items: [item('bazi', 3)], total: 3, title: '生辰卡 ×3' },
  { items: [item('bazi'), item('liuyao', 2)], total: 3, title: '生辰卡 ×1 · 解象卡 ×2' },
  { items: [item('bazi'), item('liuyao'), item('hepan'), item('zeshi')], total: 4, title: '4 种 · 共 4 张' },
  { items: [], total: 2, title: '一份礼物' },
])('a gift is called $title', ({ items, total, title }) => {
  expect(giftTitle(items, total)).toBe(title)
})

// The third entry is the whole second line; undefined means that the row must have none, as for a
// claimed gift without claimedAt.
test.each<[ReportCardGift, status: string, second: string | undefined]>([
  [gift('pending_share'), '未送出 · 可重发', undefined],
  [gift('claimed_unsettled', { claimedAt: at(10) }), '已领取', '6月10日 08:05 · 对方尚未激活'],
  [gift('claimed_unsettled'), '已领取', undefined],
  [gift('settled', { claimedAt: at(10), claimerDisplayName: '知微' }), '已领取', '6月10日 08:05 知微领取'],
  [gift('settled', { claimedAt: at(10) }), '已领取', '6月10日 08:05 对方领取'],
  [gift('returned'), '已退回', '超 24 时未领自动退回'],
  [gift('reclaimed'), '已退回', '30 天未登录激活自动退回'],
])('the list says of $status: %s', (one, statusText, secondLineText) => {
  expect(sentGiftRows([one], NOW)[0]).toMatchObject({
    statusText,
    firstLineText: '共 1 张 · 6月9日 08:05 送出',
    ...(secondLineText && { secondLineText }),
  })
  // With no second line expected, the spread above adds nothing and toMatchObject would let a
  // stray text pass. This exact check catches it.
  expect(sentGiftRows([one], NOW)[0]?.secondLineText).toBe(secondLineText)
})

test('each tab shows its gifts; one that was never sent stands among all only', () => {
  const rows = sentGiftRows(
    [
      gift('pending_share'),
      gift('pending_claim'),
      gift('claimed_unsettled'),
      gift('settled'),
      gift('returned'),
      gift('reclaimed'),
      gift('source_refunded'),
    ],
    NOW,
  )
  // Seven gifts, one for each status used here: the three narrower tabs hold 2 + 1 + 3 = 6, and
  // pending_share is the one left over. The order is that of GIFT_SENT_TABS.
  expect(GIFT_SENT_TABS.map(({ key }) => sentGiftCountText(filterSentGifts(rows, key)))).toEqual([
    '共 7 份 · 1 份待领取',
    '共 2 份 · 0 份待领取',
    '共 1 份 · 1 份待领取',
    '共 3 份 · 0 份待领取',
  ])
})

// Minutes are rounded down, so 59 seconds still read as 00 分; only at 0 does the text change.
test.each([
  { leftMs: 59_000, text: '剩 0 时 00 分' },
  { leftMs: 23 * 3_600_000 + 5 * 60_000, text: '剩 23 时 05 分' },
  { leftMs: 0, text: '即将退回' },
])('$leftMs ms before its end a gift says $text', ({ leftMs, text }) => {
  expect(giftClaimCountdown(new Date(NOW + leftMs).toISOString(), NOW)).toBe(text)
})

test('a receipt names who took the gift, and offers another one where that is possible', () => {
  // A time that can't be read gets the same text as one that has run out.
  expect(giftClaimCountdown('soon', NOW)).toBe('即将退回')
  expect(giftDetailView(gift('settled', { claimerDisplayName: '知微', claimedAt: at(10) }), NOW)).toEqual({
    statusLabel: '已被「知微」领取',
    timeText: '6月10日 08:05 领取',
    noteText: '卡已入对方账户，本页留作赠出凭证',
    summaryText: '共 1 张 · 已入对方账户',
    againVisible: true,
  })
  expect(giftDetailView(gift('claimed_unsettled'), NOW).statusLabel).toBe('已领取 · 对方尚未激活')
  expect(giftDetailView(gift('source_refunded'), NOW).againVisible).toBe(false)
})

test('a refused gift says which cards are missing', () => {
  // The code and the items travel in the body of a 409 answer, where giftFailure looks for them.
  const refused = (code: string, items?: unknown) =>
    giftFailure(new HttpError('http', '', { status: 409, body: { code, items } }))
  const missing = { reportType: 'bazi', requested: 3, available: 1 }
  // The tarot entry has no numbers and is dropped; the complete one is kept unchanged.
  expect(refused('GIFT_ITEMS_INSUFFICIENT', [missing, { reportType: 'tarot' }])).toEqual({
    notice: '有的卡不够了，整单没有送出，调整数量后再试',
    retryable: false,
    shortfalls: [missing],
  })
  // Another code leaves shortfalls null even though items were sent along.
  expect(refused('GIFT_LOT_ALREADY_PENDING', [missing])).toMatchObject({ retryable: true, shortfalls: null })
  expect(giftFailure(new Error('offline')).notice).toBe('暂时送不出去，稍后再试')
})
