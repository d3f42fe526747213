import type { RitualSnapshot } from '@/chat/engine/ritual/RitualSnapshot.ts'
import { pickedSubjectFromCollected } from '@/chat/engine/ritual/ritualCollected.ts'
import { isText } from '@/shared/isText.ts'
import { asPlainObject, isPlainObject, type PlainObject } from '@/shared/values.ts'

type CemingSnapshot = Pick<RitualSnapshot, 'collected' | 'current'>

/** What the name ritual shows: the finished cast once there is one, else the payload of its step. */
export function cemingFrame(snapshot: CemingSnapshot | null | undefined): PlainObject | null {
  if (!snapshot) return null
  const { collected, current } = snapshot
  for (const answer of [collected.compute_cast, collected.persist_artifact]) {
    const soul = asPlainObject(answer)?.soul
    if (isPlainObject(soul) && typeof soul.hexName === 'string') return { soul }
  }
  return current.kind === 'interactive' ? current.payload : null
}

/** The person whose name is read; empty while nobody is on record. */
export function cemingSubjectIdOf(snapshot: CemingSnapshot | null | undefined): string {
  const subjectId = cemingFrame(snapshot)?.subjectId
  if (isText(subjectId)) return subjectId
  return (snapshot && pickedSubjectFromCollected(snapshot.collected).subjectId) ?? ''
}

/** The name is the user's own. */
export function cemingPickedSelf(snapshot: CemingSnapshot | null | undefined): boolean {
  return snapshot ? pickedSubjectFromCollected(snapshot.collected).isSelf : false
}
