/*
 * Tells that a step failed and offers one button to try again. It doesn't retry or hide by itself:
 * the caller replaces it when `onRetry` runs.
 */
import { Button } from '@/ui/Button.tsx'
import { testIdProps } from '@/ui/testIdProps.ts'

interface RitualRetryPanelProps {
  /**
   * The default sentence stands in only when this is left out; an empty string would show an empty
   * line.
   */
  text?: string
  onRetry: () => void
}

export const RitualRetryPanel = ({ text = '网络不稳，这一步没走通。', onRetry }: RitualRetryPanelProps) => (
  <div
    className="flex flex-1 animate-mask-in flex-col items-center justify-center gap-28 px-(--tv-ritual-page-x)"
    {...testIdProps('chat.liuyao.ritual-retry')}
  >
    <p className="whitespace-pre-line text-balance text-center font-body text-15 text-ink-soft leading-[1.8]">
      {text}
    </p>
    <Button
      variant="immersive"
      className="min-h-46 min-w-144"
      onClick={onRetry}
      {...testIdProps('chat.liuyao.ritual-retry-go')}
    >
      重试
    </Button>
  </div>
)
