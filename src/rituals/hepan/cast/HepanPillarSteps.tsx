/*
 * Shows the pillars of both charts twice: first as two rows of cards, then as pairs with what
 * joins them. Both steps go by place, so a pair at index 2 is read against the third pillar of
 * either chart. Whether a pair combines is taken from its flags and not worked out from the signs.
 * The delays let the cards and rows come in one after the other.
 */
import { classNames } from '@/ui/classNames.ts'
import { testIdProps } from '@/ui/testIdProps.ts'
import { startAfter } from '../../kit/startAfter.ts'
import type { HepanCast, HepanPair, HepanPillar } from './HepanCast.ts'

/** Both charts, one above the other. */
export const HepanPillarsStep = ({ aN, bN, A, B }: HepanCast) => (
  <div className="flex flex-col gap-26 [@media(max-height:620px)]:gap-16">
    <PillarRow name={aN} pillars={A.pillars} delay={0.25} />
    <PillarRow name={bN} pillars={B.pillars} delay={0.9} isOther />
  </div>
)

interface PillarRowProps {
  name: string
  pillars: readonly HepanPillar[]
  /**
   * When the first card starts. Each further one waits 0.14 more: from 0.25 they come at 0.39,
   * 0.53 and 0.67, so a first row of four has begun before the second starts at 0.9.
   */
  delay: number
  /**
   * Sets the name in the second colour, which tells the two charts apart.
   */
  isOther?: boolean
}

const PillarRow = ({ name, pillars, delay, isOther }: PillarRowProps) => (
  <div className="flex flex-col items-center gap-12">
    <p
      className={classNames('max-w-240 truncate font-body text-14', isOther ? 'text-[#e6b58a]' : 'text-ink')}
    >
      {name}
    </p>
    <div className="flex gap-10">
      {pillars.map((pillar, index) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: the place of a pillar is its identity
        <HepanPillarCard key={index} pillar={pillar} delay={delay + 0.14 * index} />
      ))}
    </div>
  </div>
)

/**
 * Without gz the card is dashed and says that the hour isn't known; the line break in those words
 * shows because of whitespace-pre-line. Otherwise the first character of the label stands on top,
 * 年 for 年柱, and the signs of gz go below each other: 庚午 gives 庚 over 午. Spreading a string splits
 * it by code points, so a rare character outside the basic plane isn't cut in two.
 */
const HepanPillarCard = ({ pillar: { label, gz }, delay }: { pillar: HepanPillar; delay: number }) => (
  <div
    className={classNames(
      'nc-card-in flex h-114 w-52 flex-col items-center justify-center rounded-10 border font-body',
      gz
        ? 'border-[rgba(232,226,212,.22)] bg-[rgba(232,226,212,.05)]'
        : 'border-[rgba(232,226,212,.26)] border-dashed',
    )}
    style={startAfter(delay)}
  >
    {gz ? (
      <>
        <span className="w-28 border-[rgba(232,226,212,.16)] border-b pb-6 text-center text-11 text-ink-faint">
          {[...label][0]}
        </span>
        {[...gz].map((sign, place) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: stem over branch
          <span key={place} className="mt-6 font-brush text-24 text-ink leading-[1.2]">
            {sign}
          </span>
        ))}
      </>
    ) : (
      <span className="whitespace-pre-line text-center text-12 text-ink-faint leading-[1.8]">
        {'时辰\n未知'}
      </span>
    )}
  </div>
)

/** Each pillar of the one beside the same of the other. */
export const HepanPairsStep = ({ pairs, A, B }: HepanCast) => (
  <div className="flex flex-col gap-26" {...testIdProps('hepan-cast-pairs')}>
    {pairs.map((pair, index) => (
      // biome-ignore lint/suspicious/noArrayIndexKey: the place of a pair is its identity
      <HepanPairRow key={index} pair={pair} pa={A.pillars[index]} pb={B.pillars[index]} i={index} />
    ))}
  </div>
)

interface HepanPairRowProps {
  pair: HepanPair
  /**
   * Undefined where this chart has fewer pillars than there are pairs; the row then shows a dash.
   */
  pa?: HepanPillar
  pb?: HepanPillar
  /**
   * The place of the pair, which gives both its delay and its test id.
   */
  i: number
}

function HepanPairRow({ pair, pa, pb, i }: HepanPairRowProps) {
  const { skip } = pair
  // Skip outweighs both flags, so a pair that is left out is never lit up as a match.
  const isMatch = !skip && (pair.ganHe || pair.zhiHe)
  const sign = classNames(
    'w-58 text-center font-brush text-24 leading-[1.2]',
    skip ? 'text-ink-faint opacity-40' : 'text-ink',
  )
  // Rows start 0.34 apart: 0.25, 0.59, 0.93 and so on.
  return (
    <div
      className="nc-rise flex items-center gap-10"
      style={startAfter(0.25 + 0.34 * i)}
      {...testIdProps(`hepan-cast-pair-${i}`)}
    >
      <span className={sign}>{pa?.gz ?? '—'}</span>
      <span className="flex w-108 flex-col items-center gap-6">
        <span className={classNames('font-body text-12', isMatch ? 'text-[#e8b98a]' : 'text-ink-faint')}>
          {captionOf(pair)}
        </span>
        <span
          className={classNames(
            'w-full border-t',
            isMatch ? 'border-[#d9694f]' : 'border-[rgba(180,168,140,.5)]',
            skip && 'border-dashed opacity-50',
          )}
        />
      </span>
      <span className={sign}>{pb?.gz ?? '—'}</span>
    </div>
  )
}

/**
 * The order matters: skip comes before the flags, and both flags together before either alone, or
 * a double match would be named after its stem only. With no flag set the label is doubled, so 年
 * gives 年对年.
 */
function captionOf({ label, skip, ganHe, zhiHe }: HepanPair): string {
  if (skip) return '不 参'
  if (ganHe && zhiHe) return '干支双合'
  if (ganHe) return '天干合'
  return zhiHe ? '地支合' : `${label}对${label}`
}
