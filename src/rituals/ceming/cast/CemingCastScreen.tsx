/*
 * Draws one phase of the cast of a name, with a progress rail above it. The caller owns the timing
 * and passes in the phase; the screen looks up the matching component and gives it the whole soul.
 * The phases lead from the name to its strokes, then to the two trigrams, and at last to the
 * hexagram. Within a phase, delays from `startAfter` bring the parts in one after another.
 */
import { classNames } from '@/ui/classNames.ts'
import { TaijiSpinner } from '@/ui/TaijiSpinner.tsx'
import { testIdProps } from '@/ui/testIdProps.ts'
import { CastPage, TitledCast } from '../../kit/CastPage.tsx'
import { GlowingText } from '../../kit/GlowingText.tsx'
import { RitualRail } from '../../kit/RitualRail.tsx'
import { startAfter } from '../../kit/startAfter.ts'
import { LONG_NAME } from '../confirmNameTiles.ts'
import type { CemingSoul } from './CemingSoul.ts'
import { CemingTrigramStack } from './CemingTrigramStack.tsx'
import { CemingYaoRow } from './CemingYaoRow.tsx'
import { CEMING_CAST_PHASES, type CemingCastPhase } from './cemingCastPhases.ts'
import { type CemingRow, cemingBenRows, cemingBianRows } from './cemingRows.ts'
import { StrokeCards } from './StrokeCards.tsx'
import { TRIGRAM_RING_SVG } from './trigramRing.ts'

interface CemingCastScreenProps {
  soul: CemingSoul
  phase: CemingCastPhase
  /** Nothing for the last phase. */
  lastsMs?: number
}

/** A name is counted into strokes, the strokes make two trigrams, and those a hexagram. */
export function CemingCastScreen({ soul, phase, lastsMs }: CemingCastScreenProps) {
  // The capital letter matters: JSX takes a lowercase tag for an HTML element and not for a
  // component.
  const Phase = PHASES[phase]
  // `key={phase}` mounts a new page for each phase, so the entrance animations start afresh even
  // where two phases share their markup.
  return (
    <div className="tv-cast-ground absolute inset-0" {...testIdProps('name-cast')}>
      <RitualRail
        steps={CEMING_CAST_PHASES}
        index={CEMING_CAST_PHASES.indexOf(phase)}
        className="text-[rgba(214,178,120,.92)]"
        testId="name-cast-progress"
      />
      <CastPage key={phase} lastsMs={lastsMs}>
        <Phase {...soul} />
      </CastPage>
    </div>
  )
}

/**
 * The heading, the name and the closing words enter at 0, 0.12 and 0.32. `name.length` counts the
 * whole name here, not a single tile as on the confirm screen.
 */
function QiPhase({ name }: CemingSoul) {
  return (
    <div className="flex h-full flex-col items-center justify-center px-(--tv-ritual-page-x) pb-24 text-center">
      <div className="relative mb-36 flex size-190 items-center justify-center">
        <img src={TRIGRAM_RING_SVG} alt="" className="nc-spin-rev absolute inset-0 size-full" />
        <TaijiSpinner size={72} spinSeconds={3.4} />
      </div>
      <p className="nc-rise font-body text-12 text-ink-faint tracking-[0.2em]">名 字 解 读</p>
      <h1
        className={classNames(
          'nc-rise wrap-anywhere mt-12 text-balance font-brush text-ink leading-[1.3]',
          name.length > LONG_NAME ? 'text-24' : 'text-34 tracking-[0.12em]',
        )}
        style={startAfter(0.12)}
        {...testIdProps('name-cast-name')}
      >
        {name}
      </h1>
      <p
        className="nc-rise mt-18 font-brush text-18 text-amber-warm"
        style={startAfter(0.32)}
        {...testIdProps('name-cast-qi')}
      >
        <GlowingText>起 卦</GlowingText>
      </p>
    </div>
  )
}

/**
 * The cards are dealt in steps of 0.46, and the phase lasts 460 ms longer for each character.
 * Three characters give 2580 ms, with the last card starting at 0.92. Change one of the two
 * numbers only together with the other.
 */
