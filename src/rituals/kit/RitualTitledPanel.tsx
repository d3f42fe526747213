import type { ReactNode } from 'react'

/** A form or a list under its title; it scrolls as a whole. */
export const RitualTitledPanel = ({ title, children }: { title: string; children: ReactNode }) => (
  <div className="min-h-0 flex-1 animate-mask-in overflow-y-auto overscroll-contain">
    <div className="mx-auto w-full max-w-480 px-22 pt-[calc(env(safe-area-inset-top,0px)+72px)] pb-28">
      <RitualTitle className="mb-24">{title}</RitualTitle>
      {children}
    </div>
  </div>
)

export const RitualTitle = ({ children, className }: { children: ReactNode; className?: string }) => (
  <h1
    className={`text-balance text-center font-brush text-31 text-ink leading-[1.3] tracking-[3px] ${className}`}
  >
    {children}
  </h1>
)
