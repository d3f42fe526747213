/*
 * Sums up a match between two people: the relation and its stage, both names with their zodiac
 * signs, and a row of stars for each axis. It works on a recap that `parseHepanRecap` has already
 * checked, and looks up labels and repeats stars without checks of its own.
 */
import { HEPAN_RELATION_LABELS, HEPAN_STAGE_LABELS } from '@/shared/hepanRelations.ts'
import { classNames } from '@/ui/classNames.ts'
import { testIdProps } from '@/ui/testIdProps.ts'
import type { HepanRecap } from './parseHepanRecap.ts'
import { type RecapCardProps, RecapFrame } from './RecapFrame.tsx'

/**
 * Further axes are cut off in the order given, not by their stars.
 */
const SHOWN_AXES = 5

export function HepanRecapCard({ data, ...card }: RecapCardProps & { data: HepanRecap }) {
  // `stars` has to lie between 0 and 5, as `repeat` throws on a negative count; the parser brings
  // 9 down to 5. Three stars give ★★★☆☆. Axis titles serve as React keys and so should differ
  // within one recap. `aName` isn't taken, because the first person is shown as 我.
  const { relation, stage, bName, zodA, zodB, axes } = data
  return (
    <RecapFrame kind="hepan" tid="hepan-recap" {...card}>
      <div className="flex items-baseline justify-between gap-8 font-chat">
        <span className="font-brush text-17 text-ink">合盘</span>
        <span className="text-12 text-ink-soft">
          {HEPAN_RELATION_LABELS[relation]} · {HEPAN_STAGE_LABELS[relation][stage]}
        </span>
      </div>
      <div className="mt-14 grid grid-cols-[1fr_auto_1fr] items-center gap-8">
        <Person name="我" zodiac={zodA} tid="hepan-recap-a" />
        <span className="flex size-32 items-center justify-center rounded-full border border-cinnabar font-brush text-16 text-cinnabar">
          合
        </span>
        <Person name={bName} zodiac={zodB} tid="hepan-recap-b" />
      </div>
      <div className="mt-14 flex flex-col gap-6" {...testIdProps('hepan-recap-axes')}>
        {axes.slice(0, SHOWN_AXES).map(({ t, stars, low }) => (
          <div
            key={t}
            className={classNames(
              'flex items-center justify-between gap-8 font-chat text-13',
              low ? 'text-[#b4543f]' : 'text-[#b0832e]',
            )}
          >
            <span className="min-w-0 truncate">{t}</span>
            <span className="shrink-0 tracking-[0.06em]" role="img" aria-label={`${stars} 星`}>
              <span>{'★'.repeat(stars)}</span>
              <span className="opacity-45">{'☆'.repeat(5 - stars)}</span>
            </span>
          </div>
        ))}
      </div>
    </RecapFrame>
  )
}

/**
 * The sign is optional, and its line is left out when there is none. Long names are cut with an
 * ellipsis so that the 合 between the two keeps its place.
 */
const Person = ({ name, zodiac, tid }: { name: string; zodiac?: string; tid: string }) => (
  <div className="flex min-w-0 flex-col items-center gap-2">
    <span className="max-w-full truncate font-brush text-19 text-ink" {...testIdProps(tid)}>
      {name}
    </span>
    {zodiac && <span className="font-chat text-12 text-ink-faint">属{zodiac}</span>}
  </div>
)
