/*
 * Lets the user pick a candidate day, and a time if the event asks for one, on wheels that
 * candidateWheels builds. The choice is a draft kept in this component: confirming hands it to the
 * caller, cancelling hands over nothing. With an empty range the confirm button does nothing, so
 * the placeholder day can't get out.
 */
import { useEffect, useRef, useState } from 'react'
import { scrollBehavior } from '@/pagestack/prefersStillness.ts'
import { testIdProps } from '@/ui/testIdProps.ts'
import { WheelPickerGroup } from '@/ui/wheel/WheelPickerGroup.tsx'
import type { CalendarDay, ZeshiCandidate, ZeshiGranularity } from '../ZeshiCandidate.ts'
import { candidateWheels } from './zeshiDays.ts'

const WHEEL_COLORS = {
  activeColor: 'var(--ink)',
  inactiveColor: 'var(--ink-soft)',
  hairColor: 'var(--hair)',
}

/** Stands on the wheels of a range without any day. */
const NO_DAY: ZeshiCandidate = { y: 2026, m: 1, d: 1 }

interface ZeshiCandidatePickerProps {
  /** The days to choose from. */
  dates: readonly CalendarDay[]
  /**
   * Where the wheels start; null starts them on the first day of the range.
   */
  candidate: ZeshiCandidate | null
  granularity: ZeshiGranularity
  onCancel: () => void
  /**
   * Gets a day from the range, with hourZhi or half only if a time is set.
   */
  onConfirm: (candidate: ZeshiCandidate) => void
}

export function ZeshiCandidatePicker({
  dates,
  candidate,
  granularity,
  onCancel,
  onConfirm,
}: ZeshiCandidatePickerProps) {
  // Read on mount only; later changes of the candidate don't move the wheels. The caller mounts
  // the picker anew each time it opens, which drops a cancelled draft.
  const [picked, setPicked] = useState(candidate ?? dates[0] ?? NO_DAY)
  // Rebuilt from the draft on each render, because a new year or month changes the rows of the
  // wheels after it.
  const wheels = candidateWheels(dates, picked, granularity)
  const card = useRef<HTMLDivElement>(null)
  // It takes more room than the line that it replaces.
  useEffect(() => {
    // With 'nearest' the page moves just as far as needed, and not at all if the card is in view
    // already.
    card.current?.scrollIntoView({ behavior: scrollBehavior(), block: 'nearest' })
  }, [])

  return (
    <div
      ref={card}
      className="animate-rise-in scroll-mb-28 rounded-16 border border-hair bg-paper-card px-14 pt-12 pb-14"
      {...testIdProps('zeshi.window.picker')}
    >
      <WheelPickerGroup
        columns={wheels}
        indices={wheels.map(({ index }) => index)}
        // Two wheels can come to rest at once: the second pick builds on the first.
        onPick={(column, row) =>
          setPicked(before => candidateWheels(dates, before, granularity)[column]?.pick(row) ?? before)
        }
        colors={WHEEL_COLORS}
      />
      <div className="mt-14 flex gap-10">
        <button
          type="button"
          className="h-46 flex-1 rounded-btn border border-hair font-body text-15 text-ink-soft"
          onClick={onCancel}
          {...testIdProps('zeshi.window.picker-cancel')}
        >
          取消
        </button>
        <button
          type="button"
          className="tv-zeshi-chosen h-46 flex-1 rounded-btn font-body text-15"
          onClick={() => dates.length > 0 && onConfirm(picked)}
          {...testIdProps('zeshi.window.picker-confirm')}
        >
          确定
        </button>
      </div>
    </div>
  )
}
