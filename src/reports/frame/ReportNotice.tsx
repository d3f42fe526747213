/*
 * Centres a text on the page, with a main button and a quieter way back to the chat where they are
 * asked for.
 */
import { Button } from '@/ui/Button.tsx'
import { Phrases } from '@/ui/Phrases.tsx'
import { Typography } from '@/ui/Typography.tsx'

interface ReportNoticeProps {
  text: string
  /**
   * Decides both the label and the handler of the main button; left out, there is none.
   */
  button?: 'retry' | 'back'
  /**
   * Independent of the main button. It calls onBack too, as 'back' does.
   */
  offersChat?: boolean
  onRetry: () => void
  onBack: () => void
}

/** Stands in the place of a report that can't be shown. */
export const ReportNotice = ({ text, button, offersChat, onRetry, onBack }: ReportNoticeProps) => (
  <div className="flex min-h-dvh-safe flex-col items-center justify-center gap-24 bg-paper px-40 text-center">
    <Typography level="handwritten" className="text-balance text-ink-soft">
      <Phrases>{text}</Phrases>
    </Typography>
    {button && (
      <Button variant="primary" className="min-w-140" onClick={button === 'retry' ? onRetry : onBack}>
        {button === 'retry' ? '重试' : '返回'}
      </Button>
    )}
    {offersChat && (
      <button type="button" className="tap-area relative font-body text-14 text-ink-faint" onClick={onBack}>
        返回聊天
      </button>
    )}
  </div>
)
