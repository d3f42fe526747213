import type { ReactNode } from 'react'
import { Button } from '@/ui/Button.tsx'
import { classNames } from '@/ui/classNames.ts'
import { testIdProps } from '@/ui/testIdProps.ts'

interface RitualBottomButtonProps {
  onClick: () => void
  disabled?: boolean
  className?: string
  testId: string
  children: ReactNode
}

/** The one thing to do on a ritual's screen: always at the same place, over content that may scroll. */
export const RitualBottomButton = ({
  onClick,
  disabled,
  className,
  testId,
  children,
}: RitualBottomButtonProps) => (
  <Button
    variant="immersive"
    disabled={disabled}
    onClick={onClick}
    className={classNames(
      'absolute! inset-x-(--tv-ritual-page-x) bottom-96 mx-auto h-54 max-w-[640px] text-18 [@media(max-height:620px)]:bottom-40',
      className,
    )}
    {...testIdProps(testId)}
  >
    {children}
  </Button>
)
