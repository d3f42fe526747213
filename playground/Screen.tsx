import type { ReactNode } from 'react'

/** A screen of its own: what its content fixes to the window stays inside. */
export const Screen = ({ children }: { children: ReactNode }) => (
  <div className="relative h-dvh overflow-hidden rounded-card border border-hair [transform:translateZ(0)]">
    {children}
  </div>
)