const StrokesPhase = ({ chars }: CemingSoul) => (
  <TitledCast testId="name-cast-title" title="数 笔 画">
    <StrokeCards chars={chars} />
  </TitledCast>
)

/**
 * Shows how the upper trigram comes about, one row for each line, and then its name.
 */
const BenPhase = (soul: CemingSoul) => (
  <TitledCast testId="name-cast-title" title="取 本 命 卦">
    <TrigramRows rows={cemingBenRows(soul)} tid="name-cast-ben" />
    <TrigramResult tid="name-cast-benkey">{`本命 · ${withImage(soul.benKey, soul.benImg)}`}</TrigramResult>
  </TitledCast>
)

/**
 * The same layout as for the upper trigram, but the title carries the age, because the middle line
 * of this trigram follows it.
 */
const BianPhase = (soul: CemingSoul) => (
  <TitledCast testId="name-cast-title" title={`${soul.age} 岁 · 变 中 爻`}>
    <TrigramRows rows={cemingBianRows(soul)} tid="name-cast-bian" />
    <TrigramResult tid="name-cast-biankey">{`变 · ${withImage(soul.bianKey, soul.bianImg)}`}</TrigramResult>
  </TitledCast>
)

/**
 * Lines are numbered from the bottom, so 3 to 5 form the upper trigram and stand first. The last
 * of them starts at 0.25 + 0.16 × 5 = 1.05, and the name of the hexagram waits until 1.5 to come
 * after it. Without readable lines both stacks are left out, but the name still appears.
 */
const HexPhase = (soul: CemingSoul) => (
  <TitledCast testId="name-cast-title" title="合 卦" eyebrow="本命 + 变卦 · 合成此卦">
    {soul.lines.length > 0 && (
      <div className="mb-32 flex flex-col gap-18" {...testIdProps('name-cast-hexstack')}>
        <CemingTrigramStack idxs={[3, 4, 5]} soul={soul} name={`本命 ${soul.benKey}`} meaning="天生本相" />
        <CemingTrigramStack idxs={[0, 1, 2]} soul={soul} name={`变 ${soul.bianKey}`} meaning="此程之变" />
      </div>
    )}
    <div className="nc-fade-in flex flex-col items-center gap-16" style={startAfter(1.5)}>
      <p
        className="font-brush text-36 text-ink leading-[1.3] tracking-[0.12em]"
        {...testIdProps('name-cast-hexname')}
      >
        <GlowingText>{soul.hexName}</GlowingText>
      </p>
      {soul.trendTag && (
        <p
          className="rounded-full border border-amber-warm/50 px-16 py-6 font-body text-13 text-amber-warm"
          {...testIdProps('name-cast-trend')}
        >
          {soul.trendTag}
        </p>
      )}
    </div>
  </TitledCast>
)

/**
 * Needs an entry for every phase. It has to stand below the phase components, since those declared
 * with `const` can't be read before their own line has run.
 */
const PHASES = { qi: QiPhase, strokes: StrokesPhase, ben: BenPhase, bian: BianPhase, hex: HexPhase }

/**
 * With no rows this yields `false`, which React renders as nothing. `yao` is the key, so it must
 * differ between the rows of one trigram.
 */
const TrigramRows = ({ rows, tid }: { rows: readonly CemingRow[]; tid: string }) =>
  rows.length > 0 && (
    <div className="flex flex-col gap-20" {...testIdProps(`${tid}-rows`)}>
      {rows.map((row, index) => (
        <CemingYaoRow key={row.yao} row={row} i={index} tid={`${tid}-${index}`} />
      ))}
    </div>
  )

const TrigramResult = ({ children, tid }: { children: string; tid: string }) => (
  <p
    className="nc-rise mt-36 font-brush text-24 text-amber-warm tracking-[0.06em]"
    style={startAfter(0.5)}
    {...testIdProps(tid)}
  >
    <GlowingText>{children}</GlowingText>
  </p>
)

/**
 * Leaves out the brackets where there is no image: 乾 with 天 gives 乾（天）, and with an empty text
 * just 乾.
 */
const withImage = (trigram: string, image: string) => (image ? `${trigram}（${image}）` : trigram)
