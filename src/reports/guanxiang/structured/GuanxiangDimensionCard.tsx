/*
 * Shows one dimension of a structured report: its glyph and name, its conclusion, and below them
 * either a timeline of life stages or a row of feature words.
 */
import { testIdProps } from '@/ui/testIdProps.ts'
import type { GuanxiangDimension } from '../data/GuanxiangReportData.ts'
import { dimensionGlyph } from '../data/guanxiangVocabulary.ts'
import { GuanxiangStageTimeline } from './GuanxiangStageTimeline.tsx'

export function GuanxiangDimensionCard({ dim }: { dim: GuanxiangDimension }) {
  const { key, name, conclusion, featureWords, stages } = dim
  // Both conditions count. Stages on a dimension with another key are ignored, and a 'stages'
  // dimension with an empty list falls back to its feature words. With three stages and two words,
  // only the timeline appears.
  const hasTimeline = key === 'stages' && stages.length > 0
  // The feature words serve as React keys, so they have to differ within one dimension.
  return (
    <div
      className="relative overflow-clip rounded-14 border border-hair-soft bg-paper-card py-16 pr-16 pl-20"
      {...testIdProps(`guanxiang.report.dim.${key}`)}
    >
      <span className="absolute inset-y-0 left-0 w-3 bg-gold" />
      <h3 className="flex select-none items-center gap-10 font-semibold text-16">
        <span className="flex size-30 items-center justify-center rounded-8 bg-gold/16 font-brush text-17 text-member-gold-ink leading-none">
          {dimensionGlyph[key]}
        </span>
        {name}
      </h3>
      <p className="tv-prose mt-10 text-15 leading-[1.75]">{conclusion}</p>
      {hasTimeline && <GuanxiangStageTimeline stages={stages} />}
      {!hasTimeline && featureWords.length > 0 && (
        <div className="mt-12 flex flex-wrap gap-6" {...testIdProps('guanxiang.report.dim.feat')}>
          {featureWords.map(word => (
            <span
              key={word}
              className="rounded-full bg-cinnabar/8 px-9 py-4 text-12 text-cinnabar-d leading-[1.3]"
            >
              {word}
            </span>
          ))}
        </div>
      )}
    </div>
  )
}
