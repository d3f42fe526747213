/*
 * Runs the round trip from a report to the birth page and back. fixBirth marks that the user has
 * gone; the next time the page shows, the mark is taken up, a new cast is asked for and its days
 * appear beside the old words. A search for the new report follows, and what it finds replaces the
 * shown state and the address. One counter tells the steps whether their answer is still wanted.
 */
import { useEffect, useRef } from 'react'
import { quietApiClient } from '@/api/apiClient.ts'
import { describeRequestError } from '@/api/failures/describeRequestError.ts'
import { isUnanswered } from '@/api/failures/requestFailures.ts'
import { recastZeshiReport } from '@/api/recastZeshiReport.ts'
import { moveFollowupDraft } from '@/chat/engine/followups/followupDrafts.ts'
import { reportSourceFor } from '@/chat/engine/followups/reportSources.ts'
import { usePage } from '@/pagestack/PageContext.ts'
import { pageStack } from '@/pagestack/pageStack.ts'
import { usePageShow } from '@/pagestack/usePageShow.ts'
import { notifier } from '@/platform/notifier.ts'
import { routeNavigator } from '@/platform/routeNavigator.ts'
import type { OpenReport } from '@/reports/frame/useReport.ts'
import { isText } from '@/shared/isText.ts'
import { PROFILE_BIRTH_PAGE_PATH } from '@/shared/pagePaths.ts'
import { refreshReportLists } from '@/state/refreshReportLists.ts'
import { readZeshiResult, type ZeshiReportData } from '../ZeshiReportData.ts'
import { findRewrittenReport } from './findRewrittenReport.ts'

/** Whoever tried again might get a second report. */
function explainLost(error: unknown): never {
  throw isUnanswered(error) ? new Error('没收到答复，新报告可能稍后出现在「所有报告」里') : error
}

/**
 * Sends the user to their birth data. Once they are back, the days are looked for anew and shown at once;
 * the words to them follow, in a report of their own that takes over the page.
 */
export function useZeshiRecast({ state, show }: OpenReport<ZeshiReportData>) {
  const { key, path, query } = usePage()
  // Refs rather than state: neither flag changes what is drawn, and the page-show callback needs
  // their latest value.
  const isFixingBirth = useRef(false)
  const isCasting = useRef(false)
  /** Another number: a later cast is awaited, or the page was left. */
  const awaited = useRef(0)
  useEffect(
    () => () => {
      // Leaving makes each number taken so far stale, so a running cast or search no longer
      // touches the page.
      awaited.current += 1
    },
    [],
  )

  async function recast(shown: ZeshiReportData, isOpen: () => boolean) {
    const self = await quietApiClient.getSelfSubject()
    if (!self) return
    const sourceId = shown.sourceArtifactId ?? query.sourceArtifactId
    // An empty workspaceId also falls through to the conversation's source, whereas sourceId above
    // falls back only on null or undefined.
    const workspaceId = query.workspaceId || reportSourceFor(query.artifactId)?.spaceId
    if (!workspaceId || !sourceId) throw new Error('缺少重修上下文，请从聊天重开择时报告')
    const { rz: result, castArtifactId } = await recastZeshiReport(workspaceId, sourceId).catch(explainLost)
    if (!isOpen()) return
    const rz = readZeshiResult(result)
    if (!rz || !isText(castArtifactId)) throw new Error('重修结果不完整')
    // Kept without the rewriting mark, so that awaitWords can show the same days again as settled
    // when no new words come.
    const data = { rz, narrative: shown.narrative, sourceArtifactId: castArtifactId }
    show({ kind: 'shown', data: { ...data, isRewriting: true } })
    // Not awaited, so isCasting is released as soon as the days are shown, and the birth can be
    // corrected again while the search runs.
    void awaitWords(self.id, castArtifactId, data)
  }

  async function awaitWords(subjectId: string, castArtifactId: string, data: ZeshiReportData) {
    // Taking a number ends the search before it: if the first holds 1 and a later cast takes 2,
    // the first one's isAwaited turns false.
    awaited.current += 1
    const own = awaited.current
    const isAwaited = () => own === awaited.current
    const found = await findRewrittenReport({ subjectId, castArtifactId, isAwaited })
    if (!isAwaited()) return
    if (!found) {
      show({ kind: 'shown', data })
      return notifier.toast('正文仍在排演，可稍后重开')
    }
    const { artifactId } = found
    moveFollowupDraft(query.artifactId ?? '', artifactId)
    show(found.state)
    const params = new URLSearchParams({ ...query, artifactId, sourceArtifactId: castArtifactId })
    pageStack.rewriteAddress(`${path}?${params}`, key)
    refreshReportLists()
    notifier.toast('择时报告已重写', { icon: 'success' })
  }

  usePageShow(() => {
    // When the state is not shown yet or a cast is still running, the mark stays set, and a later
    // page show can take it up.
    if (!isFixingBirth.current || isCasting.current || state.kind !== 'shown') return
    // Cleared before the cast begins, so one trip leads to one cast at most, even if it fails.
    isFixingBirth.current = false
    isCasting.current = true
    const before = awaited.current
    const isOpen = () => before === awaited.current
    recast(state.data, isOpen)
      .catch(error => {
        const text = describeRequestError(error, '择时报告重修失败，请稍后再试。')
        if (isOpen()) notifier.toast(text, { duration: 3000 })
      })
      .finally(() => {
        isCasting.current = false
      })
  })

  return {
    fixBirth() {
      isFixingBirth.current = true
      routeNavigator.push(PROFILE_BIRTH_PAGE_PATH)
    },
  }
}
