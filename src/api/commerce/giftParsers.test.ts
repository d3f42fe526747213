/*
 * Pins down how strictly gift answers are read. The giver's list is lenient: small faults are
 * mended and an unusable gift is left out, so one bad entry does not hide the others. A single
 * gift, the receiver's answers and the receipts throw instead, with a message naming what was
 * wrong. The fixtures are sound answers, and the tests change a field or two at a time.
 */
import { describe, expect, test } from 'vitest'
import type { PlainObject } from '@/shared/values.ts'
import { parseGiftClaim, parseGiftLookup } from './parseGiftClaim.ts'
import { parseGiftArmed, parseGiftCreated, parseGiftResolvedOwn } from './parseGiftReceipts.ts'
import { parseGiftDetail, parseGiftList } from './parseReportCardGift.ts'

/**
 * A gift that passes unchanged. The type occurs twice in reportTypes, which is allowed here but
 * not in a lookup. The empty message and the null times are proper values, not gaps.
 */
const gift = {
  giftId: 'g1',
  reportTypes: ['bazi', 'bazi'],
  totalQuantity: 2,
  items: [{ reportType: 'bazi', quantity: 2 }],
  status: 'source_refunded',
  message: '',
  createdAt: '2026-01-01T00:00:00Z',
  expiresAt: null,
  claimedAt: null,
  returnedAt: null,
  reclaimedAt: null,
}

describe('my gifts', () => {
  // Wraps one altered gift in a list and returns what survives of it.
  const listed = (change: PlainObject) => parseGiftList({ items: [{ ...gift, ...change }] }).items

  // An unknown key is dropped. The unreadable claimedAt falls back to null, the item without a
  // quantity empties items, and the name is trimmed.
  test('keep a sound gift and mend small faults', () => {
    expect(listed({ extra: 1 })).toEqual([gift])
    expect(
      listed({ claimedAt: 'soon', claimerDisplayName: ' 小雨 ', items: [{ reportType: 'bazi' }] }),
    ).toEqual([{ ...gift, items: [], claimerDisplayName: '小雨' }])
    // A name of spaces leaves no key at all. toEqual could not tell that from undefined, hence the
    // check on the property.
    expect(listed({ claimerDisplayName: '  ' })[0]).not.toHaveProperty('claimerDisplayName')
  })

  // These faults cost the whole gift. An expiresAt of undefined is one of them, although null is
  // fine.
  test.each([{ status: 'expired' }, { expiresAt: undefined }, { totalQuantity: 0 }, { reportTypes: [] }])(
    'leave out one with %o',
    change => expect(listed(change)).toEqual([]),
  )

  // The claimedAt of 'soon' that the list turns into null throws here. A claimToken of the wrong
  // type is just dropped, and an empty one is kept.
  test('one gift alone must be whole', () => {
    expect(parseGiftDetail({ ...gift, claimToken: '' })).toEqual({ ...gift, claimToken: '' })
    expect(parseGiftDetail({ ...gift, claimToken: 5 })).toEqual(gift)
    for (const change of [{ claimedAt: 'soon' }, { claimedAt: undefined }, { giftId: '' }]) {
      expect(() => parseGiftDetail({ ...gift, ...change })).toThrow('赠送单领取详情回包缺字段或字段畸形')
    }
  })
})

/**
 * The negative remainingSeconds is deliberate: any finite number passes, even below zero.
 */
const lookup = {
  reportTypes: ['bazi', 'hepan'],
  message: '',
  status: 'pending_claim',
  remainingSeconds: -0.5,
}
const claim = {
  reportTypes: ['bazi'],
  items: [{ reportType: 'bazi', quantity: 1 }],
  message: '给你',
  status: 'settled',
}
const item = claim.items[0]

// The unknown key secret must not get through to the receiver. An empty avatar URL is kept, while
// a giver's name of null is left out.
test('a receiver sees the gift and who gave it', () => {
  const giver = { giverDisplayName: '小雨', giverAvatarUrl: '' }
  expect(parseGiftLookup({ ...lookup, ...giver, secret: 1 })).toEqual({ ...lookup, ...giver })
  expect(parseGiftClaim({ ...claim, giverDisplayName: null })).toEqual(claim)
})

// One fault a row, save for the second, where message and status are both wrong: it shows that the
// message is checked first. The arm row uses 30 February, which has the form of a date but is not
// in the calendar.
test.each([
  { read: parseGiftLookup, body: [], message: '赠送单 lookup 回包不是对象' },
  {
    read: parseGiftLookup,
    body: { ...lookup, message: 1, status: 'pending_share' },
    message: '赠送单 lookup 回包 message 不是字符串',
  },
  {
    read: parseGiftLookup,
    body: { ...lookup, status: 'source_refunded' },
    message: '赠送单 lookup 回包 status 不是对外可见状态',
  },
  {
    read: parseGiftLookup,
    body: { ...lookup, remainingSeconds: '60' },
    message: '赠送单 lookup 回包 remainingSeconds 不是有限数',
  },
  {
    read: parseGiftLookup,
    body: { ...lookup, reportTypes: ['bazi', 'bazi'] },
    message: '赠送单回包 lookup.reportTypes 含重复术种',
  },
  {
    read: parseGiftClaim,
    body: { ...claim, status: 'returned' },
    message: '赠送单 claim 回包 status 不是 claimed_unsettled / settled',
  },
  {
    read: parseGiftClaim,
    body: { ...claim, reportTypes: ['ziwei'] },
    message: '赠送单回包 claim.reportTypes 不是非空术种集合',
  },
  { read: parseGiftClaim, body: { ...claim, items: [] }, message: '赠送单 claim 回包 items 不是非空数组' },
  {
    read: parseGiftClaim,
    body: { ...claim, items: [{ ...item, quantity: 0 }] },
    message: '赠送单 claim 回包 items 含畸形项',
  },
  {
    read: parseGiftClaim,
    body: { ...claim, items: [item, item] },
    message: '赠送单 claim 回包 items 含重复术种',
  },
  {
    read: parseGiftCreated,
    body: { giftId: 'g', claimToken: '' },
    message: '赠送单建单回包缺少 giftId 或 claimToken',
  },
  {
    read: parseGiftArmed,
    body: { expiresAt: '2026-02-30T00:00:00Z' },
    message: '赠送单 arm 回包缺少合法 expiresAt',
  },
  { read: parseGiftResolvedOwn, body: null, message: '赠送单 resolve-own 回包缺少合法 giftId' },
])('$message', ({ read, body, message }) => {
  // Compares the error's name and its whole message, where a plain string would match just a part.
  expect(() => read(body)).toThrow(expect.objectContaining({ name: 'ReportCardGiftContractError', message }))
})
