/*
 * Edits a birth value on three or five wheels, depending on the granularity. The value and the
 * calendar yield the items and the selected index of each column, and these are translated to the
 * rows that the wheel shows, since an unset part is shown differently. A pick takes the way back:
 * its row becomes an index again, applyWheelPick works it into the value, and onChange hands the
 * result to the parent. Apart from a ref to the newest value, the component keeps nothing itself.
 */
import { useLayoutEffect, useRef } from 'react'
import type { BirthValue } from '@/shared/birth/BirthValue.ts'
import {
  applyWheelPick,
  BIRTH_WHEEL_LABELS,
  birthWheelColumns,
  birthWheelIndices,
} from '@/shared/birth/birthWheel.ts'
import {
  fromVisibleWheelIndex,
  toVisibleWheelIndex,
  visibleWheelOptions,
  WHEEL_PLACEHOLDER_TEXT,
  WHEEL_UNSET,
} from '@/shared/birth/wheelIndex.ts'
import { lunarDayName, lunarMonthName } from '@/shared/lunar/lunarNames.ts'
import type { Calendar } from '@/shared/Subject.ts'
import { pad2 } from '@/shared/values.ts'
import { WheelColumn } from './WheelColumn.tsx'
import { WHEEL_ROW_HEIGHT } from './wheelGeometry.ts'
import { wheelFadeMask, wheelSkin } from './wheelSkin.ts'

interface BirthWheelPickerProps {
  value: BirthValue
  onChange(value: BirthValue): void
  tone?: 'light' | 'dark'
  /**
   * 'day' leaves out the hour and the minute.
   */
  granularity?: 'minute' | 'day'
  calendar?: Calendar
}

/**
 * Indexed by column: year, month, day, hour, minute. The calendars differ only in how they write
 * the month and the day.
 */
const COLUMN_FORMATS: Record<Calendar, ((value: number) => string)[]> = {
  solar: [String, String, String, pad2, pad2],
  lunar: [String, lunarMonthName, lunarDayName, pad2, pad2],
}

const isPlaceholder = (item: number) => item === WHEEL_UNSET

/** A birth moment on wheels. A part that is not set yet shows 请选择 until its column is turned. */
export function BirthWheelPicker({
  value,
  onChange,
  tone = 'light',
  granularity = 'minute',
  calendar = 'solar',
}: BirthWheelPickerProps) {
  const options = { allowUnset: true, calendar }
  // Only the columns are cut to three; indices and parts keep their later entries, which are then
  // never read.
  const columns = birthWheelColumns(value, options).slice(0, granularity === 'day' ? 3 : 5)
  const indices = birthWheelIndices(value, options)
  // In the order of the columns, as the position alone links a part to its label, format and
  // index.
  const parts = [value.birthYear, value.birthMonth, value.birthDay, value.birthHour, value.birthMinute]
  const skin = wheelSkin(tone)
  const isDark = tone === 'dark'

  // Two columns can come to rest in the same frame: the second pick builds on the first.
  const latestValue = useRef(value)
  // After each render the prop counts again, whether the parent took the last pick, changed it or
  // ignored it.
  useLayoutEffect(() => {
    latestValue.current = value
  })
  const handlePick = (column: number, index: number) => {
    // Stored before onChange, because the prop changes only with the next render. If month and day
    // rest together, the day is applied to the value with the new month; applied to the prop, it
    // would bring the old month back.
    latestValue.current = applyWheelPick(latestValue.current, column, index, options)
    onChange(latestValue.current)
  }

  return (
    <div>
      <div className="flex px-[8px] pb-4 font-ui text-10" style={{ color: skin.faint }}>
        {columns.map((_, column) => (
          <span key={BIRTH_WHEEL_LABELS[column]} className="flex-1 text-center">
            {BIRTH_WHEEL_LABELS[column]}
          </span>
        ))}
      </div>
      <div
        className="relative flex overflow-hidden rounded-12 border px-[7px]"
        style={{ background: skin.cellBg, borderColor: skin.hair }}
      >
        <div
          className={`pointer-events-none absolute top-1/2 -translate-y-1/2 border ${
            isDark ? 'inset-x-0 rounded-full' : 'inset-x-[7px] rounded-[7px]'
          }`}
          style={{ height: WHEEL_ROW_HEIGHT, background: skin.band, borderColor: skin.bandBorder }}
        />
        {columns.map((items, column) => {
          // Null, undefined and NaN all count as unset. The items, the index and the pick below
          // must share this flag, or a row number would mean different items on the way in and
          // out.
          const isUnset = !Number.isFinite(parts[column])
          const format = COLUMN_FORMATS[calendar][column] ?? String
          // The calendar is part of the key, so switching it mounts new wheels instead of feeding
          // other items to ones that may still be turning.
          return (
            <WheelColumn
              key={`${calendar} ${BIRTH_WHEEL_LABELS[column]}`}
              label={BIRTH_WHEEL_LABELS[column] ?? ''}
              items={visibleWheelOptions(items, isUnset)}
              index={toVisibleWheelIndex(items, indices[column] ?? 0, isUnset)}
              format={item => (isPlaceholder(item) ? WHEEL_PLACEHOLDER_TEXT : format(item))}
              onPick={row => handlePick(column, fromVisibleWheelIndex(items, row, isUnset))}
              activeColor={skin.fg}
              inactiveColor={skin.faint}
              isPlaceholder={isPlaceholder}
              testIdBase={`birth-wheel.${column}`}
            />
          )
        })}
        <div
          className="pointer-events-none absolute inset-0 z-2"
          style={{ background: wheelFadeMask(skin.cellBg) }}
        />
      </div>
    </div>
  )
}
