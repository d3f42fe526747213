import { useIsPageScrolled } from '@/pagestack/usePageScroll.ts'
import { classNames } from '@/ui/classNames.ts'
import { FloatingBackButton } from '@/ui/frame/FloatingBackButton.tsx'
import { designPx } from '@/ui/tokens/designPx.ts'

/** Stays in its corner over every report, one's own or a friend's. What scrolls up fades away before it gets there. */
export function ReportBackButton({ onBack }: { onBack: () => void }) {
  const isScrolled = useIsPageScrolled()
  return (
    <>
      <div
        className={classNames(
          'pointer-events-none fixed inset-x-0 top-0 z-40 h-[calc(env(safe-area-inset-top,0px)+5rem)] bg-linear-to-b from-70% from-paper to-transparent transition-opacity duration-200',
          !isScrolled && 'opacity-0',
        )}
      />
      <FloatingBackButton
        onBack={onBack}
        top={`calc(env(safe-area-inset-top, 0px) + ${designPx(12)})`}
        size={designPx(44)}
      />
    </>
  )
}
