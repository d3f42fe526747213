import type { ReactNode } from 'react'

/** Stands where a card shows nothing else. */
export const CardNotice = ({ title, children }: { title?: string; children: ReactNode }) => (
  <div className="rounded-12 border border-hair px-14 py-10 font-chat text-13 text-ink-faint">
    {title && <p className="mb-2 text-14 text-ink">{title}</p>}
    {children}
  </div>
)
