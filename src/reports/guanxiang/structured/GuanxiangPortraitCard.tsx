/*
 * Shows one topic of a structured report as a numbered card, with the verdict as its heading and
 * the body below.
 */
import { testIdProps } from '@/ui/testIdProps.ts'

interface GuanxiangPortraitCardProps {
  /** Counted from 1. */
  index: number
  /**
   * Part of the heading, right after the number; the test id is built from the number and not from
   * this text.
   */
  verdict: string
  body: string
}

export const GuanxiangPortraitCard = ({ index, verdict, body }: GuanxiangPortraitCardProps) => (
  <div
    className="rounded-14 border border-hair-soft bg-paper-card px-16 py-16"
    {...testIdProps(`guanxiang.report.topic.${index}`)}
  >
    <h3 className="flex gap-10 font-brush text-17 leading-[1.4]">
      <span className="mt-1 flex size-22 shrink-0 select-none items-center justify-center rounded-6 bg-cinnabar font-ui text-12 text-on-fill tabular-nums">
        {index}
      </span>
      {verdict}
    </h3>
    <p className="tv-prose mt-8 text-15 text-ink-soft leading-[1.75]">{body}</p>
  </div>
)
