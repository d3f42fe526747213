import { useCallback, useEffect, useRef, useState } from 'react'
import { quietApiClient } from '@/api/apiClient.ts'
import { describeRequestError } from '@/api/failures/describeRequestError.ts'
import type { ReportArtifact } from '@/api/reportEndpoints.ts'
import { rememberReportSource } from '@/chat/engine/followups/reportSources.ts'
import { pageStack } from '@/pagestack/pageStack.ts'
import { lockedReportInfo } from './locked/lockedReportInfo.ts'
import type { ReportKind, ReportState } from './ReportKind.ts'

/** The report of an artifact id, as the server has it now. */
export async function loadReport<Data>(
  kind: ReportKind<Data>,
  artifactId: string,
): Promise<ReportState<Data>> {
  if (!artifactId) return { kind: 'notice', text: kind.failureText, ...kind.withoutId }
  return openArtifact(kind, artifactId, await quietApiClient.getSkillArtifact(artifactId))
}

/** Throws what the page shows when the artifact isn't a whole report of this kind. */
export function openArtifact<Data>(
  kind: ReportKind<Data>,
  artifactId: string,
  artifact: ReportArtifact,
): ReportState<Data> {
  if (!artifact) throw new Error(kind.failureText)
  const isOpenedAlone = pageStack.pages().length === 1
  if (!kind.isApartFromChat || isOpenedAlone) rememberReportSource(artifactId, artifact.source)
  const info = lockedReportInfo(artifact)
  return info ? { kind: 'locked', info } : { kind: 'shown', data: kind.read(artifact) }
}

export interface OpenReport<Data> {
  state: ReportState<Data>
  reload(): void
  /** Puts what came in another way in its place. */
  show(state: ReportState<Data>): void
}

/** Loads the report that `artifactId` names, and each other one that it comes to name. */
export function useReport<Data>(kind: ReportKind<Data>, artifactId: string): OpenReport<Data> {
  return useReportState(
    kind,
    useCallback(() => loadReport(kind, artifactId), [kind, artifactId]),
  )
}

/** For pages that get their report in ways of their own: a new `load` starts the page anew. */
export function useReportState<Data>(
  { failureText, staysWhileLoading }: ReportKind<Data>,
  load: () => Promise<ReportState<Data>>,
): OpenReport<Data> {
  const [state, setState] = useState<ReportState<Data>>({ kind: 'loading' })
  const generation = useRef(0)

  const reload = useCallback(async () => {
    generation.current += 1
    const own = generation.current
    const show = (next: ReportState<Data>) => {
      if (own !== generation.current) return
      const isNoReport = next.kind === 'loading' || next.kind === 'notice'
      setState(shown => (staysWhileLoading && isNoReport && shown.kind === 'shown' ? shown : next))
    }
    show({ kind: 'loading' })
    try {
      show(await load())
    } catch (error) {
      show({ kind: 'notice', text: describeRequestError(error, failureText), button: 'retry' })
    }
  }, [load, failureText, staysWhileLoading])

  useEffect(() => {
    void reload()
    return () => {
      // An answer that comes later belongs to no page.
      generation.current += 1
    }
  }, [reload])

  const show = useCallback((next: ReportState<Data>) => {
    generation.current += 1
    setState(next)
  }, [])

  return { state, reload, show }
}
