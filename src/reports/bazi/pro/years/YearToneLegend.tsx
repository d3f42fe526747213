/*
 * Explains the year colours with one dot and label for each entry of YEAR_TONES, in that order,
 * taken from the same palette that colours the cards and the trend.
 */
import { useThemeColor } from '@/reports/kit/useThemeColor.ts'
import { YEAR_TONES } from '../../data/MingshuReportData.ts'
import { YEAR_TONE_PALETTE } from './yearTones.ts'

export function YearToneLegend() {
  const themed = useThemeColor()
  return (
    <span className="flex gap-10 font-ui text-11 text-ink-faint leading-none">
      {YEAR_TONES.map(tone => {
        const { dot, label } = YEAR_TONE_PALETTE[tone]
        return (
          <span key={tone} className="flex items-center gap-4">
            <span className="size-6 rounded-full" style={{ background: themed(dot) }} />
            {label}
          </span>
        )
      })}
    </span>
  )
}
