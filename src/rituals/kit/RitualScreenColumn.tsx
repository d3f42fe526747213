import type { HTMLAttributes } from 'react'
import { classNames } from '@/ui/classNames.ts'
import { testIdProps } from '@/ui/testIdProps.ts'

interface RitualScreenColumnProps extends HTMLAttributes<HTMLDivElement> {
  testId?: string
}

/** Fills the room of a ritual; what overflows is cut off. */
export const RitualScreenColumn = ({ className, testId, ...box }: RitualScreenColumnProps) => (
  <div
    className={classNames('relative flex min-h-0 flex-1 flex-col overflow-hidden', className)}
    {...(testId && testIdProps(testId))}
    {...box}
  />
)
