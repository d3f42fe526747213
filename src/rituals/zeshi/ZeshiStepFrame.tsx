/*
 * Gives the choice steps of the day ritual a common layout: a titled panel holding the choices and
 * one wide button beneath it. The step keeps its own state and passes in the button's text, its
 * readiness and its action. A section label and a note in matching style go with it.
 */
import type { ReactNode } from 'react'
import { Button } from '@/ui/Button.tsx'
import { testIdProps } from '@/ui/testIdProps.ts'
import { RitualTitledPanel } from '../kit/RitualTitledPanel.tsx'

interface ZeshiStepFrameProps {
  sub?: string
  cta: string
  /**
   * False disables the button, so onCta need not handle an incomplete choice made by a click.
   */
  ctaOn: boolean
  onCta: () => void
  /** Of the button. */
  tid: string
  /**
   * Placed inside the titled panel, while the button stays outside it.
   */
  children: ReactNode
}

/** Choices under the ritual's name, and the way on below them. */
export const ZeshiStepFrame = ({ sub, cta, ctaOn, onCta, tid, children }: ZeshiStepFrameProps) => (
  <div className="flex min-h-0 flex-1 animate-mask-in flex-col" {...testIdProps('zeshi-fullscreen')}>
    <RitualTitledPanel title="择 时" subtitle={sub}>
      {children}
    </RitualTitledPanel>
    <div className="mx-auto w-full max-w-480 px-22 pt-12 pb-[calc(env(safe-area-inset-bottom,0px)+24px)]">
      <Button
        variant="immersive"
        disabled={!ctaOn}
        onClick={onCta}
        className="h-54 w-full text-18"
        {...testIdProps(tid)}
      >
        {cta}
      </Button>
    </div>
  </div>
)

/**
 * The top margin is dropped for a first child, so a label that opens the panel leaves no gap
 * above; the note does the same.
 */
export const ZeshiSectionLabel = ({ children }: { children: string }) => (
  <h2 className="mt-24 mb-12 font-ui text-12 text-amber-warm tracking-[0.16em] first:mt-0">{children}</h2>
)

/**
 * Without a testId the spread adds no attribute.
 */
export const ZeshiNote = ({ children, testId }: { children: string; testId?: string }) => (
  <p
    className="my-20 text-pretty font-body text-13 text-ink-faint leading-[1.8] first:mt-0"
    {...(testId && testIdProps(testId))}
  >
    {children}
  </p>
)
