/*
 * Provides the page shell and the card that reports are composed of. The shell puts the backdrop
 * first and a positioned column after it, so the content paints above the scenery. Title,
 * subtitle, signature and AI notice are fixed parts of the shell; a report supplies the cards
 * between them as children.
 */
import type { ReactNode } from 'react'
import { testIdProps } from '@/ui/testIdProps.ts'
import { AiLabelPill } from './AiLabelPill.tsx'
import type { ColorRemap } from './colorText.ts'
import { SceneryBackdrop } from './SceneryBackdrop.tsx'

interface CardReportProps {
  tid: string
  /**
   * Ends up on the words of the AI notice in the footer, separate from the id of the whole
   * article.
   */
  noticeTid: string
  /**
   * A function rather than a finished image, because SceneryBackdrop calls it with the current
   * theme's colour mapping.
   */
  scenery: (remap: ColorRemap) => string
  title: string
  subtitle: string
  /** Who signs it. */
  house: string
  children: ReactNode
}

/** A report as a column of cards under a landscape. */
export const CardReport = ({
  tid,
  noticeTid,
  scenery,
  title,
  subtitle,
  house,
  children,
}: CardReportProps) => (
  <article
    className="tv-report-selectable relative min-h-dvh-safe overflow-clip font-body text-ink"
    {...testIdProps(tid)}
  >
    <SceneryBackdrop scenery={scenery} />
    <div className="relative flex flex-col gap-12 px-16 pt-[calc(env(safe-area-inset-top,0px)+2.875rem)] pb-48">
      <header className="mb-10 text-center">
        <h1 className="pl-8 font-brush text-30 leading-[1.2] tracking-[0.5rem]">{title}</h1>
        <p className="mt-13 text-balance text-12.5 text-ink-faint leading-[1.75]">{subtitle}</p>
      </header>
      {children}
      <footer className="mt-20 flex flex-col gap-14 text-center">
        <p className="font-brush text-14 text-ink-faint tracking-[0.1875rem]">{house}</p>
        <AiLabelPill tid={noticeTid} />
      </footer>
    </div>
  </article>
)

interface ReportCardProps {
  title: string
  /** At the end of the title's line. */
  extra?: ReactNode
  tid?: string
  children: ReactNode
}

/**
 * The extra is pushed to the right edge and never shrinks, so a long title has to give way.
 * Without one, its wrapper is left out too.
 */
export const ReportCard = ({ title, extra, tid, children }: ReportCardProps) => (
  <section className="rounded-16 border border-hair-soft bg-white px-16 py-14" {...(tid && testIdProps(tid))}>
    <div className="mb-11 flex select-none items-baseline gap-8">
      <span className="h-13 w-3 translate-y-1 rounded-2 bg-report-accent" />
      <h2 className="font-bold text-14 leading-[1.3] tracking-[0.03125rem]">{title}</h2>
      {extra && (
        <span className="ml-auto shrink-0 font-ui text-10 text-ink-faint tracking-[0.0625rem]">{extra}</span>
      )}
    </div>
    {children}
  </section>
)
