/*
 * Builds the calls that start, advance, abort and resume a ritual, answer a single question and
 * send the numbers of a cast. The steps of a ritual share one conversation path, and those after
 * the start add a ritualRunId, which the caller must already have. Snapshots and most answers are
 * typed unknown, so whoever reads them has to check their shape first.
 */
import type { ApiCalls } from './apiCalls.ts'
import { given, path } from './requestParts.ts'

export interface InteractiveAnswer {
  outcome?: string
  payload: unknown
}

export interface LiuyaoCast {
  spaceId: string
  conversationId: string
  agentInstanceId: string
  sessionId?: string
  runId?: string
  question: string
  lines: number[]
  shiNum: number
  dongNum: number
  askedAt?: string
}

/** Rituals that the server leads step by step, and its single questions. The chat reads the snapshots. */
export function ritualEndpoints({ get, post }: ApiCalls) {
  // Both ids come out encoded. Callers join further parts to the result as plain strings; putting
  // it through path a second time would encode its slashes.
  const ritualPath = (spaceId: string, conversationId: string) =>
    path`/v1/workspaces/${spaceId}/conversations/${conversationId}/ritual`

  // Stands outside the returned object so that resolveInteractive can call it too. An outcome that
  // is left out or undefined goes as 'resolved'.
  const resolveInteractiveResult = (
    spaceId: string,
    conversationId: string,
    toolUseId: string,
    { outcome = 'resolved', payload }: InteractiveAnswer,
  ) =>
    post<unknown>(path`/v2/spaces/${spaceId}/interactive/by-tool-use/${toolUseId}/resolve`, {
      conversationId,
      outcome,
      payload,
    })

  return {
    getActiveRitual: (spaceId: string, conversationId: string) =>
      get<{ activeRitual: unknown }>(
        path`/v1/workspaces/${spaceId}/conversations/${conversationId}/active-ritual`,
      ),
    startRitual: (spaceId: string, conversationId: string, body: unknown) =>
      post<{ ritual: unknown }>(`${ritualPath(spaceId, conversationId)}/start`, body),
    /** 410 with the code RITUAL_RUN_NOT_ACTIVE: the run is over. */
    advanceRitual: (spaceId: string, conversationId: string, ritualRunId: string, body: unknown) =>
      post<{ ritual: unknown }>(ritualPath(spaceId, conversationId) + path`/${ritualRunId}/advance`, body),
    // Only a silent abort has a body, { silent: true }; with false or nothing given, the body is
    // undefined.
    abortRitual: (
      spaceId: string,
      conversationId: string,
      ritualRunId: string,
      { silent }: { silent?: boolean } = {},
    ) =>
      post<{ ritual: unknown }>(
        ritualPath(spaceId, conversationId) + path`/${ritualRunId}/abort`,
        silent ? { silent } : undefined,
      ),
    resumeRitual: (spaceId: string, conversationId: string, ritualRunId: string) =>
      post<unknown>(ritualPath(spaceId, conversationId) + path`/${ritualRunId}/resume`),

    /** 404: the question has expired. */
    resolveInteractiveResult,
    // Wraps the chosen option in a payload with snake_case names and gives no outcome, so it is
    // sent as 'resolved'.
    resolveInteractive: (
      spaceId: string,
      conversationId: string,
      toolUseId: string,
      { chosenOptionId, chosenOptionLabel }: { chosenOptionId: string; chosenOptionLabel: string },
    ) =>
      resolveInteractiveResult(spaceId, conversationId, toolUseId, {
        payload: { chosen_option_id: chosenOptionId, chosen_option_label: chosenOptionLabel },
      }),

    // The space goes into the path and the rest is listed by name, so a field added to LiuyaoCast
    // isn't sent until it is added here as well. Only the optional texts pass through given: an
    // empty sessionId is left out, while a dongNum of 0 is sent.
    castLiuyao: ({ spaceId, ...cast }: LiuyaoCast) => {
      const { conversationId, agentInstanceId, sessionId, runId, question, lines, shiNum, dongNum, askedAt } =
        cast
      return post<unknown>(path`/v1/workspaces/${spaceId}/skills/liuyao/cast`, {
        conversationId,
        agentInstanceId,
        ...given({ sessionId, runId }),
        question,
        lines,
        shiNum,
        dongNum,
        ...given({ askedAt }),
      })
    },
  }
}
