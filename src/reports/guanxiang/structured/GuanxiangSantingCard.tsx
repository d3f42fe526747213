/*
 * Draws the proportions of a face as one horizontal bar, with a readout above it and an optional
 * legend and tags below. The weights of the segments are summed first, and each segment then takes
 * its part of that sum as its width. Name and colour of a segment come from a fixed table by
 * court, while the other texts come from the report.
 */
import { InfoTip } from '@/ui/layers/InfoTip.tsx'
import { Phrases } from '@/ui/Phrases.tsx'
import { testIdProps } from '@/ui/testIdProps.ts'
import type { Santing } from '../data/GuanxiangReportData.ts'
import { type FaceCourt, GUANXIANG_INFO_TEXTS } from '../data/guanxiangVocabulary.ts'

/**
 * Typed as a full record, so a court added to `FaceCourt` doesn't compile until it has a name and
 * a colour here.
 */
const SANTING_ZONES: Readonly<Record<FaceCourt, { name: string; color: string }>> = {
  upper: { name: '上庭', color: '#b5563f' },
  mid: { name: '中庭', color: '#c9a05a' },
  lower: { name: '下庭', color: '#6f8a6a' },
}

/** The three courts side by side, each as wide as its share of the face. */
export function GuanxiangSantingCard({
  santing: { readout, segments, legend, plainTags },
}: {
  santing: Santing
}) {
  // The weights are relative and needn't add up to 1 or 100: 1, 1 and 2 give a total of 4 and
  // widths of 25%, 25% and 50%. If the sum is 0, the total becomes 1, so that the widths are 0%
  // and not the NaN% of 0 / 0.
  const total = segments.reduce((sum, { weight }) => sum + weight, 0) || 1
  // Segment labels don't wrap and are clipped, so a very narrow court loses part of its text and
  // keeps its width. The legend's columns are equally wide and don't line up with the segments.
  // Legend titles and tags are React keys and have to be unique, while segments go by position.
  return (
    <div
      className="rounded-14 border border-hair-soft bg-paper-card px-16 py-16"
      {...testIdProps('guanxiang.report.santing')}
    >
      <div className="flex items-baseline gap-16">
        <h3 className="flex shrink-0 select-none items-center gap-6 font-semibold text-15">
          三庭
          <InfoTip lines={GUANXIANG_INFO_TEXTS.santing} align="left" tid="guanxiang.report.info.santing" />
        </h3>
        <p className="flex-1 text-right text-13 text-jade leading-[1.6]">
          <Phrases>{readout}</Phrases>
        </p>
      </div>
      <div
        className="mt-12 flex h-40 select-none overflow-clip rounded-full"
        {...testIdProps('guanxiang.report.santing.bar')}
      >
        {segments.map(({ part, stageLabel, weight }, index) => (
          <div
            // biome-ignore lint/suspicious/noArrayIndexKey: a court may come twice
            key={index}
            className="flex flex-col items-center justify-center gap-3 overflow-clip whitespace-nowrap text-13 text-white leading-none text-shadow-2xs"
            style={{ width: `${(weight / total) * 100}%`, background: SANTING_ZONES[part].color }}
          >
            {SANTING_ZONES[part].name}
            <span className="text-10">{stageLabel}</span>
          </div>
        ))}
      </div>
      {legend.length > 0 && (
        <div className="mt-12 flex gap-12 text-12 leading-[1.6]">
          {legend.map(({ title, note }) => (
            <p key={title} className="flex-1 text-balance text-center text-ink-faint">
              <span className="block font-semibold text-13 text-ink">{title}</span>
              {note}
            </p>
          ))}
        </div>
      )}
      {plainTags.length > 0 && (
        <div className="mt-14 flex flex-wrap gap-6" {...testIdProps('guanxiang.report.santing.tags')}>
          {plainTags.map(tag => (
            <span key={tag} className="rounded-full bg-paper-2 px-9 py-4 text-12 text-ink-soft leading-[1.3]">
              {tag}
            </span>
          ))}
        </div>
      )}
    </div>
  )
}
