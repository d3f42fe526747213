/*
 * Shows a title and a row of short lines by the clock, then fades and calls onDone without any
 * tap. One timed sequence drives it all: a phase for each line, a hold on the last one, and the
 * fade. Three steps take 3 × 840 + 260 + 430 = 3210 ms.
 */
import { classNames } from '@/ui/classNames.ts'
import { ringImage, trigramRingSvg } from '@/ui/icons/trigramRingSvg.ts'
import { TaijiSpinner } from '@/ui/TaijiSpinner.tsx'
import { testIdProps } from '@/ui/testIdProps.ts'
import { RitualScreenColumn } from '../../kit/RitualScreenColumn.tsx'
import { useTimedSequence } from '../../kit/useTimedSequence.ts'
import './ceremony.css'

interface RitualPhaseScreenProps {
  title: string
  steps: readonly string[]
  onDone: () => void
}

const PHASE_STEP_MS = 840
const PHASE_END_HOLD_MS = 260
const PHASE_FADE_OUT_MS = 430

/** A moment in which the user only watches. */
export function RitualPhaseScreen({ title, steps, onDone }: RitualPhaseScreenProps) {
  // With n steps, 0 to n - 1 are the lines, n is the hold and n + 1 the fade, hence `step >
  // steps.length` for leaving. The durations are fixed at mount, so other steps need a new
  // instance to be timed rightly.
  const step = useTimedSequence(
    [...steps.map(() => PHASE_STEP_MS), PHASE_END_HOLD_MS, PHASE_FADE_OUT_MS],
    onDone,
  )
  // Hold and fade run past the list, so the index stays at the last line; its key then stays too,
  // and the entrance is not played again. An empty list gives ''.
  const line = steps[Math.min(step, steps.length - 1)] ?? ''
  return (
    <RitualScreenColumn
      className={classNames(
        'tv-ceremony items-center justify-center',
        step > steps.length && 'tv-ceremony-leaving',
      )}
      testId="chat.liuyao.ritual-phase"
    >
      <div className="relative flex size-236 items-center justify-center">
        <img src={BAGUA_RING_SVG} alt="" className="tv-bagua-ring absolute inset-0 size-full" />
        <TaijiSpinner size={88} spinSeconds={3.2} />
      </div>
      <h1
        className="mt-40 font-brush text-30 text-ink leading-[1.3] tracking-[0.1em]"
        {...testIdProps('chat.liuyao.ritual-phase-title')}
      >
        {title}
      </h1>
      <p
        key={line}
        className="mt-12 animate-mask-in font-body text-15 text-ink-soft tracking-[0.08em] [animation-duration:400ms]"
        {...testIdProps('chat.liuyao.ritual-phase-line')}
      >
        正在{line}…
      </p>
    </RitualScreenColumn>
  )
}

const WARM_WHITE = '245,233,212'

/**
 * Built once when the module loads, so WARM_WHITE must stand above it. The strokes span 138 to
 * 162, centred on 150 like the circles.
 */
const BAGUA_RING_SVG = ringImage(
  [141, 114.5]
    .map(r => `<circle cx="150" cy="150" r="${r}" stroke="rgba(${WARM_WHITE},0.22)" stroke-width="1.2"/>`)
    .join('') +
    trigramRingSvg({
      x: 138,
      width: 24,
      segment: 9.5,
      lineHeights: [16, 22, 28],
      stroke: `rgba(${WARM_WHITE},0.55)`,
      strokeWidth: 2.6,
      marks: ['111', '011', '101', '001', '110', '010', '100', '000'],
    }),
)
