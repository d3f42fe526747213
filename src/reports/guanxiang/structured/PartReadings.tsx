import { testIdProps } from '@/ui/testIdProps.ts'

interface PartReadingsProps {
  parts: readonly { part: string; note?: string; reading?: string }[]
  /** Ends each name. */
  unit?: string
  /** Of one part. */
  tid: string
}

/** What single parts of a face or palm look like and mean, one below the other. */
export const PartReadings = ({ parts, unit, tid }: PartReadingsProps) => (
  <div
    className="flex flex-col divide-y divide-hair-soft rounded-14 border border-hair-soft bg-paper-card px-16"
    {...testIdProps(`${tid}s`)}
  >
    {parts.map(({ part, note, reading }, index) => (
      // biome-ignore lint/suspicious/noArrayIndexKey: a part may come twice
      <div key={index} className="py-14" {...testIdProps(`${tid}.${part}`)}>
        <p className="flex items-baseline gap-10 text-14 text-ink-soft leading-[1.6]">
          <span className="shrink-0 rounded-full bg-cinnabar-soft px-9 py-3 text-13 text-cinnabar-d leading-[1.4]">
            {part}
            {unit}
          </span>
          {note}
        </p>
        {reading && (
          <p className="tv-prose mt-8 text-15 leading-[1.75]" {...testIdProps(`${tid}-reading.${part}`)}>
            {reading}
          </p>
        )}
      </div>
    ))}
  </div>
)
