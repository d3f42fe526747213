/*
 * Draws a short word as a rounded pill; the tone picks both background and text colour from the
 * shared palette, and each passes through the theme before use.
 */
import { useThemeColor } from '@/reports/kit/useThemeColor.ts'
import type { YearTone } from '../../data/MingshuReportData.ts'
import { YEAR_TONE_PALETTE } from './yearTones.ts'

/** A word that is good, even or bad for somebody. */
export function TonePill({ tone, text }: { tone: YearTone; text: string }) {
  const themed = useThemeColor()
  const { tagBg, tagFg } = YEAR_TONE_PALETTE[tone]
  return (
    <span
      className="select-none rounded-full px-9 py-3 font-ui text-12 leading-[1.3]"
      style={{ background: themed(tagBg), color: themed(tagFg) }}
    >
      {text}
    </span>
  )
}
