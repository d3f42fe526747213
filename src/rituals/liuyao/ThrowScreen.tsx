import type { ComponentProps, ReactNode } from 'react'
import { classNames } from '@/ui/classNames.ts'
import { testIdProps } from '@/ui/testIdProps.ts'
import { LiuyaoAskCard } from '../kit/throwing/LiuyaoAskCard.tsx'
import './throwScreen.css'

interface ThrowScreenProps extends ComponentProps<'div'> {
  question?: string
  isLeaving: boolean
  testId: string
  children: ReactNode
}

/** Where something is thrown: the whole screen belongs to the hand. What is marked "tv-throw-lit" stays in the light. */
export const ThrowScreen = ({
  question,
  isLeaving,
  testId,
  className,
  children,
  ...hand
}: ThrowScreenProps) => (
  <div
    className={classNames(
      'tv-throw-screen absolute inset-0 touch-none select-none overflow-hidden',
      isLeaving && 'tv-throw-leaving',
      className,
    )}
    {...hand}
    {...testIdProps(testId)}
  >
    <div className="tv-throw-question">
      <LiuyaoAskCard q={question} />
    </div>
    {children}
  </div>
)

/** During a throw nothing counts but what is in the hand. */
export const ThrowVeil = ({ isDown }: { isDown: boolean }) => (
  <div className={classNames('tv-throw-veil', isDown && 'tv-throw-veil-down')} />
)

/** Says how to begin. Its place stays while the throw goes on. */
export const ThrowPrompt = ({ children, isHidden }: { children: string; isHidden?: boolean }) => (
  <span
    className={classNames('mt-8 font-body text-14 text-ink-soft tracking-[0.14em]', isHidden && 'invisible')}
  >
    {children}
  </span>
)
