/*
 * Plays the match of two charts as five timed pages. One table holds the words, length and
 * component of each page, the timed sequence gives an index into it, and the chosen component gets
 * the whole cast spread as its props.
 */
import { testIdProps } from '@/ui/testIdProps.ts'
import { CastPage, TitledCast } from '../../kit/CastPage.tsx'
import { RitualRail } from '../../kit/RitualRail.tsx'
import { useTimedSequence } from '../../kit/useTimedSequence.ts'
import type { HepanCast } from './HepanCast.ts'
import { HepanAnglesStep, HepanRelationsStep } from './HepanPictureSteps.tsx'
import { HepanPairsStep, HepanPillarsStep } from './HepanPillarSteps.tsx'
import { HepanSupplyStep } from './HepanSupplyStep.tsx'

const HEPAN_CAST_STEPS = [
  { eyebrow: '工 序 一', title: '排 盘 · 四柱定位', ms: 2400, Content: HepanPillarsStep },
  { eyebrow: '工 序 二', title: '柱 对 柱 互 参', ms: 2300, Content: HepanPairsStep },
  { eyebrow: '工 序 三', title: '查 合 冲', ms: 2200, Content: HepanRelationsStep },
  { eyebrow: '工 序 四', title: '验 用 神 互 补', ms: 1900, Content: HepanSupplyStep },
  { eyebrow: '工 序 五', title: '分 角 度 定 星', ms: 2500, Content: HepanAnglesStep },
] as const
/** The stars stay a moment longer. */
const LAST_LOOK_MS = 650

/** Two charts are matched, step by step. The last one stays in sight while the room fades. */
export function HepanCastScreen({ cast, onDone }: { cast: HepanCast; onDone: () => void }) {
  // Six lengths for five steps: 2400 + 2300 + 2200 + 1900 + 2500 + 650 makes 11950 ms in all.
  const index = useTimedSequence([...HEPAN_CAST_STEPS.map(({ ms }) => ms), LAST_LOOK_MS], onDone)
  // The literal 4 has to move with the length of the table, as the closing look falls back to this
  // step.
  const lastStep = HEPAN_CAST_STEPS[4]
  // Index 5 finds no step, so the fifth stays, and the rail, which goes by the step found, stays
  // at 4 too.
  const step = HEPAN_CAST_STEPS[index] ?? lastStep
  // The title is also the key of the page: each has to differ, or two steps would share one
  // mounted page.
  const { eyebrow, title, ms, Content } = step
  return (
    <div className="tv-cast-ground absolute inset-0" {...testIdProps('hepan-cast')}>
      <RitualRail
        steps={HEPAN_CAST_STEPS.map(one => one.title)}
        index={HEPAN_CAST_STEPS.indexOf(step)}
        className="text-[rgba(214,178,120,.92)]"
        testId="hepan-cast-progress"
      />
      <CastPage key={title} lastsMs={step === lastStep ? undefined : ms}>
        <TitledCast eyebrow={eyebrow} title={title} testId="hepan-cast-title">
          <Content {...cast} />
        </TitledCast>
      </CastPage>
    </div>
  )
}
