/*
 * Draws the cast phase marked 工序四: up to three recommended days as rows with date, time and seal,
 * or the single sign 缓 when the result is marked empty. The granularity of the result sets both
 * the title and how fine the time label is. Rows get delays of 0.35, 0.75 and 1.15, while the
 * round seals get 0.7, 1.3 and 1.9, so a seal lands after its row has begun to rise.
 */
import { dayLabel } from '@/shared/isoDate.ts'
import { entriesOf } from '@/shared/looseFields.ts'
import type { ZeshiDay, ZeshiResult } from '@/shared/zeshi/ZeshiResult.ts'
import { testIdProps } from '@/ui/testIdProps.ts'
import { startAfter } from '../../kit/startAfter.ts'
import { ZeshiPhaseHeading, ZeshiPhaseRule } from './phaseTexts.tsx'
import { zeshiLevelSeal, zeshiRecTimeLabel } from './zeshiRecTexts.ts'

/** The best days are circled. */
export const ZeshiRecommendPhase = ({ empty, gran, recs }: ZeshiResult) => (
  <>
    <ZeshiPhaseHeading serial="工 序 四" title={gran === 'day' ? '圈 日' : '圈 日 定 时'} />
    {empty ? (
      <>
        <div
          className="zs-card-in flex size-72 items-center justify-center rounded-full border border-hair font-brush text-32 text-ink-soft leading-none"
          style={startAfter(0.3)}
        >
          缓
        </div>
        <ZeshiPhaseRule after={1.2}>不 硬 凑</ZeshiPhaseRule>
      </>
    ) : (
      <div className="w-full max-w-304">
        {entriesOf(recs)
          .slice(0, 3)
          .map((day, place) => (
            <div
              key={day.date}
              className="zs-rise flex h-64 items-center gap-14 border-hair border-t first:border-t-0"
              style={startAfter(0.35 + 0.4 * place)}
            >
              <span className="flex-1 font-brush text-22 text-ink">{dayLabel(day.date)}</span>
              <span className="font-body text-14 text-amber-warm">{zeshiRecTimeLabel(day, gran)}</span>
              <DaySeal day={day} place={place} />
            </div>
          ))}
      </div>
    )}
  </>
)

/**
 * Ends a row with the seal for the level of its day. The place is needed for the delay of the
 * stamp and has no effect on the plain seal.
 */
function DaySeal({ day: { date, level }, place }: { day: ZeshiDay; place: number }) {
  // 上吉 becomes 上 and 吉 stays 吉; a level of any other wording becomes 平.
  const seal = zeshiLevelSeal(level)
  const testId = testIdProps(`zeshi.cast.recommendation.${date}`)
  // A plain day gets a quiet box without a stamp or a delay of its own: it simply appears with its
  // row.
  if (seal === '平') {
    return (
      <span
        className="flex h-24 w-30 items-center justify-center rounded-6 border border-hair font-body text-13 text-ink-faint"
        {...testId}
      >
        {seal}
      </span>
    )
  }
  return (
    <span
      className="zs-stamp flex size-30 items-center justify-center rounded-full border-(--tv-seg-on-ink) border-2 font-brush text-16 text-[#f0c1a5] leading-none"
      style={startAfter(0.7 + 0.6 * place)}
      {...testId}
    >
      {seal}
    </span>
  )
}
