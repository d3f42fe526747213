/*
 * Lets the scanned days run through a page that holds five rows. A timed sequence moves the
 * position forward, the rendered slice ends at that position, and a layout effect turns the jump
 * of a full page into a glide. Each row shows date, day sign, note and verdict.
 */
import { useLayoutEffect, useRef } from 'react'
import { prefersStillness } from '@/pagestack/prefersStillness.ts'
import { shortDayLabel } from '@/shared/isoDate.ts'
import { entriesOf } from '@/shared/looseFields.ts'
import type { ZeshiResult } from '@/shared/zeshi/ZeshiResult.ts'
import { classNames } from '@/ui/classNames.ts'
import { testIdProps } from '@/ui/testIdProps.ts'
import { useTimedSequence } from '../../kit/useTimedSequence.ts'
import { ZeshiPhaseHeading, ZeshiPhaseRule } from './phaseTexts.tsx'

/**
 * Also longer than the 300 ms glide below, so one glide is over before the next row is due.
 */
const ZESHI_SCAN_STEP_MS = 470
/**
 * Five rows of 48 fill the page height of 240. From position 5 on a sixth row is rendered, and the
 * negative margin of 48 hides the oldest; these sizes must change together.
 */
const VISIBLE_ROWS = 5

/** The days pass by, one after the other. */
export function ZeshiScanPhase({ scan }: ZeshiResult) {
  const days = entriesOf(scan)
  // One delay per step between two days, so six days take five. The first day needs none, and an
  // empty scan gives an empty sequence.
  const position = useTimedSequence(
    days.slice(1).map(() => ZESHI_SCAN_STEP_MS),
    () => {},
  )
  const rows = useRef<HTMLDivElement>(null)
  // Once the page is full its rows move up instead of jumping.
  useLayoutEffect(() => {
    const row = rows.current?.lastElementChild
    // At positions 0 to 4 the new row fits below the others and nothing has to move.
    if (position < VISIBLE_ROWS || !row || prefersStillness()) return
    // The layout has already shifted up by one row, so the rows start one row height lower and
    // glide to their real place. A layout effect does this before the browser paints; a plain
    // effect could let the jump show first.
    rows.current?.animate([{ transform: `translateY(${row.clientHeight}px)` }, { transform: 'none' }], {
      duration: 300,
      easing: 'ease-out',
    })
  }, [position])

  return (
    <>
      <ZeshiPhaseHeading serial="工 序 二" title="逐 日 查 书" />
      <div className="zs-scan-page h-240 w-full max-w-336">
        {/* The oldest row is out of sight: it leaves in front of the user. */}
        <div ref={rows} className={position < VISIBLE_ROWS ? undefined : '-mt-48'}>
          {days.slice(Math.max(0, position - VISIBLE_ROWS), position + 1).map(day => (
            <ScanRow key={day.date} {...day} />
          ))}
        </div>
      </div>
      <ZeshiPhaseRule after={1.5}>合 则 取 · 忌 则 放</ZeshiPhaseRule>
    </>
  )
}

/**
 * 放 fades the whole row and 取 colours the verdict; a day without a verdict gets a dash.
 */
const ScanRow = ({ date, gz, note, verdict }: ZeshiResult['scan'][number]) => (
  <div className="zs-rise" {...testIdProps(`zeshi.cast.scan-row.${date}`)}>
    <div
      className={classNames(
        'flex h-48 items-center gap-12 border-hair border-b font-body text-14',
        verdict === '放' && 'opacity-42',
      )}
    >
      <span className="w-44 shrink-0 font-ui text-ink tabular-nums">{shortDayLabel(date)}</span>
      <span className="shrink-0 text-ink-soft">{gz}日</span>
      <span className="min-w-0 flex-1 truncate text-right text-13 text-ink-faint">{note}</span>
      <span
        className={classNames(
          'w-24 shrink-0 text-center font-brush text-20',
          verdict === '取' ? 'text-amber-warm' : 'text-ink-faint',
        )}
      >
        {verdict ?? '—'}
      </span>
    </div>
  </div>
)
