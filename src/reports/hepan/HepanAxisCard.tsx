/*
 * Draws a single angle as a card: its stars go beside the title, then come the main line, the
 * evidence and the advice. The evidence paragraph is left out when its list is empty, while the
 * advice is drawn either way. The low flag changes just the tag before the advice, in wording and
 * colour, not the advice itself.
 */
import { classNames } from '@/ui/classNames.ts'
import { ReportCard } from '../kit/CardReport.tsx'
import { useThemeColor } from '../kit/useThemeColor.ts'
import type { HepanAxis } from './HepanReportData.ts'

/** One angle of the match: its stars, what it means, and what to do about it. */
export const HepanAxisCard = ({ axis, tid }: { axis: HepanAxis; tid: string }) => {
  const { t, stars, why, low, line, how } = axis
  return (
    <ReportCard title={t} extra={<Stars count={stars} />} tid={tid}>
      <p className="tv-prose text-14 leading-[1.8]">{line}</p>
      {why.length > 0 && (
        <p className="tv-prose mt-8 text-12 text-ink-faint leading-[1.7]">盘上依据 · {why.join(' · ')}</p>
      )}
      <div className="mt-12 flex items-start gap-10 border-hair border-t border-dashed pt-12">
        <span
          className={classNames(
            'mt-1 shrink-0 select-none rounded-4 px-6 py-3 text-11 leading-[1.3]',
            low ? 'bg-report-accent text-white' : 'bg-report-accent/10 text-report-accent',
          )}
        >
          {low ? '怎么解' : '调频贴士'}
        </span>
        <p className="tv-prose text-13.5 text-ink-soft leading-[1.7]">{how}</p>
      </div>
    </ReportCard>
  )
}

/**
 * Needs a whole count from 0 to 5: 4 gives ★★★★☆. String.repeat throws on a negative number, so 6
 * would fail at 5 - count; parsed reports have been through clampStars.
 */
function Stars({ count }: { count: number }) {
  const remap = useThemeColor()
  return (
    <span className="text-14 tracking-[0.0625rem]" style={{ color: remap('#b0832e') }}>
      {'★'.repeat(count)}
      <span style={{ color: remap('#d8cfba') }}>{'☆'.repeat(5 - count)}</span>
    </span>
  )
}
