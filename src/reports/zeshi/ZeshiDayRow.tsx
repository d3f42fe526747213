import type { ReactNode } from 'react'
import { parseIsoDate, shortDayLabel } from '@/shared/isoDate.ts'
import type { ZeshiDay, ZeshiResult } from '@/shared/zeshi/ZeshiResult.ts'
import { classNames } from '@/ui/classNames.ts'
import { ZeshiSeal } from './ZeshiSeal.tsx'

interface ZeshiDayRowProps {
  day: ZeshiDay
  gran: ZeshiResult['gran']
  onFixBirth?: () => void
}

/** A recommended day: what the almanac says, what it means for the user, and its good hours. */
export function ZeshiDayRow({ day, gran, onFixBirth }: ZeshiDayRowProps) {
  const { book, you, level, badge } = day
  const times = goodTimes(day, gran)
  return (
    <div className="border-hair-soft py-16 not-first:border-t first:pt-2 last:pb-0">
      <DayLine
        {...day}
        seal={
          <>
            <ZeshiSeal level={level} />
            {badge && (
              <span className="whitespace-nowrap rounded-4 border border-report-accent/40 px-4 py-2 text-10 text-report-accent leading-[1.2]">
                书印·{badge}
              </span>
            )}
          </>
        }
      >
        <KeyedLine label="历">{book}</KeyedLine>
        {you && <KeyedLine label="你">{you}</KeyedLine>}
        {!you && onFixBirth && (
          <KeyedLine label="你">
            <button
              type="button"
              className="tap-area relative text-left text-report-accent"
              onClick={onFixBirth}
            >
              补全生辰，看这天和你四柱的关系 ›
            </button>
          </KeyedLine>
        )}
      </DayLine>
      {times.length > 0 && (
        <ul className="mt-12 flex flex-wrap gap-8 pl-82 text-12 leading-none">
          {times.map(({ name, text }, index) => (
            <li
              key={name + text}
              className={classNames(
                'rounded-full border px-10 py-6 tabular-nums',
                index === 0
                  ? 'border-report-accent/40 bg-report-accent/6 text-report-accent'
                  : 'border-hair-soft text-ink-soft',
              )}
            >
              <b className="font-brush">{name}</b>
              {text}
            </li>
          ))}
        </ul>
      )}
    </div>
  )
}

function goodTimes({ hours, half }: ZeshiDay, gran: ZeshiResult['gran']) {
  if (gran === 'hour') {
    return hours.map(({ hourZhi, time, god }) => ({ name: `${hourZhi}时`, text: ` ${time} · ${god}` }))
  }
  return gran === 'half' && half ? [{ name: half, text: '' }] : []
}

/** The day that the user had in mind. */
export function ZeshiCandidateRow({ candidate }: { candidate: NonNullable<ZeshiResult['cand']> }) {
  const { date, rec, line, line2, timeLine, level } = candidate
  return (
    <DayLine
      date={date}
      gz={rec?.gz || '—'}
      lunar={rec?.lunar || '历书候选日'}
      seal={<ZeshiSeal level={level} />}
    >
      {line && <p>{line}。</p>}
      {line2 && <p className="font-bold">{line2}。</p>}
      {timeLine && <p>{timeLine}。</p>}
    </DayLine>
  )
}

interface DayLineProps {
  date: string
  gz: string
  lunar: string
  seal: ReactNode
  children: ReactNode
}

const DayLine = ({ date, gz, lunar, seal, children }: DayLineProps) => (
  <div className="flex gap-10">
    <div className="w-72 shrink-0 select-none break-keep text-11 text-ink-faint leading-[1.6]">
      <p className="mb-4 font-bold text-22 text-ink leading-none tabular-nums">{shortDayLabel(date)}</p>周
      {parseIsoDate(date)?.week ?? '—'} · {gz}日
      <br />
      {lunar}
    </div>
    <div className="tv-prose flex min-w-0 flex-1 flex-col gap-6 text-left text-13.5 leading-[1.7]">
      {children}
    </div>
    <div className="flex shrink-0 select-none flex-col items-center gap-8">{seal}</div>
  </div>
)

const KeyedLine = ({ label, children }: { label: string; children: ReactNode }) => (
  <div className="flex gap-6">
    <span className="select-none text-12 text-ink-ghost leading-[1.9125]">{label}</span>
    <p className="min-w-0">{children}</p>
  </div>
)
