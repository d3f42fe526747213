/*
 * Plays the forming of a chart as a timed sequence. A single count drives the whole card: a tile
 * lights up once the count passes its index, and when all pillars are out, the glow, the heading
 * and the closing line change together. The parent learns of the end through onDone.
 */
import { classNames } from '@/ui/classNames.ts'
import { testIdProps } from '@/ui/testIdProps.ts'
import { elementColorVar } from '@/ui/tokens/elementColorVar.ts'
import { useTimedSequence } from '../kit/useTimedSequence.ts'
import type { BaziChart, BaziPillar } from './chartFromRitual.ts'

/**
 * For four pillars the delays add up to 4 × 560 + 1000 = 3240 ms.
 */
const CHART_PILLAR_INTERVAL_MS = 560
const CHART_DONE_DELAY_MS = 1000

/** The four pillars come forward, one after the other. */
export function BaziCastCard({ chart, onDone }: { chart: BaziChart; onDone: () => void }) {
  const { pillars, dayGan, dayWx, toneWx } = chart
  // One delay for each pillar and a last one that leaves the finished chart on view for a moment.
  // The list follows the pillars, so its length needs no upkeep of its own.
  const shownCount = useTimedSequence(
    [...pillars.map(() => CHART_PILLAR_INTERVAL_MS), CHART_DONE_DELAY_MS],
    onDone,
  )
  // At least, not exactly: the list has one entry more than there are pillars, and the card must
  // stay complete if the count goes past them.
  const isComplete = shownCount >= pillars.length
  // What is not due yet is already mounted and merely transparent, so the CSS transitions have a
  // state to start from and the card keeps its size. The closing line is also kept from screen
  // readers until then. Labels serve as keys, so no two pillars of a chart may share one.
  return (
    <div
      className="relative flex flex-1 items-center justify-center overflow-hidden px-20"
      {...testIdProps('chat.bazi.cast')}
    >
      {/* The room takes on the colour of the chart's strongest element. */}
      <div
        className={classNames(
          'absolute size-520 rounded-full transition-[opacity,scale] duration-1000 ease-out',
          isComplete ? 'opacity-45' : 'scale-75 opacity-0',
        )}
        style={{ background: `radial-gradient(closest-side, ${elementColorVar(toneWx)}, transparent)` }}
      />
      <div className="relative w-full max-w-336 animate-mask-in rounded-20 border border-hair bg-paper-card px-16 pt-18 pb-16">
        <div className="mb-16 flex items-baseline justify-between font-body text-13 tracking-[0.08em]">
          <span className="text-ink-soft">生辰报告 · 四柱</span>
          <span className={isComplete ? 'text-amber-warm' : 'text-ink-faint'}>
            {isComplete ? '四柱已成' : '起四柱…'}
          </span>
        </div>
        <div className="flex gap-9">
          {pillars.map((pillar, index) => (
            <BaziPillarTile key={pillar.label} pillar={pillar} on={index < shownCount} />
          ))}
        </div>
        <p
          aria-hidden={!isComplete}
          className={classNames(
            'mt-16 text-center font-body text-12 text-ink-faint transition-opacity duration-500',
            !isComplete && 'opacity-0',
          )}
        >
          {`日元 ${dayGan}（${dayWx}）· ${toneWx} · 依传统历法排算`}
        </p>
      </div>
    </div>
  )
}

/**
 * While off, the tile keeps its place in the row, faint and a little lower, and rises without
 * pushing its neighbours. The pillar marked `me` gets the cinnabar border and label whether on or
 * off.
 */
const BaziPillarTile = ({ pillar: { label, gan, zhi, wx, me }, on }: { pillar: BaziPillar; on: boolean }) => (
  <div
    className={classNames(
      'flex min-w-0 flex-1 flex-col items-center rounded-12 border px-2 pt-10 pb-11 transition-[opacity,translate] duration-500 ease-out',
      me ? 'border-cinnabar bg-cinnabar/10' : 'border-hair',
      !on && 'translate-y-8 opacity-16',
    )}
  >
    <span
      className={classNames('whitespace-nowrap font-body text-10', me ? 'text-cinnabar-2' : 'text-ink-faint')}
    >
      {label}
    </span>
    <span className="mt-8 font-brush text-26 text-ink leading-[1.25]">{gan}</span>
    <span className="font-brush text-26 text-ink leading-[1.25]">{zhi}</span>
    <span className="mt-8 flex items-center gap-4 font-body text-11 text-ink-soft">
      <span className="size-6 rounded-full" style={{ backgroundColor: elementColorVar(wx) }} />
      {wx}
    </span>
  </div>
)
