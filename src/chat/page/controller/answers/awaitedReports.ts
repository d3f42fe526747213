import type { InflightTurn } from '@/api/conversationEndpoints.ts'
import { deliverableKindOf, REPORT_SKILL_BY_KIND } from '@/chat/engine/cards/deliverables.ts'
import type { ChatMessageRecord } from '@/chat/engine/messages/ChatMessageRecord.ts'
import { runKeyOf } from '@/chat/engine/messages/runKeyOf.ts'
import {
  isRitualAnswered,
  type RitualSkill,
  type RitualSnapshot,
} from '@/chat/engine/ritual/RitualSnapshot.ts'
import { isRunActive } from '@/chat/engine/state/ChatState.ts'
import type { ChatStore } from '@/chat/engine/store/createChatStore.ts'
import type { KvStore } from '@/platform/kvStore.ts'
import type { Clock } from '@/shared/clock.ts'
import { recordsOf } from '@/shared/looseFields.ts'
import { GUANXIANG_SKILL_ID } from '@/shared/reports/reportTypes.ts'
import { asPlainObject } from '@/shared/values.ts'
import { createStore } from '@/state/createStore.ts'
import type { SessionStore } from '@/state/sessionStore.ts'

/** What nobody has heard of by then never comes. */
const LONGEST_WAIT_MS = 30 * 60_000

interface AwaitedReport {
  humanId: string | null
  conversationId: string | null
  /** The run that the ritual was started from. */
  landingRunId: string
  skillId: RitualSkill
  sinceMs: number
}

interface AwaitedReportsNeeds {
  chat: { getState(): ChatStore }
  clock: Clock
  kvStore: KvStore
  login: { getState(): SessionStore }
}

/**
 * The reports of answered rituals, until the chat knows the run that writes them, or what came of it. They outlive
 * the page, the app and a login that ran out: until the server begins to write, only this phone knows that a report
 * will come.
 */
export function createAwaitedReports({ chat, clock, kvStore, login }: AwaitedReportsNeeds) {
  const useAwaited = createStore<{ reports: readonly AwaitedReport[] }>(() => ({ reports: [] }), {
    name: 'tavik.chat.awaited',
    persist: {
      kv: kvStore,
      version: 1,
      partialize: state => state,
      merge: (stored, { reports }) => ({ reports: [...storedReports(stored), ...reports] }),
    },
  })
  const set = (reports: readonly AwaitedReport[]) => useAwaited.setState({ reports })

  /** Those of whoever is signed in. */
  function all() {
    const author = login.getState().humanId
    return useAwaited
      .getState()
      .reports.filter(({ humanId, sinceMs }) => humanId === author && clock.now() - sinceMs < LONGEST_WAIT_MS)
  }

  function remove(landingRunId: string) {
    if (all().some(report => report.landingRunId === landingRunId))
      set(all().filter(report => report.landingRunId !== landingRunId))
  }

  function found({ landingRunId, skillId }: AwaitedReport) {
    remove(landingRunId)
    const { activeRitual, endActiveRitual } = chat.getState()
    // Nobody else tells of a photo ritual's end.
    if (skillId === GUANXIANG_SKILL_ID && activeRitual?.landingRunId === landingRunId) endActiveRitual()
  }

  /** Its card is in the conversation, or what the master says in its place. */
  function isTold({ landingRunId, skillId }: AwaitedReport): boolean {
    const { chat: conversation, messageCards, isPureReportRun } = chat.getState()
    const { messages } = conversation
    const isOfLanding = (message: ChatMessageRecord) => runKeyOf(message) === landingRunId
    const landedAt = messages.findIndex(isOfLanding)
    const later = landedAt < 0 ? [] : messages.slice(landedAt)
    const reportsOf = ({ id }: ChatMessageRecord) =>
      messageCards[id]?.flatMap(({ payload }) => deliverableKindOf(payload) ?? []) ?? []
    if (later.flatMap(reportsOf).some(kind => REPORT_SKILL_BY_KIND.get(kind) === skillId)) return true

    // A report can still follow what the master is saying.
    if (isRunActive(conversation)) return false
    // What he has said unasked, and without a report, tells that this one couldn't be written. A run that is known
    // to write one speaks of its own: who writes this one isn't known yet.
    const reportRuns = new Set(messages.filter(message => reportsOf(message).length > 0).map(runKeyOf))
    const isOtherRun = (message: ChatMessageRecord) => {
      const runKey = runKeyOf(message)
      return runKey && !isOfLanding(message) && !reportRuns.has(runKey) && !isPureReportRun(runKey)
    }
    const next = later.find(message => message.role === 'user' || isOtherRun(message))
    return next?.role === 'avatar'
  }

  return {
    /** True when there is a report to look for that nobody looked for before. */
    follow(ritual: RitualSnapshot | null): boolean {
      if (!ritual?.landingRunId) return false
      const { landingRunId, reportRunId, skillId } = ritual
      if (reportRunId) remove(landingRunId)
      const isKnown = all().some(report => report.landingRunId === landingRunId)
      if (reportRunId || isKnown || !isRitualAnswered(ritual)) return false
      const { contentConversationId: conversationId } = chat.getState()
      const { humanId } = login.getState()
      set([...all(), { humanId, conversationId, landingRunId, skillId, sinceMs: clock.now() }])
      return true
    },
    findRuns(turns: readonly InflightTurn[]) {
      for (const report of all()) {
        if (turns.some(({ pairedLandingRunId }) => pairedLandingRunId === report.landingRunId)) found(report)
      }
    },
    /** False while the conversation doesn't tell what became of one of them. */
    findOutcomes(): boolean {
      const isHere = ({ conversationId }: AwaitedReport) =>
        conversationId === chat.getState().contentConversationId
      all().filter(isHere).filter(isTold).forEach(found)
      return !all().some(isHere)
    },
  }
}

const storedReports = (stored: unknown) =>
  recordsOf(asPlainObject(stored)?.reports) as unknown[] as AwaitedReport[]
