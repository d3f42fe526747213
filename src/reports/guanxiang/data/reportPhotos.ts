import type { ReportPhoto } from '@/api/reportEndpoints.ts'
import type { GuanxiangBranch } from '@/shared/reports/reportTypes.ts'
import type { PalmRole } from './GuanxiangReportData.ts'

type Photos = readonly ReportPhoto[]

const photoOf = (photos: Photos, slot: string, side?: string) =>
  photos.find(photo => photo.slot === slot && (!side || photo.side === side))

export const photoForVariant = (photos: Photos, variant: GuanxiangBranch): string | undefined =>
  ((variant === 'face' ? photoOf(photos, 'face_front') : photoOf(photos, 'palm', 'left')) ?? photos[0])?.url

/** `roleMatched` is false where another photo has to stand in for the hand. */
export function photoForPalmRole(photos: Photos, role: PalmRole) {
  const hand = photoOf(photos, 'palm', role === 'right_palm' ? 'right' : 'left')
  const photo = hand ?? photoOf(photos, 'palm') ?? photos[0]
  return { url: photo?.url, roleMatched: hand !== undefined }
}

/** Nobody knows yet what a locked report is about. */
export const lockedReportPhoto = (photos: Photos): string | undefined =>
  (photoOf(photos, 'face_front') ?? photoOf(photos, 'palm', 'left') ?? photos[0])?.url
