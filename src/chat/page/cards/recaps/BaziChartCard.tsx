/*
 * Draws a birth chart in two sizes: a card in the conversation, set in a RecapFrame that handles
 * tap and lock, and a sheet for the whole screen that has neither. Both walk the same list of
 * pillars and read stem and branch from the raw chart through `textFields`. The sheet adds the
 * element of each stem and a line of notes.
 */
import { ELEMENT_KEY_CHAR, STEM_ELEMENT } from '@/shared/charts/chartSymbols.ts'
import { textFields, textOf } from '@/shared/looseFields.ts'
import type { PlainObject } from '@/shared/values.ts'
import { classNames } from '@/ui/classNames.ts'
import { testIdProps } from '@/ui/testIdProps.ts'
import { type RecapCardProps, RecapFrame } from './RecapFrame.tsx'

/**
 * `name` is the key under which the chart holds a pillar, and the order here is the order on
 * screen. Both grids have four columns, so a change in the number of entries means changing them
 * as well.
 */
const PILLARS = [
  { name: 'year', label: '年柱' },
  { name: 'month', label: '月柱' },
  { name: 'day', label: '日柱' },
  { name: 'time', label: '时柱' },
] as const

interface BaziChartCardProps extends RecapCardProps {
  /** The four pillars, as the server has them. */
  chart: PlainObject
  /** Whose report it opens, and when that person was born. */
  recapHeader?: { name?: string; birth?: string }
}

/**
 * The columns come from PILLARS and not from the chart, so extra keys in the chart are ignored.
 * Without `recapHeader` the whole top row is left out; with one that has no name, only 生辰报告 is
 * shown, without a dangling dot.
 */
export const BaziChartCard = ({ chart, recapHeader, ...card }: BaziChartCardProps) => (
  <RecapFrame kind="mingshu" {...card}>
    {recapHeader && (
      <div
        className="mb-12 flex flex-wrap items-baseline justify-between gap-x-10 gap-y-2 font-chat"
        {...testIdProps('bazi-recap-header')}
      >
        <span className="text-14 text-ink" {...testIdProps('bazi-recap-name')}>
          {['生辰报告', recapHeader.name].filter(Boolean).join(' · ')}
        </span>
        {recapHeader.birth && (
          <span className="ml-auto text-11 text-ink-faint tabular-nums" {...testIdProps('bazi-recap-meta')}>
            {recapHeader.birth}
          </span>
        )}
      </div>
    )}
    <div className="grid grid-cols-4 gap-6">
      {PILLARS.map(({ name, label }) => (
        <PillarColumnSmall key={name} label={label} pillar={chart[name]} isDay={name === 'day'} />
      ))}
    </div>
  </RecapFrame>
)

interface PillarColumnProps {
  label: string
  /**
   * Passed on exactly as the chart holds it, with no check on the way. The column components pick
   * out `gan` and `zhi` themselves.
   */
  pillar: unknown
  /** The day stands for the person. */
  isDay: boolean
}

function PillarColumnSmall({ label, pillar, isDay }: PillarColumnProps) {
  const { gan, zhi } = textFields(pillar, ['gan', 'zhi'])
  return (
    <div
      className={classNames(
        'flex flex-col items-center rounded-12 border py-8 font-brush text-20 text-ink leading-[1.35]',
        isDay ? 'border-cinnabar' : 'border-hair',
      )}
    >
      <span className={classNames('mb-4 font-chat text-11', isDay ? 'text-cinnabar' : 'text-ink-faint')}>
        {label}
      </span>
      <span>{gan}</span>
      <span>{zhi}</span>
    </div>
  )
}

/**
 * Two look-ups in a row: from the stem to the key of its element, then from that key to the
 * character shown. A stem that isn't in the first table gives an empty text, so the second is
 * never asked for a missing key.
 */
const elementOf = (stem: string) => {
  const element = STEM_ELEMENT[stem]
  return element ? ELEMENT_KEY_CHAR[element] : ''
}

/** The same chart over the whole screen. */
export function BaziChartSheet({ chart }: { chart: PlainObject }) {
  const dayMaster = textOf(chart.dayMaster)
  // Empty notes are filtered out before joining, so a chart without an engine version doesn't end
  // in a stray dot.
  const notes = [
    `日元 ${dayMaster}（${elementOf(dayMaster)}）`,
    '依传统历法排算',
    textOf(chart.engineVersion),
  ]
  return (
    <div className="flex flex-col gap-20 font-chat text-13 text-ink-soft">
      <div className="flex items-baseline justify-between">
        <span className="text-16 text-ink">生辰报告 · 四柱</span>
        四柱已成
      </div>
      <div className="grid grid-cols-4 gap-8">
        {PILLARS.map(({ name, label }) => (
          <PillarColumnLarge
            key={name}
            label={name === 'day' ? '日柱·日元' : label}
            pillar={chart[name]}
            isDay={name === 'day'}
          />
        ))}
      </div>
      <p className="text-center">{notes.filter(Boolean).join(' · ')}</p>
    </div>
  )
}

/**
 * Differs from the small column in size and in the last line, the element of the stem. The branch
 * gets no element.
 */
function PillarColumnLarge({ label, pillar, isDay }: PillarColumnProps) {
  const { gan, zhi } = textFields(pillar, ['gan', 'zhi'])
  return (
    <div className="flex flex-col items-center gap-4 font-brush text-36 text-ink leading-[1.25]">
      <span className={classNames('font-chat text-12', isDay ? 'text-cinnabar' : 'text-ink-faint')}>
        {label}
      </span>
      <span>{gan}</span>
      <span>{zhi}</span>
      <span className="font-chat text-13 text-ink-soft">{elementOf(gan)}</span>
    </div>
  )
}
