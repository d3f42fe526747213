/*
 * Turns the query of the current page into a loader for the report frame. A stored artifact, a
 * retrieved report and the sample are loaded directly; a report still to be written goes through
 * writeReport, which shares one request among all who ask.
 */
import { useCallback } from 'react'
import { quietApiClient } from '@/api/apiClient.ts'
import { usePage } from '@/pagestack/PageContext.ts'
import { pageStack } from '@/pagestack/pageStack.ts'
import type { ReportState } from '@/reports/frame/ReportKind.ts'
import { loadReport, useReportState } from '@/reports/frame/useReport.ts'
import type { MingshuReportData } from '../data/MingshuReportData.ts'
import { parseMingshuReport } from '../data/parseMingshuReport.ts'
import { mingshuKind } from './mingshuKind.ts'
import { mingshuRequestFor, writtenReportAddress } from './mingshuRequest.ts'
import { forgetWrittenReport, writeReport } from './writtenReports.ts'

type Loaded = ReportState<MingshuReportData>

/** The report that the page's address asks for; one that is written for it takes over the address. */
export function useMingshuReport() {
  const { key, query } = usePage()
  const load = useCallback(async (): Promise<Loaded> => {
    const wanted = mingshuRequestFor(query)
    switch (wanted.kind) {
      case 'artifact':
        return loadReport(mingshuKind, wanted.artifactId)
      case 'retrieve':
        return shown(await quietApiClient.getMingshuReport(wanted.reportId))
      case 'fixture': {
        const { sampleMingshuReport } = await import('../sample/sampleMingshuReport.ts')
        return { kind: 'shown', data: sampleMingshuReport }
      }
      case 'generate': {
        const written = await writeReport(wanted.request)
        // A page that has left the stack must not use up the report: returning before
        // forgetWrittenReport keeps it for the next visit.
        if (!pageStack.pages().some(page => page.key === key)) return { kind: 'loading' }
        forgetWrittenReport(wanted.request)
        const address = writtenReportAddress(written, query)
        if (!address) return shown(written)
        // From now on the page is that of this very report: a reload must not have another one written.
        pageStack.rewriteAddress(address, key)
        // The new address changes query and so load, which then reads the artifact or report by
        // its id; until then the page goes on loading.
        return { kind: 'loading' }
      }
    }
  }, [key, query])
  return useReportState(mingshuKind, load)
}

/**
 * Server answers pass through the parser, while the sample is used as it is.
 */
const shown = (answer: unknown): Loaded => ({ kind: 'shown', data: parseMingshuReport(answer) })
