import type { ReactNode } from 'react'
import { classNames } from '@/ui/classNames.ts'
import { noDoubleTap } from '@/ui/layers/doubleTaps.ts'
import { PaperCard } from '@/ui/PaperCard.tsx'
import { TapBox } from '@/ui/TapBox.tsx'
import { testIdProps } from '@/ui/testIdProps.ts'
import { ReportCardFoot } from '../ReportCardFoot.tsx'

/** What the cards of all reports have in common. */
export interface RecapCardProps {
  locked?: boolean
  isUnlocking?: boolean
  /** A tap anywhere on the card opens the report. */
  onOpen?: () => void
}

interface RecapFrameProps extends RecapCardProps {
  /** The report behind the card. */
  kind: string
  hasFoot?: boolean
  tid?: string
  children?: ReactNode
}

export const RecapFrame = ({
  kind,
  locked,
  isUnlocking,
  onOpen,
  hasFoot = onOpen !== undefined,
  tid,
  children,
}: RecapFrameProps) => (
  <TapBox
    className={classNames('transition-opacity', onOpen && 'cursor-pointer')}
    onClick={onOpen}
    {...(tid && testIdProps(tid))}
    {...(locked && noDoubleTap)}
  >
    <PaperCard>
      {children}
      {hasFoot && (
        <ReportCardFoot kind={kind} locked={locked} isUnlocking={isUnlocking} divider={Boolean(children)} />
      )}
    </PaperCard>
  </TapBox>
)
