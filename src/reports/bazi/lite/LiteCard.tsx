/*
 * Draws the white frame that the lite cards share, with an optional heading beside a small accent
 * bar.
 */
import type { ReactNode } from 'react'

interface LiteCardProps {
  title?: string
  /** A CSS background; pictures end where the card does. */
  background?: string
  children: ReactNode
}

/**
 * The section is positioned, so a child placed absolutely, like the mark on the verse card, is
 * measured from the card's edges.
 */
export const LiteCard = ({ title, background, children }: LiteCardProps) => (
  <section
    className="tv-report-part relative overflow-hidden rounded-16 border border-hair-soft bg-white px-18 py-20"
    style={{ background }}
  >
    {title && (
      <h2 className="relative mb-14 flex select-none items-center gap-8 font-body font-bold text-17 text-ink leading-tight">
        <span className="h-14 w-3 rounded-full bg-report-accent" />
        {title}
      </h2>
    )}
    {children}
  </section>
)
