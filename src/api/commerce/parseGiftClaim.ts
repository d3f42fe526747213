/*
 * Checks the two answers that a gift's receiver gets, the lookup before taking it and the claim
 * itself. Each parser tests its fields in turn and throws a ReportCardGiftContractError at the
 * first fault, with a message that names the response and the field. Both share the checks of
 * report types and the reading of the giver; the claim also checks its items. Results are built
 * from known fields, so anything else in the body is dropped.
 */
import type { ReportType } from '@/shared/reports/reportTypes.ts'
import { isFiniteNumber, isOneOf, isPlainObject, type PlainObject } from '@/shared/values.ts'
import {
  type GiftItem,
  giftItem,
  isGiftItem,
  isReportTypeList,
  ReportCardGiftContractError,
} from './parseReportCardGift.ts'

/**
 * Leaves out pending_share and source_refunded, which giftStatuses knows as well: a lookup that
 * reports one of them throws.
 */
const PUBLIC_STATUSES = ['pending_claim', 'claimed_unsettled', 'settled', 'returned', 'reclaimed'] as const
const CLAIMED_STATUSES = ['claimed_unsettled', 'settled'] as const

interface Giver {
  giverDisplayName?: string
  giverAvatarUrl?: string
}

/** What a receiver sees before taking the gift. */
export interface ReportCardGiftLookup extends Giver {
  reportTypes: ReportType[]
  message: string
  status: (typeof PUBLIC_STATUSES)[number]
  remainingSeconds: number
}

export interface ReportCardGiftClaim extends Giver {
  reportTypes: ReportType[]
  items: GiftItem[]
  message: string
  status: (typeof CLAIMED_STATUSES)[number]
}

export function parseGiftLookup(body: unknown): ReportCardGiftLookup {
  // Only builds the error. The throw stays at each check, which lets TypeScript narrow the value
  // for the lines after it.
  const refuse = (fault: string) => new ReportCardGiftContractError(`赠送单 lookup 回包${fault}`)
  if (!isPlainObject(body)) throw refuse('不是对象')
  const { message, status, remainingSeconds, reportTypes } = body
  if (typeof message !== 'string') throw refuse(' message 不是字符串')
  if (!isOneOf(PUBLIC_STATUSES, status)) throw refuse(' status 不是对外可见状态')
  // Only finiteness is asked for, so zero and negative numbers pass.
  if (!isFiniteNumber(remainingSeconds)) throw refuse(' remainingSeconds 不是有限数')
  return {
    reportTypes: parseGiftReportTypes(reportTypes, 'lookup.reportTypes'),
    message,
    status,
    remainingSeconds,
    ...giverOf(body),
  }
}

export function parseGiftClaim(body: unknown): ReportCardGiftClaim {
  const refuse = (fault: string) => new ReportCardGiftContractError(`赠送单 claim 回包${fault}`)
  if (!isPlainObject(body)) throw refuse('不是对象')
  const { message, status, reportTypes, items } = body
  if (typeof message !== 'string') throw refuse(' message 不是字符串')
  if (!isOneOf(CLAIMED_STATUSES, status)) throw refuse(' status 不是 claimed_unsettled / settled')
  return {
    reportTypes: parseGiftReportTypes(reportTypes, 'claim.reportTypes'),
    items: parseGiftClaimItems(items, refuse),
    message,
    status,
    ...giverOf(body),
  }
}

function parseGiftReportTypes(value: unknown, label: string): ReportType[] {
  const refuse = (fault: string) => new ReportCardGiftContractError(`赠送单回包 ${label} ${fault}`)
  if (!isReportTypeList(value)) throw refuse('不是非空术种集合')
  // Two entries of the same type make a set of 1 from a list of 2, and 1 < 2 is refused.
  if (hasDuplicates(value)) throw refuse('含重复术种')
  return value
}

function parseGiftClaimItems(value: unknown, refuse: (fault: string) => Error): GiftItem[] {
  if (!Array.isArray(value) || value.length === 0) throw refuse(' items 不是非空数组')
  // Must come before the search for duplicates, which takes reportType out of each entry and would
  // fail with a TypeError on null.
  if (!value.every(isGiftItem)) throw refuse(' items 含畸形项')
  if (hasDuplicates(value.map(({ reportType }) => reportType))) throw refuse(' items 含重复术种')
  // Copies type and quantity only, so extra keys of an item don't get through.
  return value.map(giftItem)
}

const hasDuplicates = (types: readonly ReportType[]) => new Set(types).size < types.length

/**
 * Spreading false adds nothing, so a name or avatar that is no text leaves its key out and the
 * gift can still be shown. Empty text is kept.
 */
function giverOf({ giverDisplayName, giverAvatarUrl }: PlainObject): Giver {
  return {
    ...(typeof giverDisplayName === 'string' && { giverDisplayName }),
    ...(typeof giverAvatarUrl === 'string' && { giverAvatarUrl }),
  }
}
