import type { RitualSnapshot } from '@/chat/engine/ritual/RitualSnapshot.ts'
import { numberOf, textOf, textsOf } from '@/shared/looseFields.ts'
import { isGender } from '@/shared/Subject.ts'
import { asPlainObject } from '@/shared/values.ts'
import { useGuanxiangCaptureStore } from '@/state/guanxiangCaptureStore.ts'
import { deriveGuanxiangStage } from './guanxiangStage.ts'

/** Whoever has left the page comes back to a ritual that has forgotten all but the answers given so far. */
export function resumeCapture(snapshot: RitualSnapshot, spaceId: string) {
  const { branch } = deriveGuanxiangStage(snapshot)
  const capture = useGuanxiangCaptureStore.getState()
  if (!branch || capture.branch) return
  capture.startBranch(branch)

  const { pick_subject, consent, capture: taken } = snapshot.collected
  const { subjectId, subjectAuthAttestation } = asPlainObject(pick_subject) ?? {}
  // Only for others the user has to vouch.
  if (subjectId) capture.setSubject(textOf(subjectId), subjectAuthAttestation === true ? 'contact' : 'self')

  const { sex, actualAge, sessionId } = asPlainObject(consent) ?? {}
  if (isGender(sex)) capture.setAnalysisContext({ sex, actualAge: numberOf(actualAge) })
  if (sessionId) capture.setSession(textOf(sessionId), spaceId)

  const photoAssetIds = textsOf(asPlainObject(taken)?.photoAssetIds)
  const { items } = useGuanxiangCaptureStore.getState()
  // Nobody says which slots they belong to. Only the first is never left out.
  const known = photoAssetIds.length === items.length ? photoAssetIds : photoAssetIds.slice(0, 1)
  known.forEach((photoAssetId, index) => {
    const item = items[index]
    if (item) capture.patchItem(item.slot, item.side, { status: 'accepted', photoAssetId })
  })
}
