/*
 * Gives the chapters of the report a common frame: a numbered heading with a rule running to the
 * right edge, then the content in a column with even gaps. The subheading serves the smaller parts
 * inside a chapter.
 */
import type { ReactNode } from 'react'

interface ProSectionProps {
  title: string
  /**
   * Counted from 1 by the caller and padded to two digits: 3 shows as 03, while 12 stays as it is.
   */
  num: number
  /** Explains the section's marks, at the end of its heading. */
  legend?: ReactNode
  children: ReactNode
}

export const ProSection = ({ title, num, legend, children }: ProSectionProps) => (
  <section className="tv-report-part mt-56 [contain-intrinsic-size:auto_40rem]">
    <ProSectionHeading text={title} num={num} legend={legend} />
    <div className="mt-20 flex flex-col gap-20">{children}</div>
  </section>
)

interface ProSectionHeadingProps {
  text: string
  num: number
  legend?: ReactNode
}

export const ProSectionHeading = ({ text, num, legend }: ProSectionHeadingProps) => (
  <div className="flex select-none items-center gap-10">
    <h2 className="flex items-center gap-10 font-brush text-20 leading-none">
      <span className="flex size-22 items-center justify-center border border-cinnabar font-ui text-11 text-cinnabar tabular-nums">
        {String(num).padStart(2, '0')}
      </span>
      {text}
    </h2>
    <span className="h-px flex-1 bg-hair" />
    {legend}
  </div>
)

/** For the parts of a section. */
export const ProSubheading = ({ children }: { children: ReactNode }) => (
  <h3 className="mb-12 select-none border-hair border-b pb-6 font-ui text-13 text-cinnabar-d leading-normal tracking-[0.1em]">
    {children}
  </h3>
)
