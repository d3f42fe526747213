/*
 * Gives the capture screens a common frame: a scrolling area with title, text and content, and
 * below it a strip with the button that leads on. The button runs the screen's onClick through
 * useOneAtATime and is disabled while that is going on, so a screen with a slow step needn't
 * disable it for that itself.
 */
import type { ReactNode } from 'react'
import { Button } from '@/ui/Button.tsx'
import { Phrases } from '@/ui/Phrases.tsx'
import { testIdProps } from '@/ui/testIdProps.ts'
import { useOneAtATime } from '@/ui/useOneAtATime.ts'
import '../guanxiang.css'

interface GuanxiangScreenLayoutProps {
  title: string
  text?: string
  /** Has to be seen before the way on is taken. */
  condition?: ReactNode
  /**
   * Here disabled holds only the screen's own reasons; the layout adds the running state. What
   * onClick returns is awaited, so it has to return its promise for the button to stay blocked
   * until the work is done.
   */
  next: { label: string; disabled?: boolean; onClick: () => unknown }
  children?: ReactNode
}

/** The content scrolls; the way on stays where it is. */
export function GuanxiangScreenLayout({
  title,
  text,
  condition,
  next,
  children,
}: GuanxiangScreenLayoutProps) {
  const { isRunning, run } = useOneAtATime()
  return (
    <div className="flex min-h-0 flex-1 animate-mask-in flex-col">
      <div
        className="safe-mt-exit h-0 min-h-0 flex-1 overflow-y-auto overscroll-contain"
        {...testIdProps('guanxiang.capture-scroll')}
      >
        <div className="mx-auto w-full max-w-480 px-22 pt-[16px] pb-28">
          <h1 className="text-center font-brush text-24 text-ink leading-[1.4] tracking-[1px]">{title}</h1>
          {text && (
            <p className="mt-8 text-balance text-center font-body text-[0.96875rem] text-ink-soft leading-[1.6]">
              <Phrases>{text}</Phrases>
            </p>
          )}
          <div className="mt-24">{children}</div>
        </div>
      </div>
      <div className="tv-guanxiang-next mx-auto w-full max-w-480 px-22 pt-12 pb-[calc(env(safe-area-inset-bottom,0px)+24px)]">
        {condition}
        <Button
          variant="primary"
          size="tall"
          className="w-full"
          disabled={next.disabled || isRunning}
          onClick={() => void run(async () => void (await next.onClick()))}
          {...testIdProps('guanxiang.next')}
        >
          {next.label}
        </Button>
      </div>
    </div>
  )
}
