/*
 * Draws the rows of a list of people: one for somebody known, and a dashed one for adding
 * somebody. Both are plain buttons that pass the tap on and hold no state. Which row is lit or
 * faded is decided by the list that uses them.
 */
import type { ReactNode } from 'react'
import { classNames } from '@/ui/classNames.ts'
import { testIdProps } from '@/ui/testIdProps.ts'

interface PersonRowProps {
  label: string
  /** Below the name. */
  line?: ReactNode
  /** At the right, what a tap does. */
  end: ReactNode
  /**
   * Recolours the border, the background and the name. It doesn't disable the button.
   */
  isLit?: boolean
  /**
   * Added after the row's own classes; the pick screen uses it to fade a row.
   */
  className?: string
  onClick: () => void
  testId: string
}

/** Somebody whom a ritual can be about. */
export const PersonRow = ({ label, line, end, isLit, className, onClick, testId }: PersonRowProps) => (
  <button
    type="button"
    className={classNames(
      'flex w-full shrink-0 items-center gap-12 rounded-14 border px-16 py-13 text-left transition-opacity active:bg-paper-2',
      isLit ? 'border-cinnabar/80 bg-cinnabar/10' : 'border-hair bg-paper-card',
      className,
    )}
    onClick={onClick}
    {...testIdProps(testId)}
  >
    <span className="flex min-w-0 flex-1 flex-col gap-4">
      <span className={classNames('truncate font-body text-17', isLit ? 'text-cinnabar-2' : 'text-ink')}>
        {label}
      </span>
      {line && <span className="truncate font-ui text-12 text-ink-faint">{line}</span>}
    </span>
    {end}
  </button>
)

/**
 * Has no `label` or `end`: the whole text comes as `children`, and the look is always the same
 * dashed frame.
 */
interface NewPersonRowProps {
  className?: string
  onClick: () => void
  testId: string
  children: string
}

/** The empty place at the end of the list. */
export const NewPersonRow = ({ className, onClick, testId, children }: NewPersonRowProps) => (
  <button
    type="button"
    className={classNames(
      'h-52 w-full shrink-0 rounded-14 border border-cinnabar/70 border-dashed font-body text-15 text-cinnabar-2 transition-opacity active:bg-cinnabar/10',
      className,
    )}
    onClick={onClick}
    {...testIdProps(testId)}
  >
    {children}
  </button>
)
