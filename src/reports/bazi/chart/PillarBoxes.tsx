/*
 * Draws one box for each pillar in the order of `PILLAR_KEYS`, with the label on top and the stem
 * above the branch. The day's box is set apart by its border, tint and bold label, while the
 * characters are styled alike in all four and coloured by symbol.
 */
import { symbolColor } from '@/reports/kit/symbolColor.ts'
import { useThemeColor } from '@/reports/kit/useThemeColor.ts'
import { classNames } from '@/ui/classNames.ts'
import { PILLAR_KEYS, type PillarKey } from '../data/MingshuReportData.ts'

/**
 * Typed by `PillarKey`, so a key added to `PILLAR_KEYS` won't compile until it has a label here.
 */
const PILLAR_LABELS: Record<PillarKey, string> = {
  year: '年柱',
  month: '月柱',
  day: '日 · 日主',
  time: '时柱',
}

/** The four pillars side by side; the day's is the person's own. */
export function PillarBoxes({ pillars }: { pillars: Record<PillarKey, { gan: string; zhi: string }> }) {
  // Hooks can't be called inside the loops below, so it is called once here, and the function it
  // returns is applied to each character's colour.
  const themed = useThemeColor()
  return (
    <div className="flex select-none gap-8">
      {PILLAR_KEYS.map(key => {
        const isDay = key === 'day'
        // The two characters take their keys from their place, not their text: place 0 is the
        // stem, place 1 the branch.
        return (
          <div
            key={key}
            className={classNames(
              'flex flex-1 flex-col items-center rounded-10 border pt-8 pb-10',
              isDay ? 'border-report-accent/45 bg-report-accent/6' : 'border-hair-soft bg-paper/50',
            )}
          >
            <span
              className={classNames(
                'mb-6 whitespace-nowrap font-body text-11',
                isDay ? 'font-bold text-report-accent' : 'text-ink-faint',
              )}
            >
              {PILLAR_LABELS[key]}
            </span>
            {[pillars[key].gan, pillars[key].zhi].map((character, place) => (
              <span
                key={place === 0 ? 'gan' : 'zhi'}
                className="font-bold font-kai text-22 leading-[1.3]"
                style={{ color: themed(symbolColor(character)) }}
              >
                {character}
              </span>
            ))}
          </div>
        )
      })}
    </div>
  )
}
