/*
 * Draws the recap of a search for good days: the event, the searched period and a row of day
 * tiles, all inside RecapFrame. The data comes ready from parseZeshiRecap, which passes on three
 * days at most. ZeshiRecapCard tells each tile whether it is the first, and the tile needs that
 * only where its day has no level.
 */
import { classNames } from '@/ui/classNames.ts'
import type { ZeshiRecap, ZeshiRecapDay } from './parseZeshiRecap.ts'
import { type RecapCardProps, RecapFrame } from './RecapFrame.tsx'

/**
 * A search without any day is still a valid recap, so an empty list gets a sentence in place of
 * the tiles. Without a readable period the line under the event falls back to a fixed text.
 */
export const ZeshiRecapCard = ({ data, ...card }: RecapCardProps & { data: ZeshiRecap }) => (
  <RecapFrame kind="zeshi" tid="chat.zeshi-recap" {...card}>
    <span className="font-brush text-17 text-ink">择时</span>
    <div className="mt-8 flex items-center justify-between gap-10">
      <div className="min-w-0 font-chat">
        <p className="truncate font-medium text-16 text-ink">{data.event}</p>
        <p className="mt-2 text-12 text-ink-soft tabular-nums">{data.windowText ?? '三日速览'}</p>
      </div>
      <span className="flex size-36 shrink-0 -rotate-12 items-center justify-center rounded-full border border-cinnabar font-brush text-18 text-cinnabar">
        择
      </span>
    </div>
    <div className="mt-14 flex gap-6">
      {data.recommendations.map((day, index) => (
        <ZeshiDayTile key={day.date} day={day} isFirst={index === 0} />
      ))}
      {data.recommendations.length === 0 && (
        <p className="flex-1 text-balance rounded-12 border border-hair border-dashed px-10 py-14 text-center font-chat text-13 text-ink-soft">
          这段没有特别合适的日子
        </p>
      )}
    </div>
  </RecapFrame>
)

function ZeshiDayTile({ day, isFirst }: { day: ZeshiRecapDay; isFirst: boolean }) {
  const { dayText, week, gz, line, timeText, level } = day
  // A level outranks the position, and each tile is judged by itself: with 吉, 上吉 and no level,
  // only the second is highlighted. With no levels at all it is the first, labelled 首选, and the
  // rest get 可选. Several days of 上吉 are all highlighted.
  const isBest = level ? level === '上吉' : isFirst
  return (
    <div
      className={classNames(
        'flex min-w-0 flex-1 flex-col items-center gap-3 rounded-12 border px-2 py-10 text-center font-chat text-11 text-ink-soft leading-[1.5]',
        isBest ? 'border-cinnabar' : 'border-hair',
      )}
    >
      <span className="text-17 text-ink tabular-nums leading-[1.3]">{dayText}</span>
      {gz ? (
        <span className="break-keep">
          {gz}日 · 周{week}
        </span>
      ) : (
        <span>
          周{week} · {line}
        </span>
      )}
      {timeText && <span>{timeText}</span>}
      <span
        className={classNames(
          'mt-2 rounded-full px-8 py-1',
          isBest ? 'bg-cinnabar text-on-fill' : 'bg-paper-2 text-ink-soft',
        )}
      >
        {level ?? (isFirst ? '首选' : '可选')}
      </span>
    </div>
  )
}
