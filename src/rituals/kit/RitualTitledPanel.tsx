/*
 * Lays out a titled page that scrolls as one piece, and supplies the title style that other ritual
 * screens use on their own. The eyebrow and the subtitle take no room when they are left out.
 */
import type { ReactNode } from 'react'
import { classNames } from '@/ui/classNames.ts'
import { testIdProps } from '@/ui/testIdProps.ts'

interface RitualTitledPanelProps {
  eyebrow?: string
  title: string
  subtitle?: string
  /**
   * Sits on the scrolling box itself, so a test that finds it can scroll it.
   */
  testId?: string
  children: ReactNode
}

/** A form or a list under its title. It scrolls as a whole, below 退出. */
export const RitualTitledPanel = ({ eyebrow, title, subtitle, testId, children }: RitualTitledPanelProps) => (
  <div
    className="safe-mt-exit min-h-0 flex-1 animate-mask-in overflow-y-auto overscroll-contain"
    {...(testId && testIdProps(testId))}
  >
    <div className="mx-auto w-full max-w-480 px-22 pt-[16px] pb-28">
      {eyebrow && (
        <p className="mb-8 text-center font-body text-12 text-ink-faint tracking-[0.24em]">{eyebrow}</p>
      )}
      <RitualTitle>{title}</RitualTitle>
      {subtitle && <p className="mt-8 text-center font-body text-13 text-ink-faint">{subtitle}</p>}
      <div className="mt-24">{children}</div>
    </div>
  </div>
)

/**
 * Also used without the panel, where the title stays put while a list scrolls below it.
 * `className` is added after the basic look.
 */
export const RitualTitle = ({ children, className }: { children: ReactNode; className?: string }) => (
  <h1
    className={classNames(
      'text-balance text-center font-brush text-31 text-ink leading-[1.3] tracking-[3px]',
      className,
    )}
  >
    {children}
  </h1>
)
