import { CAPTURE_SLOTS_BY_BRANCH } from '@/shared/guanxiang/captureSlots.ts'
import type { GuanxiangBranch } from '@/shared/reports/reportTypes.ts'

interface FacePhoto {
  id: string
  slot: string
  side: string
}

/** One visit to the photo page: pictures first, then the reading. */
export interface FaceSession {
  id: string
  branch: GuanxiangBranch
  conversationId: string
  subjectRef: string
  /** Pictures that take part in the reading. */
  photos: FacePhoto[]
  submittedAt: number | null
  artifactId: string | null
}

/** As a report keeps them: a path on this server. */
export const photosOf = ({ photos }: FaceSession) =>
  photos.map(({ id, slot, side }) => ({ slot, side, path: `/files/${id}` }))

export const hasRequiredPhotos = ({ branch, photos }: FaceSession) =>
  CAPTURE_SLOTS_BY_BRANCH[branch].every(
    ({ slot, side, optional }) =>
      optional || photos.some(photo => photo.slot === slot && photo.side === side),
  )
