import { useMemo } from 'react'
import { useOwnChoice } from '../useOwnChoice.ts'
import { candidateForGranularity, isoDayOf, type ZeshiCandidate } from '../ZeshiCandidate.ts'
import type { ZeshiWindowFrame } from '../zeshiFrame.ts'
import { zeshiDateRange, zeshiEventGranularity } from './zeshiDays.ts'

/** The day that the user has in mind. Their own choice, also for none, survives what the master hears meanwhile. */
export function useZeshiCandidate({ event, minDate, maxDate, candidate: heard }: ZeshiWindowFrame) {
  const dates = useMemo(() => zeshiDateRange(minDate, maxDate), [minDate, maxDate])
  const [candidate, setCandidate] = useOwnChoice<ZeshiCandidate | null>(
    `${minDate} ${maxDate} ${event}`,
    heard && dates.some(day => isoDayOf(day) === isoDayOf(heard))
      ? candidateForGranularity(heard, zeshiEventGranularity(event))
      : null,
  )
  return { dates, candidate, setCandidate }
}
