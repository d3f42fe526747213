import { Button } from '@/ui/Button.tsx'
import { Phrases } from '@/ui/Phrases.tsx'

interface SharedReportNoticeProps {
  title: string
  note: string
  onRetry?: () => void
}

export const SharedReportNotice = ({ title, note, onRetry }: SharedReportNoticeProps) => (
  <div className="flex min-h-dvh-safe flex-col items-center justify-center px-40 pb-40 text-center font-body">
    <p className="select-none font-brush text-64 text-cinnabar leading-[1.2]">缘</p>
    <h1 className="mt-18 font-brush text-20">{title}</h1>
    <p className="mt-10 text-14 text-ink-faint leading-[1.8]">
      <Phrases>{note}</Phrases>
    </p>
    {onRetry && (
      <Button variant="primary" className="mt-26 min-w-140" onClick={onRetry}>
        重试
      </Button>
    )}
  </div>
)
