import { clock } from '@/shared/clock.ts'

/**
 * A provider that doesn't answer in time gives "timeout"; without a time limit it is waited for.
 * The launch itself goes on, and its late answer is dropped.
 */
export async function raceLaunchTimeout<Answer>(
  { providerLaunchTimeoutMs = 0 }: { providerLaunchTimeoutMs?: number },
  launch: () => Promise<Answer>,
): Promise<Answer | 'timeout'> {
  if (!(providerLaunchTimeoutMs > 0)) return launch()
  let cancelTimer = () => {}
  const timeout = new Promise<'timeout'>(resolve => {
    cancelTimer = clock.after(providerLaunchTimeoutMs, () => resolve('timeout'))
  })
  try {
    return await Promise.race([launch(), timeout])
  } finally {
    cancelTimer()
  }
}
