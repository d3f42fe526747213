import { testIdProps } from '@/ui/testIdProps.ts'
import type { GuanxiangStructuredReport } from '../data/GuanxiangReportData.ts'
import { mountElevationLabel } from '../data/guanxiangVocabulary.ts'

export const GuanxiangPalmMounts = ({ mounts }: { mounts: GuanxiangStructuredReport['palmMounts'] }) => (
  <div className="flex flex-wrap gap-8" {...testIdProps('guanxiang.report.palm-mounts')}>
    {mounts.map(({ mount, elevation }, index) => (
      <div
        // biome-ignore lint/suspicious/noArrayIndexKey: a mount may come twice
        key={index}
        className="min-w-84 flex-1 rounded-10 border border-hair-soft bg-paper-card px-10 py-12 text-center"
        {...testIdProps(`guanxiang.report.palm-mount.${mount}`)}
      >
        <p className="font-brush text-17 text-cinnabar leading-[1.3]">{mount}</p>
        <p className="mt-4 text-13 text-ink-soft">{mountElevationLabel[elevation]}</p>
      </div>
    ))}
  </div>
)

export const GuanxiangMainLines = ({ lines }: { lines: GuanxiangStructuredReport['mainLines'] }) => (
  <div
    className="flex flex-col divide-y divide-hair-soft rounded-14 border border-hair-soft bg-paper-card px-16"
    {...testIdProps('guanxiang.report.main-lines')}
  >
    {lines.map(({ line, note, reading }, index) => (
      <div
        // biome-ignore lint/suspicious/noArrayIndexKey: a line may come twice
        key={index}
        className="py-14"
        {...testIdProps(`guanxiang.report.main-line.${line}`)}
      >
        <p className="flex items-baseline gap-10 text-14 text-ink-soft leading-[1.6]">
          <span className="shrink-0 rounded-full bg-cinnabar-soft px-9 py-3 text-13 text-cinnabar-d leading-[1.4]">
            {line}线
          </span>
          {note}
        </p>
        {reading && (
          <p
            className="tv-prose mt-8 text-15 leading-[1.75]"
            {...testIdProps(`guanxiang.report.main-line-reading.${line}`)}
          >
            {reading}
          </p>
        )}
      </div>
    ))}
  </div>
)
