/*
 * Plays the search for the day as a timed series of four pages and then reports that it is done.
 * The result is complete from the start; the timing only decides which part of it is on view. One
 * sequence drives everything: its count selects the page, the mark on the rail and the test id,
 * and its end calls onDone.
 */
import type { ZeshiResult } from '@/shared/zeshi/ZeshiResult.ts'
import { testIdProps } from '@/ui/testIdProps.ts'
import { CastPage } from '../../kit/CastPage.tsx'
import { RitualRail } from '../../kit/RitualRail.tsx'
import { useTimedSequence } from '../../kit/useTimedSequence.ts'
import { ZeshiMonthTabooPhase } from './ZeshiMonthTabooPhase.tsx'
import { ZeshiRecommendPhase } from './ZeshiRecommendPhase.tsx'
import { ZeshiScanPhase } from './ZeshiScanPhase.tsx'
import { ZeshiZodiacPhase } from './ZeshiZodiacPhase.tsx'
import './zeshiCast.css'

/**
 * The pages, their names and their durations belong together by index, so a page added or moved
 * here needs the same change in both lists below.
 */
const PHASES = [ZeshiMonthTabooPhase, ZeshiScanPhase, ZeshiZodiacPhase, ZeshiRecommendPhase] as const
const PHASE_NAMES = ['定年月', '逐日查书', '对属相', '圈日']

const ZESHI_CAST_PHASE_MS = [2600, 4300, 2500, 2900]
/**
 * An extra pause after the last page. With the four durations, 12300 ms in all, onDone is due
 * after 12950 ms.
 */
const ZESHI_CAST_DONE_DELAY_MS = 650

/** How the day was found, as one would look it up in an old almanac. */
export function ZeshiCastScreen({ rz, onDone }: { rz: ZeshiResult; onDone: () => void }) {
  const passed = useTimedSequence([...ZESHI_CAST_PHASE_MS, ZESHI_CAST_DONE_DELAY_MS], onDone)
  // The sequence has five spans but there are four pages. When the count reaches 4, the limit
  // holds the index at 3, so the last page stays through the closing pause.
  const phase = Math.min(passed, PHASES.length - 1)
  const Phase = PHASES[phase] ?? ZeshiRecommendPhase
  // Using the phase as key makes React mount a new page at each change, so nothing from the
  // previous one carries over. The last page gets no duration, since no other page follows it.
  return (
    <div className="zs-fade relative min-h-0 flex-1" {...testIdProps('zeshi.cast')}>
      <RitualRail
        steps={PHASE_NAMES}
        index={phase}
        className="text-[rgba(214,178,120,.92)]"
        testId="zeshi.cast.progress"
      />
      <CastPage key={phase} lastsMs={phase < PHASES.length - 1 ? ZESHI_CAST_PHASE_MS[phase] : undefined}>
        <div
          className="flex flex-col items-center px-28 pt-[max(5.5rem,20vh)]"
          {...testIdProps(`zeshi.cast.phase-${phase}`)}
        >
          <Phase {...rz} />
        </div>
      </CastPage>
      <p className="absolute inset-x-0 bottom-[calc(env(safe-area-inset-bottom,0px)+28px)] text-center font-body text-12 text-ink-faint tracking-[0.16em]">
        依老皇历 · 逐日查对
      </p>
    </div>
  )
}
