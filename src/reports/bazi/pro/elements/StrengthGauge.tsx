/*
 * Places the day master on a bar that runs from weak to strong, with the verdict and its reason
 * written below. dayMasterStrength weighs the chart against the report and supplies the position,
 * the label and whether the judgement is deferred; this component just draws the result.
 */
import { useThemeColor } from '@/reports/kit/useThemeColor.ts'
import { classNames } from '@/ui/classNames.ts'
import { wuxingHex } from '@/ui/tokens/wuxing.ts'
import type { BirthChart, MingshuReportBody } from '../../data/MingshuReportData.ts'
import { dayMasterStrength } from './dayMasterStrength.ts'

interface StrengthGaugeProps {
  chart: BirthChart
  report: MingshuReportBody
}

export function StrengthGauge({ chart, report }: StrengthGaugeProps) {
  const themed = useThemeColor()
  // position is a percentage of the bar's width, from 0 at 身弱 to 100 at 身强.
  const { label, position, isDeferred, deferredNote } = dayMasterStrength(chart, report.wangShuai)
  const { reason } = report.wangShuai
  const bar = [wuxingHex.shui, '#ddd3ca', wuxingHex.huo].map(themed)
  // A deferred judgement shows 存疑 in faint ink above the bar, while the paragraph below still
  // gives the label and the note.
  const mark = isDeferred ? '存疑' : label
  // Chinese characters are as wide as the type is high: a mark at the end of the bar stays above it.
  const halfMark = `${mark.length / 2}em`
  // The knob follows position exactly, but the mark above it is clamped by half its own width. 存疑
  // has two characters, so halfMark is 1em: at position 0 its centre stops 1em from the left end,
  // and at 100 as far from the right.
  return (
    <div>
      <div className="select-none text-12">
        <div className="flex justify-between">
          <span className="text-wuxing-shui">身弱</span>
          <span className="text-ink-faint">中和</span>
          <span className="text-wuxing-huo">身强</span>
        </div>
        <div
          className="relative mt-34 h-8 rounded-full"
          style={{ background: `linear-gradient(90deg, ${bar.join(', ')})` }}
        >
          <span
            className={classNames(
              '-translate-x-1/2 absolute bottom-full mb-8 whitespace-nowrap font-bold',
              isDeferred ? 'text-ink-faint' : 'text-cinnabar',
            )}
            style={{ left: `clamp(${halfMark}, ${position}%, 100% - ${halfMark})` }}
          >
            {mark}
          </span>
          <span
            className={classNames(
              '-translate-1/2 absolute top-1/2 size-16 rounded-full border-3 bg-white',
              isDeferred ? 'border-ink-faint' : 'border-cinnabar',
            )}
            style={{ left: `${position}%` }}
          />
        </div>
      </div>
      <p className="tv-prose mt-20 text-16 leading-[1.85]">
        {label && <strong>{label}</strong>}
        {deferredNote && <span className="text-ink-faint"> {deferredNote}</span>}
        {reason && ` ${reason}`}
      </p>
    </div>
  )
}
