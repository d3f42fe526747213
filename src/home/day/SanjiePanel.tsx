/*
 * Shows the reading for one period as three rows, and sends a tapped row to the master as a
 * question. The period lives in useSanjieReading: the bar changes it, the query follows it, and
 * the answer comes back as the reading. The hook also turns back to the last period that could be
 * read when a new one fails. Loading and finished states share the card, the bar and the row
 * height, so little moves between them.
 */
import { useState } from 'react'
import type { SanjiePeriod } from '@/api/home/homeEndpoints.ts'
import { useHomeSanjie } from '@/state/hooks/homeHooks.ts'
import { Icon } from '@/ui/Icon.tsx'
import { testIdProps } from '@/ui/testIdProps.ts'
import { useAskMaster } from '../useAskMaster.ts'
import { SanjiePeriodBar } from './SanjiePeriodBar.tsx'

/**
 * The keys pick the texts out of the reading, so they must match its fields. The tag classes are
 * written out in full because Tailwind finds class names only as whole strings in the source.
 */
const SANJIE_ASPECTS = [
  {
    key: 'wealth',
    label: '财富',
    icon: 'coins',
    color: 'wuxing-jin',
    tag: 'bg-wuxing-jin/10 text-wuxing-jin',
  },
  {
    key: 'health',
    label: '健康',
    icon: 'heart-pulse',
    color: 'wuxing-mu',
    tag: 'bg-wuxing-mu/10 text-wuxing-mu',
  },
  {
    key: 'career',
    label: '事业',
    icon: 'briefcase',
    color: 'wuxing-shui',
    tag: 'bg-wuxing-shui/10 text-wuxing-shui',
  },
] as const

const CARD = 'tv-glass-card rounded-14 font-keben'
/** A text that arrives takes the place of its bars without moving what lies below. */
const ROW = 'min-h-76 border-hair-ink-06 border-b last:border-b-0'

/** What a day, a month and a year hold for wealth, health and career. */
export function SanjiePanel() {
  const { reading, period, setPeriod } = useSanjieReading()
  const askMaster = useAskMaster('home-sanjie')
  // Neither waiting nor any data: the panel goes away together with its bar. The hooks stand above
  // this line because React needs them called on each render.
  if (!reading) return null

  // The bar stays usable here, so another period can be chosen while this one is still on its way.
  if (reading.status === 'generating') {
    return (
      <section className={CARD} {...testIdProps('home.sanjie.loading')}>
        <SanjiePeriodBar period={period} onPeriodChange={setPeriod} />
        {SANJIE_ASPECTS.map(({ key }) => (
          <SkeletonRow key={key} />
        ))}
      </section>
    )
  }
  return (
    <section className={CARD} {...testIdProps('home.sanjie')}>
      <SanjiePeriodBar period={period} onPeriodChange={setPeriod} label={reading.periodLabel} />
      {SANJIE_ASPECTS.map(({ key, label, icon, color, tag }) => (
        <button
          key={key}
          type="button"
          className={`${ROW} flex w-full items-center gap-8 px-14 py-12 text-left`}
          onClick={() => askMaster(elaboratePrompt(reading[key]))}
          {...testIdProps(`home.sanjie.${key}`)}
        >
          <span className="min-w-0 flex-1 text-pretty text-14 text-ink leading-[1.7] [line-break:strict]">
            <span
              className={`mr-8 inline-flex items-center gap-3 rounded-6 px-6 align-[-0.05em] font-semibold text-12.5 leading-[calc(20*var(--spacing))] ${tag}`}
            >
              <Icon name={icon} color={color} size={13} />
              {label}
            </span>
            {reading[key]}
          </span>
          <Icon name="chevron-right" color="ink-ghost" size={14} />
        </button>
      ))}
    </section>
  )
}

const SkeletonRow = () => (
  <div className={`${ROW} flex animate-ink-pulse flex-col justify-center gap-6 px-14`}>
    <span className="h-20 w-52 rounded-6 bg-ink-warm-06" />
    <span className="h-12 w-full rounded-4 bg-ink-warm-06" />
    <span className="h-12 w-[62%] rounded-4 bg-ink-warm-06" />
  </div>
)

/** The chosen period; where nothing comes for it, the one that was read before. */
function useSanjieReading() {
  // The period asked for, which the bar marks as pressed.
  const [period, setPeriod] = useState<SanjiePeriod>('day')
  // The last period whose own data arrived. After a tap on the month it stays at day until the
  // month's data is there.
  const [readPeriod, setReadPeriod] = useState<SanjiePeriod>('day')
  const { data, isError, isPending, isPlaceholderData } = useHomeSanjie(period)
  // Placeholder data doesn't count, since it isn't this period's own answer. State is set during
  // the render here, and the comparison is what keeps that from repeating without end.
  if (data && !isPlaceholderData && readPeriod !== period) setReadPeriod(period)
  // If the month fails with day read before, the bar jumps back to day. If the first period itself
  // fails, both are equal and nothing changes, which leaves the reading undefined.
  if (!data && isError && readPeriod !== period) setPeriod(readPeriod)
  return { reading: isPending ? ({ status: 'generating' } as const) : data, period, setPeriod }
}

/**
 * The row's text goes in trimmed, so no space stands inside the quotation marks.
 */
const elaboratePrompt = (text: string) => `详细讲讲「${text.trim()}」`
