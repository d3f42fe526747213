import { type ComponentType, useEffect, useState } from 'react'
import { clock } from '@/shared/clock.ts'

/**
 * A part of the page whose code comes after the page itself. It is asked for with the first `occasion` that isn't
 * null, and with each new one until it arrives.
 */
export function useLateComponent<Props>(
  load: () => Promise<{ default: ComponentType<Props> }>,
  occasion: unknown,
  onFailure: (askedAtMs: number) => void = () => {},
): ComponentType<Props> | null {
  const [Component, setComponent] = useState<ComponentType<Props> | null>(null)

  // biome-ignore lint/correctness/useExhaustiveDependencies: once for each occasion
  useEffect(() => {
    if (Component || occasion === null) return
    const askedAtMs = clock.now()
    load().then(
      code => setComponent(() => code.default),
      () => onFailure(askedAtMs),
    )
  }, [Component, occasion])

  return Component
}
