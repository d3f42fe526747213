/*
 * Turns a ritual snapshot into the screen to show: 'done' once it is no longer active or is
 * complete, 'computing' while it computes or its cursor is no known step, and otherwise the step
 * under the cursor.
 */
import type { RitualSnapshot } from '@/chat/engine/ritual/RitualSnapshot.ts'
import type { GuanxiangBranch } from '@/shared/reports/reportTypes.ts'
import { asPlainObject, isOneOf } from '@/shared/values.ts'

const STEPS = ['home', 'pick_subject', 'consent', 'capture', 'quality', 'role'] as const

interface GuanxiangStage {
  kind: (typeof STEPS)[number] | 'computing' | 'done'
  branch: GuanxiangBranch | null
}

export function deriveGuanxiangStage({ status, cursor, current, collected }: RitualSnapshot): GuanxiangStage {
  // What was collected may be missing or of another shape, so the branch is checked and falls back
  // to null.
  const branch = asPlainObject(collected.home)?.branch
  return {
    kind: status !== 'active' || current.kind === 'complete' ? 'done' : stepAt(cursor, current.kind),
    branch: isOneOf(['face', 'palm'] as const, branch) ? branch : null,
  }
}

const stepAt = (cursor: string, kind: string) =>
  kind !== 'compute' && isOneOf(STEPS, cursor) ? cursor : 'computing'
