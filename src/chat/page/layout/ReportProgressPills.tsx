/*
 * Lists the reports still being written as pills over the end of the conversation, and gives the
 * conversation a spacer of matching height. Both draw from the same list, so they agree on how
 * many pills there are. While a ritual is active the list is empty, which removes pills and spacer
 * together.
 */
import { DELIVERABLE_KINDS } from '@/chat/engine/cards/deliverables.ts'
import { useChatStore } from '@/chat/engine/useChatStore.ts'
import { TaijiSpinner } from '@/ui/TaijiSpinner.tsx'
import { testIdProps } from '@/ui/testIdProps.ts'
import { designPx } from '@/ui/tokens/designPx.ts'

const REPORT_PILL_SPIN_SECONDS = 4

/**
 * The spacer reckons 40 per entry, the sum of a pill's `h-32` and the `gap-8` between them; two
 * reports make 80.
 */
function usePills() {
  const jobs = useChatStore(chat => chat.pendingAsyncJobs)
  const isInRitual = useChatStore(chat => chat.activeRitual !== null)
  if (isInRitual) return []
  return Object.entries(jobs).flatMap(([id, job]) => {
    // Jobs of a kind that isn't among the deliverables have no title and get no pill.
    const title = DELIVERABLE_KINDS.find(({ kind }) => kind === job.kind)?.title
    return title ? { id, title } : []
  })
}

/** Keeps the end of the conversation clear of the pills above it. */
export const ReportPillsRoom = () => <div style={{ height: designPx(usePills().length * 40) }} />

/** The reports that are being written. */
export function ReportProgressPills() {
  const reports = usePills()
  if (reports.length === 0) return null
  return (
    <div
      className="pointer-events-none absolute bottom-14 left-[max(0.75rem,50%-21.75rem)] z-10 flex flex-col items-start gap-8"
      {...testIdProps('chat.report-pill')}
    >
      {reports.map(({ id, title }) => (
        <div
          key={id}
          className="flex h-32 animate-rise-in items-center gap-7 whitespace-nowrap rounded-full border border-hair bg-paper-card pr-14 pl-10 font-chat text-13 text-ink-soft shadow-card"
        >
          <TaijiSpinner size={15} spinSeconds={REPORT_PILL_SPIN_SECONDS} />
          {title}排演中
        </div>
      ))}
    </div>
  )
}
