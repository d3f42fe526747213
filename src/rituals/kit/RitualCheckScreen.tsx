import type { ReactNode } from 'react'
import { RitualScreenColumn } from './RitualScreenColumn.tsx'

/** What a ritual is about to count on, in the middle above the button that says it is right. */
export const RitualCheckScreen = ({ testId, children }: { testId?: string; children: ReactNode }) => (
  <RitualScreenColumn
    className="animate-mask-in items-center justify-center px-(--tv-ritual-page-x) pt-48 pb-170"
    testId={testId}
  >
    {children}
  </RitualScreenColumn>
)
