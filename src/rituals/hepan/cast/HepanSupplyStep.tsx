/*
 * Sets the day masters of both charts side by side, with arrows between them for what one gives
 * the other. Chart A is on the left and B on the right, and the arrows depend on that order. The
 * flags in yong decide which arrows show: both, one, or neither, when a faint sign takes their
 * place.
 */
import { testIdProps } from '@/ui/testIdProps.ts'
import { startAfter } from '../../kit/startAfter.ts'
import type { HepanCast, HepanCastChart } from './HepanCast.ts'

/** Whether one of them has plenty of what the other needs. */
export const HepanSupplyStep = ({ A, B, aN, bN, yong }: HepanCast) => (
  <div className="flex items-start justify-center gap-12">
    <HepanDayMasterDisc chart={A} nm={aN} delay={0.25} />
    <div
      className="flex min-h-54 w-72 flex-col items-center justify-center gap-10"
      {...testIdProps('hepan-cast-yong')}
    >
      {yong.bBuA && <HepanSupplyMark dir="left" el={B.toneWx} delay={0.85} />}
      {yong.aBuB && <HepanSupplyMark dir="right" el={A.toneWx} delay={1.05} />}
      {!yong.bBuA && !yong.aBuB && (
        <span className="nc-rise font-brush text-18 text-ink-faint" style={startAfter(0.85)}>
          互
        </span>
      )}
    </div>
    <HepanDayMasterDisc chart={B} nm={bN} delay={0.45} />
  </div>
)

interface HepanDayMasterDiscProps {
  chart: HepanCastChart
  nm: string
  /**
   * The left disc starts at 0.25 and the right at 0.45, both ahead of the first arrow at 0.85.
   */
  delay: number
}

/**
 * The disc holds the day stem, and the line below it joins the name to the element of that stem.
 */
const HepanDayMasterDisc = ({ chart: { dayGan, dayWx }, nm, delay }: HepanDayMasterDiscProps) => (
  <div className="nc-card-in flex w-92 flex-col items-center gap-12" style={startAfter(delay)}>
    <span className="flex size-54 items-center justify-center rounded-full border border-[rgba(214,178,120,.6)] font-brush text-26 text-ink">
      {dayGan}
    </span>
    <span className="text-balance text-center font-body text-12 text-ink-soft leading-[1.6]">
      {`${nm} · 日元${dayWx}`}
    </span>
  </div>
)

interface HepanSupplyMarkProps {
  /** To whom it goes. */
  dir: 'left' | 'right'
  /** An element. */
  el: string
  delay: number
}

/**
 * The arrow stands on the side of the one who receives. For bBuA it points left to A and carries
 * the toneWx of B, the giver; aBuB is the mirror of that.
 */
const HepanSupplyMark = ({ dir, el, delay }: HepanSupplyMarkProps) => (
  <span className="nc-rise flex items-center gap-6 text-amber-warm" style={startAfter(delay)}>
    {dir === 'left' && '←'}
    <span className="flex size-26 items-center justify-center rounded-full border border-amber-warm/60 font-body text-13">
      {el}
    </span>
    {dir === 'right' && '→'}
  </span>
)
