import type { ApiClient } from '@/api/createApiClient.ts'
import { isLeftUndone, isRitualRunNotActiveError } from '@/api/failures/requestFailures.ts'
import {
  completedRitual,
  parseRitualSnapshot,
  type RitualSnapshot,
} from '@/chat/engine/ritual/RitualSnapshot.ts'
import type { ChatStore } from '@/chat/engine/store/createChatStore.ts'
import { HttpError } from '@/shared/HttpError.ts'
import { GUANXIANG_SKILL_ID } from '@/shared/reports/reportTypes.ts'
import { asPlainObject } from '@/shared/values.ts'
import { createStore } from '@/state/createStore.ts'

/** A step's final answer, or what it has come to so far: the server keeps that for a user who comes back. */
export type RitualAdvanceBody = { stepId: string } & ({ result: object } | { progress: object })

/** The place of a ritual that a screen shows. */
type Stage = Pick<RitualSnapshot, 'runId' | 'cursor'>

/** What the chat knows from the server about where its ritual stands. */
export interface RitualPosition {
  /** Never a photo ritual. */
  read(workspaceId: string, conversationId: string): Promise<RitualSnapshot | null>
  /** Shows the ritual as it is on the server. */
  recover(): Promise<void>
}

interface RitualRunDeps {
  chat: { getState(): ChatStore }
  api: Pick<ApiClient, 'advanceRitual'>
  position: RitualPosition
}

export type RitualRun = ReturnType<typeof createRitualRun>

/**
 * The client's side of one conversation's ritual. The server leads; the chat store holds where it stands.
 * Posts go out one after the other, and one that fails doesn't stop the next.
 */
export function createRitualRun(
  { chat, api, position }: RitualRunDeps,
  workspaceId: string,
  conversationId: string,
) {
  const usePosts = createStore(() => ({ pending: 0 }), { name: 'ritualPosts' })
  let queue: Promise<unknown> = Promise.resolve()
  let answering: { stage: string; sent: Promise<void> } | null = null
  /** The last answer that the server has taken, as far as anybody can know. */
  let takenResult: object | null = null
  /** The first answer to the step that may have arrived, though nobody heard so: no other one is taken after it. */
  let unheardResult: object | null = null

  const shown = () => chat.getState().activeRitual
  const isShown = (runId: string) => shown()?.runId === runId
  const isAt = ({ runId, cursor }: Stage) => isShown(runId) && shown()?.cursor === cursor
  const isHere = () => chat.getState().contentConversationId === conversationId
  const count = (change: number) => usePosts.setState(({ pending }) => ({ pending: pending + change }))

  function advance(body: RitualAdvanceBody): Promise<void> {
    const ritual = shown()
    if (!ritual) return Promise.resolve()
    count(1)
    const posted = queue.then(() => post(ritual, body)).finally(() => count(-1))
    queue = posted.catch(() => {})
    return posted
  }

  async function post({ runId, skillId }: RitualSnapshot, body: RitualAdvanceBody) {
    const stage = shown()
    // The user has left the ritual while the post was waiting.
    if (stage?.runId !== runId) return
    const result = 'result' in body ? body.result : null
    let taken = result
    try {
      const { ritual } = await api.advanceRitual(workspaceId, conversationId, runId, body)
      const snapshot = parseRitualSnapshot(ritual)
      if (!snapshot) throw new Error('unreadable ritual')
      take(runId, snapshot)
    } catch (error) {
      if (!isLeftUndone(error)) unheardResult ??= result
      if (error instanceof HttpError && isRitualRunNotActiveError(error.status, error.body)) {
        followServer(stage, error.body)
        taken = unheardResult ?? result
      } else {
        // Also after a refusal: it may be of a step that was answered, unheard, before.
        if (result && skillId !== GUANXIANG_SKILL_ID) await findUnheardAnswer(stage).catch(() => {})
        if (isAt(stage)) throw error
        // Nothing, if the answer came from elsewhere.
        taken = unheardResult
      }
    }
    // Whoever has given the ritual up meanwhile wants nothing of it any more.
    takenResult = chat.getState().userAbortedRunIds.has(runId) ? null : taken
    unheardResult = null
  }

  /** The server may have taken an answer although nobody heard so. */
  async function findUnheardAnswer(stage: RitualSnapshot) {
    const active = await position.read(workspaceId, conversationId)
    // A run that is no longer active has come to its end with that answer, if there was one.
    if (active || unheardResult) take(stage.runId, active ?? completedRitual(stage))
  }

  /** What comes in after the user has left the ritual only tells of its report. */
  function take(askedRunId: string, snapshot: RitualSnapshot | null) {
    if (!isHere()) return
    const { harvestTerminalReportRuns, setActiveRitual } = chat.getState()
    if (isShown(askedRunId)) setActiveRitual(snapshot)
    else harvestTerminalReportRuns(snapshot)
  }

  /** The run is over for the server: it names the one that goes on now, if any. */
  function followServer(stage: RitualSnapshot, body: unknown) {
    const { runId } = stage
    const activeRun = asPlainObject(body)?.activeRun
    const run = parseRitualSnapshot(activeRun)
    if (run?.status === 'active' || !isShown(runId)) return take(runId, run)
    const { chat: conversation, dispatch, endActiveRitual, harvestTerminalReportRuns } = chat.getState()
    if (run) harvestTerminalReportRuns(run)
    // An answer that got lost may have completed it: its report is looked for.
    else take(runId, completedRitual(stage))
    endActiveRitual()
    const { activeRunId } = conversation
    if (!activeRun && activeRunId) dispatch({ type: 'RUN_INTERRUPTED', runId: activeRunId })
  }

  return {
    workspaceId,
    conversationId,
    /** How many posts are queued or on their way. */
    usePosts,
    advance,

    /** One answer a step, however often it is given. Ends once the server has it; a failed one can be given again. */
    answer(stage: Stage, result: object): Promise<void> {
      // The ritual has moved on while the finger was on its way.
      if (!isAt(stage)) return Promise.resolve()
      const key = `${stage.runId} ${stage.cursor}`
      if (answering?.stage !== key) {
        const sent = advance({ stepId: stage.cursor, result }).finally(() => {
          if (answering?.sent === sent) answering = null
        })
        answering = { stage: key, sent }
      }
      return answering.sent
    },

    /** The step may have been done with another answer, from an earlier tap: what this one would cost isn't wanted. */
    hasTaken: (result: object) => JSON.stringify(result) === JSON.stringify(takenResult),

    /** Asks the server where the ritual stands, after everything that the user has already answered. */
    recover: () => queue.then(position.recover),
  }
}
