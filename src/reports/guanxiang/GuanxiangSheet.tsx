import type { ReactNode } from 'react'
import { AiLabelPill } from '@/reports/kit/AiLabelPill.tsx'
import { Phrases } from '@/ui/Phrases.tsx'
import { testIdProps } from '@/ui/testIdProps.ts'

interface GuanxiangSheetProps {
  title: string
  /** Whose face or palm it is. */
  subject?: string
  /** What the reader should keep in mind. */
  notes: readonly string[]
  children: ReactNode
}

/** The page of paper that both forms of the report are written on. */
export const GuanxiangSheet = ({ title, subject, notes, children }: GuanxiangSheetProps) => (
  <article
    className="tv-report-selectable min-h-dvh-safe bg-paper px-20 pt-[calc(env(safe-area-inset-top,0px)+1.125rem)] pb-40 font-body text-ink"
    {...testIdProps('guanxiang.report')}
  >
    <header className="mb-18 px-56 text-center">
      <h1 className="pl-[0.14em] font-brush text-26 leading-[1.3] tracking-[0.14em]">{title}</h1>
      {subject && <p className="mt-4 text-13 text-ink-faint leading-[1.5]">{subject}</p>}
    </header>
    {children}
    <footer className="mt-32 flex select-none flex-col gap-8 text-balance text-center text-12 text-ink-faint leading-[1.7]">
      {notes.map(note => (
        <p key={note}>
          <Phrases>{note}</Phrases>
        </p>
      ))}
      <div className="mt-8">
        <AiLabelPill tid="guanxiang.ai-notice" />
      </div>
    </footer>
  </article>
)

/** On a wide screen the photo still leaves room for what it says. */
export const PhotoPlace = ({ children }: { children: ReactNode }) => (
  <div className="mx-auto max-w-440">{children}</div>
)

/** Stands before headings. */
export const CinnabarBar = () => <span className="h-14 w-3 shrink-0 rounded-full bg-cinnabar" />
