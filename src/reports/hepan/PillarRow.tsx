/*
 * Draws one person's pillars as a row of equal cells beside a vertical name. The row decides by
 * position which cell is the day, and the cell turns that and its text into label, border and
 * colours. The order of the pillars therefore matters more than their labels.
 */
import { classNames } from '@/ui/classNames.ts'
import { symbolColor } from '../kit/symbolColor.ts'
import { useThemeColor } from '../kit/useThemeColor.ts'
import type { HepanPillar } from './HepanReportData.ts'

/**
 * Further entries are cut off; a shorter list simply gives fewer cells, with no placeholders.
 */
const PILLAR_COUNT = 4
/**
 * Counted from zero, so this is the third pillar of year, month, day and hour.
 */
const DAY_PILLAR = 2

interface PillarRowProps {
  name: string
  isHighlighted?: boolean
  pillars: readonly HepanPillar[]
}

/** One person's chart, with their name beside it from top to bottom. */
export const PillarRow = ({ name, isHighlighted, pillars }: PillarRowProps) => (
  <div className="flex select-none items-stretch gap-8">
    <div className="flex w-26 shrink-0 items-center justify-center pt-20">
      <span
        className={classNames(
          'max-h-76 truncate font-bold text-14 leading-none tracking-[0.1875rem] [writing-mode:vertical-rl]',
          isHighlighted && 'text-report-accent',
        )}
      >
        {name}
      </span>
    </div>
    {pillars.slice(0, PILLAR_COUNT).map((pillar, place) => (
      // biome-ignore lint/suspicious/noArrayIndexKey: a pillar is known by its place
      <PillarCell key={place} pillar={pillar} isDay={place === DAY_PILLAR} />
    ))}
  </div>
)

/**
 * The day's cell shows a fixed label in place of its own. A null or empty gz gives a dashed box
 * with 时辰未知 instead of characters. Array.from splits the text by code points, so 甲子 becomes 甲
 * above 子, each coloured by its own symbol.
 */
function PillarCell({ pillar: { label, gz }, isDay }: { pillar: HepanPillar; isDay: boolean }) {
  const remap = useThemeColor()
  // A day pillar without text keeps its special label but not the accent colour.
  const isAccented = isDay && Boolean(gz)
  return (
    <div className="flex flex-1 flex-col gap-6">
      <p
        className={classNames(
          'whitespace-nowrap text-center text-11 leading-[1.3]',
          isAccented ? 'font-semibold text-report-accent' : 'text-ink-faint',
        )}
      >
        {isDay ? '日·命主' : label}
      </p>
      <div
        className={classNames(
          'flex flex-1 flex-col items-center justify-center rounded-10 border py-7',
          !gz && 'border-hair border-dashed text-12 text-ink-faint leading-[1.6]',
          gz && (isDay ? 'border-report-accent/45 bg-report-accent/6' : 'border-hair-soft bg-paper/50'),
        )}
      >
        {gz ? (
          Array.from(gz).map((character, place) => (
            <span
              // biome-ignore lint/suspicious/noArrayIndexKey: stem above branch
              key={place}
              className="font-bold font-kai text-21 leading-[1.3]"
              style={{ color: remap(symbolColor(character)) }}
            >
              {character}
            </span>
          ))
        ) : (
          <>
            <span>时辰</span>
            <span>未知</span>
          </>
        )}
      </div>
    </div>
  )
}
