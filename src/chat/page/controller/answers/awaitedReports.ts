import type { InflightTurn } from '@/api/conversationEndpoints.ts'
import { deliverableKindOf, REPORT_SKILL_BY_KIND } from '@/chat/engine/cards/deliverables.ts'
import { runKeyOf } from '@/chat/engine/messages/runKeyOf.ts'
import {
  isRitualAnswered,
  type RitualSkill,
  type RitualSnapshot,
} from '@/chat/engine/ritual/RitualSnapshot.ts'
import { GUANXIANG_SKILL_ID } from '@/shared/reports/reportTypes.ts'
import type { ChatControllerContext } from '../ChatControllerContext.ts'

export type AwaitedReports = ReturnType<typeof createAwaitedReports>

/** The reports of answered rituals, until the chat knows the run that writes them, or their card. */
export function createAwaitedReports({ chat }: Pick<ChatControllerContext, 'chat'>) {
  /** By the run that the ritual was started from. */
  const rituals = new Map<string, RitualSkill>()

  function found(landingRunId: string) {
    const skillId = rituals.get(landingRunId)
    rituals.delete(landingRunId)
    const { activeRitual, endActiveRitual } = chat.getState()
    // Nobody else tells of a photo ritual's end.
    if (skillId === GUANXIANG_SKILL_ID && activeRitual?.landingRunId === landingRunId) endActiveRitual()
  }

  function hasCard(landingRunId: string, skillId: RitualSkill): boolean {
    const {
      chat: { messages },
      messageCards,
    } = chat.getState()
    const landedAt = messages.findIndex(message => runKeyOf(message) === landingRunId)
    const later = landedAt < 0 ? [] : messages.slice(landedAt)
    const isReport = (kind: string | null) => kind !== null && REPORT_SKILL_BY_KIND.get(kind) === skillId
    return later.some(({ id }) =>
      messageCards[id]?.some(({ payload }) => isReport(deliverableKindOf(payload))),
    )
  }

  return {
    /** True when there is a report to look for that nobody looked for before. */
    follow(ritual: RitualSnapshot | null): boolean {
      if (!ritual?.landingRunId) return false
      const { landingRunId, reportRunId, skillId } = ritual
      if (reportRunId) rituals.delete(landingRunId)
      if (reportRunId || rituals.has(landingRunId) || !isRitualAnswered(ritual)) return false
      rituals.set(landingRunId, skillId)
      return true
    },
    findRuns(turns: readonly InflightTurn[]) {
      for (const { pairedLandingRunId } of turns) {
        if (pairedLandingRunId && rituals.has(pairedLandingRunId)) found(pairedLandingRunId)
      }
    },
    /** False while the messages hold no card of one of them. */
    findCards(): boolean {
      for (const [landingRunId, skillId] of rituals) if (hasCard(landingRunId, skillId)) found(landingRunId)
      return rituals.size === 0
    },
    forget: () => rituals.clear(),
  }
}
