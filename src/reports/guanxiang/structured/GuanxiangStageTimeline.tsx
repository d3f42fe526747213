import { classNames } from '@/ui/classNames.ts'
import { Phrases } from '@/ui/Phrases.tsx'
import { testIdProps } from '@/ui/testIdProps.ts'
import type { LifeStage } from '../data/GuanxiangReportData.ts'
import { stagePhaseLabel } from '../data/guanxiangVocabulary.ts'

/** A life from left to right; the present stage is filled in. */
export const GuanxiangStageTimeline = ({ stages }: { stages: readonly LifeStage[] }) => (
  <ol className="mt-16 flex" {...testIdProps('guanxiang.report.dim.stages')}>
    {stages.map(({ phase, stageLabel, desc, current }, index) => (
      // biome-ignore lint/suspicious/noArrayIndexKey: a phase may come twice
      <li key={index} className="group flex min-w-0 flex-1 flex-col items-center text-center">
        <span className="flex w-full items-center">
          <span className="h-px flex-1 bg-gold/40 group-first:invisible" />
          <span
            className={classNames(
              'size-11 rounded-full border-[1.5px]',
              current ? 'border-cinnabar bg-cinnabar' : 'border-gold bg-paper-card',
            )}
          />
          <span className="h-px flex-1 bg-gold/40 group-last:invisible" />
        </span>
        <span className="mt-8 text-12 text-ink-faint leading-[1.4]">{stageLabel}</span>
        <span
          className="mt-6 rounded-full bg-cinnabar/8 px-9 py-3 text-12 text-cinnabar-d leading-[1.4]"
          {...testIdProps(`guanxiang.report.dim.stage.pill.${phase}`)}
        >
          {stagePhaseLabel[phase]}
        </span>
        <span className="mt-8 px-4 text-13 text-ink-soft leading-[1.6]">
          <Phrases>{desc}</Phrases>
        </span>
      </li>
    ))}
  </ol>
)
