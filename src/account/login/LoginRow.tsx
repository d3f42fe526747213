/*
 * Holds the frame and the text input that the login fields share. The frame lights up when
 * something inside it has the focus, so the input needs no border of its own.
 */
import type { ComponentProps, ReactNode } from 'react'
import { testIdProps } from '@/ui/testIdProps.ts'

interface LoginRowProps {
  /**
   * Without an id the spread adds no attributes.
   */
  testId?: string
  /** A row of the other mode keeps its text. */
  hidden?: boolean
  children: ReactNode
}

export const LoginRow = ({ testId, hidden, children }: LoginRowProps) => (
  <div
    {...(testId && testIdProps(testId))}
    hidden={hidden}
    className="flex h-54 items-center rounded-16 border border-hair bg-paper-card/85 transition-colors focus-within:border-cinnabar-mist"
  >
    {children}
  </div>
)

interface LoginInputProps extends Omit<ComponentProps<'input'>, 'onChange' | 'className'> {
  onText: (text: string) => void
}

/**
 * The caller's props are spread first, so the class and the change handler set here win. The type
 * leaves both out for the same reason.
 */
export const LoginInput = ({ onText, ...input }: LoginInputProps) => (
  <input
    {...input}
    className="tv-input h-full min-w-0 flex-1 bg-transparent px-16 font-ui text-16 text-ink"
    onChange={event => onText(event.target.value)}
  />
)
