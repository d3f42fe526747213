/*
 * Renders the two palm-only parts of a structured report, the mounts as a wrapping row of tiles
 * and the main lines as a list of readings.
 */
import { testIdProps } from '@/ui/testIdProps.ts'
import type { GuanxiangStructuredReport } from '../data/GuanxiangReportData.ts'
import { mountElevationLabel } from '../data/guanxiangVocabulary.ts'
import { PartReadings } from './PartReadings.tsx'

/**
 * Tiles share the width of a row and wrap once they would get narrower than their minimum. The key
 * is the position, while the test id uses the mount's name, so a repeated mount repeats the id.
 */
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

/**
 * Renames `line` to `part`, passes the other fields on untouched and lets `PartReadings` append 线
 * to each name. The `tid` is singular because the list adds an "s" to it for its own id.
 */
export const GuanxiangMainLines = ({ lines }: { lines: GuanxiangStructuredReport['mainLines'] }) => (
  <PartReadings
    parts={lines.map(({ line, ...seen }) => ({ part: line, ...seen }))}
    unit="线"
    tid="guanxiang.report.main-line"
  />
)
