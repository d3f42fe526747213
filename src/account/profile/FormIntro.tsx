import type { ReactNode } from 'react'
import { Phrases } from '@/ui/Phrases.tsx'

/** Tells at the top of a form what its answers are for. */
export const FormIntro = ({ children }: { children: ReactNode }) => (
  <p className="mb-20 text-balance font-body text-13 text-ink-soft leading-[1.7]">
    <Phrases>{children}</Phrases>
  </p>
)
