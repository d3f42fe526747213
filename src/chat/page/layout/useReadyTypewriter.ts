import { useEffect } from 'react'
import { clock } from '@/shared/clock.ts'
import { splitGraphemes } from '@/shared/graphemes.ts'

const QUIET_MS = 1000

/** Counting characters needs a table that takes a phone 50 ms to load: better now than in the first answer. */
export function useReadyTypewriter() {
  useEffect(() => clock.after(QUIET_MS, () => splitGraphemes('字')), [])
}
