import type { RitualSnapshot } from './RitualSnapshot.ts'

/** While a ritual goes on, nothing is said beside it. */
export const ritualLockBar = (ritual: Pick<RitualSnapshot, 'status'> | null | undefined) => ({
  locked: ritual?.status === 'active',
})
