import type { RitualSendOptions } from '@/chat/engine/launch/skillLaunch.ts'
import type { RitualSnapshot } from '@/chat/engine/ritual/RitualSnapshot.ts'
import { findReportType } from '@/shared/reports/reportTypes.ts'
import { asPlainObject } from '@/shared/values.ts'

/** Whether a launch would only begin once more what goes on already: the same kind, and for nobody else. */
export function isSameRitual(
  { skillId, collected }: RitualSnapshot,
  { ritualLaunchMode, subjectRef }: RitualSendOptions,
  partnerId: string | null,
): boolean {
  const wantedId = partnerId ?? subjectRef?.subjectId
  const { subjectId: chosenId } = asPlainObject(collected.pick_b ?? collected.pick_subject) ?? {}
  const isForOther = wantedId !== undefined && chosenId !== undefined && chosenId !== wantedId
  return findReportType('launchMode', ritualLaunchMode) === findReportType('skillId', skillId) && !isForOther
}
