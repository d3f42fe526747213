/*
 * Decides whether an incoming ritual snapshot may take the place of the one held. Each snapshot is
 * reduced to a number, made of its step's rank and the progress inside that step, and the numbers
 * are compared only when both belong to the same run and are active.
 */
import { asPlainObject } from '@/shared/values.ts'
import type { RitualSnapshot } from './RitualSnapshot.ts'

export const RITUAL_CURSOR_RANK: ReadonlyMap<string, number> = new Map([
  ['pick_subject', 10],
  ['collect_birth', 20],
  ['confirm_birth', 25],
  ['capture_question', 30],
  ['shake', 40],
  ['report_shi', 50],
  ['report_dong', 60],
  ['compute_hexagram', 70],
  ['compute_chart', 70],
  ['persist_artifact', 80],
  ['__done__', 90],
])

type Progress = Pick<RitualSnapshot, 'cursor' | 'collected'>

export function ritualSnapshotRank(snapshot: Progress): number {
  // The factor leaves room for progress between steps: three tosses in 'shake' give 4003, still
  // below 5000 for 'report_shi'. An unlisted cursor ranks 0.
  return 100 * (RITUAL_CURSOR_RANK.get(snapshot.cursor) ?? 0) + ritualStepProgress(snapshot)
}

/** How far the user has come inside one step. */
export function ritualStepProgress({ cursor, collected }: Progress): number {
  const step = asPlainObject(collected[cursor])
  if (cursor === 'capture_question')
    return step?.entryPhase === 'qigua' ? 2 : step?.entryPhase === 'minggua' ? 1 : 0
  if (cursor === 'shake' && Array.isArray(step?.tossedLines)) {
    return step.tossedLines.filter(line => line === 0 || line === 1).length
  }
  return 0
}

/** A snapshot that arrives late must not throw the user back, and what has ended stays ended. */
export function shouldReplaceRitualSnapshot(
  current: RitualSnapshot | null,
  incoming: RitualSnapshot,
): boolean {
  if (!current || current.runId !== incoming.runId) return true
  // Comes after the check of the run id, so an ended ritual doesn't block a new one.
  if (current.status !== 'active') return false
  return incoming.status !== 'active' || ritualSnapshotRank(incoming) >= ritualSnapshotRank(current)
}
