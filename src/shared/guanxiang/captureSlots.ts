/*
 * Describes the photos each branch needs and sums up how far they have come. A branch's templates
 * become a list of empty slots; callers change the statuses, and captureProgress derives the
 * totals from that list.
 */
import type { GuanxiangBranch } from '../reports/reportTypes.ts'

export const CAPTURE_IN_FLIGHT_STATUSES = ['presigning', 'uploading', 'finalizing', 'gating'] as const

export type CaptureStatus = 'empty' | (typeof CAPTURE_IN_FLIGHT_STATUSES)[number] | 'accepted' | 'failed'

/** One photo to take. Both hands share the slot "palm" and differ in their side. */
export interface CaptureSlot {
  slot: 'face_front' | 'face_45l' | 'face_45r' | 'palm'
  side: 'none' | 'left' | 'right'
  label: string
  status: CaptureStatus
  optional?: true
  localUri?: string
  photoAssetId?: string
}

export const CAPTURE_SLOTS_BY_BRANCH: Readonly<
  Record<GuanxiangBranch, readonly Readonly<Omit<CaptureSlot, 'status'>>[]>
> = {
  face: [
    { slot: 'face_front', side: 'none', label: '正面' },
    { slot: 'face_45l', side: 'none', label: '左侧 45°', optional: true },
    { slot: 'face_45r', side: 'none', label: '右侧 45°', optional: true },
  ],
  palm: [
    { slot: 'palm', side: 'left', label: '左掌' },
    { slot: 'palm', side: 'right', label: '右掌' },
  ],
}

export function initialCaptureSlots(branch: GuanxiangBranch): CaptureSlot[] {
  // Copies each template, so that changing a slot's status leaves the shared table as it is.
  return CAPTURE_SLOTS_BY_BRANCH[branch].map(slot => ({ ...slot, status: 'empty' }))
}

export function isCaptureInFlight(status: CaptureStatus): boolean {
  return CAPTURE_IN_FLIGHT_STATUSES.some(inFlight => inFlight === status)
}

/**
 * Optional photos count in accepted and total but not in complete: a face with only its front
 * accepted is 1 of 3 and complete. It can be complete and in flight at once.
 */
export function captureProgress(slots: readonly CaptureSlot[]) {
  const required = slots.filter(({ optional }) => !optional)
  return {
    accepted: slots.filter(({ status }) => status === 'accepted').length,
    total: slots.length,
    complete: required.length > 0 && required.every(({ status }) => status === 'accepted'),
    inFlight: slots.some(({ status }) => isCaptureInFlight(status)),
  }
}
