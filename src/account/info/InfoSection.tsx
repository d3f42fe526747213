/*
 * Gives the information pages their common look: a titled section with a fixed gap above it, and a
 * smaller title with text inside it. InfoPoint passes its text through Phrases.
 */
import type { ReactNode } from 'react'
import { Phrases } from '@/ui/Phrases.tsx'

export const InfoSection = ({ title, children }: { title: string; children: ReactNode }) => (
  <section className="mt-32">
    <h2 className="mb-12 font-body font-bold text-17 text-ink">{title}</h2>
    {children}
  </section>
)

/** A title over its description. */
export const InfoPoint = ({ title, text }: { title: string; text: string }) => (
  <div>
    <h3 className="font-body text-15 text-ink">{title}</h3>
    <p className="mt-2 text-balance font-body text-13 text-ink-soft leading-[1.7]">
      <Phrases>{text}</Phrases>
    </p>
  </div>
)
