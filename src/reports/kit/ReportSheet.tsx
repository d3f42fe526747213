/*
 * Provides a printed-looking sheet and the pieces to fill it. The sheet turns its inks into CSS
 * custom properties on the article, and the subject and the box read them from there, so those
 * pieces need a ReportSheet above them. The hills and the frame are positioned behind the content
 * and ignore the pointer, which leaves the text selectable.
 */
import type { CSSProperties, ReactNode } from 'react'
import { testIdProps } from '@/ui/testIdProps.ts'
import { AiLabelPill } from './AiLabelPill.tsx'
import type { ColorRemap } from './colorText.ts'
import { mistHillsBackground } from './scenery.ts'
import { useThemeColor } from './useThemeColor.ts'

/** The colours that a sheet draws with besides the design's own; a report adds those that only it needs. */
interface SheetInks extends Readonly<Record<string, string>> {
  /**
   * Read as --sheet-frame by the thin border around the sheet. Renaming a key here also means
   * changing the class that uses it.
   */
  frame: string
  subject: string
  'subject-line': string
  /** Of the boxes that stand out from the text. */
  tint: string
  'tint-line': string
}

interface ReportSheetProps {
  tid: string
  /**
   * Given in the design's own tones; the sheet maps them to the theme, so a caller shouldn't remap
   * them first. An additional key such as "note" would become --sheet-note for the report's own
   * classes.
   */
  inks: SheetInks
  children: ReactNode
}

/** One long sheet, in the manner of a printed page. */
export function ReportSheet({ tid, inks, children }: ReportSheetProps) {
  // The one mapping serves both the inks and the hills, which keeps them in the same tone.
  const remap = useThemeColor()
  return (
    <article
      className="tv-report-selectable relative min-h-dvh-safe overflow-clip bg-surface-app font-body text-ink"
      style={inkProperties(inks, remap)}
      {...testIdProps(tid)}
    >
      <div
        className="pointer-events-none absolute inset-x-0 bottom-0 h-160 bg-size-[100%_100%] opacity-50"
        style={{ backgroundImage: mistHillsBackground(remap) }}
      />
      <div className="pointer-events-none absolute inset-9 border border-(--sheet-frame)" />
      <div className="relative flex flex-col gap-40 px-28 pt-[calc(env(safe-area-inset-top,0px)+4.75rem)] pb-56">
        {children}
      </div>
    </article>
  )
}

/** The inks in the theme's tone, as --sheet-frame and so on. */
const inkProperties = (inks: SheetInks, remap: ColorRemap) =>
  Object.fromEntries(
    Object.entries(inks).map(([name, ink]) => [`--sheet-${name}`, remap(ink)]),
  ) as CSSProperties

/**
 * Letter spacing is also added after the last character, which would push centred text to the
 * left. The padding of the same 0.16em on the left evens that out.
 */
export const SheetTitle = ({ tid, children }: { tid?: string; children: string }) => (
  <h1
    className="pl-[0.16em] text-center font-brush text-30 text-cinnabar-d leading-[1.35] tracking-[0.16em]"
    {...(tid && testIdProps(tid))}
  >
    {children}
  </h1>
)

/** Under the title: what the report is about. */
export const SheetSubject = ({ tid, children }: { tid?: string; children: ReactNode }) => (
  <div
    className="relative mt-28 overflow-clip rounded-12 border border-(--sheet-subject-line) bg-(--sheet-subject) py-16 pr-16 pl-20 text-left"
    {...(tid && testIdProps(tid))}
  >
    <span className="absolute inset-y-0 left-0 w-4 bg-cinnabar" />
    {children}
  </div>
)

interface SheetSectionProps {
  title: string
  /** What the title refers to, in a few words. */
  gloss?: string
  /**
   * Covers the whole section with its heading, so a test that reads its text gets the title and
   * gloss too.
   */
  tid?: string
  children: ReactNode
}

/**
 * The gloss sits inside the heading and is therefore part of its text, but it returns to the body
 * font and a fainter colour. An empty one draws nothing.
 */
export const SheetSection = ({ title, gloss, tid, children }: SheetSectionProps) => (
  <section className="flex flex-col gap-14" {...(tid && testIdProps(tid))}>
    <h2 className="flex select-none items-baseline gap-10 font-brush text-20 text-cinnabar-d leading-[1.4]">
      <span className="mx-1 size-7 -translate-y-4 rotate-45 bg-cinnabar" />
      {title}
      {gloss && <span className="font-body text-13 text-ink-faint">{gloss}</span>}
    </h2>
    {children}
  </section>
)

export const SheetParagraph = ({ children }: { children: ReactNode }) => (
  <p className="tv-prose text-15.5 leading-[1.85]">{children}</p>
)

/**
 * An inline span, meant for use within running text such as a SheetParagraph.
 */
export const SheetMark = ({ children }: { children: ReactNode }) => (
  <span className="font-semibold text-cinnabar">{children}</span>
)

/** Stands out from the text around it. */
export const SheetBox = ({ label, tid, children }: { label: string; tid?: string; children: ReactNode }) => (
  <div
    className="rounded-12 border border-(--sheet-tint-line) bg-(--sheet-tint) px-16 py-16"
    {...(tid && testIdProps(tid))}
  >
    <p className="mb-8 select-none text-center text-12 text-cinnabar">{label}</p>
    {children}
  </div>
)

/**
 * Unlike the shell in CardReport, the sheet doesn't add a footer by itself: a report has to place
 * this one last among its children to show the signature and the AI notice. The pill's id is
 * required, the footer's own is optional.
 */
export const SheetFooter = ({ tid, house, pillTid }: { tid?: string; house: string; pillTid: string }) => (
  <footer
    className="flex flex-col gap-14 border-hair border-t pt-24 text-center"
    {...(tid && testIdProps(tid))}
  >
    <p className="font-brush text-14 text-ink-faint">{house}</p>
    <AiLabelPill tid={pillTid} />
  </footer>
)
