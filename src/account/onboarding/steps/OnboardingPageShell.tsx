import type { ReactNode } from 'react'
import { testIdProps } from '@/ui/testIdProps.ts'
import { designPx } from '@/ui/tokens/designPx.ts'

interface OnboardingPageShellProps {
  testId: string
  paddingTop?: number
  children: ReactNode
}

/**
 * One full-screen step, never wider than a phone's. Where the screen is too low for it, beside an open keyboard
 * perhaps, it scrolls.
 */
export const OnboardingPageShell = ({ testId, paddingTop = 54, children }: OnboardingPageShellProps) => (
  <div
    {...testIdProps(testId)}
    className="relative flex h-dvh flex-col overflow-y-auto overflow-x-hidden bg-surface-app px-[max(1.75rem,50%-13rem)] pb-34"
    style={{ paddingTop: `min(${designPx(paddingTop)}, 9dvh)` }}
  >
    {children}
  </div>
)
