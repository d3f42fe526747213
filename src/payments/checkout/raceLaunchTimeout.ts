import { afterTimeInFront } from '@/pagestack/appEvents.ts'
import type { Clock } from '@/shared/clock.ts'

export interface LaunchTimeoutOptions {
  /** Counts only while the app is in front: who pays in WeChat may take their time. */
  providerLaunchTimeoutMs?: number
  clock?: Clock
}

/**
 * A provider that doesn't answer in time gives "timeout"; without a time limit it is waited for.
 * The launch itself goes on, and its late answer is dropped.
 */
export async function raceLaunchTimeout<Answer>(
  { providerLaunchTimeoutMs = 0, clock }: LaunchTimeoutOptions,
  launch: () => Promise<Answer>,
): Promise<Answer | 'timeout'> {
  if (!(providerLaunchTimeoutMs > 0)) return launch()
  let cancelTimer = () => {}
  const timeout = new Promise<'timeout'>(resolve => {
    cancelTimer = afterTimeInFront(providerLaunchTimeoutMs, () => resolve('timeout'), clock)
  })
  try {
    return await Promise.race([launch(), timeout])
  } finally {
    cancelTimer()
  }
}
