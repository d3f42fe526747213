/*
 * Turns the server's answer to an unlock into what the user sees, and holds the rules for
 * repeating the request. The key is made from the report's id; the answer becomes an `UnlockView`;
 * while that is pending, `unlockPendingDecision` says whether to ask once more. No state is kept
 * here: the caller counts the attempts and waits between them.
 */
import type { ReportCardUnlockOutcome, UnlockRejectReason } from '@/api/commerce/parseReportCardUnlock.ts'
import type { ReportType } from '@/shared/reports/reportTypes.ts'
import { REPORT_CARD_NAMES } from '@/ui/reportCard/reportCardNames.ts'

export const UNLOCK_IDEMPOTENCY_KEY_PREFIX = 'unlock:'
export const UNLOCK_IDEMPOTENCY_KEY_MAX = 64

/** Sent with each request of one unlock, so that it costs one card however often it is repeated. */
export function unlockIdempotencyKey(artifactId: string): string {
  const key = UNLOCK_IDEMPOTENCY_KEY_PREFIX + artifactId
  // Exactly 64 characters still pass. Within `useCardConsume` the throw comes before a request is
  // sent, and ends as the `unknown` view.
  if (key.length > UNLOCK_IDEMPOTENCY_KEY_MAX) {
    throw new Error(
      `unlock idempotency key too long (${key.length} > ${UNLOCK_IDEMPOTENCY_KEY_MAX}) —— artifactId 形态已变,派生规则需同步改(截断会让不同报告串成同一个键)`,
    )
  }
  return key
}

export const UNLOCK_TOASTS = {
  success: (cardName: string) => `报告解锁成功，消耗 1 张${cardName}`,
  pending: '正在解锁，稍候刷新',
  pendingExhausted: '正在解锁，稍后刷新查看',
  denied: '无法解锁这份报告',
  retryable: '暂时不可用，请稍后重试',
  unknown: '暂时不可用，请稍后重试',
} as const

/**
 * The `toast?: undefined` of `needs_card` lets callers read `toast` without looking at `kind`
 * first.
 */
export type UnlockView =
  /** `consumed`: this request spent a card. */
  | { kind: 'opened'; consumed: boolean; toast?: string }
  | { kind: 'needs_card'; toast?: undefined }
  | { kind: 'pending' | 'retryable' | 'denied' | 'unknown'; toast: string }

/** What the user is told about an unlock. */
export function unlockOutcomeView(
  response: ReportCardUnlockOutcome | null | undefined,
  reportType?: ReportType,
): UnlockView {
  // Without a response this is undefined, so null, as passed after a failed request, ends in
  // `default`.
  switch (response?.outcome) {
    case 'unlocked': {
      const cardName = reportType ? REPORT_CARD_NAMES[reportType] : '报告卡'
      return { kind: 'opened', consumed: true, toast: UNLOCK_TOASTS.success(cardName) }
    }
    case 'already_unlocked':
      return { kind: 'opened', consumed: false }
    case 'unlocking':
      return { kind: 'pending', toast: UNLOCK_TOASTS.pending }
    case 'rejected':
      return unlockRejectionView(response.reason)
    default:
      return { kind: 'unknown', toast: UNLOCK_TOASTS.unknown }
  }
}

export function unlockRejectionView(reason: UnlockRejectReason): UnlockView {
  switch (reason) {
    case 'no_card':
      return { kind: 'needs_card' }
    case 'inventory_unavailable':
      return { kind: 'retryable', toast: UNLOCK_TOASTS.retryable }
    case 'not_owner':
    case 'wrong_report_type':
      return { kind: 'denied', toast: UNLOCK_TOASTS.denied }
    default:
      return { kind: 'unknown', toast: UNLOCK_TOASTS.unknown }
  }
}

/**
 * Three attempts have two waits between them, so an unlock that stays pending is given up after
 * some 4 seconds, plus the time of the requests.
 */
export const UNLOCK_POLL_POLICY = { attempts: 3, delayMs: 2000 } as const

/** `attempt`: how many requests this unlock has made, while the answer is still "unlocking". */
export function unlockPendingDecision(attempt: number): { retry: boolean; toast: string } {
  return attempt < UNLOCK_POLL_POLICY.attempts
    ? { retry: true, toast: UNLOCK_TOASTS.pending }
    : { retry: false, toast: UNLOCK_TOASTS.pendingExhausted }
}
