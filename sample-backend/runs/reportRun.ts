import { newClientId } from '@/shared/clientId.ts'
import { clock } from '@/shared/clock.ts'
import type { ReportType } from '@/shared/reports/reportTypes.ts'
import { unlockReport } from '../commerce/unlockReport.ts'
import type { Account } from '../core/Account.ts'
import type { CastResult } from '../reports/castResults.ts'
import { reportResult } from '../reports/reportAnswers.ts'
import type { StoredReport } from '../reports/StoredReport.ts'
import { replyTo } from '../samples/replies.ts'
import { modelStep } from './modelStep.ts'
import { type ContentBlock, toolBlocks } from './StoredMessage.ts'
import type { Turn } from './Turn.ts'

const SERVICES: Record<ReportType, string> = {
  bazi: 'mingshu-report',
  liuyao: 'liuyao-guashu',
  ceming: 'ceming-report',
  hepan: 'hepan-report',
  zeshi: 'zeshi-report',
  guanxiang: 'guanxiang-report',
}
const WRITING_SECONDS = 6

/** The guided first chat waits for these two lines. */
const NAME_REPORT_DONE = '解名报告写好了，点开报告卡细读。'
const NAME_REPORT_FAILED = '解名报告这次没能写成，稍后可以再让我测一次。'

export interface ReportOrder {
  reportType: ReportType
  /** The result of the cast, shown as a card of its own before the report is written. */
  cast?: CastResult
  make(): StoredReport
  reused?: { ritualRunId: string }
  /** What the user wants to know of it. */
  followUpQuestion?: string
}

/** A run that writes one report: pending for a few seconds, then its card. */
export async function writeReport({ account, run, mid, text, isDebug }: Turn, order: ReportOrder) {
  const { reportType, cast, reused } = order
  run.open()
  run.emit('message.meta', mid ? { mid } : {})
  run.emit('run_start')

  const castBlocks = cast ? showResult(cast.tool, cast.result) : []
  const id = `tool-${newClientId()}`
  run.emit('message.tool_pending', {
    id,
    serviceName: SERVICES[reportType],
    estimatedSeconds: WRITING_SECONDS,
    startedAt: clock.now(),
  })
  await run.pause(reused ? 400 : WRITING_SECONDS * 1000)

  if (account.switches.isOn('reportFails')) {
    run.emit('message.tool_result', { id, ok: false, error: '报告没能写成' })
    await run.say(
      reportType === 'ceming' ? NAME_REPORT_FAILED : '这份报告这次没能写成，稍后可以再让我试一次。',
      castBlocks,
    )
  } else {
    const report = order.make()
    if (!reused) keepReport(account, report)
    const result = reportResult(report, reused)
    run.emit('message.tool_result', { id, ok: true, data: result })
    if (isDebug) run.emit('message.llm_io', modelStep(text, [doneText(reportType)], id))
    await run.say(doneText(reportType), [...castBlocks, ...toolBlocks(`${reportType}.report`, result, id)])
  }
  if (order.followUpQuestion) for (const one of replyTo(order.followUpQuestion).texts) await run.say(one)
  run.emit('run_done')
  run.commit()

  function showResult(tool: string, result: unknown): ContentBlock[] {
    const castId = `tool-${newClientId()}`
    run.emit('message.tool_call', { id: castId, name: tool, args: {} })
    run.emit('message.tool_result', { id: castId, ok: true, data: result })
    return toolBlocks(tool, result, castId)
  }
}

/** Members read at once; others need a card, and without one the report stays locked. */
function keepReport(account: Account, report: StoredReport) {
  account.reports.unshift(report)
  if (account.wallet.membership) return
  report.access = 'locked'
  unlockReport(account, report.artifactId)
}

const doneText = (type: ReportType) =>
  type === 'ceming' ? NAME_REPORT_DONE : '报告写好了。先看开头那几句，心里有数了，再往下细读。'
